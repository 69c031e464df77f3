#pragma once
#include <cstdint>

// What the player asks of the server about his tasks.
namespace TaskMsg {
void SendAcceptTaskMsg(int32_t task, int64_t npcUid, int32_t npcId, bool isBound);
bool IsAccepting(int32_t task);                                                      // the server hasn't answered yet
void SendCompleteTaskMsg(int32_t task, int64_t npcUid, int32_t npcId, int32_t way);  // 1: paid with ingots
bool IsHandingIn(int32_t task);
void SendCompleteDailyTaskMsg(int32_t task, int32_t completedType);  // 1 to 3 times the reward
void SendGiveUpTaskMsg(int32_t task);
void SendGetDailyTaskMsg(int32_t isOneKey);
void SendBuyDailytaskMsg();
void SendRefreshStarMsg();
void RequestDailyTaskInfo();
void Gather(int32_t task);  // what the player just gathered for it
}  // namespace TaskMsg
