#pragma once
#include <cstdint>
#include <string>

// The machine that the client runs on, and the outside services that a desktop does not have: these answer as the game
// expects of absent ones.
enum class PlatformKind { Desktop, Android, Apple };
enum class NetworkKind { None, Lan, Carrier };

namespace Host {
inline PlatformKind platform = PlatformKind::Desktop;  // what the game takes it for: a phone has a back key
inline constexpr bool kHasNotch = false;
inline constexpr const char* kPackageName = "org.qinglan.client";
inline constexpr const char* kVersionName = "1.0.0";
inline constexpr int32_t kBatteryPercent = 100;
inline constexpr const char* kAdvertisingId = "";

std::string DeviceId();      // random, made once and kept
std::string DeviceSecret();  // the same, but never leaves the machine
NetworkKind Network();
bool OpenWebAddress(const std::string& address);  // in the user's browser; http and https only
bool InstallPackage(const std::string& file);     // the system's own packages serve here: says so, and false
}  // namespace Host

// The log-in and shop of a distribution channel.
namespace ChannelSdk {
inline constexpr bool kIsInUse = false;
inline constexpr int32_t kPlatform = 300;
inline constexpr int32_t kChannelType = 0;
inline constexpr const char* kGameId = "-1";
inline constexpr bool kHasExitDialog = false;
void Call(const std::string& operation);  // only logs
}  // namespace ChannelSdk

namespace CrashReport {
void Send(const std::string& text);  // a log line
}

namespace VoiceService {
inline constexpr int32_t kFailure = 10000;  // what every request gives
}
