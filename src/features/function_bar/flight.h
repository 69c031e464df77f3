#pragma once

#include "combat/auto_realize.h"

// The winged shoes.
namespace Flight {
bool IsOffered();  // on this map
// What forbids it: both tell the player.
bool HasRing();                          // the teleport ring is active
bool MayLeave(int32_t refusal = 70813);  // the wanted may not from where they hide
// To a place on a map that the player may enter; what he was at ends. False where he stays: he is told why.
bool To(Errand errand);
bool ToNpc(int32_t npcId);  // on foot without the ring; his window opens on arrival
bool ToWhereHeWalks();
void Stop();  // he stands, in a gust of feathers
}  // namespace Flight
