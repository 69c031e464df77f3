#pragma once
#include "framework/helpers/helpers.h"

namespace PlayerRequests {
// Shows another player; the window that asked comes back afterwards.
void Look(int64_t playerId, BeforeSee_Type from);
}  // namespace PlayerRequests
