#pragma once
#include "platform/draw/graphics.h"
#include "platform/world/camera.h"

// Draws the widgets that a camera sees.
class InterfacePainter {
public:
    static void Draw(Camera& camera, bool amongThings, FrameCost& cost);  // which may hide them
};
