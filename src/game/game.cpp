/*
 * Drives the client frame by frame and takes the session down again. Each frame updates the state
 * machine, then the network messages, then the steps due once a second; scheduled tasks run on the
 * fixed steps instead. Log-out and the end of the client both run the registered last words and
 * tell the server before the connections go.
 */
#include "game/game.h"

#include "features/channel/sdk_manager.h"
#include "framework/core/broadcast_events.h"
#include "framework/core/game_events.h"
#include "framework/helpers/helpers.h"
#include "framework/time/time_task.h"
#include "game/game_states.h"
#include "game/local_save.h"
#include "game/session_order.h"
#include "net/message_processer.h"
#include "net/network_check.h"
#include "net/servers.h"
#include "platform/device/host.h"
#include "platform/device/input.h"
#include "proto/role.pb.h"
#include "ui/ui_helper.h"
#include "ui/ui_manager.h"

namespace {
void LeaveGame() { MapServer::instance().ImmediatelySend(ProtoNetWorkMessage::c2gs_leave_game()); }

// The channel's own question where it has one.
void AskToQuit() {
    XSDKManager& channel = XSDKManager::instance();
    // A channel with its own exit dialog replaces ours, so the player is asked just once.
    if (XSDKManager::UseSdk() && channel.IsChannelHasExitDialog()) return channel.Exit();
    UIHelper::ShowHintOkCancal(
        Helpers::Language(70367), [] { UICommonHint::Close(); },
        [] {
            if (XSDKManager::UseSdk()) XSDKManager::instance().RequestExitRelease();
            Loop::Get().Quit();
        });
}

// Dropping the scheduler's tasks is part of leaving a role, so timers started for one role do not
// run on into the next.
const Step kTasks{LeaveRole::TimeTaskManager, [] { TimeTaskManager::instance().Release(); }};
const Step kVoice{LeaveRole::LogoutVoiceChat, [] { UICBE::instance().OnEvent(ChatBroadcast::LogoutVoiceChat); }};
}  // namespace

void Game::Init() {
    GSRuntimeType = EGSRuntimeType::NORMAL;
    XSDKManager::instance().Init();
    Listen(GameEventEnum::Return_Login, this, &Game::ReturnLogin);
    Listen(GameEventEnum::Login_GameServer, this, &Game::OnLoginGameServer);
    GoTo(GameStateEnum::Init);
    MessageProcesser::instance().SetNetErrorHandler(
        [](const std::exception& error) { XSDKManager::SendException(error, "NetProcesError:"); });
}

void Game::Update() {
    GSM::instance().Update(m_data);
    MessageProcesser::instance().Update();
    if (Host::platform == PlatformKind::Android && Input::WentDown(Key::Escape)) AskToQuit();
    Tick();
}

void Game::Tick() {
    const int64_t second = DateTime::Now().Ticks() / DateTime::kSecond;
    // Compares for difference, not for greater: a clock set back also counts as a new second, and
    // a frame that took three seconds runs the steps once.
    if (std::exchange(m_lastSecond, second) != second) ::Run<EachSecond>();
}

void Game::FixedUpdate() { TimeTaskManager::instance().Update(); }

void Game::OnLoginGameServer(int32_t runtimeType) {
    // START, COUNT and numbers outside them leave the mode as it was.
    if (runtimeType >= 0 && runtimeType < static_cast<int32_t>(EGSRuntimeType::COUNT)) {
        GSRuntimeType = static_cast<EGSRuntimeType>(runtimeType);
    }
}

void Game::GameLogout() {
    UIManager::instance().ClearDepth();
    // Saved first, while the records of the role are still there; the steps below replace them.
    LocallySaveFile::instance().Save();
    ::Run<NewSession>();
    ::Run<LastWords>();
    UIManager::instance().DelAllUI();
    ::Run<LeaveMap>();
    // The farewell needs the connection, so it is sent before both servers are disconnected.
    LeaveGame();
    NetworkCheck::instance()->EndSendHearttime();
    GlobalServer::instance().DisConnect();
    MapServer::instance().DisConnect();
    ::Run<LeaveRole>();
    GoTo(GameStateEnum::Login);
}

void Game::GameDestroy() {
    ::Run<LastWords>();
    LeaveGame();
    GlobalServer::instance().Over();
    MapServer::instance().Over();
    LocallySaveFile::instance().Save();
    // The handler and both listeners are withdrawn, since this object is about to go and must not
    // be called afterwards.
    MessageProcesser::instance().SetNetErrorHandler({});
    StopListening(GameEventEnum::Return_Login, this, &Game::ReturnLogin);
    StopListening(GameEventEnum::Login_GameServer, this, &Game::OnLoginGameServer);
    GSM::Empty();
}
