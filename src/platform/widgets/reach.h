#pragma once
#include <optional>

#include "platform/widgets/touch.h"

// Where a finger would meet a control, and whether it would.
namespace Reach {
std::optional<Vector2> PixelOf(const BoxCollider& collider);  // its middle, if a camera shows it to fingers
bool IsFree(const BoxCollider& collider);                     // nothing covers it there
}  // namespace Reach
