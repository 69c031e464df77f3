#pragma once
#include <cstdint>

enum class RankingList_Type : int32_t;

namespace RankingRequests {
void Open(RankingList_Type type);
void Flip(RankingList_Type type, int32_t page);  // page 1 comes with the list
}  // namespace RankingRequests
