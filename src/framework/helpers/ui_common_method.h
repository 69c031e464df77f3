#pragma once
#include "platform/widgets/widgets.h"

class Camera;

// Whatever stands for a scene object: itself or a component on it. May be absent.
class Node {
public:
    Node(std::nullptr_t) {}
    Node(SceneObject* object) : m_object(object) {}
    Node(const Component* component) : m_object(component ? &component->Object() : nullptr) {}
    template <class T>
    Node(const Ref<T>& ref) : Node(ref.Get()) {}

    explicit operator bool() const { return m_object != nullptr; }
    operator SceneObject*() const { return m_object; }
    SceneObject* operator->() const { return &Need(m_object); }

private:
    SceneObject* m_object = nullptr;
};

// Shortcuts into a window's widgets. What is missing is skipped in silence, so that panels may use optional children.
class UICommonMethod {
public:
    static SceneObject* FindGameObject(Node obj, std::string_view path) { return obj ? obj->Find(path) : nullptr; }
    static SceneObject* FindTransform(Node obj, std::string_view path) { return FindGameObject(obj, path); }
    template <class C>
    static C* FindComponent(Node obj, std::string_view path) {
        const SceneObject* found = FindGameObject(obj, path);
        return found ? found->Get<C>() : nullptr;
    }

    static void Show(Node obj) { SetActive(obj, true); }
    static void Hide(Node obj) { SetActive(obj, false); }
    static void SetActive(Node obj, bool isActive);

    // With isWarning a missing object is logged.
    static void SetLabel(Node label, std::string_view text, bool isWarning = false);
    static void SetLabel(Node label, const Color& color, std::string_view text);
    static void SetSprite(Node go, std::string_view spriteName);
    static void SetUIButton(Button* button, bool isEnable, bool isWarning = false);

    // In place of the click that code set before. The path may hold {0}, {1} … for the arguments.
    using Click = Callback<void(SceneObject*)>;
    static void SetUiEventListenerClick(Node obj, Click callback);
    template <class... A>
    static void SetUiEventListenerClick(Node obj, std::string_view path, Click callback, const A&... args) {
        SetUiEventListenerClick(FindGameObject(obj, Format(path, args...)), std::move(callback));
    }
    static void ClearUIEventListener(Node obj);

    // A copy beside the original, at its place.
    static SceneObject* CreateNewObj(Node obj) { return obj->Clone(obj->Parent()); }
    template <class T>
    static T* CreateNewComponent(T* obj) {
        return CreateNewObj(obj)->template GetOrAdd<T>();
    }
    static void SetLayer(Node sender, int32_t layer) { sender->SetLayer(layer, true); }

    static TweenPosition* TweenPositionBegin(Node go, float duration, const Vector3& v3, TweenStyle state);
    static TweenRotation* TweenRotationBegin(Node go, float duration, const Vector3& v3, TweenStyle state);
    static TweenScale* TweenScaleBegin(Node go, float duration, const Vector3& v3, TweenStyle state);
    static TweenAlpha* TweenAlphaBegin(Node obj, float duration, float alpha, TweenStyle state);
    // Of every visible widget at or below the object; gives the first tween, null when there is none.
    static TweenAlpha* TweenAlphaBegin(Node go, float duration, float a);
    static void TweenColorBegin(Node go, float duration, float a);  // keeps red, green and blue

    // Between pixels and the interface's space; zero without its camera.
    static Vector3 GetWorldPos(Vector2 screenPos);
    static Vector3 GetScreenPos(const Vector3& pos);
};
