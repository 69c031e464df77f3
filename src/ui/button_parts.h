#pragma once
#include "platform/objects/script.h"
#include "platform/widgets/touch.h"

class Label;
class Sprite;
class Tween;

// What a button can wear besides being a Button.

// A second look: of a chosen tab, or of what isn't to be had now. Unlike a disabled one, the button still hears
// touches, to say why.
class ScaleButton : public Component {
public:
    void ClickState();
    void NormalState();
    void Show(bool isNormal) { isNormal ? NormalState() : ClickState(); }

    void Created() override;

    Ref<Sprite> m_back;
    Ref<Label> m_text;
    Ref<SceneObject> m_objSelect;                      // shown in place of another picture
    std::string m_clickSpriteName, m_nomalSpriteName;  // the normal one is what the layout shows
    Color m_normalColor, m_clickColor;                 // of the text

private:
    void ShowBack(const std::string& sprite);
};

// A child for each state. Being off takes both of its two.
class UIButtonExtend : public Component {
public:
    enum class State : int32_t { Normal, Hover, Pressed, Disabled = 4 };
    void Button(State state);

    Ref<SceneObject> m_normal, m_hover, m_pressed, m_disabled, m_disabled1;
};

// Plays a tween whenever the button is clicked.
class ButtonAnimation : public Touchable {
public:
    void OnClick() override;

    Ref<Tween> m_animation;
};

// Several tweens that go together, there and back.
class UITweenControl : public Component {
public:
    void PlayForward() { Play(true); }
    void PlayReverse() { Play(false); }
    void Play(bool forward);

    std::vector<Ref<Tween>> m_list;
};
