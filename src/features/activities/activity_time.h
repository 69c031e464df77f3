#pragma once
#include "platform/objects/component.h"

class Label;
class Sprite;

// On the main screen: the event of the day that begins soon, or has begun. Leads to its page.
class ActivityTime : public Component {
public:
    void Created() override;
    void ButtonOnClick();

    Ref<Sprite> m_sprite;
    Ref<Label> m_time;
    Ref<SceneObject> m_button;

private:
    void ActivityNotice();
    void IsActivityNotice(bool show);  // maps with a goal of their own have no room for it
    void SetTimeText(std::string text);

    bool m_hasRoom = true;
};
