/*
 * Keeps preferences in memory and writes them to a JSON file that several clients may share.
 * Reading uses only the copy in memory; Set and Delete change that copy and note the key as
 * changed. Flush takes a lock, reads the file again, puts the noted changes over it and writes the
 * result. It runs when the client ends, or earlier through Keep or a direct call.
 */
#include "platform/device/preferences.h"

#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

#include <filesystem>
#include <nlohmann/json.hpp>

#include "platform/device/files.h"
#include "platform/objects/loop.h"

namespace {
using Value = std::variant<std::string, int32_t>;

// What this client knows. Another one may run beside it, so the file gets only what changed here.
struct Store {
    // The path that the values were read from; Current compares it to see whether the folder has
    // changed.
    std::string file;
    std::map<std::string, Value> values;
    std::map<std::string, std::optional<Value>> changes;  // none: deleted
    bool isEmptied = false;                               // before these changes
};

// Without what is damaged. A file that can't be read at all is put aside.
std::map<std::string, Value> Read(const std::string& file) {
    std::map<std::string, Value> values;
    // A missing file is no error: it gives an empty store.
    const auto text = Files::Read(file);
    if (!text) return values;
    // Parsing without exceptions: broken text gives a discarded value, which is no object and so
    // ends in the branch below.
    const nlohmann::json all = nlohmann::json::parse(*text, nullptr, false);
    if (!all.is_object()) {
        PlatformLog(LogKind::Error, file + " can't be read: it is kept as " + file + ".damaged");
        std::error_code error;
        // Moved away so that the next Flush doesn't write over it.
        std::filesystem::rename(file, file + ".damaged", error);
        return values;
    }
    for (const auto& [key, value] : all.items()) {
        // A number must survive the way through int32_t: 3000000000 would become -1294967296,
        // differs from the original and is therefore logged and left out.
        if (value.is_string())
            values[key] = value.get<std::string>();
        else if (value.is_number_integer() && value == value.get<int32_t>())
            values[key] = value.get<int32_t>();
        else
            PlatformLog(LogKind::Error, file + ": " + key + " can't be read");
    }
    return values;
}

// Below the persistent folder, whose own files the game may delete.
Store& Current() {
    // Never freed, so that it is still there for whatever runs at exit.
    static auto* store = new Store;
    const std::string file = Files::PersistentFolder() + "/settings/preferences.json";
    if (store->file != file) *store = {file, Read(file), {}, false};
    return *store;
}

// Setting the value that is already there notes nothing, so it causes no writing. The kind counts
// as well: the text "1" and the number 1 differ.
void Change(const std::string& key, Value value) {
    Store& store = Current();
    const auto [entry, isNew] = store.values.try_emplace(key, value);
    if (!isNew && entry->second == value) return;
    entry->second = value;
    store.changes[key] = std::move(value);
}

// Other clients wait with their writing.
class Lock {
public:
    // Waits until the other holder lets go. O_CLOEXEC keeps a program started from here from
    // inheriting the file and holding the lock on.
    explicit Lock(const std::string& file)
        : m_file(open(file.c_str(), O_RDWR | O_CREAT | O_CLOEXEC, S_IRUSR | S_IWUSR)) {
        if (m_file >= 0) flock(m_file, LOCK_EX);
    }
    Lock(const Lock&) = delete;
    ~Lock() {
        // Closing the file also gives up the lock.
        if (m_file >= 0) close(m_file);
    }

private:
    const int m_file;
};

const FrameHook kEnd(FrameMoment::End, [] { Preferences::Flush(); });
}  // namespace

bool Preferences::Has(const std::string& key) { return Current().values.contains(key); }

// A number under this key counts as absent and gives the fallback; GetInt treats a text likewise.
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
// Flush writes all changes noted so far, not just this one.
void Preferences::Keep(const std::string& key, std::string text) {
    Set(key, std::move(text));
    Flush();
}

// In the order of the map, and a copy, so the caller may delete keys while going through them.
std::vector<std::string> Preferences::Keys() {
    std::vector<std::string> keys;
    for (const auto& [key, value] : Current().values) keys.push_back(key);
    return keys;
}

void Preferences::Delete(const std::string& key) {
    // Noted only if the key was known here; the empty entry tells Flush to take it out of the
    // file.
    if (Current().values.erase(key)) Current().changes[key] = std::nullopt;
}

void Preferences::DeleteAll() {
    Store& store = Current();
    store.isEmptied |= !store.values.empty();
    store.values.clear();
    store.changes.clear();
}

bool Preferences::Flush() {
    Store& store = Current();
    if (store.changes.empty() && !store.isEmptied) return true;
    std::error_code error;
    const std::filesystem::path folder = std::filesystem::path(store.file).parent_path();
    std::filesystem::create_directories(folder, error);
    // Taken before the file is read and held until the function returns, so no other client that
    // locks can write between reading and writing.
    const Lock lock(folder / "preferences.lock");
    // If the file holds a=1 and b=2, another client has added c=3 and only a=5 was set here, the
    // result is a=5, b=2 and c=3. The values in memory don't take over c.
    std::map<std::string, Value> values = store.isEmptied ? std::map<std::string, Value>() : Read(store.file);
    for (const auto& [key, value] : store.changes) {
        if (value)
            values[key] = *value;
        else
            values.erase(key);
    }
    nlohmann::json all = nlohmann::json::object();
    for (const auto& [key, value] : values) {
        std::visit([&, &key = key](const auto& plain) { all[key] = plain; }, value);
    }
    // Bytes that are not valid UTF-8 are replaced; otherwise dump would throw and nothing would be
    // written.
    if (!Files::Write(store.file, all.dump(1, ' ', false, nlohmann::json::error_handler_t::replace))) {
        PlatformLog(LogKind::Error, store.file + ": can't be written");
        // The changes stay noted, so a later Flush tries them again.
        return false;
    }
    store.changes.clear();
    store.isEmptied = false;
    return true;
}
