#pragma once
#include <cstdint>
#include <string>

#include "units/player_model.h"

// A member of the player's team.
class TeamMemberInfo {
public:
    int64_t m_memberID = 0;
    std::string m_name;
    int32_t m_level = 0, m_HP = 0, m_maxHP = 0, m_fight = 0;
    int32_t m_joinTime = 0;
    PlayerLook m_look;
};

// A team that one may join.
struct TeamInfo {
    int64_t id = 0;
    std::string leaderName;
    int32_t size = 0, created = 0;
};

// Somebody who wants to join the player's team.
struct TeamApplicant {
    int64_t id = 0;
    std::string name;
    int32_t level = 0, career = 0, fight = 0, applied = 0;
};
