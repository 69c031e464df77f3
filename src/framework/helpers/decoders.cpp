/*
 * Turns packed table cells into lists and maps, hashes text, and lists what a folder holds. Table
 * cells are read leniently: a bad piece becomes 0 or is left out, so one typing error doesn't cost
 * the whole cell. Both folder listings share one local function, while a failing digest throws.
 */
#include <openssl/evp.h>

#include <filesystem>

#include "config/cells.h"
#include "framework/core/debug_helper.h"
#include "framework/helpers/helpers.h"

// Packed cells, digests and folders.
namespace {
std::vector<std::string> Entries(std::string_view path, bool folders) {
    constexpr std::string_view kScheme = "file://";
    if (path.starts_with(kScheme)) path.remove_prefix(kScheme.size());
    std::vector<std::string> names;
    std::error_code error;
    // With the error code passed in, a folder that can't be opened gives an empty loop instead of
    // an exception, and the caller gets an empty list.
    for (const auto& entry : std::filesystem::directory_iterator(path, error)) {
        // The comparison picks either folders or everything else. The order is whatever the file
        // system gives, so callers that need one must sort.
        if (entry.is_directory(error) == folders && entry.path().extension() != ".meta") names.push_back(entry.path());
    }
    if (error) DebugHelper::LogError(DebugTypeEnum::PathLog, "Not found this path: " + std::string(path));
    return names;
}
}  // namespace

std::vector<std::string> Helpers::NormalDecode(std::string_view str) { return Split(str, ';'); }

std::vector<int32_t> Helpers::NormalDecodeToInt(std::string_view str, char sa) {
    if (str.empty()) return {};
    if (str.ends_with(sa)) str.remove_suffix(1);
    return Cells::Places(str, sa);
}

OrderedMap<uint8_t, int32_t> Helpers::DecodeToNpcServices(std::string_view func) {
    OrderedMap<uint8_t, int32_t> services;
    for (const std::string& pair : Split(func, ';')) {
        const auto pieces = Split(pair, ',');
        const auto kind = ReadInt(pieces[0]);
        const auto value = pieces.size() > 1 ? ReadInt(pieces[1]) : std::nullopt;
        // The range check comes before the cast, which would otherwise turn 300 into service 44.
        if (!kind || !value || *kind < 0 || *kind > 255) continue;
        // The first entry stays: "1,100;1,5" keeps 100 and logs the second.
        if (!services.emplace(static_cast<uint8_t>(*kind), *value).second) {
            DebugHelper::LogError(DebugTypeEnum::GameLogicLog, "an NPC offers service " + pieces[0] + " twice");
        }
    }
    return services;
}

std::string Helpers::GetMD5(std::string_view myString) {
    unsigned char digest[EVP_MAX_MD_SIZE];
    unsigned size = 0;
    if (!EVP_Digest(myString.data(), myString.size(), digest, &size, EVP_md5(), nullptr)) {
        throw std::runtime_error("no MD5 digest here");
    }
    std::string text;
    for (unsigned i = 0; i < size; ++i) {
        // High half first, so the byte 0x0A becomes "0a"; sixteen bytes give 32 characters.
        text += "0123456789abcdef"[digest[i] >> 4];
        text += "0123456789abcdef"[digest[i] & 15];
    }
    return text;
}

std::vector<std::string> Helpers::GetSubDirectorys(std::string_view path) { return Entries(path, true); }
std::vector<std::string> Helpers::GetSubFiles(std::string_view path) { return Entries(path, false); }
