#pragma once
#include <cstdint>

namespace ShopRequests {
void Buy(int32_t shopId, int32_t number);  // from the mall
void NpcBuy(int32_t npcId, int32_t itemId, int32_t number);
}  // namespace ShopRequests
