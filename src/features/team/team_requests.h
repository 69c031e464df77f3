#pragma once
#include <cstdint>

namespace TeamRequests {
void Invite(int64_t playerId);
void Apply(int64_t teamId);
}  // namespace TeamRequests
