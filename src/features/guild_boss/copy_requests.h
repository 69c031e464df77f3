#pragma once
#include <cstdint>

// The guild's bosses go by the guild level that opens them.
namespace GuildCopyRequests {
void List();
void Call(int32_t boss);  // for everybody, at the guild's cost
void Enter(int32_t boss);
}  // namespace GuildCopyRequests
