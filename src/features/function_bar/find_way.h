#pragma once
#include "platform/objects/component.h"

class SceneObject;
class Slide;

// While the player is led somewhere: says so, and offers to fly there at once.
class UIFlyModule : public Component {
public:
    void Created() override;
    void Enabled() override;
    void Fly();

    Ref<Slide> m_find;
    Ref<SceneObject> m_fly;

private:
    void OnFindWayShowRef(bool bShow);
    void Teach();
};
