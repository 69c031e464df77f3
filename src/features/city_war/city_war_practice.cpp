/*
 * Plays the server's side of the sand city war for the practice world. Three handlers answer the
 * city page's requests, while Tick runs the war itself: it opens and closes it by the event's
 * hours, hands fallen statues to the role's guild, adds points, and ends the war once the leader
 * reaches the goal. PracticeCityWar, kept with the role, is the state they share. What Tick writes
 * into it at the end, the result and the awards, is what TellCity and GiveAward then report.
 */
#include "config/activity_tables.h"
#include "config/codes.h"
#include "config/guild_tables.h"
#include "config/settings.h"
#include "features/activities/activities_practice.h"
#include "features/activities/activity_types.h"
#include "features/guild/guild_practice.h"
#include "items/items_practice.h"
#include "proto/dungeon.pb.h"
#include "proto/siege.pb.h"
#include "scene/map_practice.h"
#include "support/practice_server.h"

using namespace ProtoNetWorkMessage;

// The sand city. The rich role's guild has lost the last war; the next one begins a quarter of an hour after he has
// come. Each statue brings its guild points every few seconds.
namespace {
// These numbers are the keys of the awards map, the type in the client's request and the row ids
// of SandcastleDef, so they must agree.
enum : int32_t { kLord = 1, kWinners, kLosers, kDaily };
constexpr const char* kHolder = "半山堂";
constexpr int32_t kIsOpen = 2;  // the war, to its guilds

struct PracticeCityWar {
    static constexpr Lasts kLasts = Lasts::ForTheRun;
    // Seconds until the next points; at 0 the first tick that gets as far as the countdown gives
    // points at once.
    float untilPoints = 0;
    bool isRunning = false, isOver = false, isWon = false;
    int64_t visit = 0;
    std::map<int32_t, std::string> holders;  // of the statues
    std::map<std::string, int32_t> scores;
    std::map<int32_t, int32_t> awards{{kLosers, 1}};  // 1 can be had, 2 was taken
};

void TellCity(PracticeLink& link, const c2gs_bastion_war_host&) {
    enum : int32_t { kWon = 1, kLost };
    if (!link.role) return;
    auto& war = link.role->Of<PracticeCityWar>();
    const PracticeGuild& guild = GuildOf(*link.role);
    gs2c_bastion_war_host reply;
    reply.set_host_player_name(war.isWon ? link.role->name : "云中客");
    reply.set_host_league_name(war.isWon ? guild.name : kHolder);
    reply.set_activity_state(war.isRunning ? kIsOpen : 0);
    // Without a guild, or for a role that isn't rich before the war is over, these fields stay
    // unset. An award missing from the map reads as 0, since the brackets add it with that value.
    if ((link.role->isRich || war.isOver) && guild.id != 0) {
        reply.set_self_position(war.isWon ? kWon : kLost);
        reply.set_host_player_award(war.awards[kLord]);
        reply.set_winer_award(war.awards[kWinners]);
        reply.set_loser_award(war.awards[kLosers]);
        reply.set_host_league_daily_award(war.awards[kDaily]);
    }
    link.Send(reply);
}

void TellApplicants(PracticeLink& link, const c2gs_bastion_war_apply_list&) {
    gs2c_bastion_war_apply_list reply;
    const auto add = [&](const char* name, int32_t level, int32_t fight, int32_t count) {
        bastion_war_league_info& guild = *reply.add_apply_list();
        guild.set_name(name);
        guild.set_level(level);
        guild.set_fight(fight);
        guild.set_count(count);
        guild.set_max_count(level * 10);
    };
    add(kHolder, 5, 6'432'000, 50);
    add("白鹿书院", 5, 5'520'000, 48);
    add("剑在匣中", 5, 4'938'250, 49);
    link.Send(reply);
}

void GiveAward(PracticeLink& link, const c2gs_get_bastion_war_award& request) {
    constexpr int32_t kCanBeHad = 1, kTaken = 2;
    if (!link.role) return;
    int32_t& award = link.role->Of<PracticeCityWar>().awards[request.type()];
    gs2c_get_bastion_war_award reply;
    reply.set_type(request.type());
    // Becomes 0 when the award is handed out and 1 when it is refused. It has to be set before
    // award changes below, or a success would be told as a refusal.
    reply.set_ret_code(award != kCanBeHad);
    if (award == kCanBeHad) {
        award = kTaken;
        const SandcastleDef* row = SandcastleDefManager::instance().GetDataByID(request.type());
        // Gives each entry a further field of 2: "7,5;8,3" becomes "7,5,2;8,3,2". The last entry
        // has no semicolon after it, hence the addition at the end.
        if (row) GiveRewards(link, Replace(row->m_reward, ";", ",2;") + ",2");
    }
    link.Send(reply);
}

// ---- The war

const ActivityDef* Row() {
    for (const ActivityDef& def : ActivityDefManager::instance().data()) {
        if (def.m_detailType == static_cast<int32_t>(Activity_Type::SandCityWar)) return &def;
    }
    return nullptr;
}

// The first guild leads.
std::vector<std::pair<std::string, int32_t>> Order(const PracticeCityWar& war) {
    std::vector<std::pair<std::string, int32_t>> order(war.scores.begin(), war.scores.end());
    // The map hands the guilds over by name, and the stable sort keeps that order among equal
    // scores, so a tie doesn't change places from one message to the next.
    std::ranges::stable_sort(order, std::greater(), &std::pair<std::string, int32_t>::second);
    return order;
}

void TellScores(PracticeLink& link, const PracticeCityWar& war) {
    const PracticeGuild& guild = GuildOf(*link.role);
    gs2c_update_bastion_score message;
    for (const auto& [name, score] : Order(war)) {
        bastion_score& each = *message.add_info();
        // Other guilds have no id here, so one is made from the length of the name in bytes: nine
        // bytes give 909, twelve give 912.
        each.set_league_id(name == guild.name ? guild.id : 900 + static_cast<int64_t>(name.size()));
        // The entry is already added, so the size counts it and the first guild gets rank 1.
        each.set_rank(message.info_size());
        each.set_rankname(name);
        each.set_score(score);
    }
    link.Send(message);
}

void Arrive(PracticeLink& link, PracticeCityWar& war) {
    gs2c_bastion_info message;
    for (PracticeUnit& unit : PracticeTravel::Units(link)) {
        // Keeps the holder of a statue that is known from an earlier visit; just new ones go to
        // the defending guild.
        if (unit.kind == PracticeUnit::Kind::Monster) war.holders.try_emplace(unit.row, kHolder);
    }
    std::vector<std::string> names;
    for (const auto& [id, holder] : war.holders) names.push_back(holder);
    // The message has exactly three names; with fewer statues the rest are empty, and the indexes
    // below stay valid.
    names.resize(3);
    message.set_league_name1(names[0]);
    message.set_league_name2(names[1]);
    message.set_league_name3(names[2]);
    message.set_end_time(0);
    link.Send(message);
    for (const std::string& name : {std::string(kHolder), std::string("白鹿书院"), GuildOf(*link.role).name})
        war.scores.try_emplace(name, 0);
    TellScores(link, war);
}

void Tick(PracticeLink& link, float seconds) {
    constexpr float kEvery = 6;  // who takes the statues one by one can still win
    constexpr int32_t kPoints = 10;
    auto& war = link.role->Of<PracticeCityWar>();
    const ActivityDef* row = Row();
    const PracticeHours* hours = row ? HoursOfEvent(link, row->m_iD) : nullptr;
    const int64_t now = PracticeServer::Now() / 1000;
    const bool isRunning = hours && hours->start <= now && now < hours->end && !war.isOver;
    // Stores the new state and compares the old one in one step, so the client hears of a change
    // once and not at every tick.
    if (std::exchange(war.isRunning, isRunning) != isRunning) {
        gs2c_bastion_state_change state;
        state.set_activity_state(isRunning ? kIsOpen : 0);
        link.Send(state);
    }
    if (!row || PracticeTravel::Map(link) != row->m_mapId) return;
    // A new visit number means that the role has come to the map anew, and the client must be told
    // holders and scores again.
    if (const int64_t visit = PracticeTravel::Visit(link); std::exchange(war.visit, visit) != visit) {
        Arrive(link, war);
        if (war.isOver) link.Send(gs2c_copy_complete());  // may have been told to a lost link
    }
    if (war.isOver) return;
    const std::string& own = GuildOf(*link.role).name;
    for (PracticeUnit& unit : PracticeTravel::Units(link)) {
        if (unit.kind != PracticeUnit::Kind::Monster) continue;
        std::string& holder = war.holders[unit.row];
        // A statue may stay dead for several ticks; comparing the holder keeps the message from
        // being repeated.
        if (unit.IsDead() && holder != own) {
            holder = own;
            gs2c_update_bastion_info message;
            message.set_id(unit.row);
            message.set_league_name(own);
            link.Send(message);
        }
        unit.guild = holder;
    }
    // Stands below the map check, so time away from the city brings no points. Three statues in
    // one hand bring 30 points every 6 seconds.
    if ((war.untilPoints -= seconds) > 0) return;
    war.untilPoints = kEvery;
    for (const auto& [id, holder] : war.holders) war.scores[holder] += kPoints;
    TellScores(link, war);
    // The list is a temporary, so the leading pair is copied out of it; a reference would dangle.
    const auto [winner, score] = Order(war).front();
    if (score < ConstDefineDefManager::instance().GetConstInt(ConstDefine::SandWarWonScore)) return;
    war.isRunning = false;
    war.isOver = true;
    war.isWon = winner == own;
    war.awards = war.isWon ? std::map<int32_t, int32_t>{{kLord, 1}, {kWinners, 1}, {kDaily, 1}}
                           : std::map<int32_t, int32_t>{{kLosers, 1}};
    EndEvent(link, row->m_iD);
    link.Send(gs2c_copy_complete());
}

const PracticeNewDay kNewDay{[](PracticeLink& link, bool hasPassed) {
    if (hasPassed) link.role->Of<PracticeCityWar>() = {};
}};
const PracticeTick kTick{&Tick};
const PracticeAnswers kWar{
    {GameCode::cmd_c2gs_bastion_war_host, TellCity},
    {GameCode::cmd_c2gs_bastion_war_apply_list, TellApplicants},
    {GameCode::cmd_c2gs_get_bastion_war_award, GiveAward},
};
}  // namespace
