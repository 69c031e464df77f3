#pragma once
#include <cstdint>

// Prizes count from 1.
namespace ActivityRequests {
void GetAward(int32_t activityId, int32_t prizeIndex);
bool Claim(int32_t activityId, int32_t prizeIndex);  // only with room for it in the bag; else says so
}  // namespace ActivityRequests
