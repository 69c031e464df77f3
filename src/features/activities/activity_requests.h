#pragma once
#include <cstdint>

namespace ActivityRequests {
// A prize, counted from 1. Only with room for it in the bag, else says so. Whether the server was asked.
bool Claim(int32_t activityId, int32_t prizeIndex);
}  // namespace ActivityRequests
