#pragma once
#include <cstdint>

namespace ActivityRequests {
void GetAward(int32_t activityId, int32_t prizeIndex);  // prizes count from 1
}
