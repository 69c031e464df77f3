#include "framework/core/debug_save_file.h"

#include <filesystem>

#include "framework/time/date_time.h"
#include "platform/device/files.h"

void DebugSaveFileManager::Created() {
    SceneSingleInstanceDontDestroy::Created();
    static const DateTime start = DateTime::Now();
    m_foldPath = Files::PersistentFolder() + Format("/logs/{0}-{1}-{2}-{3}-{4}", start.Month(), start.Day(),
                                                    start.Hour(), start.Minute(), start.Second());
    std::error_code error;  // without the folder the lines go nowhere
    std::filesystem::create_directories(m_foldPath, error);
    OpenNext();
}

void DebugSaveFileManager::OpenNext() {
    m_file.close();
    m_file.open(m_foldPath + Format("/Debug_log{0}.txt", m_index++), std::ios::trunc);
}

void DebugSaveFileManager::AddLog(std::string_view log) {
    m_file << log << '\n';
    if (m_file.tellp() > LOG_MAX_SIZE) OpenNext();
}
