#pragma once
#include <cstdint>

namespace FriendRequests {
void Add(int64_t playerId);
}
