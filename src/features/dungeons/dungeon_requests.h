#pragma once
#include <cstdint>

struct Copy_infoDef;

namespace DungeonRequests {
void Enter(int32_t copyId, int32_t enterType, int64_t npcId = 0, int32_t npcDataId = 0);
bool IsEntering();                                // asked, and no answer yet
void Leave();                                     // and take what a won dungeon gives
void ClaimTwice(const Copy_infoDef& dungeon);     // it for gold, and leave
void BuyEntry(int32_t copyId);                    // one more
void FinishAtOnce(int32_t copyId, int32_t type);  // 2: for twice the reward
void AskBossTimes();                              // when those of one's own are back
void StartTransmigration();                       // the next round of the trial
void ClaimGuardExp(int32_t type);                 // what was kept for the player, 1 to 3: ever more of it
}  // namespace DungeonRequests
