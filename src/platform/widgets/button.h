#pragma once
#include "platform/widgets/listeners.h"
#include "platform/widgets/sprite.h"
#include "platform/widgets/touch.h"

class Label;

// Runs its click list. Disabled it gets no click and no press, but still covers what is behind.
class Button : public Touchable {
public:
    enum class State : int32_t { Normal, Hover, Pressed, Disabled };

    Listeners<Button> onClick;

    void SetEnabled(bool enabled) override;
    State GetState() const { return m_state; }
    Vector3 RestingScale() const;  // while the finger is off it
    void SetState(State state, bool atOnce = false);
    // The picture that the button returns to from those of its other states.
    const std::string& NormalSprite() const { return m_normalSprite; }
    void SetNormalSprite(std::string_view name);

    void OnClick() override;
    void OnPress(bool pressed) override;
    void OnHover(bool over) override;
    bool BarsTouches() const override { return !IsEnabled(); }
    void Created() override;
    void Disabled() override;

    Ref<Sprite> m_picture;  // none = the sprite on the same object
    Ref<Label> m_label;     // greyed while disabled
    std::string m_normalSprite, m_hoverSprite, m_pressedSprite, m_disabledSprite;
    bool m_moves = true;     // grows and shrinks a little under the finger
    bool m_repeats = false;  // the second tap of a double tap counts too
    Color m_labelColor;      // while m_isGreyed: what the label returns to
    bool m_isGreyed = false;
    bool m_isSwapped = false;  // shows the picture of another state

private:
    Sprite* Picture() const;
    void ShowState(bool atOnce);
    bool Move(float seconds);

    State m_state = State::Normal;
    Color m_pictureColor;
    bool m_isDarkened = false;
    float m_factor = 1, m_goal = 1;
    Vector3 m_scale, m_written;
};

// On or off. It flips before the click listeners of its object run. Of the toggles with one group number in a list,
// or outside of lists in a window, at most one is on; both the one that went off and the one that went on tell their
// change.
class Toggle : public Touchable {
public:
    ChangeListeners<Toggle> onChange;

    bool Value() const { return m_value; }
    void SetValue(bool value);  // tells a change, once
    void SetQuietly(bool value);
    int32_t Group() const { return m_group; }
    void SetGroup(int32_t group) { m_group = group; }
    static Toggle* Active(int32_t group);  // the visible one that is on, or null

    void OnClick() override;
    int32_t TouchOrder() const override { return -10; }
    void Created() override { Show(); }
    void Enabled() override { Show(); }

    bool m_value = false;
    int32_t m_group = 0;
    bool m_canBeNone = false;                   // the group may have none on
    std::vector<Ref<SceneObject>> m_on, m_off;  // shown while it is on or off: ticks, looks, whole pages
    Ref<Label> m_label;
    Color m_onColor, m_offColor;  // of the label

private:
    void Change(bool value, bool tells);
    void Show();
};

// A value from 0 to 1 shown by how far a widget reaches: progress, life and scroll bars; with a collider also a slider.
class Slider : public Touchable {
public:
    ChangeListeners<Slider> onChange;

    float Value() const { return m_value; }
    void SetValue(float value);
    void SetQuietly(float value);

    void OnPress(bool pressed) override;
    void OnDrag(Vector2 delta) override;
    bool TakesDrags() const override { return true; }
    void Created() override;

    float m_value = 1;
    int32_t m_steps = 0;  // above 1: stops at so many places
    bool m_vertical = false;
    Ref<Widget> m_fill;   // becomes narrower, or is filled less when its type is Filled
    Ref<Widget> m_trail;  // follows a falling value half a second later: what was just lost
    Ref<SceneObject> m_thumb;
    int32_t m_length = 0;  // of the full bar; 0 = the fill's own size

private:
    void Change(float value, bool tells);
    void Show();
    void FollowFinger();
    void SetReach(Widget& widget, float value) const;
    bool MoveTrail(float seconds);
    float m_trailValue = 1, m_trailWait = 0;
};
