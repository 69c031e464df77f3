#pragma once
#include "framework/core/singletons.h"
#include "platform/assets/assets.h"

class WebRequest;

// One load of one built-in path or one address, shared by all who ask for it. It keeps its outcome.
class LoaderBase {
public:
    virtual ~LoaderBase() = default;

    const std::string& GetUrlOrPath() const { return m_urlOrPath; }
    bool IsFinish() const { return m_isDone; }
    virtual bool IsError() const = 0;
    virtual std::shared_ptr<Asset> GetData() = 0;

    // How many copies of its asset stand in the scene.
    void AddCount() { ++m_count; }
    void SubCount() { --m_count; }
    int32_t GetCount() const { return m_count; }

protected:
    friend class LoaderManager;
    explicit LoaderBase(std::string urlOrPath) : m_urlOrPath(std::move(urlOrPath)) {}
    virtual void Update() = 0;  // polls until it is done

    std::string m_urlOrPath;
    bool m_isDone = false;

private:
    bool m_isNoUse = false;
    int32_t m_count = 0;
};

class ResourceLoader : public LoaderBase {
public:
    explicit ResourceLoader(const std::string& path);
    bool IsError() const override { return m_isDone && !m_request->Result(); }
    std::shared_ptr<Asset> GetData() override { return m_request->Result(); }

private:
    void Update() override;
    std::shared_ptr<LoadRequest> m_request;
};

// A download: its bytes, or the asset of the kind that the address ends with.
class WWWLoader : public LoaderBase {
public:
    explicit WWWLoader(const std::string& url);
    bool IsError() const override;
    std::shared_ptr<Asset> GetData() override;
    const WebRequest& Request() const { return *m_www; }

private:
    void Update() override;
    std::shared_ptr<WebRequest> m_www;
    std::shared_ptr<Asset> m_asset;
};

// Keeps one loader per path or address, which makes it the cache of what was loaded.
class LoaderManager : public SceneSingleInstanceDontDestroy<LoaderManager> {
public:
    static constexpr const char* kName = "LoaderManager";
    using Waiter = Callback<void(bool)>;

    // The waiter learns whether the load succeeded; never inside this call, but for what is loaded in the same frame.
    std::shared_ptr<LoaderBase> AddLoader(const std::string& url, Waiter waiter);
    void RemoveLoader(const std::string& url) { m_table.erase(url); }
    // Both mark loaders as unused: they go once their load has ended and nobody waits for it.
    void RemoveNoUseLoader();
    void Clear();

    static constexpr int32_t kOrder = 900;  // after the game's own frame calls
    void Frame() override;

private:
    struct Worker {
        std::shared_ptr<LoaderBase> loader;
        std::vector<Waiter> waiters;
    };
    OrderedMap<std::string, std::shared_ptr<Worker>> m_table;
};
