#pragma once
#include "framework/core/singletons.h"

// The player's team.
class TeamManager : public SingleInstance<TeamManager> {
public:
    bool HaveTeam() const { return m_isCreate; }
    std::vector<int64_t> GetMemberList() const { return m_members; }

    int64_t m_teamID = 0, m_leaderID = 0;  // 0: none

private:
    bool m_isCreate = false;
    std::vector<int64_t> m_members;
};
