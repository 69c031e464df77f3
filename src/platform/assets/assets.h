#pragma once
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "platform/objects/script.h"

class SceneObject;

// Something loaded by name and shared: a text, a picture, a sound, a template. Everybody holds a shared_ptr.
class Asset {
public:
    virtual ~Asset() = default;
    const std::string& Name() const { return m_name; }

private:
    friend class AssetStore;
    friend struct AssetKind;
    std::string m_name;
};

class BytesAsset : public Asset {
public:
    explicit BytesAsset(std::string bytes_) : bytes(std::move(bytes_)) {}
    const std::string bytes;
};

// A layout, model or effect that can be put into the scene any number of times.
class Template : public Asset {
public:
    // The copy is named "<name>(Clone)"; created and, when shown, enabled before this returns.
    SceneObject* Instantiate(SceneObject* parent = nullptr) const;

protected:
    // Builds children and components on the root, asleep; Instantiate wakes them.
    virtual void Build(SceneObject& root) const = 0;
};

// An asynchronous load. Never done inside the call that makes it; done in a later frame, with the asset or none.
class LoadRequest {
public:
    bool IsDone() const { return m_done; }
    const std::shared_ptr<Asset>& Result() const { return m_asset; }

private:
    friend class AssetStore;
    std::string m_path;
    std::shared_ptr<Asset> m_asset;
    bool m_done = false;
};

// Built-in assets by path, case-sensitive: "UIMain", "Texture/Loading1", "Xml/1003", "ItemDef". A path leaves out the
// folder's place on disk and the ending. What lies in no folder is found under any: "UI/Loading" is "Loading". A
// missing or broken one gives none and one log line.
class AssetStore {
public:
    static AssetStore& Get();

    std::shared_ptr<Asset> Load(std::string_view path);
    template <class T>
    std::shared_ptr<T> Load(std::string_view path) {
        return std::dynamic_pointer_cast<T>(Load(path));
    }
    std::shared_ptr<LoadRequest> Request(std::string path);
    bool Has(std::string_view path) const;
    std::vector<std::string> Paths() const;  // of everything known, for checks and tools
    // Drops what nobody else holds.
    void ReleaseUnused();

    // Where to look: the project's data, the layouts beside the features' code, the build's packed tables. Tests add
    // a small folder of their own. Later folders win. With a prefix the folders below count as part of the path,
    // without one they don't. Under "Xml/" lie plain texts, elsewhere XML files are layouts.
    void AddFolder(const std::string& folder, std::string prefix = {});
    void RemoveFolder(const std::string& folder);  // with all below it; what it hid is found again

    static void AnswerRequests();  // called by the loop only

private:
    friend struct AssetKind;
    AssetStore();
    ~AssetStore() = delete;
    struct Data;
    Data* m_data;
};

// Enters how files of one ending become assets, before main starts:
//     static const AssetKind kSound(".ogg", &LoadSound);
// The loader throws an error that tells what is wrong and where in the file; the store puts the file's name before it.
struct AssetKind {
    using Loader = std::shared_ptr<Asset> (*)(const std::string& file, std::string bytes);
    AssetKind(const char* ending, Loader load);

    // For what comes from elsewhere than the store's folders; none and a log line when it is no such asset.
    static std::shared_ptr<Asset> Read(const std::string& file, std::string bytes);
    static bool CanRead(const std::string& file);  // by its ending
};

// A component's field that holds an asset: a layout gives its path, a copy of the component shares it.
template <class T>
requires std::is_base_of_v<Asset, T>
struct FieldKindOf<std::shared_ptr<T>> {
    using Field = std::shared_ptr<T>;
    static constexpr FieldKind kind{
        [](void* field, std::string_view path) {
            return bool(*static_cast<Field*>(field) = AssetStore::Get().Load<std::remove_const_t<T>>(path));
        },
        nullptr,
        [](void* to, const void* from, const CloneMap&) {
            *static_cast<Field*>(to) = *static_cast<const Field*>(from);
        }};
};
