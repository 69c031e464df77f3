#pragma once
#include <string>
#include <string_view>
#include <vector>

enum class DebugTypeEnum : int32_t {
    Start,
    ResourseLog,
    PathLog,
    OtherLog,
    RunningLog,
    DownLoadLog,
    MsgLog,
    NetWorkLog,
    UILog,
    GameLogicLog,
    End
};

enum class DebugLevel : int32_t { None, Debug, Warning, Error, Exception };

// Writes lines with a channel to the console and to a rolling file. Any thread may log; logging never fails its caller.
class DebugHelper {
public:
    static void Log(DebugTypeEnum type, std::string_view text);
    static void LogWarning(DebugTypeEnum type, std::string_view text);
    static void LogError(DebugTypeEnum type, std::string_view text);

    // All off until start-up sets them. Ask before building a costly text.
    static bool ShowLog();
    static bool ShowWarn();
    static bool ShowError();
    static bool ShowInWindow();
    static void SetLog(bool on);
    static void SetWarn(bool on);
    static void SetError(bool on);
    static void SetShowInWindow(bool on);
    // From here on lines go to a file below the folder too, those of the platform among them; without
    // a folder only to the console.
    static void SetLogFilePath(DebugLevel fileLogLevel, const std::string& folder);

    struct Line {
        std::string text;
        int64_t time;  // Unix seconds
    };
    // The last 120 lines of the channel, kept while ShowInWindow is on.
    static std::vector<Line> Kept(DebugTypeEnum type);
};
