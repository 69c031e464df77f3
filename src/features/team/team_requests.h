#pragma once
#include <cstdint>

namespace TeamRequests {
void Invite(int64_t playerId);
}
