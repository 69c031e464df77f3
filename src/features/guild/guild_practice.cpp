/*
 * Plays the server's side of guilds for a practice link. Each role owns one PracticeGuild, reached
 * through GuildOf; the handlers check a request against it, change it and send the messages that
 * the client expects. Requests that break a rule mostly get no reply. The member list leaves out
 * the player himself, so head counts add one for him. Messages are sent in the order in which the
 * client can use them, above all when membership begins or ends.
 */
#include "features/guild/guild_practice.h"

#include "config/guild_tables.h"
#include "config/shop_tables.h"
#include "config/task_tables.h"
#include "features/activities/activities_practice.h"
#include "features/guild/guild_info.h"
#include "features/guild/guild_requests.h"
#include "features/ranking/ranking_practice.h"
#include "features/recharge/recharge_practice.h"
#include "features/tasks/task.h"
#include "features/tasks/tasks_practice.h"
#include "items/items_practice.h"
#include "player/player_practice.h"
#include "proto/character.pb.h"
#include "proto/common.pb.h"
#include "proto/guild.pb.h"
#include "proto/task.pb.h"
#include "support/practice_server.h"
#include "units/players_practice.h"
#include "units/unit_records.h"

using namespace ProtoNetWorkMessage;

namespace {
using Role = League_Role;
using Member = PracticeGuild::Member;
using Application = GuildRequests::Application;
constexpr float kLater = 10;  // until somebody asks by himself

// An unknown level gives 0 places, so nobody can be taken in.
int32_t Places(const PracticeGuild& guild) {
    const LeagueDef* level = LeagueDefManager::instance().GetDataByID(guild.level);
    return level ? level->m_max_num : 0;
}

// The rich role leads one, with members of every rank.
void MakeRich(PracticeGuild& guild) {
    guild.id = 7;
    guild.name = "听雪楼";
    guild.announcement = "每晚八点开首领。迟到的，雪自己扫。";
    guild.level = 3;
    guild.fund = 70'200;
    guild.tasksDone = 14;
    guild.role = Role::leader;
    guild.totalDevote = 36'400;
    // Each entry holds id, rank, contribution and seconds away: 908 has been gone for 5 hours, or
    // 18000 seconds, and 906 for 3 days. The player leads, so no member here may hold that rank.
    guild.members = {{902, Role::role2, 28'300, 0},        {905, Role::role5, 19'850, 0}, {904, Role::bottom, 640, 0},
                     {908, Role::role5, 41'020, 3600 * 5}, {901, Role::bottom, 5200, 0},  {910, Role::bottom, 9100, 59},
                     {906, Role::bottom, 3100, 86400 * 3}};
    // None of these ids may be among the members, since accepting adds them without looking for
    // doubles.
    guild.applicants = {903, 907, 909};
}

// Sends nothing itself; it copies id and name into the standing kept with the role. It must run
// again whenever either changes.
void TellStanding(PracticeLink& link) {
    const PracticeGuild& guild = GuildOf(*link.role);
    PracticeStanding& standing = link.role->Of<PracticeStanding>();
    standing.guild = guild.id;
    standing.guildName = guild.name;
}

// The client reacts to this property by switching to the guild and asking for its details. An id
// of 0 tells it that the guild is gone.
void TellProperty(PracticeLink& link) {
    TellStanding(link);
    gs2c_player_single_property change;
    change.set_type(static_cast<int32_t>(Property_Type::LeagueId));
    change.set_value(GuildOf(*link.role).id);
    link.Send(change);
}

void Describe(PracticeRole& role, league_info& info) {
    const PracticeGuild& guild = GuildOf(role);
    info.set_league_id(guild.id);
    info.set_name(guild.name);
    info.set_level(guild.level);
    // The id is given only when the player leads; otherwise it is 0 and just the name tells who
    // does.
    info.set_leader_id(guild.role == Role::leader ? role.id : 0);
    info.set_leader_name(LeaderOf(role, guild));
    info.set_camp(1);
    // The player is not in members, so 7 members make a count of 8.
    info.set_count(static_cast<int32_t>(guild.members.size()) + 1);
    info.set_max_count(Places(guild));
    info.set_fight(StrengthOfGuild(role));
    info.set_rank(RankOfGuild(role));
    info.set_announcement(guild.announcement);
    info.set_fund(guild.fund);
    // The flag has no value of its own here and follows the level.
    info.set_flag(guild.level);
    info.set_role_devote(static_cast<int32_t>(MoneyOf(role, Currency_Type::League_Devote)));
    info.set_role_total_devote(guild.totalDevote);
    info.set_role(guild.role);
    // This is the number of gifts made today, while the two contributions above are amounts.
    info.set_devote(guild.gifts);
    info.mutable_exchange_limit()->set_role_class(Role::role5);
    info.mutable_exchange_limit()->set_equip_zhuansheng_lv(guild.rebirth);
    info.set_guild_task_num(guild.tasksDone);
    info.set_auto_agree_join(guild.takesAnybody);
}

// The id must belong to a known practice player, because the result of the search is used without
// a test. Applicants are described by the same function, with a Member made up for the purpose.
league_member Describe(PracticeRole& role, const Member& member) {
    const PracticePlayer& player = *FindPracticePlayer(member.id);
    league_member info;
    info.set_id(player.id);
    info.set_name(player.name);
    info.set_level(player.level);
    info.set_career(player.career);
    info.set_fight(player.fight);
    info.set_role(member.role);
    info.set_total_devote(member.devote);
    const bool isOnline = member.away == 0 && IsOnline(role, player);
    // Away times below 59 seconds are raised to 59: somebody with 0 who is not online now shows
    // 59, while 18000 stays. Only a member with 0 who is online gets kOnline.
    info.set_online(isOnline ? GuildMemberInfo::kOnline : std::max(member.away, 59));
    return info;
}

void TellGuild(PracticeLink& link) {
    gs2c_get_league_info reply;
    Describe(*link.role, *reply.mutable_league());
    link.Send(reply);
}
void TellMembers(PracticeLink& link) {
    PracticeRole& role = *link.role;
    const PracticeGuild& guild = GuildOf(role);
    gs2c_get_league_member reply;
    // The player's own row has to be built by hand, since members lacks him. The client takes his
    // rank from it and counts the rows, so leaving it out would make the guild one too small.
    league_member& own = *reply.add_members();
    own.set_id(role.id);
    own.set_name(role.name);
    own.set_level(role.level);
    own.set_career(role.career);
    own.set_role(guild.role);
    own.set_total_devote(guild.totalDevote);
    own.set_online(GuildMemberInfo::kOnline);
    own.set_fight(FighterOf(role).fight);
    for (const Member& member : guild.members) *reply.add_members() = Describe(role, member);
    link.Send(reply);
}
void TellApplicants(PracticeLink& link) {
    gs2c_open_apply_league reply;
    // Away is 0, so IsOnline alone decides whether the applicant appears online.
    for (const int64_t id : GuildOf(*link.role).applicants)
        *reply.add_applys() = Describe(*link.role, {.id = id, .away = 0});
    link.Send(reply);
}

bool IsOfGuild(const TaskDef& def) { return def.m_type == static_cast<int32_t>(Task_Type::Guild); }

void ListTasks(PracticeLink& link) {
    // Without a guild neither tasks nor the price are sent.
    if (GuildOf(*link.role).id == 0) return;
    gs2c_guild_task list;
    for (const TaskDef& def : TaskDefManager::instance().data()) {
        if (!IsOfGuild(def)) continue;
        guild_task_info& each = *list.add_guild_task_list();
        each.set_task_data_id(def.m_id);
        // The size is read after the entry was added, so ranks start at 1.
        each.set_task_rank(list.guild_task_list_size());
    }
    link.Send(list);
    gs2c_gold_complete_task price;
    price.set_gold_num(PracticeGuild::kTaskPrice);
    link.Send(price);
}

// Whoever has no guild yet asks the player's.
void Apply(PracticeLink& link) {
    PracticeGuild& guild = GuildOf(*link.role);
    constexpr int64_t kAsks = 903;
    // A higher number is a lower rank, so this passes leader and deputy only. It also waits until
    // the list is empty, so that the same applicant is not added twice.
    if (guild.id == 0 || guild.role > Role::role2 || !guild.applicants.empty()) return;
    // Once taken in, he does not ask again.
    if (std::ranges::find(guild.members, kAsks, &Member::id) != guild.members.end()) return;
    guild.applicants.push_back(kAsks);
    gs2c_notice_apply_league notice;
    *notice.mutable_apply() = Describe(*link.role, {.id = kAsks});
    link.Send(notice);
}

// Handles one applicant or all of them in a single pass. The reply and both lists go out even if
// nobody matched, so the client ends up with the true state.
void AnswerApplication(PracticeLink& link, const c2gs_apply_op_league& request) {
    if (!link.role) return;
    PracticeGuild& guild = GuildOf(*link.role);
    if (guild.role > Role::role2) return;
    const auto type = static_cast<Application>(request.type());
    const bool isOne = type == Application::Accept || type == Application::Refuse;
    std::erase_if(guild.applicants, [&](int64_t id) {
        // When one is meant, the others stay in the list untouched.
        if (isOne && id != request.player_id()) return false;
        const bool isAccepted = type == Application::Accept || type == Application::AcceptAll;
        // Counted anew for each applicant, as the line below adds members during the pass. With 10
        // places and 7 members, two are accepted: 8 and 9 are below 10, but then 10 is not.
        const bool hasPlace = std::ssize(guild.members) + 1 < Places(guild);
        if (isAccepted && hasPlace) guild.members.push_back({.id = id});
        // True removes the applicant. Refused and accepted ones go; those for whom there was no
        // place stay and can be accepted later.
        return !isAccepted || hasPlace;
    });
    gs2c_apply_op_league reply;
    reply.set_type(request.type());
    reply.set_player_id(request.player_id());
    link.Send(reply);
    TellMembers(link);
    TellGuild(link);
}

void Invite(PracticeLink& link, const c2gs_league_invite& request) {
    constexpr float kThinks = 2;
    if (!link.role || !FindPracticePlayer(request.player_id())) return;
    // The id is copied because the request does not outlive this call. Guild, membership and
    // places are tested when the time is up, since they may have changed in between.
    Later(link, kThinks, [id = request.player_id()](PracticeLink& inviter) {
        PracticeGuild& guild = GuildOf(*inviter.role);
        const bool isMember = std::ranges::find(guild.members, id, &Member::id) != guild.members.end();
        if (guild.id == 0 || isMember || std::ssize(guild.members) + 1 >= Places(guild)) return;
        guild.members.push_back({.id = id});
        TellMembers(inviter);
        TellGuild(inviter);
    });
}

// The emptied guild is not filled again for a rich role, because GuildOf remembers that
// separately.
void LoseGuild(PracticeLink& link) {
    GuildOf(*link.role) = {};
    TellProperty(link);
}

// Each change has its own condition: the leader alone appoints, leader and deputy remove, a leader
// cannot leave but only dissolve. Anything else returns without a reply.
void ChangeRole(PracticeLink& link, const c2gs_op_role_league& request) {
    if (!link.role) return;
    enum : int32_t { kAppoint = 1, kRemove, kLeave, kDissolve = 5 };
    PracticeGuild& guild = GuildOf(*link.role);
    const bool isLeader = guild.role == Role::leader;
    const auto member = std::ranges::find(guild.members, request.role_id(), &Member::id);
    const bool isMember = member != guild.members.end();
    gs2c_op_role_league reply;
    reply.set_type(request.type());
    reply.set_role_id(request.role_id());
    // The test for isMember stands before any use of the iterator, which may be the end of the
    // list.
    if (request.type() == kAppoint && isLeader && isMember) {
        member->role = request.role();
    } else if (request.type() == kRemove && isMember && guild.role <= Role::role2 && member->role != Role::leader) {
        guild.members.erase(member);
    } else if ((request.type() == kLeave && !isLeader) || (request.type() == kDissolve && isLeader)) {
        // The request to leave carries id 0, but the client compares the reply with its own id, so
        // the real one is put in.
        reply.set_role_id(link.role->id);
        // Must go before the property. That one resets the client's rank, and a leader who
        // dissolves his guild would then get the plain member's text.
        link.Send(reply);
        return LoseGuild(link);
    } else {
        return;
    }
    link.Send(reply);
    TellGuild(link);
}

void HandOver(PracticeLink& link, const c2gs_change_leader_league& request) {
    if (!link.role) return;
    PracticeGuild& guild = GuildOf(*link.role);
    const auto member = std::ranges::find(guild.members, request.role_id(), &Member::id);
    if (guild.role != Role::leader || member == guild.members.end()) return;
    // The player's own rank lies in the guild and not in the list, so two places change. He falls
    // to the bottom rank, just as the client assumes when it reads the reply.
    member->role = Role::leader;
    guild.role = Role::bottom;
    gs2c_change_leader_league reply;
    reply.set_new_leader_id(member->id);
    reply.set_new_leader_name(FindPracticePlayer(member->id)->name);
    reply.set_old_leader_id(link.role->id);
    reply.set_role(guild.role);
    link.Send(reply);
}

void Donate(PracticeLink& link, const c2gs_devote_league& request) {
    if (!link.role) return;
    PracticeGuild& guild = GuildOf(*link.role);
    const DonationDef* def = DonationDefManager::instance().GetDataByID(request.type());
    const LeagueDef* level = LeagueDefManager::instance().GetDataByID(guild.level);
    if (guild.id == 0 || !def || !level) return;
    const auto& ranks = VipDefManager::instance().data();
    const auto vip = std::ranges::find(ranks, VipLevelOf(*link.role), &VipDef::m_viplevel);
    // The same sum as in GuildInfo::GetDonationTimesTotal. If the two differ, the client offers
    // gifts that are turned down here, or hides some that are allowed.
    const int32_t gifts = level->m_devote_times + (vip == ranks.end() ? 0 : vip->m_donation_guild);
    gs2c_devote_league reply;
    // Pay comes last, so nothing is charged once the day's gifts are used up.
    if (guild.gifts < gifts && Pay(link, static_cast<PriceType>(def->m_costtype), def->m_cost)) {
        ++guild.gifts;
        guild.fund += def->m_get2;
        // A reference into the role's money, so the addition below changes the balance itself. The
        // total grows by the same amount but is not lowered by spending.
        int64_t& devote = MoneyOf(*link.role, Currency_Type::League_Devote);
        devote += def->m_get1;
        guild.totalDevote += def->m_get1;
        reply.set_devote(static_cast<int32_t>(devote));
        reply.set_total_devote(guild.totalDevote);
        TellStanding(link);
    }
    // Sent even if no gift was made; the contribution then stays 0, and the client updates the
    // fund alone.
    reply.set_league_fund(guild.fund);
    link.Send(reply);
}

void LevelUp(PracticeLink& link, const c2gs_level_up_league&) {
    if (!link.role) return;
    PracticeGuild& guild = GuildOf(*link.role);
    const LeagueDef* level = LeagueDefManager::instance().GetDataByID(guild.level);
    // A price of 0 means that this level cannot be raised. Without that test it would count as
    // free.
    if (guild.role > Role::role2 || !level || level->m_level_up_fund == 0 || guild.fund < level->m_level_up_fund)
        return;
    guild.fund -= level->m_level_up_fund;
    ++guild.level;
    gs2c_level_up_league reply;
    reply.set_level(guild.level);
    // Places looks up the level just raised, so it must be asked after the increment.
    reply.set_max_count(Places(guild));
    reply.set_fund(guild.fund);
    link.Send(reply);
}

const PracticeWelcome kStanding{-2, TellStanding}, kTasks{3, ListTasks};
void SetAutoAgree(PracticeLink& link, const c2gs_auto_agree_apply& request) {
    if (!link.role) return;
    PracticeGuild& guild = GuildOf(*link.role);
    gs2c_auto_agree_apply reply;
    // True becomes code 1, for which the client has a text. Here even a deputy is refused, and the
    // reply then carries the unchanged setting.
    reply.set_retcode(guild.role != Role::leader);
    if (reply.retcode() == 0) guild.takesAnybody = request.auto_agree_join() != 0;
    reply.set_auto_agree_join(guild.takesAnybody);
    link.Send(reply);
}

// Turns a function that needs only the link into a handler for a request without content of
// interest, and drops the request while no role is chosen.
template <class Request, void (*tell)(PracticeLink&)>
void Answer(PracticeLink& link, const Request&) {
    if (link.role) tell(link);
}

// Clears the day's gifts and finished tasks. Completed guild tasks are forgotten before TellOffers
// and ListTasks run, so that they can be offered again.
const PracticeNewDay kNewDay{[](PracticeLink& link, bool hasPassed) {
    if (!hasPassed) return;
    PracticeGuild& guild = GuildOf(*link.role);
    guild.gifts = guild.tasksDone = 0;
    for (const TaskDef& def : TaskDefManager::instance().data()) {
        if (IsOfGuild(def)) TasksOf(link).completed.erase(def.m_id);
    }
    TellOffers(link);
    ListTasks(link);
}};
const PracticeAnswers kGuild{
    {GameCode::cmd_c2gs_get_league_info, Answer<c2gs_get_league_info, TellGuild>},
    {GameCode::cmd_c2gs_get_league_member, Answer<c2gs_get_league_member, TellMembers>},
    {GameCode::cmd_c2gs_open_apply_league, Answer<c2gs_open_apply_league, TellApplicants>},
    {GameCode::cmd_c2gs_apply_op_league, AnswerApplication},
    {GameCode::cmd_c2gs_league_invite, Invite},
    {GameCode::cmd_c2gs_auto_agree_apply, SetAutoAgree},
    {GameCode::cmd_c2gs_op_role_league, ChangeRole},
    {GameCode::cmd_c2gs_change_leader_league, HandOver},
    {GameCode::cmd_c2gs_announcement_league,
     [](PracticeLink& link, const c2gs_announcement_league& request) {
         // Stored without a reply; it reaches the client with the next description of the guild.
         if (link.role) GuildOf(*link.role).announcement = request.announcement();
     }},
    {GameCode::cmd_c2gs_devote_league, Donate},
    {GameCode::cmd_c2gs_level_up_league, LevelUp},
};
}  // namespace

// The flag is set on the first call for any role and is kept apart from the guild. So a rich role
// receives its guild once, and after leaving it stays without one.
PracticeGuild& GuildOf(PracticeRole& role) {
    struct HasHadGuild {
        bool value = false;
    };
    auto& guild = role.Of<PracticeGuild>();
    if (!std::exchange(role.Of<HasHadGuild>().value, true) && role.isRich) MakeRich(guild);
    return guild;
}

// The player's own strength is added first, as he is not among the members.
int32_t StrengthOfGuild(PracticeRole& role) {
    int32_t strength = FighterOf(role).fight;
    for (const Member& member : GuildOf(role).members) strength += FindPracticePlayer(member.id)->fight;
    return strength;
}

// If no member leads, the player's own name is returned. It points into the role, so the caller
// must copy it before the role's name changes.
const char* LeaderOf(const PracticeRole& role, const PracticeGuild& guild) {
    const auto leader = std::ranges::find(guild.members, int32_t{Role::leader}, &Member::role);
    return leader == guild.members.end() ? role.name.c_str() : FindPracticePlayer(leader->id)->name;
}

void JoinGuild(PracticeLink& link, int64_t id) {
    // Ids count from 1 and places from 0, so guild 1 is the first entry. The id must lie within
    // the list, as nothing checks it here.
    const OtherGuild& joined = OtherGuilds()[static_cast<std::size_t>(id - 1)];
    PracticeGuild& guild = GuildOf(*link.role);
    // Replaces the whole guild, so gifts, contribution and applicants of an earlier one fall back
    // to their defaults. A guild of level 4 starts with a fund of 48,000.
    guild = {.id = id,
             .name = joined.name,
             .announcement = "新来的，先喝茶。",
             .level = joined.level,
             .fund = 12'000 * joined.level};
    const auto add = [&](const PracticePlayer& player) {
        const bool isLeader = std::string_view(player.name) == joined.leader;
        // The contribution is derived from strength: a fight of 45,000 gives 4500.
        guild.members.push_back({player.id, isLeader ? Role::leader : Role::bottom, player.fight / 10});
    };
    for (const PracticePlayer& player : PracticePlayers()) {
        if (guild.name == player.guild) add(player);
    }
    const bool isLed = std::ranges::find(guild.members, int32_t{Role::leader}, &Member::role) != guild.members.end();
    // Fills up with made-up guildsmen. Number 0 is used only if none of the named players leads.
    // With a count of 20 and 3 named, one of them the leader, numbers 1 to 17 are added. The
    // player himself comes on top.
    for (int32_t number = isLed; std::ssize(guild.members) < joined.count; ++number) add(GuildsmanOf(id, number));
    gs2c_agree_join_league news;
    news.set_league_id(id);
    news.set_league_name(guild.name);
    link.Send(news);
    TellProperty(link);
    ListTasks(link);
    gs2c_apply_op_league accepted;  // the window follows it, so it comes last
    accepted.set_type(static_cast<int32_t>(Application::Accept));
    accepted.set_player_id(link.role->id);
    link.Send(accepted);
}

void FoundGuild(PracticeLink& link, const std::string& name) {
    PracticeGuild& guild = GuildOf(*link.role);
    // The guild gets an id of its own and the founder leads it. No members are given, so he starts
    // alone.
    guild = {.id = link.server.NewId(), .name = name, .role = Role::leader};
    gs2c_create_league reply;
    Describe(*link.role, *reply.mutable_league());
    // The description precedes the property, so the client already knows the id when that arrives
    // and does not wipe what it has just stored.
    link.Send(reply);
    TellProperty(link);
    ListTasks(link);
    // Apply tests everything again when it runs, so a guild dissolved in the meantime gets no
    // applicant.
    Later(link, kLater, Apply);
}
