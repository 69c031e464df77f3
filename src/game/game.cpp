#include "game/game.h"

#include "framework/core/game_events.h"
#include "framework/time/time_task.h"
#include "game/game_states.h"
#include "game/local_save.h"
#include "game/sdk_manager.h"
#include "game/session_order.h"
#include "net/message_processer.h"
#include "net/network_check.h"
#include "net/servers.h"
#include "proto/role.pb.h"
#include "ui/ui_manager.h"

namespace {
void LeaveGame() {
    MapServer::instance().ImmediatelySend(ProtoNetWorkMessage::c2gs_leave_game(), GameCode::cmd_c2gs_leave_game);
}

const Step kTasks{LeaveRole::TimeTaskManager, [] { TimeTaskManager::instance().Release(); }};
}  // namespace

void Game::Init() {
    GSRuntimeType = EGSRuntimeType::NORMAL;
    XSDKManager::instance().Init();
    GEM::instance().AddEvent(GameEventEnum::Return_Login, this, &Game::ReturnLogin);
    GEM::instance().AddEvent(GameEventEnum::Login_GameServer, this, &Game::OnLoginGameServer);
    GoTo(GameStateEnum::Init);
    MessageProcesser::instance().SetNetErrorHandler(
        [](const std::exception& error) { XSDKManager::SendException(error, "NetProcesError:"); });
}

void Game::Update() {
    GSM::instance().Update(m_data);
    MessageProcesser::instance().Update();
}

void Game::FixedUpdate() { TimeTaskManager::instance().Update(); }

void Game::OnLoginGameServer(int32_t runtimeType) {
    if (runtimeType >= 0 && runtimeType < static_cast<int32_t>(EGSRuntimeType::COUNT)) {
        GSRuntimeType = static_cast<EGSRuntimeType>(runtimeType);
    }
}

void Game::GameLogout() {
    UIManager::instance().ClearDepth();
    LocallySaveFile::instance().Save();
    ::Run<NewSession>();
    UIManager::instance().DelAllUI();
    LeaveGame();
    NetworkCheck::instance()->EndSendHearttime();
    GlobalServer::instance().DisConnect();
    MapServer::instance().DisConnect();
    ::Run<LeaveRole>();
    GoTo(GameStateEnum::Login);
}

void Game::GameDestroy() {
    LeaveGame();
    GlobalServer::instance().Over();
    MapServer::instance().Over();
    LocallySaveFile::instance().Save();
    MessageProcesser::instance().SetNetErrorHandler({});
    GEM::instance().RemoveEvent(GameEventEnum::Return_Login, this, &Game::ReturnLogin);
    GEM::instance().RemoveEvent(GameEventEnum::Login_GameServer, this, &Game::OnLoginGameServer);
    GSM::Empty();
}
