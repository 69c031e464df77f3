/*
 * Loads a resource by name and tells an action whether it worked, with a copy placed under the
 * root. Start opens the request, Answer decides whether the result is still wanted, and a virtual
 * method deals with it. GameObjectResourceCreater splits this in two: success only calls
 * m_createAction, and the copy is made and reported when Create is called.
 */
#include "framework/resources/creater_base.h"

#include "framework/core/debug_helper.h"
#include "framework/resources/game_unit.h"
#include "platform/device/web_request.h"

CreaterBase::CreaterBase(std::string resourceName, SceneObject* root, Action action)
    : m_resourceName(std::move(resourceName)), m_root(root), m_action(std::move(action)), m_hasRoot(root != nullptr) {}

void CreaterBase::Start() {
    const auto info = ResourcePathHelper::GetPath(m_resourceName);
    // Without a path there is no request, and m_action isn't called.
    if (!info) return;
    const auto self = shared_from_this();  // held by the open request
    m_creater = ResourceSystem::CreateResource(
        info->Path(), [self](ResourceCreater*) { self->Answer(&CreaterBase::ResourceLoadSuccess); },
        [self](ResourceCreater*) { self->Answer(&CreaterBase::ResourceLoadError); });
}

void CreaterBase::Answer(void (CreaterBase::*answer)(ResourceCreater&)) {
    // m_root turns null when its object goes; m_hasRoot tells that apart from a load that never
    // had a root and still wants its answer.
    if (m_hasRoot && !m_root) NoUsed();
    // The call through the pointer is virtual, so a derived class's override runs.
    if (m_isUsing) (this->*answer)(*m_creater);
}

SceneObject* CreaterBase::PlaceCopy() const {
    SceneObject* copy = m_creater && m_root ? m_creater->GetGameObject(m_root) : nullptr;
    if (!copy) return nullptr;
    copy->SetLocalPosition({});
    copy->SetLocalRotation({});
    return copy;
}

void CreaterBase::ResourceLoadSuccess(ResourceCreater&) {
    if (!m_root) return;  // asked for without a place: the template is loaded now, and that was all
    SceneObject* copy = PlaceCopy();
    m_action(copy != nullptr, copy);
}

void CreaterBase::ResourceLoadError(ResourceCreater& creater) {
    m_action(false, nullptr);
    std::string text = "error , LoadError resourece name = " + m_resourceName;
    // Only a download has a request error and an address to add.
    if (const auto* download = dynamic_cast<WWWLoader*>(creater.GetLoader().get())) {
        text += " error info : " + download->Request().Error() + "  path :" + download->GetUrlOrPath();
    }
    DebugHelper::LogError(DebugTypeEnum::ResourseLog, text);
}

GameObjectResourceCreater::GameObjectResourceCreater(std::string resourceName, SceneObject* root,
                                                     Callback<void()> createAction, Action action, LoadableUnit* unit)
    : CreaterBase(std::move(resourceName), root, std::move(action)),
      m_createAction(std::move(createAction)),
      m_unit(unit) {}

void GameObjectResourceCreater::ResourceLoadSuccess(ResourceCreater&) { m_createAction(); }

void GameObjectResourceCreater::Create() {
    SceneObject* copy = PlaceCopy();
    if (!copy) {
        DebugHelper::LogError(DebugTypeEnum::ResourseLog, " create mesh error " + m_resourceName);
    } else if (m_unit) {
        // The unit takes the copy before the action hears of it.
        m_unit->TakeCopy(*copy);
    }
    // Called after a failure too, then with false and null.
    m_action(copy != nullptr, copy);
}
