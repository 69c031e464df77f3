#pragma once
#include "framework/core/singletons.h"

// The player's guild and his standing in it.
class GuildInfo : public SingleInstance<GuildInfo> {
public:
    int64_t Leagueid() const { return m_leagueId; }
    bool HaveGuild() const { return m_leagueId != 0; }
    // 0 for none.
    void SetLeagueid(int64_t id) {
        m_leagueId = id;
        if (id == 0) m_name.clear();
    }

    // The gate before every guild feature; with show a closed one says why.
    bool GetIsUnLock(bool show) const;
    bool checkLeagueLeader() const { return m_role == 1 || m_role == 2; }

    std::string m_name;
    int32_t m_role = 6;        // 1 leads, 2 stands in for the leader, 6 is an ordinary member
    int32_t m_roleDevote = 0;  // what the player may still spend of his contribution

private:
    int64_t m_leagueId = 0;
};
