#pragma once
#include "platform/objects/component.h"

// A ring round somebody's feet: turns, and lies on the ground also where that is steep.
class GroundRing : public Component {
public:
    float speed = 0;  // degrees in a second
    void LateFrame() override;

private:
    float m_angle = 0;
};
