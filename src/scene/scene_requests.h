#pragma once
#include "combat/auto_realize.h"

namespace SceneRequests {
// The winged shoes carry the player to a place. What he was at ends; what he wants there is remembered until he
// arrives.
void TransferShoes(Errand errand);
inline void TransferShoes(int32_t mapId, const Vector3& pos, ShoesUse_Type useType, int32_t useId, int32_t line = 0) {
    TransferShoes({{mapId, pos}, {}, useType, useId, line});
}
void TransportByNpc(int32_t npcId, int64_t npcUid, int32_t toNpc);  // to where somebody else stands
void GetLines();                                                    // of the current map, and how full each is
}  // namespace SceneRequests
