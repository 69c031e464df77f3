/*
 * Shows the guild's warehouse beside the player's own goods, with two small windows: one sets the
 * rebirth from which things may be taken out, the other destroys many things at once. Enabled asks
 * the server for the list and meanwhile draws what is known; later events redraw the part they
 * concern. The windows only gather a choice, which SureLevelOnClick and SureDestroyOnClick hand on
 * before closing them.
 */
#include "features/guild_warehouse/guild_ware_house.h"

#include "config/guild_tables.h"
#include "config/settings.h"
#include "features/guild/guild_info.h"
#include "features/guild_warehouse/guild_ware_house_mgr.h"
#include "features/guild_warehouse/guild_ware_house_requests.h"
#include "features/item_card/goods_tips.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "items/item_manager.h"
#include "platform/widgets/button.h"
#include "platform/widgets/label.h"
#include "player/player_data.h"
#include "ui/ui_manager.h"
#include "units/unit_records.h"

SCRIPT(GuildWareHouseItem, (), ())
SCRIPT(GuildWareHouseDeleteChoice, (m_select, m_label, m_zsLevel), ())
SCRIPT(GuildWareHouse,
       (m_equipItem, m_wareHouseItem, m_choices, m_career, m_leaguedevote, m_wHNum, m_labelLV, m_zsLevel, m_nothing,
        m_setting, m_oneKeyDestroy, m_changeLV, m_destroy),
       (toggleChange, OpenSetLevelWindow, AddLevelOnClick, DeductLevelOnClick, SureLevelOnClick,
        OpenOneKeyDestroyWindow, SureDestroyOnClick, CloseWindow))

namespace {
constexpr auto kSettings = ConstDefine::GuildWareHouseZSLevelAndDeleteLevel;
constexpr int32_t kRow = 4;  // cells

GuildInfo& Guild() { return GuildInfo::instance(); }
GuildWareHouseMgr& Store() { return GuildWareHouseMgr::instance(); }
}  // namespace

void GuildWareHouseItem::OnLockedTouch() { GuildWareHouseMgr::CheckUnLock(); }

void GuildWareHouseDeleteChoice::SetData(int32_t zsLevel) {
    m_zsLevel = zsLevel;
    m_label->SetText(zsLevel == 0 ? "1转以下" : Format("{0}转", zsLevel));
    // Rows are used again, so a mark from the last visit must go, or SureDestroyOnClick would
    // count it.
    m_select->SetQuietly(false);
}

// ---- Both stores

void GuildWareHouse::Created() {
    Listen(UIEventEnum::RefreshPackage, this, &GuildWareHouse::InitPackageData);
    Listen(UIEventEnum::RefreshWareHouse, this, &GuildWareHouse::InitWareHouseData);
    Listen(UIEventEnum::GetGuildWareHouseEquip, this, &GuildWareHouse::InitWareHouseData);
    Listen(UIEventEnum::RefreshGuildWareHouseDevote, this, &GuildWareHouse::SetDevote);
    Listen(UIEventEnum::Guild_SetEquipLevel, this, &GuildWareHouse::updateEquipLevel);
    Listen(UIEventEnum::Guild_TaskInfo, this, &GuildWareHouse::ShowRules);
    Listen(UIEventEnum::Guild_Ref_Member, this, &GuildWareHouse::ShowRules);
}

void GuildWareHouse::Enabled() {
    GuildWareHouseRequests::List();
    Helpers::instance().CURRENT_PACKAGELEFT = PackageLeftMenu::Menu_GuildWhouse;  // a touch offers to store
    // A window left open on the last visit would otherwise still stand over the page.
    CloseWindow();
    InitPackageData();
    InitWareHouseData();
    SetDevote();
    ShowRules();
}
// The setting is shared by the whole client, so it goes back on leaving; otherwise touches
// elsewhere would still offer to store.
void GuildWareHouse::Disabled() { Helpers::instance().CURRENT_PACKAGELEFT = PackageLeftMenu::Menu_Character; }

void GuildWareHouse::InitPackageData() {
    constexpr int32_t kLeast = 16;
    if (!IsActive()) return;
    const ItemList items = Helpers::playerData().m_items->GetPackageGreaterQualityItem(Item_Quality::Violet);
    const auto count = static_cast<int32_t>(items.size());
    // Beyond 16 things the cells grow by whole rows with at least one left empty: 17 give (17 / 4
    // + 1) * 4 = 20, and 20 give 24.
    const int32_t places = count <= kLeast ? kLeast : (count / kRow + 1) * kRow;
    std::vector<std::shared_ptr<Item>> cells = items;
    // The added places hold null, which makes the row function below clear cells that showed
    // something before.
    cells.resize(static_cast<std::size_t>(places));
    Helpers::ShowRows(m_equipItem, cells, [](characterEquipItem& cell, const std::shared_ptr<Item>& item) {
        if (item) return cell.SetData(item);
        cell.RemoveData();
    });
    m_nothing->SetActive(items.empty());
}

