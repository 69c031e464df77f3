#pragma once
#include "platform/widgets/touch.h"

class Button;
class Label;
class Sprite;
enum class ChatChannel_Type : int32_t;

// Records a spoken message while it is held. A finger that is drawn away drops it.
class VoiceButton : public Touchable {
public:
    void SetChannel(ChatChannel_Type channel) { m_channel = channel; }
    bool WasHeld() const { return m_wasHeld; }  // the last touch, and not just tapped

    void OnPress(bool pressed) override;
    void OnDrag(Vector2 delta) override;
    void Disabled() override { OnPress(false); }
    bool TakesDrags() const override { return true; }

    Ref<SceneObject> m_hint;
    Ref<Label> m_state;
    float m_hold = 0;  // seconds before it records

private:
    void Record();

    ChatChannel_Type m_channel{};
    bool m_wasHeld = false;
};

// The main screen's way to speak: a tap on the button shows the channels, holding it records.
class MinVoiceChat : public Component {
public:
    void Created() override;
    void Frame() override;

    void ButtonOnClick();
    void MemuOnClick(SceneObject* entry);

    Ref<VoiceButton> m_button;
    Ref<SceneObject> m_menu;
    std::vector<Ref<Sprite>> m_sprites;  // World, guild, team

private:
    void ActiveMenu(bool isOpen);

    std::size_t m_chosen = 0;
};
