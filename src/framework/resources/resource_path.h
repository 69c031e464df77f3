#pragma once
#include <optional>
#include <string>

#include "platform/base/callback.h"

enum class ResourceType : int32_t {
    Type_NONE,      // the path is a whole address
    Type_Resource,  // built in
    Type_Stream,    // a file that an update has put into the persistent folder
    Type_Download   // the same
};

class ResourceFileInfo {
public:
    ResourceFileInfo(std::string path, ResourceType type) : m_path(std::move(path)), m_loaderType(type) {}
    std::string Path() const;  // of a built-in resource, or an address
    ResourceType Type() const { return m_loaderType; }

private:
    std::string m_path;
    ResourceType m_loaderType;
};

// Tells where a resource name, its "head", leads. Everything built in is known under its own path; the list that an
// update has put into the persistent folder lies over that.
class ResourcePathHelper {
public:
    static std::optional<ResourceFileInfo> GetPath(const std::string& head);

    // The file's name as its users know the asset, when an update has brought it under another one.
    static std::string NameOf(const std::string& url);

    static bool InitResource();                      // false when nothing is built in
    static void InitSteam(Callback<void()> isRead);  // a list that is missing or broken changes nothing
    static void Clear();

private:
    static void ReadDownloaded(std::string_view text);
};
