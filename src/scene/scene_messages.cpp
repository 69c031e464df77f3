/*
 * Turns the server's answers into changes of map and builds what each change sends when it is
 * committed. An answer that grants a change goes through Accept, which stores the target map and
 * position and starts the change by way of SceneHelper. ChangeMap::Commit later reads such shared
 * values back into its request, so they must stay as they are in between. OnConfirmed finally
 * takes over the server's map and line and raises the event for it.
 */
#include "combat/auto_realize.h"
#include "config/boss_tables.h"
#include "features/camps/camp_manager.h"
#include "features/dungeons/dungeon_requests.h"
#include "framework/core/network_events.h"
#include "framework/helpers/helpers.h"
#include "framework/helpers/vector3_sc_change.h"
#include "game/game_global_data.h"
#include "items/item_manager.h"
#include "net/processers.h"
#include "net/servers.h"
#include "player/player_data.h"
#include "proto/arena.pb.h"
#include "proto/scene.pb.h"
#include "scene/change_map.h"
#include "scene/map_data.h"
#include "ui/ui_manager.h"
#include "units/main_character.h"
#include "units/unit_records.h"

using namespace ProtoNetWorkMessage;

// The server names the next map, the client loads it and says so, the server confirms.
namespace {
MapData& Map() { return GameGlobalData::instance().mapData(); }

// Where the player will stand.
template <class Message>
void Accept(const Message& reply, int32_t mapID, void (*change)()) {
    Map().SetChangingMap(true);
    // The stored target belongs to the change that still waits, and Commit may yet read it. A
    // second answer must not replace it; the call below is then refused by ChangeScene.
    if (!SceneHelper::IsPreLoadingMap()) {
        Map().m_mapID = mapID;
        Helpers::playerInfo().m_pos = Vector3SCChange::S2C(reply.x(), reply.y(), reply.z());
    }
    change();
}

void Close(const char* window) {
    if (IUIPanel* panel = UIManager::instance().GetUI(window)) UIManager::instance().CloseUI(*panel);
}

// Who asked twice is there already when the second answer comes.
void OnPortal(const gs2c_pre_changemap_at_transport& reply) {
    // The remembered target is taken and cleared whatever the answer says. On map 5, an answer
    // naming 5 is ignored if the player had asked for 7 or nothing, but followed if he had asked
    // for 5 itself.
    const int32_t asked = std::exchange(Map().m_nextMapID, 0);
    const bool isThere = reply.map_data_id() == Map().m_mapID && asked != Map().m_mapID;
    if (reply.ret() == 1 && isThere) return;
    if (reply.ret() == 1) return Accept(reply, reply.map_data_id(), &SceneHelper::ChangeSceneByPort);
    Map().SetChangingMap(false);
    AutoRealize::instance().StopFindWay();  // a walk would ask for ever
    if (MainCharacter* self = MainCharacter::instance()) self->m_control->Stop();
}

void OnDungeon(const gs2c_pre_enter_copy_map& reply) {
    const auto* dungeon = Copy_infoDefManager::instance().GetDataByID(reply.copy_id());
    if (reply.ret() != 1 || !dungeon) return;
    // Both have to match, the dungeon and its map, before the player counts as being inside.
    const bool isThere = reply.copy_id() == Map().m_copyMapConfigID && dungeon->m_mapID == Map().m_mapID;
    if (isThere && !DungeonRequests::IsEntering()) return;  // he asked twice: it would begin anew, for another entry
    Close("UICopy");
    // This must come before Accept, which starts the change: afterwards IsPreLoadingMap would be
    // true and the dungeon's number would not be stored.
    if (!SceneHelper::IsPreLoadingMap()) Map().m_copyMapConfigID = reply.copy_id();
    Accept(reply, dungeon->m_mapID, &SceneHelper::ChangeSceneByEnterCopyMap);
}

void OnNpc(const gs2c_pre_transport_by_npc& reply) {
    if (reply.ret() == 1) Accept(reply, reply.map_data_id(), &SceneHelper::ChangeSceneByEnterNpc);
}

void OnShoes(const gs2c_pre_transfer_shoes& reply) {
    AutoRealize& hero = AutoRealize::instance();
    // Here 0 means success, while the other answers with a result use 1.
    if (reply.ret_code() != 0) {
        Map().SetChangingMap(false);
        // The flight is emptied before walking begins, so Go works from the local copy and no old
        // flight is left waiting.
        const auto flight = std::exchange(hero.m_flight, {});
        if (flight && flight->alsoOnFoot) hero.Go(*flight);
        return;
    }
    const auto use = static_cast<ShoesUse_Type>(reply.use_type());
    // An answer without a use type fits whatever flight is waiting; one with a type must name the
    // same use.
    const bool isAsked = hero.m_flight && (!reply.has_use_type() || hero.m_flight->use == use);
    if (!isAsked) hero.TakeOff({.use = use});  // others carry him off
    // The line chosen by the server is kept in the flight, because SendsShoes has to name it again
    // in the final request.
    if (use == ShoesUse_Type::AccrossCloudArrow) hero.m_flight->line = reply.line_id();
    Accept(reply, reply.map_data_id(), &SceneHelper::ChangeSceneByShoes);
}

void OnConfirmed(const gs2c_change_map& message) {
    Helpers& helpers = Helpers::instance();
    // std::exchange hands back the old number, so the lines are forgotten only when the map
    // differs. A mere change of line on the same map keeps them.
    if (std::exchange(Map().m_mapServerID, message.map_id()) != message.map_id()) {
        helpers.LinesMax = 0;
        helpers.m_lineStates.clear();
    }
    helpers.CurrentLines = message.line_id();
    // Raised last, so that listeners already find the new map and line.
    Raise(NetWorkEventEnum::ChangeMap_MessageGet);
}

void OnLines(const gs2c_get_lines& message) {
    Helpers::instance().LinesMax = message.lines();
    auto& states = Helpers::instance().m_lineStates;
    // The message replaces the whole list; a line that it doesn't name is gone afterwards.
    states.clear();
    for (const line_info& line : message.line_infos()) states[line.line_id()] = line.state();
    Raise(NetWorkEventEnum::Lines_MessageGet);
}

// Ties each message code to its handler. Most answers here lead to Accept with the SceneHelper
// function that fits them, and this choice decides which request Commit builds later.
const Processers kScene{
    {GameCode::cmd_gs2c_pre_changemap_at_transport, OnPortal},
    {GameCode::cmd_gs2c_pre_enter_copy_map, OnDungeon},
    {GameCode::cmd_gs2c_pre_transport_by_npc, OnNpc},
    {GameCode::cmd_gs2c_pre_transfer_shoes, OnShoes},
    {GameCode::cmd_gs2c_pre_enter_league,
     [](const gs2c_pre_enter_league& reply) {
         UIManager::instance().ResetMainUI(true);
         Accept(reply, reply.map_data_id(), &SceneHelper::ChangeSceneByGuillCopy);
     }},
    {GameCode::cmd_gs2c_begin_start_arena,
     [](const gs2c_begin_start_arena& reply) {
         UIManager::instance().ResetMainUI(true);
         Accept(reply, reply.map_data_id(), &SceneHelper::ChangeSceneByArena);
     }},
    {GameCode::cmd_gs2c_pre_enter_map_activity,
     [](const gs2c_pre_enter_map_activity& reply) {
         Close("UIDailyActivity");
         Accept(reply, reply.map_data_id(), &SceneHelper::ChangeSceneByEnterActivityMap);
     }},
    {GameCode::cmd_gs2c_pre_leave_copy_map,
     [](const gs2c_pre_leave_copy_map& reply) {
         // Despite its name, copy_id is compared with the current map's number here, as it holds a
         // map.
         if (reply.copy_id() == Map().m_mapID) return;                          // he asked twice
         Accept(reply, reply.copy_id(), &SceneHelper::ChangeSceneByLeaveCopy);  // which names the map to return to
     }},
    {GameCode::cmd_gs2c_pre_transfer_item,
     [](const gs2c_pre_transfer_item& reply) {
         if (!Helpers::playerData().m_items->ScrollInUse()) return;  // he has parted with it meanwhile
         Accept(reply, reply.map_data_id(), &SceneHelper::ChangeSceneByReel);
     }},
    {GameCode::cmd_gs2c_change_map, OnConfirmed},
    {GameCode::cmd_gs2c_get_lines, OnLines},
};

template <class Request>
std::function<bool()> Sends(const Request& request = {}) {
    // The request is captured by value. Calling the function again sends the same values, even if
    // the shared state has changed since Commit.
    return [request] {
        MapServer::instance().Send(request);
        return true;
    };
}

std::function<bool()> SendsShoes() {
    // Without a flight a default errand stands in, so the request can be filled in either case.
    const Errand flight = AutoRealize::instance().m_flight.value_or(Errand{});
    c2gs_transfer_shoes request;
    request.set_map_data_id(Map().m_mapID);
    int32_t x, y, z;
    Vector3SCChange::C2S(Helpers::playerInfo().m_pos, x, y, z);
    request.set_x(x);
    request.set_y(y);
    request.set_z(z);
    request.set_use_type(static_cast<int32_t>(flight.use));
    request.set_use_id(flight.useId);
    // Only these two uses take the line from the flight; for others it stays unset unless the camp
    // call below supplies one.
    if (flight.use == ShoesUse_Type::AccrossCloudArrow || flight.use == ShoesUse_Type::EnemyLines)
        request.set_line_id(flight.line);
    if (const auto call = CampKillData::instance().GetCurData(); call && flight.use == ShoesUse_Type::None) {
        request.set_line_id(call->m_line);
        // The call is used up here, once its line is in the request. Building the request a second
        // time would find no call, whereas sending the finished one again still carries the line.
        CampKillData::instance().Clear();
    }
    return Sends(request);
}

// Once more, and now it is used up. After a lost link the bag tells whether it was: then he is there.
std::function<bool()> UsesScroll() {
    const auto scroll = [] { return Helpers::playerData().m_items->ScrollInUse(); };
    // Counted when the function is built, before the scroll is used, so that later calls can
    // compare against it.
    const int32_t before = scroll() ? scroll()->number() : 0;
    return [=] {
        constexpr int32_t kGo = 1;
        const std::shared_ptr<Item> left = scroll();
        // A stack going from 3 to 2 counts as used, and so does a last scroll that has vanished,
        // as 0 is less than 1. If there was none to begin with, 0 is not less than 0: nothing is
        // sent and the result is true.
        const bool isUsed = (left ? left->number() : 0) < before;
        // The bag proves that the scroll has worked, so the event that OnConfirmed raises is
        // raised here instead of using another scroll.
        if (isUsed) Raise(NetWorkEventEnum::ChangeMap_MessageGet);
        if (left && !isUsed) Helpers::SendUseItemMsg(*left, 1, kGo);
        return !isUsed;
    };
}
}  // namespace

