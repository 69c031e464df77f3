/*
 * Records each call to the host and answers log-in, log-out, exit and download requests through
 * Host::Notify. Those replies are sent from inside the call, before it returns. Only the download
 * goes on afterwards: a frame hook moves it forward for the one host that asked last, until it is
 * full or that host is destroyed.
 */
#include "support/recorded_host.h"

#include <algorithm>

#include "platform/objects/clock.h"
#include "platform/objects/loop.h"

namespace {
RecordedHost* g_downloading = nullptr;
double g_told = 0;

void TellDownload() {
    g_told = Clock::RealTime();
    Host::Notify("ResourceDownloadMgr", "OnDownloadProportion", ToText(g_downloading->downloaded));
    if (g_downloading->downloaded == 100) g_downloading = nullptr;
}
const FrameHook s_download{FrameMoment::Answers, [] {
                               if (!g_downloading || Clock::RealTime() < g_told + 1) return;
                               // At most once a second: 57 becomes 66, 75, 84, 93 and then 100,
                               // where the cap matters because TellDownload stops at exactly 100.
                               g_downloading->downloaded = std::min(g_downloading->downloaded + 9, 100);
                               TellDownload();
                           }};
}  // namespace

RecordedHost::~RecordedHost() {
    if (g_downloading == this) g_downloading = nullptr;
}

std::string RecordedHost::Entry::Value(const std::string& name) const {
    // The first match counts, and a missing name reads the same as an empty argument.
    const auto found = std::ranges::find(arguments, name, &Arguments::value_type::first);
    return found == arguments.end() ? "" : found->second;
}

void RecordedHost::LogIn(const char* notice) const {
    Host::Notify("SDKHandler", notice,
                 Format(R"({0}"userId":"{1}","userToken":"a&b","userName":"勇者"{2})", "{", user, "}"));
}

std::string RecordedHost::Call(const std::string& service, const std::string& operation, const Arguments& arguments) {
    // Kept before any notice goes out, so whoever reacts to the notice already finds the call
    // recorded.
    calls.push_back({service, operation, arguments});
    if (operation == "Login" && refusals > 0) {
        --refusals;
        Host::Notify("SDKHandler", "onLoginFailed", R"({"msg":"您已取消登录"})");
    } else if (operation == "Login") {
        LogIn();
    }
    if (operation == "Logout") Host::Notify("SDKHandler", "onLogoutSuccess", "");
    if (operation == "Exit") Host::Notify("SDKHandler", "onExitSuccess", "");
    if (operation == "GetDownloadProportion") {
        g_downloading = this;
        TellDownload();
    }
    if (operation == "IsChannelHasExitDialog") return "true";
    return operation == "channelType" ? "7" : "";
}

int32_t RecordedHost::Count(const std::string& operation) const {
    return static_cast<int32_t>(std::ranges::count(calls, operation, &Entry::operation));
}
// The pointer leads into calls, so the next Call may leave it dangling.
const RecordedHost::Entry* RecordedHost::Last(const std::string& operation) const {
    const auto found =
        std::find_if(calls.rbegin(), calls.rend(), [&](const Entry& e) { return e.operation == operation; });
    return found == calls.rend() ? nullptr : &*found;
}
