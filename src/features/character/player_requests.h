#pragma once
#include <cstdint>

namespace PlayerRequests {
// Shows another player; the window that asked comes back afterwards.
void Look(int64_t playerId);
}  // namespace PlayerRequests
