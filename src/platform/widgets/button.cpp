/*
 * Shows the state of a button by its picture, its label's colour and its scale, and passes clicks
 * on to its listeners. Touches and SetEnabled go through SetState to ShowState, which sets picture
 * and colours at once and leaves the scale to Move, step by step. Colours and scale are put back
 * only while they are still what the button last set.
 */
#include "platform/widgets/button.h"

#include "platform/widgets/label.h"
#include "platform/widgets/look.h"
#include "platform/widgets/motion.h"

SCRIPT(Button,
       (m_picture, m_label, m_normalSprite, m_hoverSprite, m_pressedSprite, m_disabledSprite, m_moves, m_repeats,
        m_labelColor, m_isGreyed, m_isSwapped),
       ())

Sprite* Button::Picture() const { return m_picture ? m_picture.Get() : Object().Get<Sprite>(); }

void Button::Created() {
    if (const Sprite* picture = Picture(); picture && m_normalSprite.empty()) m_normalSprite = picture->SpriteName();
    if (!IsEnabled()) SetState(State::Disabled, true);
}

void Button::SetEnabled(bool enabled) {
    Component::SetEnabled(enabled);
    SetState(enabled ? State::Normal : State::Disabled, true);
}

void Button::Disabled() {  // hidden under the finger
    if (m_state != State::Disabled) SetState(State::Normal, true);
}

void Button::SetNormalSprite(std::string_view name) {
    m_normalSprite = name;
    if (Sprite* picture = Picture(); picture && !m_isSwapped) picture->SetSprite(name);
}

void Button::OnClick() { onClick.Run(this); }
void Button::OnPress(bool pressed) {
    // A release after the button was disabled is ignored, so the disabled look stays.
    if (IsEnabled()) SetState(pressed ? State::Pressed : State::Normal);
}
void Button::OnHover(bool over) { SetState(over ? State::Hover : State::Normal); }

void Button::SetState(State state, bool atOnce) {
    if (m_state == state && !atOnce) return;
    m_state = state;
    ShowState(atOnce);
}

void Button::ShowState(bool atOnce) {
    if (Sprite* picture = Picture()) {
        static const std::string kNone;
        const std::string& own = m_state == State::Hover      ? m_hoverSprite
                                 : m_state == State::Pressed  ? m_pressedSprite
                                 : m_state == State::Disabled ? m_disabledSprite
                                                              : kNone;
        // Taken from the picture just before the first swap, so the way back leads to whatever it
        // showed then. Going from Hover to Pressed with a sprite for each doesn't take it again.
        if (!own.empty() && !m_isSwapped) m_normalSprite = picture->SpriteName();
        if (!own.empty() || m_isSwapped) picture->SetSprite(own.empty() ? m_normalSprite : own);
        m_isSwapped = !own.empty() && m_state != State::Normal;
        picture->SetGray(m_state == State::Disabled && m_disabledSprite.empty());
        const bool isDarkened = m_moves && m_state == State::Pressed;
        if (isDarkened != std::exchange(m_isDarkened, isDarkened)) {
            constexpr float kShade = 200 / 255.0f;
            const Color now = picture->GetColor();
            // On the way back this works out the same shade that was set before, to tell whether
            // the picture still has it.
            const Color dark = Color{kShade, kShade, kShade, 1} * (isDarkened ? now : m_pictureColor);
            if (isDarkened) m_pictureColor = now;
            // Whoever else colours the picture meanwhile has the last word.
            if (isDarkened || now == dark) picture->SetColor(isDarkened ? dark : m_pictureColor);
        }
    }
    const bool isGreyed = m_state == State::Disabled;
    // Acts on a change only; a second call while disabled would otherwise save the mute colour as
    // the label's own.
    if (m_label && isGreyed != m_isGreyed) {
        m_isGreyed = isGreyed;
        const Color mute = Look::Named("mute");
        if (isGreyed) {
            m_labelColor = m_label->GetColor();
            m_label->SetColor(mute);
        } else if (m_label->GetColor() == mute) {
            m_label->SetColor(m_labelColor);
        }
    }
    m_goal = !m_moves ? 1 : m_state == State::Pressed ? 0.95f : m_state == State::Hover ? 1.03f : 1;
    if (m_factor == m_goal) return;
    if (atOnce)
        Move(1);
    else
        Motion::Run(*this, [](Component& owner, float seconds) { return static_cast<Button&>(owner).Move(seconds); });
}

Vector3 Button::RestingScale() const {
    const Vector3 now = Object().LocalScale();
    // While the button is scaled and nobody else has touched the scale, the one from before the
    // motion counts.
    return m_factor != 1 && now == m_written ? m_scale : now;
}

bool Button::Move(float seconds) {
    // Whoever else scales the button meanwhile has the last word.
    if (m_factor == 1) m_scale = m_written = Object().LocalScale();
    if (Object().LocalScale() != m_written) {
        m_factor = m_goal = 1;
        return false;
    }
    constexpr float kSpeed = 0.05f / 0.06f;
    const float way = m_goal - m_factor, step = kSpeed * seconds;
    // Moves 0.05 in 0.06 seconds and lands on the goal without passing it. The goals are at most
    // 0.08 apart, so Move(1) arrives in one call.
    m_factor = std::fabs(way) <= step ? m_goal : m_factor + std::copysign(step, way);
    m_written = m_factor == 1 ? m_scale : m_scale * m_factor;
    Object().SetLocalScale(m_written);
    return m_factor != m_goal;
}
