#pragma once
#include <cstdint>
#include <memory>
#include <string>
#include <utility>
#include <vector>

// The machine that the client runs on, and the outside services that a desktop does not have: these answer as the game
// expects of absent ones.
enum class PlatformKind { Desktop, Android, Apple };
enum class NetworkKind { None, Lan, Carrier };

// What a phone's host brings besides: the channel's accounts, analytics, crash reports, downloads, the installer. A
// desktop has none of them: then nothing is called, nothing leaves the machine, and every answer is empty.
class HostServices {
public:
    using Arguments = std::vector<std::pair<std::string, std::string>>;
    virtual ~HostServices() = default;
    virtual std::string Call(const std::string& service, const std::string& operation, const Arguments& arguments) = 0;
};

// Hears the host's notices, in a later frame, by the name that the host knows:
//     static const HostListener s_sdk{"SDKHandler", [](const std::string& notice, const std::string& text) { … }};
struct HostListener {
    HostListener(const char* name, void (*hear)(const std::string& notice, const std::string& text));
};

namespace Host {
void SetServices(std::shared_ptr<HostServices> services);
bool HasServices();
std::string Call(const std::string& service, const std::string& operation,
                 const HostServices::Arguments& arguments = {});
void Notify(std::string listener, std::string notice, std::string text);  // by the host

inline PlatformKind platform = PlatformKind::Desktop;  // what the game takes it for: a phone has a back key
inline constexpr bool kHasNotch = false;
inline constexpr const char* kPackageName = "org.qinglan.client";
inline constexpr const char* kVersionName = "1.0.0";
inline constexpr const char* kAdvertisingId = "";

std::string DeviceId();      // random, made once and kept
std::string DeviceSecret();  // the same, but never leaves the machine
NetworkKind Network();
int32_t BatteryPercent();                         // 100 without one
bool OpenWebAddress(const std::string& address);  // in the user's browser; http and https only
// Hands it to the system's installer, which checks whose it is and asks the user. False where there is none: a
// desktop's client comes with the system's packages.
bool InstallPackage(const std::string& file);
}  // namespace Host

namespace CrashReport {
void Start(const std::string& application);  // from then on the service also tells of crashes itself
void Send(const std::string& text);          // without such a service a log line
}  // namespace CrashReport

namespace VoiceService {
inline constexpr int32_t kFailure = 10000;  // what every request gives
}
