#pragma once

#include "combat/auto_realize.h"

// The winged shoes.
namespace Flight {
// To a map that the player may enter, and his walk ends in any case. What he wants there is what AutoRealize is about.
void To(AutoTarget target);
void Stop();  // he stands, in a gust of feathers
}  // namespace Flight
