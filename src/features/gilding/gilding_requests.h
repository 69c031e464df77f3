#pragma once
#include <cstdint>

namespace GildingRequests {
void Gild(int32_t part);  // by one level; asked once until the answer is there
}
