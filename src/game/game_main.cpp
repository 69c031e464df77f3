/*
 * Connects the platform's life cycle to the game: settings are read and applied first, then
 * Started creates the Game, and frames, fixed steps, pauses and focus changes are passed on to it.
 * Each of these callbacks checks m_game, since it may come before the start or after the end.
 * Pause and focus both open and close the same heartbeat, so each asks whether it is already open.
 */
#include "game/game_main.h"

#include "features/channel/sdk_manager.h"
#include "framework/core/define.h"
#include "framework/core/game_events.h"
#include "framework/core/remote_log.h"
#include "framework/resources/resource_system.h"
#include "game/game.h"
#include "net/network_check.h"
#include "net/network_helper.h"
#include "net/servers.h"
#include "platform/assets/texture.h"
#include "platform/device/files.h"
#include "platform/device/host.h"
#include "platform/objects/clock.h"
#include "ui/diagnostics.h"
#include "ui/ui_loading.h"
#include "ui/ui_root.h"

namespace {
// At 30 frames a second; a higher frame rate cleans more often.
constexpr int64_t kFramesBetweenCleanings = 9000;  // five minutes
}

GameMain& GameMain::Start() {
    // Has to come first, because Created takes its values from these settings as soon as the
    // instance is made.
    Define::ReadSettings();
    UIRootInstrance::instance();
    return *GameMain::instance();
}

void GameMain::Created() {
    SceneSingleInstanceDontDestroy::Created();
    ServerIP = static_cast<EServerIp>(ReadInt(Define::Setting("serverChoice")).value_or(1));
    m_loginIp = Define::Setting("loginIp");
    // A port that is missing or not a number keeps the default of the member; the channel and the
    // flags below work the same way.
    m_loginPort = ReadInt(Define::Setting("loginPort")).value_or(m_loginPort);
    loginTexture = Define::Setting("loginPicture");
    CrashReportAppId = Define::Setting("crashReportId");
    BigChannelID = ReadInt(Define::Setting("bigChannel")).value_or(BigChannelID);
    // Without a setting the loading screen keeps the picture it has.
    if (const std::string picture = Define::Setting("loadingPicture"); !picture.empty()) {
        UILoading::loadingTexture = AssetStore::Get().Load<Texture>(picture);
    }
    if (Define::Setting("platform") == "android") Host::platform = PlatformKind::Android;
    // Pairs each setting with the member it fills, so a further flag needs just one more entry.
    const std::pair<const char*, bool*> flags[] = {
        {"checkVersion", &m_isCheckVersion}, {"showLog", &ShowLog}, {"showWarn", &ShowWarn}, {"showError", &ShowError}};
    for (const auto& [name, flag] : flags) *flag = ReadBool(Define::Setting(name)).value_or(*flag);
}

void GameMain::ChooseServer() const {
    // A reference into the shared link targets, so the assignments below change the address that
    // the network code reads.
    LinkTargets::Server& login = NetworkHelper::Targets().login;
    switch (ServerIP) {
        case EServerIp::ReleaseAndPublish: break;  // the version check tells
        case EServerIp::SpecifiedIp: login = {m_loginIp, m_loginPort}; break;
        case EServerIp::Out: login = {Define::Setting("testIp"), 20031}; break;
        case EServerIp::LanOne: login = {Define::Setting("lanIp1"), 20011}; break;
        case EServerIp::LanTwo: login = {Define::Setting("lanIp2"), 40001}; break;
    }
}

void GameMain::Started() {
    // The address and the log switches are settled before Game::Init, which already enters the
    // first state.
    ChooseServer();
    ResourceSystem::s_InitSteam = m_isCheckVersion;
    DebugHelper::SetLogFilePath(FileLogLevel, Files::PersistentFolder());
    DebugHelper::SetLog(ShowLog);
    DebugHelper::SetWarn(ShowWarn);
    DebugHelper::SetError(ShowError);
    DebugHelper::SetShowInWindow(false);
    Debuger::instance().Start(Define::Setting("debugHost"));
    if (ReadBool(Define::Setting("showDiagnostics")).value_or(false)) ShowDiagnostics();
    DebugHelper::Log(DebugTypeEnum::Start, "=================Start===================");
    m_game = std::make_shared<Game>();
    m_game->Init();
    // Game listens to its own events in Init; this one arrives here and is passed on to the same
    // GameLogout.
    Listen(GameEventEnum::Game_Logout, this, &GameMain::GameLogout);
}

void GameMain::Frame() {
    if (m_game) m_game->Update();
    if (Clock::FrameCount() % kFramesBetweenCleanings == 0) AssetStore::Get().ReleaseUnused();
}
void GameMain::FixedStep() {
    if (m_game) m_game->FixedUpdate();
}

void GameMain::GameLogout() {
    if (m_game) m_game->GameLogout();
}

void GameMain::Paused(bool paused) {
    if (!m_game) return;
    Raise(paused ? GameEventEnum::Game_Pause : GameEventEnum::Game_Resume);
    NetworkCheck& check = *NetworkCheck::instance();
    // Closed during a pause and opened on return, unless a focus change has already done so.
    if (paused)
        check.CloseHeartbeat();
    else if (!check.isOpenHeartBeat())
        check.OpenHeartbeat();
    // While the regular heartbeat is closed, the map server's connection is told to send its own;
    // on return this is switched off again.
    MapServer::instance().SetSendHeart(paused);  // nobody else beats now
}

void GameMain::Focused(bool focused) {
    if (!m_game) return;
    NetworkCheck& check = *NetworkCheck::instance();
    if (!focused)
        check.CloseHeartbeat();
    else if (!check.isOpenHeartBeat())
        check.OpenHeartbeat();
    const bool isThrownOut = XSDKManager::UseSdk() && XSDKManager::instance().IsLogout();
    // Sent on a loss of focus as well as on its return, but only in play and while the channel
    // still has the player logged in.
    if (GSM::instance().IsIn(GameStateEnum::Game_Play) && !isThrownOut) check.SendHeartBast();
}

void GameMain::Quitting() {
    if (!m_game) return;
    m_game->GameDestroy();
    // From here on the checks of m_game turn late frames, pauses and a second quit into nothing.
    m_game = nullptr;
    NetworkCheck::instance()->CloseHeartbeat();
}
