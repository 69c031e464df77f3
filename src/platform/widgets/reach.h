#pragma once
#include <optional>

#include "platform/widgets/touch.h"

// Where a finger would meet a control, whether it would, and whether a tap is meant for it.
namespace Reach {
std::optional<Vector2> PixelOf(const BoxCollider& collider);  // its middle, if a camera shows it to fingers
bool IsFree(const BoxCollider& collider);                     // nothing covers it there

// A double tap does what one tap does, also where the first one has closed a window over something else. Only what is
// tapped again and again, as a skill or the ground, hears each. The object is the one met, or null.
bool IsTap(SceneObject* object, Vector2 pixels);
void HasTapped(SceneObject* object, Vector2 pixels);
// Unless the player has touched for it, a tap in the first moment was meant for what it covers.
void HasOpened(SceneObject& panel);
// Unless the player has sent it away, a tap there in the next moment was still meant for it.
void HasGone(const SceneObject& object);
}  // namespace Reach