// After the guild's places come those that its next level brings.
void GuildWareHouse::InitWareHouseData() {
    if (!IsActive()) return;
    const auto places = static_cast<std::size_t>(Guild().m_WareHouseNum);
    const int32_t career = Helpers::playerInfo().m_career;
    ItemList cells = Store().GetWareHouseItemListRefresh();
    // This thins out a local list only. The count under the cells comes from the store and still
    // covers things for other careers.
    if (m_career->Value()) std::erase_if(cells, [&](const auto& item) { return !item->FitsCareer(career); });
    // No table row for the next level means that there are no further places to promise, so no
    // locked cells are added.
    const bool isHighest = !LeagueDefManager::instance().GetDataByID(Guild().m_level + 1);
    // With 20 places and 3 things there are 24 cells, and those from index 20 on are locked. The
    // max keeps things beyond the places from being cut off.
    cells.resize(std::max(cells.size(), places + (isHighest ? 0 : kRow)));
    Helpers::ShowRows(m_wareHouseItem, cells,
                      [&](GuildWareHouseItem& cell, const std::shared_ptr<Item>& item, int32_t index) {
                          if (item) return cell.SetData(item, ShowGoodTipsType::SHOW_GUILDWHGET);
                          cell.Lock(static_cast<std::size_t>(index) >= places);
                      });
    m_wHNum->SetText(Format("{0}/{1}", Store().GetWareHouseNum(), places));
}

void GuildWareHouse::SetDevote() {
    constexpr int32_t kDevote = 303701000;
    m_leaguedevote->SetText(Helpers::Language(kDevote, Helpers::playerData().m_WareHouseDevote));
}

// ---- From which rebirth on things may be taken out

void GuildWareHouse::ShowRules() {
    m_labelLV->SetText(ToText(Guild().limit_lvl));
    m_setting->SetActive(Guild().m_role == League_Role::leader);
    m_oneKeyDestroy->SetActive(Guild().checkLeagueLeader());
}

void GuildWareHouse::OpenSetLevelWindow() {
    m_changeLV->SetActive(true);
    ShowLevel(Guild().limit_lvl);
}
void GuildWareHouse::ShowLevel(int32_t level) {
    const std::vector<int32_t> bounds =
        Helpers::NormalDecodeToInt(ConstDefineDefManager::instance().GetConstString(kSettings), ',');
    // The setting's first two numbers are the bounds: with "1,6" a level of 9 becomes 6. If the
    // second is lower than the first, the first serves as both, since std::clamp needs them in
    // order. Fewer than two numbers give 0.
    m_level = bounds.size() < 2 ? 0 : std::clamp(level, bounds[0], std::max(bounds[0], bounds[1]));
    m_zsLevel->SetText(ToText(m_level));
}
void GuildWareHouse::SureLevelOnClick() {
    // Sends m_level, which ShowLevel has already brought within the bounds.
    GuildWareHouseMgr::setEquipLevel(m_level);
    CloseWindow();
}

// ---- Clearing up

void GuildWareHouse::OpenOneKeyDestroyWindow() {
    m_destroy->SetActive(true);
    // Remembers what lay in the store when the question was put. Things that others bring in while
    // the window is open are not part of the answer.
    m_asksAbout.clear();
    for (const std::shared_ptr<Item>& item : Store().GetWareHouseItemListRefresh()) m_asksAbout.insert(item->ID());
    Helpers::ShowRows(m_choices,
                      ConstDefineDefManager::instance().GetConstIntList(kSettings).value_or(std::vector<int32_t>()),
                      [](GuildWareHouseDeleteChoice& choice, int32_t level) { choice.SetData(level); });
}
void GuildWareHouse::SureDestroyOnClick() {
    std::vector<int64_t> ids;
    // Goes through the store as it is now, so things taken out in the meantime drop out by
    // themselves. What remains must also be in m_asksAbout and match a marked rebirth.
    for (const std::shared_ptr<Item>& item : Store().GetWareHouseItemListRefresh()) {
        const auto isMeant = [&](const Ref<GuildWareHouseDeleteChoice>& choice) {
            return choice->m_select->Value() && choice->m_zsLevel == item->ZsLevel();
        };
        if (m_asksAbout.contains(item->ID()) && std::ranges::any_of(m_choices, isMeant)) ids.push_back(item->ID());
    }
    // With nothing marked or nothing matching, the window closes and no request is sent.
    if (!ids.empty()) GuildWareHouseRequests::Remove(ids);
    CloseWindow();
}

void GuildWareHouse::CloseWindow() {
    m_changeLV->SetActive(false);
    m_destroy->SetActive(false);
}
