#pragma once
#include <cstdint>
#include <optional>

namespace ProtoNetWorkMessage {
class gs2c_rank_look;
}

struct PracticeRole;

int32_t RankOfGuild(PracticeRole& role);  // his own

// One of the many whom only the rankings name.
std::optional<ProtoNetWorkMessage::gs2c_rank_look> LookAtStranger(int64_t playerId);
