/*
 * Plays the server's side of the competitions in practice: it answers the request for the list and
 * the request to claim a prize. Both answers take the state of a goal from StateOf, which weighs
 * the fixed table kGoals against the role and the set of goals it has claimed. Claim adds to that
 * set, so the next list shows the change.
 */
#include "features/activities/activities_practice.h"
#include "features/open_server/server_competition.h"
#include "framework/helpers/table_helper.h"
#include "items/items_practice.h"
#include "player/player_practice.h"
#include "proto/open_server.pb.h"
#include "support/practice_server.h"

using namespace ProtoNetWorkMessage;

// Competitions of all kinds, in all states. They run for a week from the server's opening.
namespace {
using Type = OpenServerActivity_Type;
constexpr int32_t kDay = 86400;

// The condition is text with numbers separated by semicolons. A goal of Type_Level must have two
// of them, as StateOf reads both.
struct Goal {
    Type type;
    int32_t number;
    const char* condition;
    int32_t prizes;
    const char* rewards;
    bool isReachedByRich = false;  // where the client shows how far the player is
};
// The place in this table is a goal's identity: the client gets place + 1 as id, and claims are
// kept by place. Putting a row in front shifts the ids and changes which goal the rich role has
// already claimed.
constexpr Goal kGoals[] = {
    {Type::Type_Level, 1, "10;0", 88, "41000010,5,1,2;50000000,20,1,2"},
    {Type::Type_Level, 2, "40;0", 0, "41000011,5,1,2;50000001,20,1,2"},
    {Type::Type_Level, 3, "60;0", 12, "45000001,3,1,2;80000004,5000,1,2"},
    {Type::Type_Level, 4, "90;1", 5, "47100008,1,1,2;43000006,3,1,2"},
    {Type::Type_Battle, 1, "5000", 30, "45000002,3,1,2;80000004,5000,1,2"},
    {Type::Type_Battle, 2, "9000000", 3, "70000022,1,1,2;43000006,5,1,2;80000011,300,1,2"},
    {Type::Type_Wing, 1, "1", 20, "41000010,5,1,2;43000006,1,1,2", true},
    {Type::Type_Medal, 1, "2", 16, "47000000,20,1,2;80000004,3000,1,2"},
    {Type::Type_EndLess, 1, "10", 25, "45000001,2,1,2;41000011,5,1,2"},
    {Type::Type_EndLess, 2, "30", 8, "47100008,1,1,2;43000006,3,1,2"},
    {Type::Type_Office, 1, "5", 30, "45000001,2,1,2;80000004,3000,1,2", true},
    {Type::Type_Office, 2, "20", 10, "43000006,3,1,2;80000011,100,1,2"},
    {Type::Type_Dragon, 1, "11", 10, "43000006,3,1,2;80000011,100,1,2"},
    {Type::Type_Strength, 1, "20", 40, "41000010,10,1,2;45000001,1,1,2", true},
    {Type::Type_Strength, 2, "60", 6, "70000022,1,1,2;43000006,3,1,2"},
};

// The placeholders are sent unfilled; the condition and the goal's number travel beside the text
// in fields of their own.
const char* TextOf(Type type) {
    switch (type) {
        case Type::Type_Level: return "第{0}关：达到{1}级";
        case Type::Type_Battle: return "第{0}关：战力达到{1}";
        case Type::Type_Wing: return "第{0}关：拥有{1}，{2}级";
        case Type::Type_Medal: return "第{0}关：勋章达到{1}阶";
        case Type::Type_EndLess: return "第{0}关：登上高塔{1}层";
        case Type::Type_Office: return "第{0}关：官印达到{1}阶{2}星";
        case Type::Type_Dragon: return "第{0}关：龙魂达到{1}阶{2}星";
        default: return "第{0}关：强化总等级达到{1}";
    }
}

// By place in the list. The rich one has claimed the first.
struct ClaimedGoals : std::set<int32_t> {};
// Having a type of its own keeps this set apart from other sets of numbers stored with the role.
// The insert is repeated on each call, which changes nothing once 0 is in the set.
ClaimedGoals& ClaimedBy(PracticeRole& role) {
    auto& claimed = role.Of<ClaimedGoals>();
    if (role.isRich) claimed.insert(0);
    return claimed;
}
int32_t StateOf(PracticeRole& role, std::size_t place) {
    const Goal& goal = kGoals[place];
    const std::vector<int32_t> condition = TableHelper::GetIntArray(goal.condition, ";");
    // For a level goal the second number must be 0: "60;0" is reached at level 60, while "90;1" is
    // not reached at any level. Other kinds besides battle depend only on the role being rich and
    // the goal being marked for it.
    const bool isReached = goal.type == Type::Type_Level    ? role.level >= condition[0] && condition[1] == 0
                           : goal.type == Type::Type_Battle ? FightingPowerOf(role) >= condition[0]
                                                            : role.isRich && goal.isReachedByRich;
    // Taken is decided before the prizes are looked at, so a claimed goal never turns into Gone.
    // An unclaimed one without prizes is Gone even if its condition is met, like the goal "40;0"
    // with 0 prizes.
    if (ClaimedBy(role).contains(static_cast<int32_t>(place))) return ServerCompetition::Taken;
    return goal.prizes == 0 ? ServerCompetition::Gone : isReached ? ServerCompetition::Can : ServerCompetition::Open;
}

void Tell(PracticeLink& link, const c2gs_openserver_activity&) {
    // Seven days of 86400 seconds, 604800 in all; each goal gets the same start and end.
    constexpr int32_t kLasts = 7 * kDay;
    if (!link.role) return;
    const int32_t opened = OpenedAt(*link.role);
    gs2c_openserver_activity reply;
    reply.set_open_time(opened);
    reply.set_dur_time(kLasts);
    for (std::size_t i = 0; i < std::size(kGoals); ++i) {
        const Goal& goal = kGoals[i];
        server_competition_data& each = *reply.add_data();
        each.set_id(static_cast<int32_t>(i) + 1);
        // Only the player's own claim lowers the number: the first goal shows 88, or 87 once it is
        // claimed.
        each.set_num(goal.prizes - static_cast<int32_t>(ClaimedBy(*link.role).contains(static_cast<int32_t>(i))));
        each.set_isfinish(StateOf(*link.role, i));
        each.set_condition(goal.condition);
        each.set_des(TextOf(goal.type));
        each.set_reward(goal.rewards);
        each.set_type(static_cast<int32_t>(goal.type));
        each.set_start_time(opened);
        each.set_end_time(opened + kLasts);
        each.set_conf_num(goal.number);
    }
    link.Send(reply);
}

void Claim(PracticeLink& link, const c2gs_complete_server_competition& request) {
    // An id of 0 becomes -1 and, as an unsigned number, a huge one, so the single comparison below
    // turns away ids that are too low as well as too high.
    const auto place = static_cast<std::size_t>(request.id() - 1);
    if (!link.role || place >= std::size(kGoals)) return;
    gs2c_complete_server_competition reply;
    // Only a goal in the state Can is paid out. A second claim finds it Taken and gets 1, without
    // rewards.
    reply.set_ret_code(StateOf(*link.role, place) == ServerCompetition::Can ? 0 : 1);
    if (reply.ret_code() == 0) {
        GiveRewards(link, kGoals[place].rewards);
        ClaimedBy(*link.role).insert(static_cast<int32_t>(place));
    }
    link.Send(reply);
}

const PracticeAnswers kAnswers{{GameCode::cmd_c2gs_openserver_activity, Tell},
                               {GameCode::cmd_c2gs_complete_server_competition, Claim}};
}  // namespace
