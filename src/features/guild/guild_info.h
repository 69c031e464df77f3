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

    std::string m_name;
    int32_t m_roleDevote = 0;  // what the player may still spend of his contribution

private:
    int64_t m_leagueId = 0;
};
