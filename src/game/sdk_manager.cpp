/*
 * Hands log-in, log-out and crash reports to the channel's layer, and clears the log-in flags on
 * the game's own log-out event once Init has subscribed to it.
 */
#include "game/sdk_manager.h"

#include "framework/core/debug_helper.h"
#include "framework/core/define.h"
#include "framework/core/game_events.h"
#include "platform/device/host.h"

void AppConst::Init() {
    BundleName = Host::kPackageName;
    LoginVerify = Define::Setting("loginVerify");
    LoginVerifyKey = Define::Setting("loginVerifyKey");
    GameId = Define::Setting("loginVerifyGame");
}

void XSDKManager::Init() { Listen(GameEventEnum::Game_Logout, this, &XSDKManager::LoggedOut); }

// A setting that can't be read as a boolean counts as no channel.
bool XSDKManager::UseSdk() { return ReadBool(Define::Setting("useChannelSdk")).value_or(false); }

void XSDKManager::Login() {
    if (!m_isLogin) ChannelSdk::Call("Login");
    DebugHelper::Log(DebugTypeEnum::RunningLog, Format("SDK Login State is {0}", m_isLogin));
}
void XSDKManager::Logout() {
    // The flags are not touched here; LoggedOut clears them when Game_Logout is raised.
    ChannelSdk::Call("Logout");
    DebugHelper::Log(DebugTypeEnum::RunningLog, Format("SDK Logout State is {0}", m_isLogin));
}

int32_t XSDKManager::Platform() { return ChannelSdk::kPlatform; }
int32_t XSDKManager::channelType() { return ChannelSdk::kChannelType; }

void XSDKManager::SendException(const std::exception& error, const std::string& message) {
    CrashReport::Send(message + error.what());
}
