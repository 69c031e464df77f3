#include "framework/core/debug_helper.h"

#include <atomic>
#include <cstdio>
#include <deque>
#include <filesystem>
#include <fstream>
#include <mutex>

#include "platform/objects/clock.h"

namespace {
constexpr std::uintmax_t kLargestFile = 10'485'760;
constexpr std::size_t kKeptLines = 120;

std::atomic<bool> g_log, g_warn, g_error, g_inWindow;
std::mutex g_mutex;  // over everything below
std::string g_folder;
std::map<DebugTypeEnum, std::deque<DebugHelper::Line>> g_kept;

std::string Name(DebugTypeEnum type) {
    static constexpr const char* kNames[] = {"Start",      "ResourseLog",  "PathLog", "OtherLog",
                                             "RunningLog", "DownLoadLog",  "MsgLog",  "NetWorkLog",
                                             "UILog",      "GameLogicLog", "End"};
    const auto index = static_cast<std::size_t>(type);
    return index < std::size(kNames) ? kNames[index] : ToText(static_cast<int32_t>(type));
}

std::string LocalTime(const char* pattern) {
    const int64_t now = Clock::NowMicroseconds() / 1'000'000;
    const std::time_t shifted = now + Clock::ZoneOffset(now);
    std::tm parts{};
    gmtime_r(&shifted, &parts);
    char text[64];
    return {text, std::strftime(text, sizeof(text), pattern, &parts)};
}

// "lastfile.txt" names the file to go on with. It counts only while that lies in the log folder.
std::filesystem::path CurrentFile(const std::filesystem::path& folder) {
    namespace fs = std::filesystem;
    const fs::path pointer = folder / "lastfile.txt";
    std::string last;
    if (std::ifstream file(pointer); file) last.assign(std::istreambuf_iterator<char>(file), {});
    const fs::path named = last;
    std::error_code error;
    if (!last.empty() && named != pointer && named == folder / named.filename() && fs::is_regular_file(named, error) &&
        fs::file_size(named, error) <= kLargestFile) {
        return named;
    }
    const fs::path fresh = folder / (LocalTime("%Y%m%d%H%M%S") + ".txt");
    std::ofstream(pointer, std::ios::trunc) << fresh.string();
    return fresh;
}

void AppendToFile(const std::string& message) {
    if (g_folder.empty()) return;
    try {
        std::filesystem::create_directories(g_folder);
        std::ofstream file(CurrentFile(g_folder), std::ios::app);
        file << LocalTime("%Y-%m-%d %H:%M:%S") << ':' << message << '\n';
    } catch (const std::exception&) {
        // The console has the line; a full disk must not stop the game.
    }
}

void Write(bool on, const char* severity, DebugTypeEnum type, std::string_view text) {
    if (!on || text.empty()) return;
    const std::string message = Name(type) + " log:  " + std::string(text);
    const std::lock_guard lock(g_mutex);
    if (g_inWindow) {
        auto& kept = g_kept[type];
        kept.push_back({std::string(text), Clock::NowMicroseconds() / 1'000'000});
        if (kept.size() > kKeptLines) kept.pop_front();
    }
    std::fprintf(stderr, "%s%s\n", severity, message.c_str());
    AppendToFile(message);
}

// Errors that the platform caught in the game's code. They print whatever the switches say.
void WriteForPlatform(LogKind kind, std::string_view text) {
    static constexpr const char* kSeverities[] = {"", "warning: ", "error: "};
    Write(true, kSeverities[static_cast<std::size_t>(kind)], DebugTypeEnum::RunningLog, text);
}
}  // namespace

void DebugHelper::Log(DebugTypeEnum type, std::string_view text) { Write(g_log, "", type, text); }
void DebugHelper::LogWarning(DebugTypeEnum type, std::string_view text) { Write(g_warn, "warning: ", type, text); }
void DebugHelper::LogError(DebugTypeEnum type, std::string_view text) { Write(g_error, "error: ", type, text); }

bool DebugHelper::ShowLog() { return g_log; }
bool DebugHelper::ShowWarn() { return g_warn; }
bool DebugHelper::ShowError() { return g_error; }
bool DebugHelper::ShowInWindow() { return g_inWindow; }
void DebugHelper::SetLog(bool on) { g_log = on; }
void DebugHelper::SetWarn(bool on) { g_warn = on; }
void DebugHelper::SetError(bool on) { g_error = on; }
void DebugHelper::SetShowInWindow(bool on) { g_inWindow = on; }

void DebugHelper::SetLogFilePath(DebugLevel /*fileLogLevel*/, const std::string& folder) {
    const std::lock_guard lock(g_mutex);
    g_folder = folder.empty() ? "" : folder + "/logs/";
    SetLogSink(&WriteForPlatform);
}

std::vector<DebugHelper::Line> DebugHelper::Kept(DebugTypeEnum type) {
    const std::lock_guard lock(g_mutex);
    const auto found = g_kept.find(type);
    if (found == g_kept.end()) return {};
    return {found->second.begin(), found->second.end()};
}
