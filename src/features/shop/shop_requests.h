#pragma once
#include <cstdint>

namespace ShopRequests {
void Buy(int32_t shopId, int32_t number);  // from the mall
void BuyGift(int32_t shopId);              // one piece, from its gift shop
void NpcBuy(int32_t npcId, int32_t itemId, int32_t number);
}  // namespace ShopRequests
