#pragma once
#include <optional>

#include "platform/widgets/touch.h"

// Where a finger would meet a control, whether it would, and whether it is meant.
namespace Reach {
// Unless the player has sent it away, a tap there in the next moment was still meant for it.
void HasGone(const SceneObject& object);
std::optional<Vector2> PixelOf(const BoxCollider& collider);  // its middle, if a camera shows it to fingers
bool IsFree(const BoxCollider& collider);                     // nothing covers it there
bool IsSecondTap(int32_t finger);                             // of a double tap, and means nothing
bool WouldBeSecondTap(Vector2 pixels);
// Unless the player has touched for it, a tap in the first moment was meant for what it covers.
void HasOpened(SceneObject& panel);
}  // namespace Reach
