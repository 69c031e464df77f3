#pragma once
#include "framework/resources/resource_path.h"
#include "framework/resources/resource_system.h"

class LoadableUnit;

// A request for an asset by its resource name: puts a new copy under the root and tells the action, which gets
// (false, null) when there is none. Neither a name that nobody knows nor a root that is gone gets an answer.
//     LoadResource<CreaterBase>("Monster_005_YeZhu", &pool, Callback(this, &MonsterPool::OnLoaded));
class CreaterBase : public Tracked, public std::enable_shared_from_this<CreaterBase> {
public:
    using Action = Callback<void(bool, SceneObject*)>;

    CreaterBase(std::string resourceName, SceneObject* root = nullptr, Action action = {});
    // Not part of construction, because the answers may be a derived class's. See LoadResource.
    void Start();
    // From here on nothing answers any more.
    void NoUsed() { m_isUsing = false; }

    const std::string& ResourceName() const { return m_resourceName; }
    bool IsKnown() const { return m_creater != nullptr; }  // else nobody will answer

protected:
    // The answers. By default the asset is a template that goes under the root.
    virtual void ResourceLoadSuccess(ResourceCreater& creater);
    virtual void ResourceLoadError(ResourceCreater& creater);

    // A copy at the root's place, null when the asset is no template.
    SceneObject* PlaceCopy() const;

    std::string m_resourceName;
    std::shared_ptr<ResourceCreater> m_creater;  // none when nobody knows the name
    Ref<SceneObject> m_root;
    Action m_action;

private:
    void Answer(void (CreaterBase::*answer)(ResourceCreater&));
    bool m_hasRoot;
    bool m_isUsing = true;
};

// Makes and starts a request. It lives until it was answered, and longer while the caller keeps it.
template <class T, class... A>
std::shared_ptr<T> LoadResource(A&&... arguments) {
    const auto request = std::make_shared<T>(std::forward<A>(arguments)...);
    request->Start();
    return request;
}

// Loads a template and tells the first action; the caller then makes the copies when it wants them.
class GameObjectResourceCreater : public CreaterBase {
public:
    GameObjectResourceCreater(std::string resourceName, SceneObject* root, Callback<void()> createAction,
                              Action action = {}, LoadableUnit* unit = nullptr);
    // Puts a new copy under the root, hands it to the unit that asked, then tells the second action.
    void Create();

protected:
    void ResourceLoadSuccess(ResourceCreater& creater) override;

private:
    Callback<void()> m_createAction;
    Ref<LoadableUnit> m_unit;
};
