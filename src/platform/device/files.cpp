/*
 * Finds the client's folders and reads and writes whole files in them. The persistent and
 * temporary folders come from g_folder when it is set, otherwise from the user's environment, and
 * Made creates them on each request. Read and Write report failure through their results and don't
 * log it.
 */
#include "platform/device/files.h"

#include <fcntl.h>
#include <unistd.h>

#include <cstdlib>
#include <filesystem>
#include <fstream>

namespace fs = std::filesystem;

namespace {
constexpr const char* kName = "qinglan";
// Empty means the user's own folders. Paths handed out before a change still point to the old
// place.
std::string g_folder;

std::string UserFolder(const char* variable, const char* below) {
    const char* given = std::getenv(variable);
    // A relative path in the variable is ignored, as it would depend on the working folder.
    if (given && *given == '/') return std::string(given) + "/" + kName;
    const char* home = std::getenv("HOME");
    return (home && *home ? std::string(home) + below : fs::temp_directory_path().string()) + "/" + kName;
}

std::string Made(std::string folder) {
    std::error_code error;
    // create_directories is true only when it made something, so the rights of an existing folder
    // stay as the user set them.
    if (fs::create_directories(folder, error)) fs::permissions(folder, fs::perms::owner_all, error);
    if (error) PlatformLog(LogKind::Error, folder + ": " + error.message());
    return folder;
}
}  // namespace

std::string Files::ProjectFolder() { return PROJECT_FOLDER; }

std::string Files::ProgramFolder() {
    static const std::string folder = fs::read_symlink("/proc/self/exe").parent_path().string();
    return folder;
}

std::string Files::PersistentFolder() {
    return Made(g_folder.empty() ? UserFolder("XDG_DATA_HOME", "/.local/share") : g_folder);
}

std::string Files::TemporaryFolder() {
    return Made(g_folder.empty() ? UserFolder("XDG_CACHE_HOME", "/.cache") : g_folder + "/temporary");
}

void Files::SetPersistentFolder(std::string folder) { g_folder = std::move(folder); }

int64_t Files::FreeSpace() {
    std::error_code error;
    const fs::space_info space = fs::space(PersistentFolder(), error);
    return error ? 0 : static_cast<int64_t>(space.available);
}

std::optional<std::string> Files::Read(const std::string& path) {
    std::error_code error;
    // On Linux a folder can be opened as a stream as well, so it is refused here.
    if (!fs::is_regular_file(path, error)) return std::nullopt;
    std::ifstream file(path, std::ios::binary);
    if (!file) return std::nullopt;
    std::string bytes(static_cast<std::size_t>(fs::file_size(path, error)), '\0');
    file.read(bytes.data(), static_cast<std::streamsize>(bytes.size()));
    // The file may have shrunk since its size was taken; only what was read is kept.
    bytes.resize(static_cast<std::size_t>(file.gcount()));
    return bytes;
}

bool Files::Write(const std::string& path, std::string_view bytes) {
    // Lies in the target's own folder, since rename can't cross file systems.
    const std::string aside = path + "." + std::to_string(gettid());  // another client may write too
    const int file = open(aside.c_str(), O_WRONLY | O_CREAT | O_TRUNC | O_CLOEXEC, S_IRUSR | S_IWUSR);
    if (file < 0) return false;
    bool whole = true;
    while (whole && !bytes.empty()) {
        // One call may take fewer bytes than offered, hence the loop.
        const ssize_t count = write(file, bytes.data(), bytes.size());
        whole = count > 0;
        if (whole) bytes.remove_prefix(static_cast<std::size_t>(count));
    }
    // The bytes must reach the disk before the rename, or a power cut could leave the new name on
    // an incomplete file. The call stands left of && so that it, like close below, runs even after
    // a failure.
    whole = fsync(file) == 0 && whole;
    whole = close(file) == 0 && whole;
    if (whole && std::rename(aside.c_str(), path.c_str()) == 0) return true;
    unlink(aside.c_str());
    return false;
}
