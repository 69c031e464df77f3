#include "platform/base/errors.h"

#include <atomic>
#include <cstdio>
#include <string>

namespace {
void WriteToStderr(LogKind kind, std::string_view text) {
    static constexpr const char* kNames[] = {"info", "warning", "error"};
    std::fprintf(stderr, "%s: %.*s\n", kNames[static_cast<int>(kind)], static_cast<int>(text.size()), text.data());
}
std::atomic<LogSink> g_sink = &WriteToStderr;
}  // namespace

void ThrowAbsent(const char* what, const std::source_location& place) {
    throw AbsentError(std::string(what) + " (" + place.file_name() + ":" + std::to_string(place.line()) + ")");
}

bool Guard(std::string_view place, const std::function<void()>& call) {
    try {
        call();
        return true;
    } catch (const std::exception& error) {
        PlatformLog(LogKind::Error, std::string(place) + ": " + error.what());
    } catch (...) {
        PlatformLog(LogKind::Error, std::string(place) + ": an error of unknown kind");
    }
    return false;
}

void SetLogSink(LogSink sink) { g_sink = sink ? sink : &WriteToStderr; }

void PlatformLog(LogKind kind, std::string_view text) { g_sink.load()(kind, text); }
