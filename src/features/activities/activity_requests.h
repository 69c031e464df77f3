#pragma once
#include <cstdint>

// Prizes count from 1.
namespace ActivityRequests {
bool GetAward(int32_t activityId, int32_t prizeIndex);
// Only with room for it in the bag, else says so. Whether the server was asked.
bool Claim(int32_t activityId, int32_t prizeIndex);
}  // namespace ActivityRequests
