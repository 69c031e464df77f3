#pragma once
#include "framework/core/singletons.h"

namespace ProtoNetWorkMessage {
class gs2c_get_league_list;
}

// Which guilds are listed.
enum class GuildButtonType : int32_t { NONE, ALL, Recommend, Find };

// A guild as everybody may see it.
struct GuildFindInfo {
    static constexpr int32_t kApplied = -1;

    int64_t m_id = 0;
    std::string m_name, m_leaderName;
    int32_t m_level = 0, m_camp = 0;
    int32_t m_limit = 0;  // the level that it asks for; kApplied once the player has asked
    int32_t m_count = 0, m_maxcount = 0;
};

// The guilds that a player without one looks through, page by page. The next visit goes on from here.
class GuildFindInfoManager : public SingleInstance<GuildFindInfoManager> {
public:
    static constexpr int32_t kPage = 10;            // guilds on a full one
    static constexpr std::size_t kLongestName = 6;  // UTF-16 units

    void Search(GuildButtonType type);  // anew, from page 1
    void SendGuildFindInfo();           // the next page, unless it is on its way
    bool HasMore() const;               // every page so far came full
    bool HasAnswer() const { return m_page > 0; }
    void AddGuildInfo(const ProtoNetWorkMessage::gs2c_get_league_list& message);

    void SendJoin();  // the chosen guild; one of the other camp takes nobody
    void SetGuildJoinState(int64_t guildId, int32_t state);

    OrderedMap<int64_t, GuildFindInfo> m_findInfo;
    int64_t m_selete = 0;  // the chosen guild, 0 for none
    int32_t m_campShow = 1;
    std::string m_findName;
    GuildButtonType FindType() const { return m_findType; }

private:
    GuildButtonType m_findType = GuildButtonType::ALL;
    int32_t m_page = 0;    // that came last
    int32_t m_search = 0;  // grows with each: a late answer to an earlier one is dropped
};

namespace GuildSearchRequests {
int32_t CreationPrice();  // ingots
void Create(const std::string& name);
}  // namespace GuildSearchRequests
