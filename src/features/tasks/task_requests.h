#pragma once
#include <cstdint>

// What the player asks of the server about his tasks.
namespace TaskMsg {
void SendAcceptTaskMsg(int32_t task, int64_t npcUid, int32_t npcId, bool isBound);
}
