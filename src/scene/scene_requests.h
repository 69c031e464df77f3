#pragma once
#include "combat/auto_realize.h"

namespace SceneRequests {
// The winged shoes carry the player to a place; what he wants there is remembered until he arrives.
void TransferShoes(int32_t mapId, const Vector3& pos, ShoesUse_Type useType, int32_t useId, int32_t line = 0);
void TransportByNpc(int32_t npcId, int64_t npcUid, int32_t toNpc);  // to where somebody else stands
void GetLines();                                                    // of the current map, and how full each is
}  // namespace SceneRequests
