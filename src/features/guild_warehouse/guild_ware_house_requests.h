#pragma once
#include <cstdint>
#include <vector>

namespace GuildWareHouseRequests {
void List();
void Store(int32_t slot);  // of the bag
void TakeOut(int64_t itemId);
void Remove(const std::vector<int64_t>& itemIds);  // for good; leaders only
void SetLevel(int32_t level);                      // from which rebirth on things may be taken out
}  // namespace GuildWareHouseRequests
