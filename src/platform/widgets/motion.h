#pragma once
#include "platform/objects/component.h"

// Calls a component's step in every frame, at the tweens' moment, until it gives false or the component is gone. Only
// what moves costs time.
namespace Motion {
using Step = bool (*)(Component& owner, float seconds);
void Run(Component& owner, Step step);  // once, however often it is asked for
}  // namespace Motion
