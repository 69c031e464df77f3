#pragma once

#include "combat/auto_realize.h"

// The winged shoes.
namespace Flight {
// What forbids it: both tell the player.
bool HasRing();   // the teleport ring is active
bool MayLeave();  // the wanted may not from where they hide
// To a map that the player may enter, and his walk ends in any case. What he wants there is what AutoRealize is about.
void To(AutoTarget target);
void Stop();  // he stands, in a gust of feathers
}  // namespace Flight
