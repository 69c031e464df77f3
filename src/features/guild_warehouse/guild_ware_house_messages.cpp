/*
 * Carries the guild warehouse between server and client. Requests go out from the functions at the
 * end, and what comes back goes through the kWareHouse table. News of added and deleted items
 * changes GuildWareHouseMgr, while the answers to the player's own actions change no items and
 * only report a refusal or raise redraw events. The level limit takes its own path: it is kept in
 * GuildInfo and announced by an event.
 */
#include "features/guild/guild_info.h"
#include "features/guild/guild_requests.h"
#include "features/guild_warehouse/guild_ware_house_mgr.h"
#include "features/guild_warehouse/guild_ware_house_requests.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "items/item_requests.h"
#include "net/pending_requests.h"
#include "net/processers.h"
#include "net/servers.h"
#include "proto/guild_activity.pb.h"

using namespace ProtoNetWorkMessage;

namespace {
constexpr int32_t kNotHere = 303701006;

void RefreshBoth() {
    Raise(UIEventEnum::RefreshPackage);
    Raise(UIEventEnum::RefreshWareHouse);
}
// GuildInfo is written before the event is raised, so a listener that reads the limits from there
// finds the new ones.
void ShowLevel(const guild_exchange_limit& limit) {
    GuildInfo::instance().limit_role = limit.role_class();
    GuildInfo::instance().limit_lvl = limit.equip_zhuansheng_lv();
    Raise(UIEventEnum::Guild_SetEquipLevel, limit.role_class(), limit.equip_zhuansheng_lv());
}

void OnStored(const gs2c_store_league_item& message) {
    enum : int32_t { kFull = 2 };
    if (!Helpers::IsRefused(message.ret_code(), {{1, 303701003}, {kFull, 303701004}, {3, 303701005}}))
        return RefreshBoth();
    // A full warehouse means the page may show an outdated stock, so it is drawn again along with
    // the refusal. The bag has not changed and is left alone.
    if (message.ret_code() == kFull) Raise(UIEventEnum::RefreshWareHouse);
}
void OnTakenOut(const gs2c_out_league_item& message) {
    enum : int32_t { kGone = 1 };
    if (!Helpers::IsRefused(message.ret_code(), {{kGone, kNotHere}, {2, 70094}, {3, 303701007}, {4, 70153}}))
        return RefreshBoth();
    // Code 1 says the item is no longer there, so the page that still offered it has to be
    // redrawn. The other refusals concern an item that still exists.
    if (message.ret_code() == kGone) Raise(UIEventEnum::RefreshWareHouse);
}

void OnLevelSet(const gs2c_change_exchange_equip_level& message) {
    // Here 1 stands for success, unlike the answers above, whose listed codes from 1 on are
    // refusals.
    constexpr int32_t kDone = 1, kSaved = 901702;
    if (message.ret_code() == kDone) return Helpers::Say(kSaved);
    // setEquipLevel has already written the wished level into GuildInfo, so after a refusal the
    // guild's data is asked for again to replace it.
    GuildRequests::Info();  // tells the one that holds on
}

const Processers kWareHouse{
    {GameCode::cmd_gs2c_get_league_items,
     [](const gs2c_get_league_items& message) { GuildWareHouseMgr::instance().InitData(message); }},
    {GameCode::cmd_gs2c_league_item_add,
     [](const gs2c_league_item_add& message) { GuildWareHouseMgr::instance().AddItem(message); }},
    {GameCode::cmd_gs2c_league_item_delete,
     [](const gs2c_league_item_delete& message) { GuildWareHouseMgr::instance().DelItem(message); }},
    {GameCode::cmd_gs2c_store_league_item, OnStored},
    {GameCode::cmd_gs2c_out_league_item, OnTakenOut},
    {GameCode::cmd_gs2c_remove_league_item,
     [](const gs2c_remove_league_item& message) {
         if (!Helpers::IsRefused(message.ret_code(), {{1, kNotHere}})) Raise(UIEventEnum::RefreshWareHouse);
     }},
    {GameCode::cmd_gs2c_change_exchange_equip_level, OnLevelSet},
    {GameCode::cmd_gs2c_update_exchange_equip_info,
     [](const gs2c_update_exchange_equip_info& message) { ShowLevel(message.update_exchange_limit()); }},
};
}  // namespace

void GuildWareHouseRequests::List() { MapServer::instance().Send(c2gs_get_league_items()); }
void GuildWareHouseRequests::Store(int32_t slot) {
    // The request names a bag slot and not an item, so it must not go out while sorting may still
    // move another item into that slot.
    if (ItemRequests::IsSorting()) return SayTooFast();
    c2gs_store_league_item request;
    request.set_index(slot);
    SendOnce(request, {GameCode::cmd_gs2c_store_league_item});
}
void GuildWareHouseRequests::TakeOut(int64_t itemId) {
    c2gs_out_league_item request;
    request.set_id(itemId);
    SendOnce(request, {GameCode::cmd_gs2c_out_league_item});
}
void GuildWareHouseRequests::Remove(const std::vector<int64_t>& itemIds) {
    c2gs_remove_league_item request;
    // All ids travel in one message, so clearing up many items takes a single request and gets a
    // single answer.
    request.mutable_id()->Add(itemIds.begin(), itemIds.end());
    MapServer::instance().Send(request);
}
void GuildWareHouseRequests::SetLevel(int32_t level) {
    constexpr int32_t kAllRanks = 5;
    c2gs_change_exchange_equip_level request;
    // The limit is sent as a pair of rank and rebirth level. Only the level is chosen by the
    // caller, the rank is fixed at 5.
    request.mutable_set_limit()->set_role_class(kAllRanks);
    request.mutable_set_limit()->set_equip_zhuansheng_lv(level);
    MapServer::instance().Send(request);
}
