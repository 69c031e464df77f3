/*
 * Changes widgets, starts tweens and converts positions for window code. The setters test the
 * object and then its component, and leave things alone when either is missing. The tween starters
 * need a present object; those that take a style pass the new tween through Styled. Both
 * conversions look up the interface's camera anew at each call.
 */
#include "framework/helpers/ui_common_method.h"

#include "platform/world/camera.h"

namespace {
Camera* UiCamera() {
    // Found by its path, so renaming either object makes both conversions give zero.
    const SceneObject* object = Scene::Find("UI Root/Camera");
    return object ? object->Get<Camera>() : nullptr;
}
template <class T>
T* Styled(T* tween, TweenStyle style) {
    // Set on the running tween, since Begin is not given a style; the tween must not be null.
    tween->style = style;
    return tween;
}
}  // namespace

void UICommonMethod::SetActive(Node obj, bool isActive) {
    if (obj) obj->SetActive(isActive);
}

void UICommonMethod::SetLabel(Node label, std::string_view text, bool isWarning) {
    // Only a missing object is logged. An object without a Label is passed over even with
    // isWarning.
    if (!label && isWarning) PlatformLog(LogKind::Error, "SetLabel >> Target Object Is Null!!");
    if (auto* found = label ? label->Get<Label>() : nullptr) found->SetText(std::string(text));
}

void UICommonMethod::SetLabel(Node label, const Color& color, std::string_view text) {
    // The true makes this overload log a missing object each time; the colour is then skipped.
    SetLabel(label, text, true);
    if (auto* found = label ? label->Get<Label>() : nullptr) found->SetColor(color);
}

void UICommonMethod::SetSprite(Node go, std::string_view spriteName) {
    if (auto* found = go ? go->Get<Sprite>() : nullptr) found->SetSprite(spriteName);
}

void UICommonMethod::SetUIButton(Button* button, bool isEnable, bool isWarning) {
    if (button)
        button->SetEnabled(isEnable);
    else if (isWarning)
        PlatformLog(LogKind::Error, "SetButton >> Target Object Is Null!!");
}

void UICommonMethod::SetUiEventListenerClick(Node obj, Click callback) {
    if (obj) Listener::Of(obj)->onClick = std::move(callback);
}

void UICommonMethod::ClearUIEventListener(Node obj) {
    // Get finds an existing listener only, so clearing does not create one just to remove it.
    if (auto* listener = obj ? obj->Get<Listener>() : nullptr) listener->Remove();
}

TweenPosition* UICommonMethod::TweenPositionBegin(Node go, float duration, const Vector3& v3, TweenStyle state) {
    return Styled(TweenPosition::Begin(go, duration, v3), state);
}
TweenRotation* UICommonMethod::TweenRotationBegin(Node go, float duration, const Vector3& v3, TweenStyle state) {
    // The way through a quaternion keeps the final orientation but not the angles as written, so a
    // full extra turn in v3 is lost.
    return Styled(TweenRotation::Begin(go, duration, Quaternion::FromEuler(v3).ToEuler()), state);
}
TweenScale* UICommonMethod::TweenScaleBegin(Node go, float duration, const Vector3& v3, TweenStyle state) {
    return Styled(TweenScale::Begin(go, duration, v3), state);
}
TweenAlpha* UICommonMethod::TweenAlphaBegin(Node obj, float duration, float alpha, TweenStyle state) {
    return Styled(TweenAlpha::Begin(obj, duration, alpha), state);
}

TweenAlpha* UICommonMethod::TweenAlphaBegin(Node go, float duration, float a) {
    TweenAlpha* first = nullptr;
    for (const Widget* widget : go->AllBelow<Widget>(false)) {
        TweenAlpha* tween = TweenAlpha::Begin(&widget->Object(), duration, a);
        // The first tween stands for the group, giving the caller one to hold on to.
        if (!first) first = tween;
    }
    return first;
}

void UICommonMethod::TweenColorBegin(Node go, float duration, float a) {
    for (const Widget* widget : go->AllBelow<Widget>(false)) {
        // Read from each widget in turn, as their colours may differ.
        const Color& now = widget->GetColor();
        TweenColor::Begin(&widget->Object(), duration, {now.r, now.g, now.b, a});
    }
}

Vector3 UICommonMethod::GetWorldPos(Vector2 screenPos) {
    const Camera* camera = UiCamera();
    // The z given is a depth in front of the camera. Negating the camera's own z reaches the plane
    // z = 0: a camera at -10 gives a depth of 10.
    return camera ? camera->ScreenToWorld({screenPos.x, screenPos.y, -camera->Object().Position().z}) : Vector3{};
}
Vector3 UICommonMethod::GetScreenPos(const Vector3& pos) {
    const Camera* camera = UiCamera();
    return camera ? camera->WorldToScreen(pos) : Vector3{};
}
