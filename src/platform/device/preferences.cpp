#include "platform/device/preferences.h"

#include <filesystem>
#include <nlohmann/json.hpp>

#include "platform/device/files.h"
#include "platform/objects/loop.h"

namespace {
struct Store {
    std::string file;
    std::map<std::string, std::variant<std::string, int32_t>> values;
    bool isChanged = false;
};

void Read(Store& store) {
    const auto text = Files::Read(store.file);
    if (!text) return;
    try {
        const nlohmann::json all = nlohmann::json::parse(*text);
        for (const auto& [key, value] : all.items()) {
            if (value.is_number_integer())
                store.values[key] = value.get<int32_t>();
            else
                store.values[key] = value.get<std::string>();
        }
    } catch (const std::exception& error) {
        PlatformLog(LogKind::Error, store.file + ": " + error.what());
    }
}

// Below the persistent folder, whose own files the game may delete.
Store& Current() {
    static auto* store = new Store;
    const std::string file = Files::PersistentFolder() + "/settings/preferences.json";
    if (store->file != file) {
        *store = {file};
        Read(*store);
    }
    return *store;
}

void Change(const std::string& key, std::variant<std::string, int32_t> value) {
    Store& store = Current();
    const auto [entry, isNew] = store.values.try_emplace(key, value);
    if (!isNew && entry->second == value) return;
    entry->second = std::move(value);
    store.isChanged = true;
}

const FrameHook kEnd(FrameMoment::End, [] { Preferences::Flush(); });
}  // namespace

bool Preferences::Has(const std::string& key) { return Current().values.contains(key); }

std::string Preferences::GetText(const std::string& key, std::string otherwise) {
    const auto found = Current().values.find(key);
    const auto* text = found == Current().values.end() ? nullptr : std::get_if<std::string>(&found->second);
    return text ? *text : std::move(otherwise);
}

int32_t Preferences::GetInt(const std::string& key, int32_t otherwise) {
    const auto found = Current().values.find(key);
    const auto* number = found == Current().values.end() ? nullptr : std::get_if<int32_t>(&found->second);
    return number ? *number : otherwise;
}

void Preferences::Set(const std::string& key, std::string text) { Change(key, std::move(text)); }
void Preferences::Set(const std::string& key, int32_t number) { Change(key, number); }

void Preferences::Delete(const std::string& key) {
    if (Current().values.erase(key)) Current().isChanged = true;
}

void Preferences::DeleteAll() {
    Current().isChanged |= !Current().values.empty();
    Current().values.clear();
}

bool Preferences::Flush() {
    Store& store = Current();
    if (!store.isChanged) return true;
    nlohmann::json all = nlohmann::json::object();
    for (const auto& [key, value] : store.values) {
        std::visit([&, &key = key](const auto& plain) { all[key] = plain; }, value);
    }
    std::error_code error;
    std::filesystem::create_directories(std::filesystem::path(store.file).parent_path(), error);
    store.isChanged = !Files::Write(store.file, all.dump(1, ' ', false, nlohmann::json::error_handler_t::replace));
    if (store.isChanged) PlatformLog(LogKind::Error, store.file + ": can't be written");
    return !store.isChanged;
}
