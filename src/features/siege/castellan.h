#pragma once
#include "units/player_model.h"

namespace ProtoNetWorkMessage {
class castellan_info;
}

// One of those who hold a castle: who he is, and what he wears.
struct HostInfo {
    HostInfo() = default;
    explicit HostInfo(const ProtoNetWorkMessage::castellan_info& info);

    int64_t id = 0;
    std::string name;
    int32_t level = 0;
    int32_t league_level = 0;  // his rank in the guild, the leader's being the lowest
    PlayerLook look;
};
