#pragma once
#include "platform/objects/component.h"

class Button;
class Label;
class Sprite;

// Something to say to somebody, or to ask for.
struct TalkAnswer {
    std::string icon, text, note;
    Callback<void()> action;
    bool isChosen = false, isClosed = false;
};

// One of them on the screen, in the part TalkAnswer.
class TalkChoice : public Component {
public:
    void Set(const TalkAnswer& answer);
    void Choose();

    Ref<Sprite> m_icon;
    Ref<Label> m_text, m_note;
    Ref<Button> m_button;
    Ref<SceneObject> m_chosen;

private:
    Callback<void()> m_action;
};
