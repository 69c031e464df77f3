#pragma once
#include "platform/objects/component.h"

class DrawPanel;
class SceneObject;

// The joystick: comes under the finger and tells the way as long as that stays there.
class ControlKey : public Component {
public:
    void Created() override;
    void FixedStep() override;
    void Disabled() override { DragEnd(); }

    Ref<SceneObject> m_Joy, m_key;  // the ring and its knob

private:
    void Press(SceneObject*, bool isPressed);
    void Drag(SceneObject*, Vector2 delta);
    void DragEnd();
    void Stop() { DragEnd(); }
    void SetFaint(bool isFaint);

    Vector3 m_home;
    Vector2 m_dirOff;  // from where the finger came down, in UI units
    Vector3 m_dir;
    bool m_isPress = false;
};
