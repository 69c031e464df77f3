#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "platform/base/math.h"
#include "platform/objects/component.h"
#include "platform/objects/script.h"

// A node of the scene: a name, a place, children and components. The scene owns it; others hold a Ref.
class SceneObject final : public Tracked {
public:
    static SceneObject* Create(std::string name = "SceneObject", SceneObject* parent = nullptr);

    // Names are data: any text without "/"; rows, pools and paths count on them.
    const std::string& Name() const { return m_name; }
    void SetName(std::string name) { m_name = std::move(name); }

    bool IsActiveSelf() const { return m_activeSelf; }
    bool IsActive() const { return m_active; }  // with all its parents
    void SetActive(bool active);
    int32_t Layer() const { return m_layer; }
    void SetLayer(int32_t layer, bool allBelow = false);
    bool SurvivesSceneChange() const { return m_survives; }
    void SurviveSceneChange() { m_survives = true; }

    // The tree. A path "a/b/c" goes one level per name, through hidden objects, first match in child order.
    SceneObject* Parent() const { return m_parent; }
    void SetParent(SceneObject* parent, bool keepWorldPlace = false);
    std::size_t ChildCount() const { return m_children.size(); }
    SceneObject* Child(std::size_t index) const { return index < m_children.size() ? m_children[index] : nullptr; }
    const std::vector<SceneObject*>& Children() const { return m_children; }
    SceneObject* Find(std::string_view path) const;
    SceneObject* FindBelow(std::string_view name) const;  // at any depth, depth-first
    std::size_t ChildIndex() const;
    void SetChildIndex(std::size_t index);
    // Counts this object and all below, depth-first: of two widgets the one with the higher rank lies above.
    uint32_t Rank() const { return m_rank; }
    void CountRanks();
    std::string Path() const;  // for messages: "UI Root/Camera/…"

    Vector3 LocalPosition() const { return m_position; }
    Quaternion LocalRotation() const { return m_rotation; }
    Vector3 LocalEuler() const { return m_rotation.ToEuler(); }
    Vector3 LocalScale() const { return m_scale; }
    void SetLocalPosition(const Vector3& position);
    void SetLocalRotation(const Quaternion& rotation);
    void SetLocalEuler(const Vector3& degrees) { SetLocalRotation(Quaternion::FromEuler(degrees)); }
    void SetLocalScale(const Vector3& scale);
    Vector3 Position() const;
    Quaternion Rotation() const;
    Vector3 Euler() const { return Rotation().ToEuler(); }
    Vector3 WorldScale() const;
    void SetPosition(const Vector3& position);
    void SetRotation(const Quaternion& rotation);
    void SetEuler(const Vector3& degrees) { SetRotation(Quaternion::FromEuler(degrees)); }
    Vector3 Forward() const { return Rotation() * Vector3{0, 0, 1}; }
    Vector3 Right() const { return Rotation() * Vector3{1, 0, 0}; }
    Vector3 Up() const { return Rotation() * Vector3{0, 1, 0}; }
    void LookAt(const Vector3& point) { SetRotation(Quaternion::Look(point - Position())); }
    const Matrix4& World() const;
    // Differs whenever the world matrix does: what is drawn from it is made anew only then.
    uint32_t WorldVersion() const { return World(), m_worldVersion; }