// Picks the request by the type given to Begin. Values such as the map, dungeon or line are read
// now and not when the returned function runs, except for the scroll, which is looked up at each
// call.
std::function<bool()> ChangeMap::Commit() const {
    switch (m_changeMapType) {
        case ChangeMapTypeEnum::Enter_Game: return Sends<c2gs_enter_map>();
        case ChangeMapTypeEnum::Port_Map: {
            c2gs_changemap_at_transport request;
            request.set_map_data_id(Map().m_mapID);
            return Sends(request);
        }
        case ChangeMapTypeEnum::Line_Map: {
            c2gs_change_line request;
            // NextLines is the line wanted; CurrentLines changes only when the server confirms.
            request.set_line_id(Helpers::instance().NextLines);
            return Sends(request);
        }
        case ChangeMapTypeEnum::Copy_Map: {
            c2gs_enter_copy_map request;
            request.set_copy_id(Map().m_copyMapConfigID);
            return Sends(request);
        }
        case ChangeMapTypeEnum::Npc_Map: {
            c2gs_transport_by_npc request;
            request.set_to_npc_data_id(Helpers::instance().NpcMapID);
            return Sends(request);
        }
        case ChangeMapTypeEnum::Shoes_Map: return SendsShoes();
        case ChangeMapTypeEnum::LeaveCopy_Map: return Sends<c2gs_leave_copy_map>();
        case ChangeMapTypeEnum::Arena_Map: return Sends<c2gs_start_arena>();
        case ChangeMapTypeEnum::Activity_Map: return Sends<c2gs_enter_map_activity>();
        case ChangeMapTypeEnum::Guild_Copy_Map: return Sends<c2gs_enter_league>();
        case ChangeMapTypeEnum::Reel_Map: return UsesScroll();
        case ChangeMapTypeEnum::None: break;
    }
    // Reached for None: there is nothing to send, and the function simply reports true.
    return [] { return true; };
}
