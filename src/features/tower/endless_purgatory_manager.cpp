/*
 * Keeps the player's progress in the tower as the server reports it, and opens the panels that
 * follow from it. The handlers at the end pass each message on: SetInfo replaces the progress and
 * lets FindOutcome make up for an outcome that was missed, while a sweep or a defeat changes the
 * counters and opens its panel. ShowResult waits and then checks the place again. ComesBack leaves
 * a flag that OpenAgain uses up after the next change of map.
 */
#include "features/tower/endless_purgatory_manager.h"

#include "config/boss_tables.h"
#include "features/dungeons/copy_map_manager.h"
#include "framework/core/scene_events.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "framework/time/time_task.h"
#include "game/session_order.h"
#include "net/pending_requests.h"
#include "net/processers.h"
#include "net/servers.h"
#include "proto/tower.pb.h"
#include "scene/scene_helper.h"
#include "ui/ui_manager.h"
#include "units/unit_records.h"

using namespace ProtoNetWorkMessage;

static const Step s_leaveRole{LeaveRole::EndlessPurgatoryManager, &EndlessPurgatoryManager::Renew};
static const Inquiry s_enterRole{EnterRole::EndlessPurgatoryManager, &EndlessPurgatoryManager::RequestInfo,
                                 Inquiry::Daily};

namespace {
EndlessPurgatoryManager& Tower() { return EndlessPurgatoryManager::instance(); }
// During a change of map the player counts as outside, whatever the current map type says.
bool IsInside() { return SceneHelper::s_currentMapType() == Map_Type::Tower && !SceneHelper::IsChanging(); }
}  // namespace

EndlessPurgatoryManager::EndlessPurgatoryManager() {
    Listen(SceneEventEnum::SceneChangeOver, this, &EndlessPurgatoryManager::OpenAgain);
}

int32_t EndlessPurgatoryManager::layers() {
    return static_cast<int32_t>(std::ranges::size(Kilo_towerDefManager::instance().data()));
}
const Kilo_towerDef* EndlessPurgatoryManager::Get(int32_t layer) {
    return Kilo_towerDefManager::instance().GetDataByID(layer);
}
const Kilo_towerDef* EndlessPurgatoryManager::Here() {
    const std::shared_ptr<CopyMap>& dungeon = CopyMapManager::instance().m_curItem;
    const auto& floors = Kilo_towerDefManager::instance().data();
    // Without a dungeon the search is for 0, which finds nothing as long as no floor has that copy
    // id.
    const auto found = std::ranges::find(floors, dungeon ? dungeon->m_mapID : 0, &Kilo_towerDef::m_copyId);
    return found == std::ranges::end(floors) ? nullptr : &*found;
}
int32_t EndlessPurgatoryManager::currentLayerMapId() const {
    const Kilo_towerDef* next = Get(m_currentLayer);
    return next ? next->m_copyId : 0;
}

void EndlessPurgatoryManager::RequestInfo() { MapServer::instance().Send(c2gs_tower_info()); }
void EndlessPurgatoryManager::RequestGift() { SendOnce(c2gs_tower_get_gift(), {GameCode::cmd_gs2c_tower_get_gift}); }

// ---- What the server tells

void EndlessPurgatoryManager::SetInfo(int32_t layer, bool isReceived) {
    // One past the last floor is allowed and means that the whole tower is cleared: with 50
    // floors, 99 becomes 51. The bound also limits the loop in SweepSuccess.
    m_maxLayer = m_currentLayer = std::clamp(layer, 0, layers() + 1);
    hasReceiveFlg = isReceived;
    Raise(UIEventEnum::PurgatoryInit);
    // Must follow the assignment above, because it compares the floor with the new m_currentLayer.
    FindOutcome();
}
void EndlessPurgatoryManager::FindOutcome() {
    CopyMapManager& dungeon = CopyMapManager::instance();
    const Kilo_towerDef* floor = Here();
    // A dungeon that is already over is left alone, so a later info message doesn't bring the
    // panel up again.
    if (!IsInside() || !floor || dungeon.m_isOver) return;
    // On floor 5 with 6 to be entered next, the floor is won. This is asked before the health, so
    // a player who cleared the floor and then fell still gets the victory.
    if (floor->m_layer < m_currentLayer) {
        dungeon.Complete();
        ShowResult("UIPurgatorySuccess");
    } else if (Helpers::playerInfo().m_HP <= 0) {
        ShowResult("UIPurgatoryFail");
    }
}
void EndlessPurgatoryManager::ChallengeSuccess() {
    // Compared before m_currentLayer rises. From 5 and 5 the first victory gives a maximum of 5
    // and a next floor of 6, the second one 6 and 7.
    if (m_currentLayer > m_maxLayer) ++m_maxLayer;
    ++m_currentLayer;
}
void EndlessPurgatoryManager::SweepSuccess() {
    m_sweeps.clear();
    // Both ends are included: from 3 to 6 four floors are listed, and 7 is next. If the next floor
    // is already above the maximum, the list stays empty.
    for (int32_t layer = m_currentLayer; layer <= m_maxLayer; ++layer) {
        if (const Kilo_towerDef* floor = Get(layer)) m_sweeps.push_back(floor);
    }
    m_currentLayer = m_maxLayer + 1;
    Raise(UIEventEnum::PurgatoryInit);
}
void EndlessPurgatoryManager::SurplusSuccess() {
    ++m_surplus;
    ++m_currentBuyTime;
}

void EndlessPurgatoryManager::ShowResult(const std::string& panel) {
    constexpr float kSeen = 1.8f;
    // The panel's name is captured by value, since this runs long after ShowResult has returned.
    const auto show = [panel] {
        if (!IsInside()) return;
        UIManager::instance().ResetMainUI(true);
        UIManager::instance().OpenUI("UIMain");
        UIManager::instance().OpenUI(panel);
    };
    TimeTaskManager::instance().AddTask({this, show}, kSeen);
}

void EndlessPurgatoryManager::OpenAgain() {
    // The exchange stands first so that any finished change of map uses up the flag, even one that
    // leads elsewhere than the world map. Otherwise the window could open on a much later arrival.
    if (!std::exchange(m_comesBack, false) || SceneHelper::s_currentMapType() != Map_Type::World_Map) return;
    UIManager::instance().CloseAllUI();
    UIManager::instance().OpenUI("UIEndlessPurgatory");
}

static const Processers s_tower{
    {GameCode::cmd_gs2c_tower_info,
     [](const gs2c_tower_info& message) { Tower().SetInfo(message.cur_layer(), message.is_receive() == 1); }},
    {GameCode::cmd_gs2c_tower_get_gift,
     [](const gs2c_tower_get_gift& reply) {
         constexpr int32_t kTaken = 1;
         // The info that is asked for here sets hasReceiveFlg to what the server holds.
         if (reply.retcode() != kTaken) return EndlessPurgatoryManager::RequestInfo();  // it may wait still
         Tower().hasReceiveFlg = true;
         Raise(UIEventEnum::PurgatoryInit);
     }},
    {GameCode::cmd_gs2c_tower_sweep,
     [](const gs2c_tower_sweep& reply) {
         if (reply.ret_code() != 0) return;
         // Fills m_sweeps, which the panel opened next reads.
         Tower().SweepSuccess();
         UIManager::instance().OpenUI("UIPurgatorySweeps");
     }},
    {GameCode::cmd_gs2c_tower_fail,
     [](const gs2c_tower_fail&) {
         Raise(UIEventEnum::CloseTarget);
         Tower().m_surplus = std::max(Tower().m_surplus - 1, 0);
         Tower().ShowResult("UIPurgatoryFail");
     }},
};
