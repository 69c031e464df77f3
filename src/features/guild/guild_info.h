#pragma once
#include "framework/core/singletons.h"
#include "framework/time/date_time.h"

namespace ProtoNetWorkMessage {
class gs2c_bastion_war_host;
class gs2c_change_leader_league;
class gs2c_create_league;
class gs2c_get_league_info;
class gs2c_get_league_member;
class gs2c_open_apply_league;
class league_info;
class league_member;
}  // namespace ProtoNetWorkMessage

struct LeagueDef;

// A member's rank in his guild. Those of the third and the fourth are not appointed any more.
struct League_Role {
    enum : int32_t { leader = 1, role2, role3, role4, role5, bottom };
};

// A member of the guild, or somebody who asks to become one.
struct GuildMemberInfo {
    static constexpr int32_t kOnline = -1;

    explicit GuildMemberInfo(const ProtoNetWorkMessage::league_member& member);

    int64_t m_id;
    std::string m_name;
    int32_t m_level, m_career, m_fight;
    int32_t m_role;  // a League_Role
    int32_t m_totalDevote;
    int32_t m_online;  // kOnline, else the seconds that he has been away
    int64_t m_teamID;  // 0 for none
};

// What is known of a guild by its members only, and ends with the membership.
struct GuildData {
    using People = OrderedMap<int64_t, GuildMemberInfo>;

    std::string m_name, m_leaderName, m_announcement;
    int64_t m_leaderId = 0;
    int32_t m_level = 0, m_count = 0, m_maxCount = 0, m_fight = 0;
    int32_t m_rank = 0;  // below 1: not ranked
    int32_t m_fund = 0;
    int32_t m_flag = 0;  // level of the guild's flag
    int32_t m_WareHouseNum = 0;
    int32_t m_guildTaskNum = 0;  // members who finished today's task

    int32_t m_role = League_Role::bottom;  // the player's own
    int32_t m_devote = 0;                  // gifts that he made,
    DateTime m_devoteDay;                  // on this day
    int32_t m_roleTotalDevote = 0;
    int32_t mbIsAutoAgree = 0;                // 1: who asks is taken in
    int32_t limit_role = League_Role::role5;  // who may take things out of the warehouse,
    int32_t limit_lvl = 1;                    // and from which rebirth on
    People m_memberInfo, m_applyInfo;
    std::map<int32_t, int32_t> m_copyInfo;  // states of the bosses, by the guild level of each
};

// The war for the sand city, as the guild window tells it.
struct BastionWar {
    struct Applicant {
        std::string name;
        int32_t level, fight, count, max_count;
    };
    std::string host_player_name, host_league_name;
    // 1 can be had, 2 was taken; by the kind of the award: the city's lord, winners, losers, the lord's guild.
    std::array<int32_t, 4> awards{};
    int32_t m_HostType = 0;       // the player's side in the last war
    int32_t war_round_type = 0;   // 1: the one before the first
    int32_t m_ActivityState = 0;  // 0: no war
    std::vector<Applicant> m_BastionApplyList;
};

// The fight with one of the guild's bosses that the player has gone to.
struct GuildBossFight {
    const LeagueDef* m_currentDef = nullptr;  // whose boss it is
    int32_t m_currentDamage = 0;              // the player's own
    bool m_isKill = false;                    // it has fallen,
    int64_t m_endtime = 0;                    // and the place closes then, in Unix seconds
};

// The player's guild and his standing in it.
class GuildInfo : public SingleInstance<GuildInfo>, public GuildData, public GuildBossFight {
public:
    int64_t Leagueid() const { return m_leagueId; }
    bool HaveGuild() const { return m_leagueId != 0; }
    void SetLeagueid(int64_t id);  // 0 for none; nothing of another guild stays
    void SetLeagueLevel(int32_t level);
    std::string GetLeagueName(int64_t id) const;  // of any guild that the client has heard of, else empty

    // The gate before every guild feature; with show a closed one says why, and who lacks a camp is led to the choice.
    bool GetIsUnLock(bool show) const;
    bool checkLeagueLeader() const { return m_role == League_Role::leader || m_role == League_Role::role2; }
    bool IsRefusedToMembers() const;  // tells all but leaders that they may not
    bool IsGuildMember(int64_t playerId) const { return m_memberInfo.contains(playerId); }

    static std::string RoleName(int32_t role);
    // The pictures of a guild of this level: its emblem, and that on a flag.
    static std::string EmblemOf(int32_t level);
    static std::string FlagOf(int32_t level);

    int32_t GetDonationTimesTotal() const;  // a day
    int32_t DonationsLeft() const { return std::max(GetDonationTimesTotal() - DonationsToday(), 0); }
    bool HavCanDonation() const { return DonationsLeft() > 0; }
    bool HavCanApplyBastion() const { return HaveGuild() && m_bastion.m_ActivityState != 0; }

    // The server's words.
    void InitInfo(const ProtoNetWorkMessage::gs2c_get_league_info& message);
    void InitInfo(const ProtoNetWorkMessage::gs2c_create_league& message);
    void SetMemberInfo(const ProtoNetWorkMessage::gs2c_get_league_member& message);
    void SetApplyInfo(const ProtoNetWorkMessage::gs2c_open_apply_league& message);
    void AddApplicant(const ProtoNetWorkMessage::league_member& applicant);  // who is known already keeps his place
    void SetChangeLeader(const ProtoNetWorkMessage::gs2c_change_leader_league& message);
    void RemoveMember(int64_t playerId);
    void JoinLeague(int64_t id, const std::string& name) { m_leagueName[id] = name; }
    void GetOpenBastionMsg(const ProtoNetWorkMessage::gs2c_bastion_war_host& message);
    void GetBastionAwardRecard(int32_t type);
    void HasDonated() { SetDonations(DonationsToday() + 1); }

    int32_t m_roleDevote = 0;     // what the player may still spend of his contribution, whatever guild he is in
    int32_t GuildTaskGold = 0;    // finishes a guild task at once
    bool isFirstGetApply = true;  // nothing is known of applicants yet
    BastionWar m_bastion;

private:
    void SetInfo(const ProtoNetWorkMessage::league_info& info);
    int32_t DonationsToday() const;
    void SetDonations(int32_t today);

    int64_t m_leagueId = 0;
    OrderedMap<int64_t, std::string> m_leagueName;
};
