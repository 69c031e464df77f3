#pragma once
#include <cstdint>

namespace GuildRequests {
void Invite(int64_t playerId);
}
