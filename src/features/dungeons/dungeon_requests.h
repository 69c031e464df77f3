#pragma once
#include <cstdint>

namespace DungeonRequests {
void Enter(int32_t copyId, int32_t enterType, int64_t npcId = 0, int32_t npcDataId = 0);
void Leave();
void StartTransmigration();  // the next round of the trial
}  // namespace DungeonRequests
