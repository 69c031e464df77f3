#include "support/recorded_host.h"

#include <algorithm>

std::string RecordedHost::Entry::Value(const std::string& name) const {
    const auto found = std::ranges::find(arguments, name, &Arguments::value_type::first);
    return found == arguments.end() ? "" : found->second;
}

std::string RecordedHost::Call(const std::string& service, const std::string& operation, const Arguments& arguments) {
    calls.push_back({service, operation, arguments});
    if (operation == "Login")
        Host::Notify("SDKHandler", "onLoginSuccess",
                     Format(R"({0}"userId":"{1}","userToken":"a&b","userName":"勇者"{2})", "{", user, "}"));
    if (operation == "Logout") Host::Notify("SDKHandler", "onLogoutSuccess", "");
    if (operation == "Exit") Host::Notify("SDKHandler", "onExitSuccess", "");
    if (operation == "GetDownloadProportion") Host::Notify("ResourceDownloadMgr", "OnDownloadProportion", "57");
    if (operation == "IsChannelHasExitDialog") return "true";
    return operation == "channelType" ? "7" : "";
}

int32_t RecordedHost::Count(const std::string& operation) const {
    return static_cast<int32_t>(std::ranges::count(calls, operation, &Entry::operation));
}
const RecordedHost::Entry* RecordedHost::Last(const std::string& operation) const {
    const auto found =
        std::find_if(calls.rbegin(), calls.rend(), [&](const Entry& e) { return e.operation == operation; });
    return found == calls.rend() ? nullptr : &*found;
}
