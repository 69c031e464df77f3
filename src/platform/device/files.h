#pragma once
#include <cstdint>
#include <optional>
#include <string>

// Where the client's files lie, and reading and writing them whole. Folders are given without a closing slash.
namespace Files {
std::string ProjectFolder();     // holds data/ and src/
std::string ProgramFolder();     // of the running program; what the build packed lies below it
std::string PersistentFolder();  // kept between runs; made when it isn't there
std::string TemporaryFolder();   // may be emptied at any time; made when it isn't there
// Moves both to a folder of the caller's; an empty one moves them back to the user's own.
void SetPersistentFolder(std::string folder);

int64_t FreeSpace();  // bytes left for the persistent folder

std::optional<std::string> Read(const std::string& path);
// Written aside and then renamed, so that nobody ever finds half a file; only the user may read it. False when it
// could not be written: the old file then still stands.
bool Write(const std::string& path, std::string_view bytes);
}  // namespace Files
