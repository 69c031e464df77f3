/*
 * Joins requests for the same path into one creater and answers them once its loader is done.
 * CreateDataCreater queues the two answers and, for a new path, asks LoaderManager for a loader,
 * whose waiter only notes the outcome. Frame runs after the loaders' own and lets each creater
 * with open requests call success or error. Copies made by GetGameObject raise the loader's count
 * until they are destroyed, and DelNoUseCreater goes by that count.
 */
#include "framework/resources/resource_system.h"

#include "framework/core/debug_helper.h"
#include "framework/resources/resource_path.h"
#include "platform/device/web_request.h"

namespace {
// Sits on each copy, so that exactly what was taken is given back, however the copy ends.
class TemplateUse : public Component {
public:
    void Hold(std::shared_ptr<LoaderBase> loader) {
        m_loader = std::move(loader);
        m_loader->AddCount();
    }
    void Destroyed() override {
        if (m_loader) m_loader->SubCount();
    }

private:
    // Holding the loader keeps it alive after the tables have dropped it, so the count goes down
    // on the same loader that it went up on.
    std::shared_ptr<LoaderBase> m_loader;
};
}  // namespace

SceneObject* ResourceCreater::GetGameObject(SceneObject* parent) const {
    const auto loaded = GetObject<Template>();
    SceneObject* copy = loaded ? loaded->Instantiate(parent) : nullptr;
    if (copy) copy->Add<TemplateUse>()->Hold(m_loader);
    return copy;
}

std::string_view ResourceCreater::GetBytes() const {
    // A download gives its raw bytes, without an asset being read from them.
    if (const auto* download = dynamic_cast<WWWLoader*>(m_loader.get())) return download->Request().Bytes();
    const auto bytes = GetObject<BytesAsset>();
    return bytes ? std::string_view(bytes->bytes) : std::string_view{};
}

void ResourceCreater::Do() {
    if (!m_isDone) return;
    // What the answers ask for comes in the next frame.
    for (const Requirement& requirement : std::exchange(m_list, {})) {
        const Answer& answer = m_isSuccess ? requirement.success : requirement.error;
        Guard(m_loader->GetUrlOrPath(), [&] { answer(this); });
    }
}

std::shared_ptr<ResourceCreater> DataCreaterManager::CreateDataCreater(const std::string& path,
                                                                       ResourceCreater::Answer success,
                                                                       ResourceCreater::Answer error) {
    auto& creater = m_table[path];
    if (!creater) {
        creater = std::make_shared<ResourceCreater>();
        ResourceCreater* made = creater.get();
        made->m_loader = LoaderManager::instance()->AddLoader(path, {made, [made](bool isSuccess) {
                                                                         made->m_isDone = true;
                                                                         made->m_isSuccess = isSuccess;
                                                                     }});
    }
    // A creater that is done already is no exception: its answer waits for Frame, so nobody is
    // answered inside the call.
    creater->m_list.push_back({std::move(success), std::move(error)});
    return creater;
}

void DataCreaterManager::DelDataCreater(const std::string& path) {
    const auto found = m_table.find(path);
    if (found == m_table.end() || !found->second->m_list.empty()) return;
    m_table.erase(found);
    DebugHelper::Log(DebugTypeEnum::ResourseLog, "DataCreate Manager Remove resource name is =" + path);
}

void DataCreaterManager::Remove(bool (*isKept)(const ResourceCreater& creater)) {
    for (auto entry = m_table.begin(); entry != m_table.end();) {
        const auto& [path, creater] = *entry;
        if (!creater->m_list.empty() || isKept(*creater)) {
            ++entry;
            continue;
        }
        DebugHelper::Log(DebugTypeEnum::ResourseLog, "DataCreate Manager Remove resource name is = " + path);
        // What was built in stays loaded.
        if (std::dynamic_pointer_cast<WWWLoader>(creater->m_loader)) LoaderManager::instance()->RemoveLoader(path);
        // Comes last, since path and creater refer into the entry that is erased here.
        entry = m_table.erase(entry);
    }
    AssetStore::Get().ReleaseUnused();
}

void DataCreaterManager::DelNoUseCreater() {
    Remove([](const ResourceCreater& creater) { return creater.GetLoader()->GetCount() > 0; });
}
void DataCreaterManager::Clear() {
    // Keeps none for its use, yet creaters with open requests stay, as Remove checks those first.
    Remove([](const ResourceCreater&) { return false; });
}

// Whoever asked holds the creater, and its list holds whoever asked.
void DataCreaterManager::Destroyed() {
    for (const auto& [path, creater] : m_table) creater->m_list.clear();
}

void DataCreaterManager::Frame() {
    // Collected first, because an answer may create or forget creaters and so change the table;
    // the shared pointers keep each one alive until its turn is over.
    std::vector<std::shared_ptr<ResourceCreater>> creaters;
    for (const auto& [path, creater] : m_table) {
        if (!creater->m_list.empty()) creaters.push_back(creater);
    }
    for (const auto& creater : creaters) creater->Do();
}

bool ResourceSystem::Init(Callback<void(bool)> action) {
    // The old list goes first, so until the new one is read names lead to built-in assets only.
    ResourcePathHelper::Clear();
    DataCreaterManager::instance()->Clear();
    LoaderManager::instance()->Clear();
    const bool isRead = ResourcePathHelper::InitResource();
    // With downloads on, the action gets true even if the list cannot be read, because the
    // built-in assets are there. Otherwise it is called inside this call, with false when nothing
    // is built in.
    if (isRead && s_InitSteam)
        ResourcePathHelper::InitSteam([action] { action(true); });
    else
        action(isRead);
    return isRead;
}

std::shared_ptr<ResourceCreater> ResourceSystem::CreateResource(const std::string& path,
                                                                ResourceCreater::Answer success,
                                                                ResourceCreater::Answer error) {
    if (path.empty()) return nullptr;
    return DataCreaterManager::instance()->CreateDataCreater(path, std::move(success), std::move(error));
}

void ResourceSystem::DelResource(const std::string& resourceName) {
    // Creaters are kept by path, so the name must still lead to the path that was requested.
    if (const auto info = ResourcePathHelper::GetPath(resourceName)) {
        DataCreaterManager::instance()->DelDataCreater(info->Path());
    }
}

void ResourceSystem::DelResource() { DataCreaterManager::instance()->DelNoUseCreater(); }
