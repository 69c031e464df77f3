/*
 * Answers questions about the device and links the client with outside services. Calls go out at
 * once through the HostServices object that was set; notices come back through Notify, which only
 * queues them until s_tell hands each to the listener registered under its name. With no services
 * set, Call gives empty text and the rest works on its own.
 */
#include "platform/device/host.h"

#include <ifaddrs.h>
#include <net/if.h>
#include <spawn.h>
#include <sys/wait.h>

#include <filesystem>
#include <random>
#include <thread>

#include "platform/base/errors.h"
#include "platform/device/files.h"
#include "platform/objects/loop.h"

// POSIX leaves this declaration to the program; it passes our environment on to the spawned child.
extern char** environ;

namespace {
// Apart from the preferences: the game clears those, and an account hangs on it.
std::string KeptRandom(const char* name) {
    // Keyed by the full path, so another persistent folder gets an id of its own.
    static std::map<std::string, std::string> unstored;  // it holds for the run all the same
    const std::string folder = Files::PersistentFolder() + "/settings", file = folder + "/" + name;
    // The stored file comes first, then the memory of this run, and only then is a new id drawn.
    // An empty file counts as none.
    if (const auto kept = Files::Read(file); kept && !kept->empty()) return *kept;
    if (const auto known = unstored.find(file); known != unstored.end()) return known->second;
    std::random_device random;
    std::string id;
    // 32 hex digits of 4 bits each make 128 random bits.
    for (int i = 0; i < 32; ++i) id += "0123456789abcdef"[random() % 16];
    std::error_code error;
    std::filesystem::create_directories(folder, error);
    if (!Files::Write(file, id)) {
        PlatformLog(LogKind::Error, file + ": can't be written");
        unstored[file] = id;
    }
    return id;
}
}  // namespace

std::string Host::DeviceId() { return KeptRandom("device_id"); }
std::string Host::DeviceSecret() { return KeptRandom("device_secret"); }

NetworkKind Host::Network() {
    ifaddrs* all = nullptr;
    if (getifaddrs(&all) != 0) return NetworkKind::None;
    bool isUp = false;
    for (const ifaddrs* one = all; one; one = one->ifa_next) {
        constexpr unsigned kRunning = IFF_UP | IFF_RUNNING;
        // An interface may come without an address, so the pointer is tested before the family.
        const bool isInternet =
            one->ifa_addr && (one->ifa_addr->sa_family == AF_INET || one->ifa_addr->sa_family == AF_INET6);
        isUp |= isInternet && (one->ifa_flags & kRunning) == kRunning;  // the loopback too: a server may run here
    }
    freeifaddrs(all);
    // Lan stands for any working connection; wireless isn't told apart.
    return isUp ? NetworkKind::Lan : NetworkKind::None;
}

int32_t Host::BatteryPercent() {
    std::error_code error;
    // With the error code a missing folder gives an empty loop instead of an exception, and the
    // answer is 100.
    for (const auto& supply : std::filesystem::directory_iterator("/sys/class/power_supply", error)) {
        if (!supply.path().filename().string().starts_with("BAT")) continue;  // a mouse has one too
        const auto percent = Files::Read(supply.path() / "capacity");
        // The file's text ends in a line break, so "87\n" is cut to "87". A battery that can't be
        // read leaves the turn to the next.
        if (const auto number = percent ? ReadInt(Split(*percent, '\n').front()) : std::nullopt) return *number;
    }
    return 100;
}

bool Host::OpenWebAddress(const std::string& address) {
    if (!address.starts_with("http://") && !address.starts_with("https://")) {
        PlatformLog(LogKind::Warning, "no web address: " + address);
        return false;
    }
    // The argument list wants writable characters, hence the copies.
    std::string program = "xdg-open", argument = address;
    char* arguments[] = {program.data(), argument.data(), nullptr};
    pid_t child = 0;
    if (posix_spawnp(&child, program.c_str(), nullptr, nullptr, arguments, environ) != 0) {
        PlatformLog(LogKind::Warning, "no browser opens " + address);
        return false;
    }
    // A finished child stays in the process table until somebody waits for it; the thread does
    // that so the caller needn't. True therefore means that the program started, not that a page
    // opened.
    std::thread([child] { waitpid(child, nullptr, 0); }).detach();
    return true;
}

bool Host::InstallPackage(const std::string& file) {
    // True means the request was handed over; the answer of the service isn't looked at.
    if (HasServices()) return Call("installer", "Install", {{"file", file}}), true;
    PlatformLog(LogKind::Warning, "new versions of the client come with the system's packages; not installed: " + file);
    return false;
}

// ---- Outside services

namespace {
std::shared_ptr<HostServices>& Services() {
    // Made on first use, so that static objects in other files can reach such stores before this
    // file's own statics exist, and never deleted, so that late calls at exit still find them.
    static auto* services = new std::shared_ptr<HostServices>;
    return *services;
}
using Hear = void (*)(const std::string&, const std::string&);
std::map<std::string, Hear>& Listeners() {
    static auto* listeners = new std::map<std::string, Hear>;
    return *listeners;
}
struct Notice {
    std::string listener, notice, text;
};
std::vector<Notice>& Waiting() {
    static auto* notices = new std::vector<Notice>;
    return *notices;
}
const FrameHook s_tell{FrameMoment::Answers, [] {
                           // The queue is emptied before the loop, so a notice sent by a listener
                           // waits for the next round and doesn't disturb this one.
                           for (const Notice& each : std::exchange(Waiting(), {})) {
                               const auto found = Listeners().find(each.listener);
                               if (found == Listeners().end())
                                   PlatformLog(LogKind::Warning, "nobody hears the host's " + each.notice);
                               else
                                   Guard(each.notice, [&] { found->second(each.notice, each.text); });
                           }
                       }};
}  // namespace

// A second listener with the same name replaces the first.
HostListener::HostListener(const char* name, Hear hear) { Listeners()[name] = hear; }

void Host::SetServices(std::shared_ptr<HostServices> services) { Services() = std::move(services); }
bool Host::HasServices() { return Services() != nullptr; }
// No services and an empty answer look the same to the caller; HasServices tells them apart.
std::string Host::Call(const std::string& service, const std::string& operation,
                       const HostServices::Arguments& arguments) {
    return HasServices() ? Services()->Call(service, operation, arguments) : "";
}
// The listener is looked up only on delivery, so it may register after the notice was sent.
void Host::Notify(std::string listener, std::string notice, std::string text) {
    Waiting().push_back({std::move(listener), std::move(notice), std::move(text)});
}

void CrashReport::Start(const std::string& application) {
    Host::Call("crash", "Start", {{"application", application}});
}
void CrashReport::Send(const std::string& text) {
    // Logged first, so the text is on record even when no service takes it.
    PlatformLog(LogKind::Error, "crash report: " + text);
    Host::Call("crash", "Report", {{"text", text}});
}
