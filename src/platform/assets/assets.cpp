/*
 * Finds assets by path, loads them on demand and keeps them for the next caller. AssetKind objects
 * enter a loader for each file ending; AddFolder gives the files of a folder their paths, and Load
 * reads a file when it is first wanted. Request puts a path in a queue that AnswerRequests works
 * off through the same Load, a limited amount each frame. ReleaseUnused lets go of what nobody
 * else holds, and a later Load reads it again.
 */
#include "platform/assets/assets.h"

#include <filesystem>

#include "platform/device/files.h"
#include "platform/objects/loop.h"
#include "platform/objects/scene_object.h"

namespace fs = std::filesystem;

namespace {
// What one frame may load beyond its first request. Counted in bytes and not in time, so that tests see the same frames
// on every machine.
constexpr std::size_t kBytesInFrame = 1 << 20;

// Made on first use, because AssetKind objects of other files may be built before anything here.
std::map<std::string, AssetKind::Loader, std::less<>>& Kinds() {
    static auto* kinds = new std::map<std::string, AssetKind::Loader, std::less<>>;
    return *kinds;
}

std::shared_ptr<Asset> LoadBytes(const std::string&, std::string bytes) {
    return std::make_shared<BytesAsset>(std::move(bytes));
}
const AssetKind kBytes(".bytes", &LoadBytes);
const AssetKind kText(".txt", &LoadBytes);

const FrameHook kAnswers(FrameMoment::Answers, &AssetStore::AnswerRequests);

// Without a slash rfind gives npos, and npos + 1 is 0, so the whole path is returned.
std::string_view LastPart(std::string_view path) { return path.substr(path.rfind('/') + 1); }
}  // namespace

AssetKind::AssetKind(const char* ending, Loader load) { Kinds()[ending] = load; }

namespace {
std::shared_ptr<Asset> Load(const std::string& file, AssetKind::Loader load, std::optional<std::string> bytes) {
    std::shared_ptr<Asset> asset;
    // The reasons are thrown so that all failures, the loader's own included, end in this Guard;
    // asset is then still null.
    Guard(file, [&] {
        if (!bytes) throw std::runtime_error("can't be read");
        if (!load) throw std::runtime_error("no kind of asset ends like this");
        asset = load(file, std::move(*bytes));
        if (!asset) throw std::runtime_error("holds nothing that can be used");
    });
    return asset;
}
}  // namespace

// For bytes already at hand: the asset takes its name from the file and isn't entered in the
// store.
std::shared_ptr<Asset> AssetKind::Read(const std::string& file, std::string bytes) {
    const auto kind = Kinds().find(fs::path(file).extension().string());
    const auto asset = ::Load(file, kind == Kinds().end() ? nullptr : kind->second, std::move(bytes));
    if (asset) asset->m_name = fs::path(file).stem().string();
    return asset;
}

bool AssetKind::CanRead(const std::string& file) { return Kinds().contains(fs::path(file).extension().string()); }

struct AssetStore::Data {
    struct Entry {
        std::string file;
        AssetKind::Loader load;
        std::shared_ptr<Asset> asset;
        // Tried and failed: later calls get null without reading the file again.
        bool isBroken = false;
    };
    std::map<std::string, std::vector<Entry>, std::less<>> entries;  // by path; the last of several counts
    std::map<std::string, bool, std::less<>> missing;                // told already
    std::vector<std::shared_ptr<LoadRequest>> requests;

    // Tries the whole path, then its last part. "Model/DropItem" is no key of its own when the
    // models were added without a prefix, so "DropItem" is found, and among its files the newest
    // that ends in .glb. If none has the folder's ending, the last one counts.
    Entry* Find(std::string_view path) {
        auto found = entries.find(path);
        if (found == entries.end()) found = entries.find(LastPart(path));
        if (found == entries.end()) return nullptr;
        // A figure and a layout may share a name: "Model/DropItem" is the figure.
        constexpr std::pair<std::string_view, std::string_view> kFolders[] = {
            {"Model/", ".glb"}, {"Effect/", ".effect"}, {"UI/", ".xml"}};
        for (const auto& [folder, ending] : kFolders) {
            if (!path.starts_with(folder)) continue;
            for (auto entry = found->second.rbegin(); entry != found->second.rend(); ++entry) {
                if (entry->file.ends_with(ending)) return &*entry;
            }
        }
        return &found->second.back();
    }
};

AssetStore::AssetStore() : m_data(new Data) {
    const std::string data = Files::ProjectFolder() + "/data/";
    // Order matters: where two folders give the same path, the one added later wins.
    for (const char* folder : {"models", "effects", "scenes", "sounds", "layouts"}) AddFolder(data + folder);
    AddFolder(data + "textures", "Texture/");
    AddFolder(data + "maps", "Xml/");
    AddFolder(data + "maps/pictures", "Texture/NewMapSpriteBg/");
    AddFolder(Files::ProjectFolder() + "/src");
    AddFolder(Files::ProgramFolder() + "/tables");
}

AssetStore& AssetStore::Get() {
    static auto* store = new AssetStore;
    return *store;
}

