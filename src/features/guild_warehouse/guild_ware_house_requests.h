#pragma once
#include <cstdint>

namespace GuildWareHouseRequests {
void Store(int32_t slot);  // of the bag
void TakeOut(int64_t itemId);
void Remove(int64_t itemId);  // for good; leaders only
}  // namespace GuildWareHouseRequests
