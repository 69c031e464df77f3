/*
 * Turns a resource name into the path or address to load. GetPath asks the list of downloads first
 * and the built-in store second; NameOf goes the other way, from an address back to the name.
 * InitSteam fetches the list through ResourceSystem and fills the shared map. Reading only adds or
 * replaces entries, so Clear has to come before a new reading if old ones are to go.
 */
#include "framework/resources/resource_path.h"

#include <filesystem>
#include <pugixml.hpp>

#include "framework/core/debug_helper.h"
#include "framework/resources/resource_system.h"
#include "platform/device/files.h"

namespace {
constexpr const char* kFile = "/ResourcePathList.xml";

std::unordered_map<std::string, ResourceFileInfo>& Downloaded() {
    // Never deleted, so it can still be used while other statics are destroyed at exit.
    static auto* list = new std::unordered_map<std::string, ResourceFileInfo>;
    return *list;
}

// The list decides which file a name loads, so it must not lead out of the folder of downloads.
bool StaysInFolder(const std::filesystem::path& path) {
    // Whole parts are compared: "a..b.png" passes, "../a.png" and even "a/../b.png" do not.
    return !path.empty() && path.is_relative() && std::find(path.begin(), path.end(), "..") == path.end();
}
}  // namespace

std::string ResourceFileInfo::Path() const {
    const bool isFile = m_loaderType == ResourceType::Type_Stream || m_loaderType == ResourceType::Type_Download;
    // The "://" in it makes LoaderManager choose a WWWLoader.
    return isFile ? "file://" + Files::PersistentFolder() + "/" + m_path : m_path;
}

std::optional<ResourceFileInfo> ResourcePathHelper::GetPath(const std::string& head) {
    const auto found = Downloaded().find(head);
    if (found != Downloaded().end()) return found->second;
    if (AssetStore::Get().Has(head)) return ResourceFileInfo(head, ResourceType::Type_Resource);
    DebugHelper::LogError(DebugTypeEnum::PathLog, "Can't found Path :" + head);
    return std::nullopt;
}

std::string ResourcePathHelper::NameOf(const std::string& url) {
    for (const auto& [head, info] : Downloaded()) {
        // With "ui/bag" listed for "x1.png", the address of x1.png gives "ui/bag.png".
        if (info.Path() == url) return head + std::filesystem::path(url).extension().string();
    }
    return url;
}

bool ResourcePathHelper::InitResource() { return !AssetStore::Get().Paths().empty(); }

void ResourcePathHelper::InitSteam(Callback<void()> isRead) {
    ResourceSystem::CreateResource(
        "file://" + Files::PersistentFolder() + kFile,
        [isRead](ResourceCreater* creater) {
            ReadDownloaded(creater->GetBytes());
            isRead();
        },
        [isRead](ResourceCreater*) { isRead(); });
}

void ResourcePathHelper::Clear() { Downloaded().clear(); }

void ResourcePathHelper::ReadDownloaded(std::string_view text) {
    const auto complain = [&](std::ptrdiff_t offset, const std::string& what) {
        const auto line = 1 + std::count(text.begin(), text.begin() + std::max<std::ptrdiff_t>(offset, 0), '\n');
        DebugHelper::LogError(DebugTypeEnum::PathLog,
                              Files::PersistentFolder() + kFile + ":" + ToText(line) + ": " + what);
    };
    pugi::xml_document document;
    const pugi::xml_parse_result result = document.load_buffer(text.data(), text.size());
    if (!result) return complain(result.offset, result.description());
    for (const pugi::xml_node entry : document.child("root").children()) {
        const std::string head = entry.attribute("head").value(), value = entry.attribute("value").value();
        const auto type = ReadInt(entry.attribute("type").value());
        if (head.empty() || !type || *type < 0 || *type > static_cast<int32_t>(ResourceType::Type_Download)) {
            complain(entry.offset_debug(), "an entry needs head, value and a type from 0 to 3");
        } else if (!StaysInFolder(value)) {
            complain(entry.offset_debug(), "\"" + value + "\" leads out of the folder");
        } else if (std::filesystem::exists(Files::PersistentFolder() + "/" + value)) {
            // The last entry for a name wins. One whose file does not exist is passed over
            // silently, and the name leads where it did before.
            Downloaded().insert_or_assign(head, ResourceFileInfo(value, static_cast<ResourceType>(*type)));
        }
    }
}