    template <class T>
    T* Add() {
        return static_cast<T*>(Adopt(ComponentMaker::Make<T>()));
    }
    Component* Add(std::string_view className);  // an unknown class: none, and a log line
    template <class T>
    T* Get() const {
        for (Component* component : m_components) {
            if (auto* found = dynamic_cast<T*>(component)) return found;
        }
        return nullptr;
    }
    template <class T>
    T* GetOrAdd() {
        T* found = Get<T>();
        return found ? found : Add<T>();
    }
    // This object and all below, depth-first; with or without hidden ones.
    template <class T>
    std::vector<T*> AllBelow(bool withHidden = true) const {
        std::vector<T*> found;
        Visit(withHidden, [&](SceneObject& object) {
            for (Component* component : object.m_components) {
                if (auto* match = dynamic_cast<T*>(component)) found.push_back(match);
            }
            return true;
        });
        return found;
    }
    template <class T>
    T* GetBelow(bool withHidden = true) const {
        T* found = nullptr;
        Visit(withHidden, [&](SceneObject& object) { return !(found = object.Get<T>()); });
        return found;
    }
    template <class T>
    T* GetAbove() const {  // this object first, then its parents
        for (const SceneObject* object = this; object; object = object->m_parent) {
            if (T* found = object->Get<T>()) return found;
        }
        return nullptr;
    }
    const std::vector<Component*>& Components() const { return m_components; }
    // Depth-first, this object first; the function says false to stop.
    bool Visit(bool withHidden, const std::function<bool(SceneObject&)>& see) const;

    // Copies all below with its current values; the copy is named "<name>(Clone)" and stands under the parent.
    SceneObject* Clone(SceneObject* parent = nullptr) const;

    // Both forms: reads as absent and leaves its parent at once, memory goes at the frame's end. DestroyNow calls
    // Disabled and Destroyed inside the call, Destroy at the frame's end.
    void Destroy();
    void DestroyNow();

    // What a layout bound to this object's notices, beside what code listens to.
    void Bind(WidgetNotice notice, Component* target, const ScriptOperation* operation);
    void Notify(WidgetNotice notice, const NoticeValue& value = {});

    // What stands below in a layout, made only when the object is cloned or shown. Its own components sleep until then:
    // an empty row hears no events.
    void SetDeferred(std::function<void(SceneObject&)> make) { m_deferred = std::move(make); }
    bool IsDeferred() const { return m_deferred != nullptr; }
    void MakeDeferred();

    // Adds the component without its first calls, so that a layout can set its fields; then Wake runs them for this
    // object and all below.
    Component* AddAsleep(Component* component);
    void Wake();

private:
    friend class Component;
    friend class Loop;
    friend class Scene;
    struct Binding {
        WidgetNotice notice;
        Ref<Component> target;
        const ScriptOperation* operation;
    };

    SceneObject() = default;
    ~SceneObject() override = default;

    Component* Adopt(Component* component);
    void RefreshActive();
    void RefreshRunning(Component& component);
    void RemoveComponent(Component& component);
    void Moved();
    void TellParentChanged();
    void Leave();
    void Free();
    void EndAll();
    static void RunDestroyed(SceneObject& root);
    SceneObject* CloneNode(SceneObject* parent, CloneMap& map) const;

    std::string m_name;
    SceneObject* m_parent = nullptr;
    std::vector<SceneObject*> m_children;
    std::vector<Component*> m_components;
    std::vector<Binding> m_bindings;
    std::function<void(SceneObject&)> m_deferred;
    Vector3 m_position;
    Quaternion m_rotation;
    Vector3 m_scale{1, 1, 1};
    mutable Matrix4 m_world;
    mutable uint32_t m_worldVersion = 1;
    mutable bool m_worldStale = true;
    int32_t m_layer = 0;
    uint32_t m_rank = 0;
    bool m_activeSelf = true;
    bool m_active = true;
    bool m_survives = false;
};

// All objects of the running scene.
class Scene {
public:
    static SceneObject* Find(std::string_view name);  // first active one of that name, anywhere; paths work too
    static const std::vector<SceneObject*>& Roots();
    // Runs a registered operation of the named object by its name, with a text: how hosts speak to the game.
    static bool Send(std::string_view objectName, std::string_view operation, const std::string& text);
    // Destroys at once everything that does not survive a scene change.
    static void Clear();
    static void ClearAll();

private:
    friend class SceneObject;
    static std::vector<SceneObject*>& Top();
};
