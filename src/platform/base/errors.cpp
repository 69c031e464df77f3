/*
 * Raises, stops and reports errors. ThrowAbsent words the message with the place of the failure;
 * when that place is only ref.h, it walks the call stack to find who used the reference. Guard
 * catches what a call throws and passes it to PlatformLog, which writes to whichever sink is set
 * at that moment.
 */
#include "platform/base/errors.h"

#include <backtrace.h>
#include <cxxabi.h>

#include <atomic>
#include <cstdio>
#include <cstdlib>
#include <memory>
#include <string>

namespace {
void WriteToStderr(LogKind kind, std::string_view text) {
    static constexpr const char* kNames[] = {"info", "warning", "error"};
    std::fprintf(stderr, "%s: %.*s\n", kNames[static_cast<int>(kind)], static_cast<int>(text.size()), text.data());
}
// Atomic, so that the sink can be replaced while another thread logs.
std::atomic<LogSink> g_sink = &WriteToStderr;

// The use of an absent Ref, read from the call stack: its operators can't be told a place.
struct Use {
    std::string kind, place;
};
// Called for one frame after another, from the innermost outwards; 0 goes on and 1 stops. Frames
// of this file are passed over, those in ref.h give the kind, and the first one beyond them gives
// the place.
int ReadFrame(void* data, uintptr_t /*address*/, const char* file, int line, const char* function) {
    Use& use = *static_cast<Use*>(data);
    const std::string_view path = file ? file : "";
    if (path.ends_with("errors.cpp") || path.ends_with("errors.h")) return 0;
    if (path.ends_with("ref.h")) {
        const std::unique_ptr<char, decltype(&std::free)> text(
            abi::__cxa_demangle(function ? function : "", nullptr, nullptr, nullptr), &std::free);
        const std::string_view name = text ? text.get() : "";
        // In "Ref<Unit>::operator->() const" begin is 0 and end is 8, which leaves the 4 letters
        // of "Unit".
        const auto begin = name.find("Ref<"), end = name.rfind(">::operator");
        if (begin != name.npos && end != name.npos) use.kind = name.substr(begin + 4, end - begin - 4);
        return 0;
    }
    // Cuts off the folders before the last "src/"; a path without it stays whole.
    const auto folder = path.rfind("src/");
    use.place = std::string(path.substr(folder == path.npos ? 0 : folder)) + ":" + std::to_string(line);
    return 1;
}
Use FindUse() {
    static const auto ignore = [](void*, const char*, int) {};
    // Made once and kept, as libbacktrace has no call to free a state. The 1 lets several threads
    // use it. Its errors are ignored: the kind then stays empty and ThrowAbsent falls back to its
    // general message.
    static backtrace_state* state = backtrace_create_state(nullptr, 1, ignore, nullptr);
    Use use;
    backtrace_full(state, 0, &ReadFrame, ignore, &use);
    return use;
}
}  // namespace

void ThrowAbsent(const char* what, const std::source_location& place) {
    if (std::string_view(place.file_name()).ends_with("/ref.h")) {
        if (const Use use = FindUse(); !use.kind.empty())
            throw AbsentError(use.kind + " is absent (" + use.place + ")");
    }
    throw AbsentError(std::string(what) + " (" + place.file_name() + ":" + std::to_string(place.line()) + ")");
}

// The second handler takes what doesn't derive from std::exception, so neither sort gets past this
// call.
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

// Null brings back the standard sink, so g_sink can be called without a check.
void SetLogSink(LogSink sink) { g_sink = sink ? sink : &WriteToStderr; }

void PlatformLog(LogKind kind, std::string_view text) { g_sink.load()(kind, text); }