void AssetStore::AddFolder(const std::string& folder, std::string prefix) {
    const auto kind = [&](const fs::path& file) -> AssetKind::Loader {
        const std::string ending = file.extension().string();
        // Below Xml/ an .xml file is handed out as plain bytes, whatever loader is entered for
        // that ending.
        if (prefix.starts_with("Xml/") && ending == ".xml") return &LoadBytes;
        const auto found = Kinds().find(ending);
        return found == Kinds().end() ? nullptr : found->second;
    };
    std::error_code error;
    std::vector<fs::path> files;
    for (fs::recursive_directory_iterator at(folder, error), end; !error && at != end; at.increment(error)) {
        if (kind(at->path())) files.push_back(at->path());
    }
    // Directories are listed in no fixed order; sorting makes the same file win a shared name
    // everywhere.
    std::sort(files.begin(), files.end());
    std::map<std::string, fs::path> taken;
    for (const fs::path& file : files) {
        // With the prefix "Texture/", icons/a.png becomes "Texture/icons/a", and a file directly
        // in the folder, where below is ".", becomes "Texture/a". Without a prefix only the file's
        // own name counts.
        const fs::path below = prefix.empty() ? "" : file.parent_path().lexically_relative(folder);
        const std::string path =
            prefix + (below.empty() || below == "." ? "" : below.string() + "/") + file.stem().string();
        // Only names within this one call collide here; the same path from an earlier folder is
        // covered by the new entry, not refused.
        const auto [first, isNew] = taken.emplace(path, file);
        if (!isNew) {
            PlatformLog(LogKind::Error, file.string() + ": its name is taken by " + first->second.string());
            continue;
        }
        m_data->entries[path].push_back({file.string(), kind(file), nullptr});
        m_data->missing.erase(path);
    }
}

void AssetStore::RemoveFolder(const std::string& folder) {
    for (auto& [path, files] : m_data->entries) {
        // The slash keeps "data/mod" from also matching files in "data/mod2". Assets already
        // handed out live on with their holders.
        std::erase_if(files, [&](const Data::Entry& entry) { return entry.file.starts_with(folder + "/"); });
    }
    // Find takes the last entry of a path, so no path may stay with an empty list.
    std::erase_if(m_data->entries, [](const auto& found) { return found.second.empty(); });
}

std::shared_ptr<Asset> AssetStore::Load(std::string_view path) {
    Data::Entry* entry = m_data->Find(path);
    if (!entry) {
        // emplace succeeds only the first time, so a path asked for in every frame is logged once.
        if (m_data->missing.emplace(path, true).second) {
            PlatformLog(LogKind::Warning, "no asset lies at \"" + std::string(path) + "\"");
        }
        return nullptr;
    }
    if (entry->asset || entry->isBroken) return entry->asset;
    entry->asset = ::Load(entry->file, entry->load, Files::Read(entry->file));
    entry->isBroken = !entry->asset;
    if (entry->asset) entry->asset->m_name = LastPart(path);
    return entry->asset;
}

std::shared_ptr<LoadRequest> AssetStore::Request(std::string path) {
    auto request = std::make_shared<LoadRequest>();
    request->m_path = std::move(path);
    m_data->requests.push_back(request);
    return request;
}

void AssetStore::AnswerRequests() {
    AssetStore& store = Get();
    auto& requests = store.m_data->requests;
    std::size_t bytes = 0;
    std::size_t answered = 0;
    // The size is added after the check, so even a file above the limit gets its turn. Of three
    // files of 900,000 bytes, two load in this frame: 900,000 is still below 1,048,576, but
    // 1,800,000 isn't.
    while (answered < requests.size() && bytes < kBytesInFrame) {
        const auto request = requests[answered++];
        // The two holders are the queue and the local copy above.
        if (request.use_count() == 2) continue;  // nobody waits any more
        const Data::Entry* entry = store.m_data->Find(request->m_path);
        std::error_code error;
        if (entry && !entry->asset && !entry->isBroken) bytes += fs::file_size(entry->file, error);
        request->m_asset = store.Load(request->m_path);
        request->m_done = true;
    }
    // Only the counted front goes, so a request that a loader adds meanwhile stays in the queue.
    requests.erase(requests.begin(), requests.begin() + static_cast<std::ptrdiff_t>(answered));
}

bool AssetStore::Has(std::string_view path) const { return m_data->Find(path) != nullptr; }

std::vector<std::string> AssetStore::Paths() const {
    std::vector<std::string> paths;
    for (const auto& [path, files] : m_data->entries) paths.push_back(path);
    return paths;
}

void AssetStore::ReleaseUnused() {
    // An asset may hold others, which are unused only once it is gone.
    for (bool more = true; more;) {
        more = false;
        for (auto& [path, files] : m_data->entries) {
            for (Data::Entry& entry : files) {
                // One means that only the store holds it; an empty entry has 0. If A holds B and B
                // is visited first, B stays in this round and goes in the next, after A.
                if (entry.asset.use_count() != 1) continue;
                entry.asset = nullptr;
                more = true;
            }
        }
    }
}

SceneObject* Template::Instantiate(SceneObject* parent) const {
    SceneObject* root = SceneObject::Create(Name() + "(Clone)", parent);
    if (!Guard(Name(), [&] { Build(*root); })) {
        // Build may have stopped halfway, so the unfinished object is removed before it was ever
        // woken.
        root->DestroyNow();
        return nullptr;
    }
    root->Wake();
    return root;
}
