/*
 * Loads assets from the built-in store or from an address and tells those who wait. AddLoader
 * finds or makes the one loader for a url and queues the waiter; Frame polls the open loaders,
 * calls the waiters of finished ones and drops those marked as unused. The mark alone removes
 * nothing, and a new request takes it away.
 */
#include "framework/resources/loader.h"

#include "framework/core/debug_helper.h"
#include "framework/resources/resource_path.h"
#include "platform/device/web_request.h"

ResourceLoader::ResourceLoader(const std::string& path) : LoaderBase(path), m_request(AssetStore::Get().Request(path)) {
    DebugHelper::Log(DebugTypeEnum::ResourseLog, path);
}
void ResourceLoader::Update() { m_isDone = m_request->IsDone(); }

WWWLoader::WWWLoader(const std::string& url) : LoaderBase(url), m_www(std::make_shared<WebRequest>(url)) {}
bool WWWLoader::IsError() const { return m_isDone && !m_www->Error().empty(); }
void WWWLoader::Update() {
    m_isDone = m_www->IsDone();
    // Logged once, as Frame stops calling Update after the load has ended.
    if (IsError()) DebugHelper::LogError(DebugTypeEnum::ResourseLog, "wwwloader Update error");
}
std::shared_ptr<Asset> WWWLoader::GetData() {
    // Read at the first successful call and then kept.
    if (!m_asset && m_isDone && !IsError())
        m_asset = AssetKind::Read(ResourcePathHelper::NameOf(m_urlOrPath), m_www->Bytes());
    return m_asset;
}

std::shared_ptr<LoaderBase> LoaderManager::AddLoader(const std::string& url, Waiter waiter) {
    auto& worker = m_table[url];
    if (!worker) {
        worker = std::make_shared<Worker>();
        const bool isAddress = url.find("://") != url.npos;
        if (isAddress)
            worker->loader = std::make_shared<WWWLoader>(url);
        else
            worker->loader = std::make_shared<ResourceLoader>(url);
    }
    worker->loader->m_isNoUse = false;
    worker->waiters.push_back(std::move(waiter));
    return worker->loader;
}

void LoaderManager::RemoveNoUseLoader() {
    for (const auto& [url, worker] : m_table) {
        if (worker->loader->GetCount() != 0) continue;
        worker->loader->m_isNoUse = true;
        DebugHelper::Log(DebugTypeEnum::ResourseLog, "remove loader");
    }
}

void LoaderManager::Clear() {
    for (const auto& [url, worker] : m_table) worker->loader->m_isNoUse = true;
}

void LoaderManager::Frame() {
    // A copy of the list, because a waiter may add or remove loaders while this runs.
    std::vector<std::shared_ptr<Worker>> workers;
    for (const auto& [url, worker] : m_table) {
        if (!worker->loader->IsFinish() || !worker->waiters.empty() || worker->loader->m_isNoUse) {
            workers.push_back(worker);
        }
    }
    for (const auto& worker : workers) {
        LoaderBase& loader = *worker->loader;
        if (!loader.IsFinish()) loader.Update();
        if (!loader.IsFinish()) continue;
        // The list is emptied first, so a waiter added by one of these calls is kept for the next
        // frame, and the check below then keeps the loader.
        for (const Waiter& waiter : std::exchange(worker->waiters, {})) waiter(!loader.IsError());
        if (loader.m_isNoUse && worker->waiters.empty()) m_table.erase(loader.GetUrlOrPath());
    }
}
