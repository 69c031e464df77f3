/*
 * Changes how a button looks, by its picture, text colour, child nodes or tweens. The callers
 * decide when: apart from the normal picture's name, which is taken from the layout if none is
 * given, no state is kept here.
 */
#include "ui/button_parts.h"

#include "platform/widgets/button.h"
#include "platform/widgets/label.h"
#include "platform/widgets/tween.h"

SCRIPT(ScaleButton, (m_back, m_text, m_objSelect, m_clickSpriteName, m_nomalSpriteName, m_normalColor, m_clickColor),
       ())
SCRIPT(UIButtonExtend, (m_normal, m_hover, m_pressed, m_disabled, m_disabled1), ())
SCRIPT(ButtonAnimation, (m_animation), ())
SCRIPT(UITweenControl, (m_list), (PlayForward, PlayReverse))

void ScaleButton::Created() {
    // Has to happen before the first ClickState, which may replace the picture.
    if (m_back && m_nomalSpriteName.empty()) m_nomalSpriteName = m_back->SpriteName();
}

void ScaleButton::ClickState() {
    // A frame goes before a picture; with neither, only the text changes its colour.
    if (m_objSelect)
        m_objSelect->SetActive(true);
    else if (!m_clickSpriteName.empty())
        ShowBack(m_clickSpriteName);
    if (m_text) m_text->SetColor(m_clickColor);
}
void ScaleButton::NormalState() {
    if (m_text) m_text->SetColor(m_normalColor);
    ShowBack(m_nomalSpriteName);
    if (m_objSelect) m_objSelect->SetActive(false);
}

void ScaleButton::ShowBack(const std::string& sprite) {
    if (!m_back) return;
    // A button returns to its own picture when the finger leaves it.
    if (auto* button = m_back->Object().Get<Button>())
        button->SetNormalSprite(sprite);
    else
        m_back->SetSprite(sprite);
    // A picture with a border keeps the size it was given; one without takes its own.
    if (!m_back->HasBorder()) m_back->UsePictureSize();
}

void UIButtonExtend::Button(State state) {
    const auto show = [](const Ref<SceneObject>& child, bool isShown) {
        if (child) child->SetActive(isShown);
    };
    show(m_normal, state == State::Normal);
    show(m_hover, state == State::Hover);
    show(m_pressed, state == State::Pressed);
    // These two are switched only as a pair; if either is missing, the other stays as it is.
    if (!m_disabled || !m_disabled1) return;
    m_disabled->SetActive(state == State::Disabled);
    m_disabled1->SetActive(state == State::Disabled);
}

void ButtonAnimation::OnClick() {
    if (!m_animation) return;
    // A click during the run starts it over.
    m_animation->ResetToStart();
    m_animation->PlayForward();
}

void UITweenControl::Play(bool forward) {
    for (const Ref<Tween>& tween : m_list) tween->Play(forward);
}
