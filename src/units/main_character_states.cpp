/*
 * Walks the own character and reports the walk to the map server, and shows him mining. Enter
 * sends the first move message, Update takes a step and sends further ones when he turns or time
 * has passed, and Release sends the stop. These messages all pass IsSilent, so a teleport or a
 * change of map mutes them together. m_perDir and m_counter carry what was last told from one
 * Update to the next.
 */
#include "units/main_character_states.h"

#include "combat/buffs.h"
#include "features/mining/mine_manager.h"
#include "features/mining/npc_mine.h"
#include "framework/helpers/vector3_sc_change.h"
#include "framework/time/server_clock.h"
#include "game/game_global_data.h"
#include "net/servers.h"
#include "proto/unit.pb.h"
#include "scene/map_data.h"
#include "scene/scene_helper.h"
#include "units/walking.h"

using namespace ProtoNetWorkMessage;

namespace {
constexpr float kTellEvery = 0.4f, kTurnCounts = 0.25f;
constexpr float kTurn = 30;  // degrees

// Heights are the server's own business.
template <class Message>
void SetPlace(Message& message, const Vector3& at) {
    int32_t x, y, z;
    Vector3SCChange::C2S(at, x, y, z);
    message.set_map_data_id(GameGlobalData::instance().mapData().m_mapID);
    message.set_pos_x(x);
    message.set_pos_y(y);
    message.set_pos_z(0);
    message.set_time(ServerClock::Milliseconds());
}
}  // namespace

void MainCharacterMoveState::Enter(MainCharacterController& self) {
    self.Play("move");
    self.SetAnimator("move", true);
    m_counter.ResetCounter();
    SendMoveMessage(self);
    self.ShowHideRing(true);
}

void MainCharacterMoveState::Update(MainCharacterController& self) {
    if (IsSilent()) return;
    if (MainCharacterBuffs::instance().IsStuckBuf()) {
        if (!self.Machine().GetNextState()) self.Idle();  // what stunned him may push him too
        return;
    }
    WalkOn(self);
    // Compared with the direction last told, not that of the last step, so a slow curve adds up
    // until it exceeds 30 degrees.
    if (Angle(m_perDir, self.Info()->m_dir) > kTurn) {
        SendMoveMessage(self);
        m_counter.AddStartTime(kTurnCounts);
    }
    if (m_counter.GetPassTime() > kTellEvery) {
        SendMoveMessage(self);
        m_counter.AddStartTime(kTellEvery);
    }
    self.CheckInSafe(false);
}

void MainCharacterMoveState::Release(MainCharacterController& self) {
    self.SetAnimator("move", false);
    SendStopMessage(self);
    self.ShowHideRing(false);
}

void MainCharacterMoveState::OnEvent(MainCharacterController& /*self*/, const std::string& text) { HearSteps(text); }

// The record already names the next map's place while a change goes on.
bool MainCharacterMoveState::IsSilent() const {
    // Update returns on this before WalkOn, so silence also means standing still.
    return m_bTeleport || SceneHelper::IsPreLoadingMap() || GameGlobalData::instance().mapData().m_isChangingMap();
}

void MainCharacterMoveState::SendMoveMessage(const MainCharacterController& self) {
    if (m_isStop || IsSilent()) return;
    const GamePlayerInfo& info = *self.Info();
    // Set only behind the guard, so a direction that was not sent does not count as told.
    m_perDir = info.m_dir;
    c2gs_player_move request;
    SetPlace(request, info.m_pos);
    pre_pos_info& next = *request.mutable_pos_infos();
    int32_t x, y, z;
    // One second ahead: from x -2.5 along x at speed 5 this is 2.5, sent as 250000.
    Vector3SCChange::C2S(info.m_pos + info.m_dir * info.m_speed, x, y, z);
    next.set_x(x);
    next.set_y(y);
    next.set_z(0);
    next.set_time(request.time() + 500);
    MapServer::instance().Send(request);
}

void MainCharacterMoveState::SendStopMessage(const MainCharacterController& self) const {
    if (m_isStop || IsSilent()) return;
    c2gs_player_stop_move request;
    SetPlace(request, self.Info()->m_pos);
    MapServer::instance().Send(request);
}

void MainCharacterMineState::Enter(MainCharacterController& self) {
    // Without a current mine he keeps the direction he has.
    if (const auto& mine = MineManager::instance().CurMine) self.FaceTo(mine->Object().Position());
    self.SetAnimator("wakuang", true);
}
void MainCharacterMineState::Release(MainCharacterController& self) {
    self.SetAnimator("wakuang", false);
    self.ChangeWeaponMesh();  // in the pickaxe's place
}
