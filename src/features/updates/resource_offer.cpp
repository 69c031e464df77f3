/*
 * Reads an update offer and judges the files it brought. Read turns the text into names and
 * addresses and refuses it whole at the first flaw. Once the files lie in the update folder,
 * Broken tries each the way it would be used, as a list, a table or an asset, and TakeTheirPlaces
 * moves them into the persistent folder. Broken has to come first, since TakeTheirPlaces looks at
 * no contents.
 */
#include "features/updates/resource_offer.h"

#include <filesystem>
#include <pugixml.hpp>
#include <set>

#include "config/configure.h"
#include "config/table.h"
#include "framework/core/debug_helper.h"
#include "platform/assets/assets.h"
#include "platform/device/files.h"

namespace {
constexpr const char* kList = "ResourcePathList.xml";

// The name becomes part of both a path and an address, so signs with a meaning in either are
// barred. The cast keeps bytes above 127, as in UTF-8 names, from counting as negative and thus as
// control characters.
bool IsPlainName(const std::string& name) {
    return !name.empty() && name[0] != '.' && name.find_first_of("/\\#:%?") == std::string::npos &&
           std::ranges::none_of(name, [](char c) { return static_cast<unsigned char>(c) < ' '; }) &&
           (name == kList || AssetKind::CanRead(name));
}

const RecordType* TableOf(const std::string& name) {
    for (const ResourceBinaryFile* table : Configure::Tables()) {
        if (name == table->Type().name) return &table->Type();
    }
    return nullptr;
}

// To its last byte, with all columns, and no key twice.
bool IsWholeTable(const RecordType& type, std::string_view bytes) {
    // The row's type is known only at run time, hence the void pointer with the type's own
    // destroy. One record serves for all rows.
    const std::unique_ptr<void, void (*)(void*)> record(type.make(), type.destroy);
    std::set<int64_t> keys;
    while (!bytes.empty()) {
        for (const Column& column : type.columns) {
            if (!ReadColumn(column, record.get(), bytes)) return false;
        }
        // insert tells of a key seen before. Empty bytes fail at the end, having brought no key.
        if (!keys.insert(KeyOf(type, record.get())).second) return false;
    }
    return !keys.empty();
}

// By the name of what it replaces.
bool IsWhole(const std::string& name, const std::string& head) {
    const std::optional<std::string> bytes = Files::Read(UpdateFiles::PathOf(name));
    if (!bytes) return false;
    if (name == kList) return pugi::xml_document().load_string(bytes->c_str());
    const RecordType* table = TableOf(head);
    return table ? IsWholeTable(*table, *bytes) : AssetKind::Read(name, *bytes) != nullptr;
}

// What the list says that a file replaces; without an entry its own name tells.
std::map<std::string, std::string> Heads() {
    // Keyed by the new file's name: an entry with value LanguageDef.bytes and head LanguageDef has
    // that file checked as the LanguageDef table. A list that can't be read gives an empty map.
    std::map<std::string, std::string> heads;
    pugi::xml_document list;
    const std::string text = Files::Read(UpdateFiles::PathOf(kList)).value_or("");
    if (!list.load_string(text.c_str())) return heads;
    for (const pugi::xml_node entry : list.child("root").children())
        heads[entry.attribute("value").value()] = entry.attribute("head").value();
    return heads;
}
}  // namespace

std::optional<ResourceOffer> ResourceOffer::Read(const std::string& text, bool isSecure) {
    const std::vector<std::string> parts = Split(text, '@');
    if (parts.size() != 3 || parts[0].empty()) return {};
    ResourceOffer offer{parts[0], parts[1], {}};
    for (const std::string& group : Split(parts[2], ';')) {
        // Doubled semicolons do no harm. A group like h1%a.png-b.ogg gives two files, both under
        // h1.
        if (group.empty()) continue;
        const std::vector<std::string> sides = Split(group, '%');
        if (sides.size() != 2) return {};
        for (const std::string& name : Split(sides[1], '-')) {
            if (!IsPlainName(name)) {
                DebugHelper::LogError(DebugTypeEnum::ResourseLog, "an update offers \"" + name + "\"");
                return {};
            }
            offer.files.push_back({name, (isSecure ? "https://" : "http://") + sides[0] + "/" + name});
        }
    }
    return offer;
}

std::string UpdateFiles::Folder() { return Files::PersistentFolder() + "/Update"; }
std::string UpdateFiles::PathOf(const std::string& name) { return Folder() + "/" + name; }

std::vector<std::string> UpdateFiles::Broken(const std::vector<std::string>& names) {
    std::map<std::string, std::string> heads = Heads();
    std::vector<std::string> broken;
    for (const std::string& name : names) {
        const auto head = heads.find(name);
        // Without an entry the ending is cut off: c.xml is looked up as c.
        if (IsWhole(name, head == heads.end() ? name.substr(0, name.rfind('.')) : head->second)) continue;
        DebugHelper::LogError(DebugTypeEnum::ResourseLog, "an update brought \"" + name + "\", which can't be read");
        broken.push_back(name);
    }
    return broken;
}

bool UpdateFiles::TakeTheirPlaces(const std::vector<std::string>& names) {
    std::vector<std::string> order = names;
    // Puts the list behind the others and keeps their order: list, a, b becomes a, b, list.
    std::ranges::stable_partition(order, [](const std::string& name) { return name != kList; });
    std::error_code error;
    for (const std::string& name : order) {
        // rename replaces a file of that name; the first failure ends the loop.
        std::filesystem::rename(PathOf(name), Files::PersistentFolder() + "/" + name, error);
        if (error) return false;
    }
    return true;
}
