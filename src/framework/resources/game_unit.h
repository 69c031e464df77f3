#pragma once
#include "framework/resources/creater_base.h"

// What a scene unit shows is loaded by its resource name; the unit itself stands in the scene before that.
class UnitBase : public Component {
public:
    // Never answers inside the call.
    virtual void InitResource(const std::string& resourceName, CreaterBase::Action action = {}) = 0;
    // Ends the unit with its scene object, at once.
    virtual void Destroy() { Object().DestroyNow(); }

    std::string m_resourceName;  // given by the pool that the unit comes from
};

// On the loaded copy: what a unit needs of its model or layout.
class MeshControllerBase : public Component {};

class GameUnitBaseInfo {
public:
    virtual ~GameUnitBaseInfo() = default;
};

// The loading that all units share. The newest request counts: it silences an earlier one that is still open, and its
// copy takes the place of the one shown.
class LoadableUnit : public UnitBase {
public:
    void InitResource(const std::string& resourceName, CreaterBase::Action action = {}) override;

    // The copy is in place; the caller's action comes after this.
    virtual void MeshSetOver() { m_setOver = true; }

    bool m_setOver = false;

protected:
    friend class GameObjectResourceCreater;
    virtual void TakeCopy(SceneObject& copy) = 0;

private:
    void Create() { m_creater->Create(); }
    std::shared_ptr<GameObjectResourceCreater> m_creater;
};

template <class T = void, class U = void>
class GameUnitBase;

// A unit without a controller. Whoever needs MeshSetOver calls it from the action.
template <>
class GameUnitBase<> : public LoadableUnit {
protected:
    void TakeCopy(SceneObject& copy) override {
        if (m_copy) m_copy->Destroy();
        m_copy = &copy;
    }

private:
    Ref<SceneObject> m_copy;
};

// A unit whose loaded copy carries a T.
template <class T>
class GameUnitBase<T> : public LoadableUnit {
public:
    const Ref<T>& MeshController() const { return m_meshController; }
    // The old controller goes, with the copy that it sits on. Without a new one the unit carries one itself.
    void SetMeshController(T* value) {
        static_assert(std::is_base_of_v<MeshControllerBase, T>);
        if (m_meshController && m_meshController.Get() != value) {
            if (&m_meshController->Object() == &Object())
                m_meshController->Remove();
            else
                m_meshController->Object().Destroy();
        }
        m_meshController = value ? value : Object().template Add<T>();
        MeshSetOver();
    }

protected:
    void TakeCopy(SceneObject& copy) override { SetMeshController(copy.GetOrAdd<T>()); }

    Ref<T> m_meshController;
};

// The same with a record about the unit, there from its creation on.
template <class T, class U>
class GameUnitBase : public GameUnitBase<T> {
public:
    const std::shared_ptr<U>& Info() const { return m_info; }

protected:
    std::shared_ptr<U> m_info = std::make_shared<U>();
};

namespace GameUnitCreater {
// A new scene object with the component on it.
template <class T>
T* CreateGameUnit() {
    return SceneObject::Create()->Add<T>();
}
// By its registered class name; an unknown one gives null and a log line.
Component* CreateGameUnit(const std::string& componName);
}  // namespace GameUnitCreater
