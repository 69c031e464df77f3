#pragma once
#include <cstdint>

namespace LotteryRequests {
void TakeOut(int32_t slot);  // of the depot, into the bag
}
