#pragma once
#include <cstdint>

#include "platform/base/math.h"

class SceneObject;
class Sprite;

// Lays a frame around a control of whatever panel. False while there is nothing to see of the control.
bool FrameAround(Sprite& frame, const SceneObject* control, int32_t wider, int32_t higher, const Vector3& aside = {});
