#pragma once
#include <fstream>

#include "framework/core/singletons.h"

// A log of this run alone, in small numbered files; for tracing by hand, nothing writes to it by itself.
class DebugSaveFileManager : public SceneSingleInstanceDontDestroy<DebugSaveFileManager> {
public:
    static constexpr const char* kName = "DebugSaveFileManager";
    static constexpr int64_t LOG_MAX_SIZE = 5120;  // the line that passes it is a file's last

    void Created() override;
    void Destroyed() override { m_file.close(); }
    void AddLog(std::string_view log);

private:
    void OpenNext();

    std::ofstream m_file;
    int32_t m_index = 0;
    std::string m_foldPath;
};
