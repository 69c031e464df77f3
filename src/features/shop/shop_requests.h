#pragma once
#include <cstdint>

// False while the same purchase isn't answered.
namespace ShopRequests {
bool Buy(int32_t shopId, int32_t number);  // from the mall
bool NpcBuy(int32_t npcId, int32_t itemId, int32_t number);
}  // namespace ShopRequests
