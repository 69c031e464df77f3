/*
 * Holds the client's copy of the guild's stored items, keyed by item id. A full list replaces the
 * copy, and later news adds or removes single entries; each of these raises GetGuildWareHouseEquip
 * once the map is up to date. Readers get a sorted list built afresh on each call. The copy is
 * given up when the role is left.
 */
#include "features/guild_warehouse/guild_ware_house_mgr.h"

#include "config/guild_tables.h"
#include "features/guild/guild_info.h"
#include "features/guild_warehouse/guild_ware_house_requests.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "game/session_order.h"
#include "platform/widgets/markup.h"
#include "proto/guild_activity.pb.h"
#include "ui/ui_message.h"
#include "units/unit_records.h"

using namespace ProtoNetWorkMessage;

static const Step s_leaveRole{LeaveRole::GuildWareHouseMgr, &GuildWareHouseMgr::Renew};

void GuildWareHouseMgr::InitData(const gs2c_get_league_items& message) {
    // The message is the whole stock, so items missing from it must vanish. Without clearing,
    // things taken out in the meantime would stay on show.
    m_items.clear();
    for (const item_info& info : message.items()) m_items[info.id()] = std::make_shared<Item>(info);
    Raise(UIEventEnum::GetGuildWareHouseEquip);
}

void GuildWareHouseMgr::AddItem(const gs2c_league_item_add& message) {
    constexpr int32_t kStored = 303701008;
    // An id that is already known gets the new item in place of the old one, so a repeated message
    // does not raise the count.
    const auto item = m_items[message.item().id()] = std::make_shared<Item>(message.item());
    const std::string text = Helpers::Language(kStored, Literal(message.role_name()), item->ColoredName());
    Helpers::SendFactionMsg(text);
    Raise(UIEventEnum::NewPopup, Popup{text, 1});
    Raise(UIEventEnum::GetGuildWareHouseEquip);
}

void GuildWareHouseMgr::DelItem(const gs2c_league_item_delete& message) {
    constexpr int32_t kTakenOut = 76000003;
    for (const int64_t id : message.id()) {
        const auto found = m_items.find(id);
        if (found == m_items.end()) continue;
        // The name is copied before the entry is erased, since erasing may destroy the item and
        // leaves the iterator invalid.
        const std::string name = found->second->ColoredName();
        m_items.erase(id);
        // Without a role name the items go without a word in the guild's chat; the practice server
        // leaves it out when items are destroyed.
        if (!message.role_name().empty())
            Helpers::SendFactionMsg(Helpers::Language(kTakenOut, Literal(message.role_name()), name));
    }
    Raise(UIEventEnum::GetGuildWareHouseEquip);
}

ItemList GuildWareHouseMgr::GetWareHouseItemListRefresh() const {
    ItemList list;
    for (const auto& [id, item] : m_items) list.push_back(item);
    const int32_t career = Helpers::playerInfo().m_career;
    // Compared from left to right, greatest first. For career 2, an item of career 2 and rebirth 1
    // precedes one for career 0 and rebirth 3, and that precedes one of career 1 and rebirth 9.
    // Equal items keep their order from the map.
    const auto rank = [career](const std::shared_ptr<Item>& item) {
        return std::tuple(item->UseCareer() == career, item->UseCareer() == 0, item->ZsLevel(), item->UseLevel());
    };
    std::ranges::stable_sort(list, std::greater(), rank);
    return list;
}

void GuildWareHouseMgr::CheckUnLock() {
    constexpr int32_t kNextPlaces = 303701009;
    const LeagueDef* next = LeagueDefManager::instance().GetDataByID(GuildInfo::instance().m_level + 1);
    // There is no row after the highest level, and then nothing is said.
    if (next) Raise(UIEventEnum::NewPopup, Popup{Helpers::Language(kNextPlaces, next->m_storehouse), 1});
}

void GuildWareHouseMgr::setEquipLevel(int32_t level) {
    // The limit is set before the server agrees, so the client shows it at once. OnLevelSet
    // fetches the guild's data again if it is refused.
    GuildInfo::instance().limit_lvl = level;
    GuildWareHouseRequests::SetLevel(level);
}
