/*
 * Plays the server's part for the daily goals on the practice server. PracticeDay holds a role's
 * rounds, points and claimed chests; the welcome and the new day set it and send it whole. In
 * between, CountGoal turns counts into rounds and points and sends what changed, and Claim gives a
 * chest's rewards. Goals travel in their own messages, but points and the chest mask go out as
 * numbers 68 and 69 of the role.
 */
#include "features/daily_goals/daily_goals_practice.h"

#include "config/task_tables.h"
#include "features/activities/activities_practice.h"
#include "items/items_practice.h"
#include "proto/goal.pb.h"
#include "scene/map_practice.h"
#include "support/practice_server.h"

using namespace ProtoNetWorkMessage;

namespace {
struct PracticeDay {
    static constexpr Lasts kLasts = Lasts::ForTheDay;
    struct Goal {
        // Whole rounds done, and the count towards the next round.
        int32_t done = 0, has = 0;
    };
    std::map<int32_t, Goal> goals;
    int32_t points = 0;
    uint32_t chests = 0;  // bit i for chest i
    bool isNew = true;
};

void Fill(daily_goal_info& info, int32_t id, const PracticeDay::Goal& goal) {
    info.set_goal_id(id);
    info.set_done_goal_cnt(goal.done);
    info.set_has_condition_cnt(goal.has);
}
void TellPoints(PracticeLink& link) {
    const auto& day = link.role->Of<PracticeDay>();
    TellOfRole(link, {{68, day.points}, {69, static_cast<int32_t>(day.chests)}});
}

void TellGoals(PracticeLink& link) {
    gs2c_all_daily_goal_info all;
    for (const auto& [id, goal] : link.role->Of<PracticeDay>().goals) Fill(*all.add_goal_infos(), id, goal);
    link.Send(all);
    TellPoints(link);
}

// The rich one has done some of it.
const PracticeWelcome kWelcome{5, [](PracticeLink& link) {
                                   auto& day = link.role->Of<PracticeDay>();
                                   // The exchange stands first so that isNew is cleared for every
                                   // role, rich or not; a later welcome then keeps what was
                                   // counted. The mask 1 << 1 marks chest 1 as taken.
                                   if (std::exchange(day.isNew, false) && link.role->isRich)
                                       day = {{{1, {2, 0}}, {2, {1, 0}}, {3, {1, 0}}, {4, {1, 0}}}, 50, 1 << 1, false};
                                   TellGoals(link);
                               }};
const PracticeNewDay kAnew{[](PracticeLink& link, bool hasPassed) {
    if (!hasPassed) return;
    // With isNew left true, the next welcome would give a rich role its head start again.
    link.role->Of<PracticeDay>() = {.isNew = false};
    TellGoals(link);
}};

void Claim(PracticeLink& link, const c2gs_get_liveness_award& request) {
    const Liveness_awardDef* chest = Liveness_awardDefManager::instance().GetDataByID(request.liveness_id());
    if (!link.role || !chest) return;
    auto& day = link.role->Of<PracticeDay>();
    const uint32_t bit = 1U << (chest->m_id & 31);
    gs2c_get_liveness_award reply;
    reply.set_liveness_id(chest->m_id);
    // The answer goes out before the checks, so a refused claim is answered too; only the new mask
    // from TellPoints shows that a chest was given.
    link.Send(reply);
    if (day.points < chest->m_liveness || (day.chests & bit) != 0) return;
    day.chests |= bit;
    GiveRewards(link, chest->m_awardItems);
    TellPoints(link);
}

// Whoever has been in the bamboo has had his walk.
const PracticeTick kWalk{[](PracticeLink& link, float) {
    constexpr int32_t kBamboo = 1005;
    // This runs at every tick spent on that map; the limit in CountGoal ends the counting.
    if (PracticeTravel::Map(link) == kBamboo) CountGoal(link, PracticeGoalId::Walk);
}};
const PracticeAnswers kAnswers{{GameCode::cmd_c2gs_get_liveness_award, Claim}};

}  // namespace

void CountGoal(PracticeLink& link, PracticeGoalId id, int32_t count) {
    const Daily_goalDef* def = Daily_goalDefManager::instance().GetDataByID(static_cast<int32_t>(id));
    if (!def) return;
    auto& day = link.role->Of<PracticeDay>();
    PracticeDay::Goal& goal = day.goals[def->m_id];
    if (goal.done >= def->m_goal_max_cnt) return;
    const int32_t before = goal.done;
    // One call can finish several rounds. With a condition of 3, has at 2 and a count of 5, has
    // becomes 7, which makes two rounds and leaves 1.
    for (goal.has += count; goal.has >= def->m_goal_condition && goal.done < def->m_goal_max_cnt; ++goal.done)
        goal.has -= def->m_goal_condition;
    // At the limit the surplus is dropped, as no further round can use it.
    if (goal.done == def->m_goal_max_cnt) goal.has = 0;
    day.points += (goal.done - before) * def->m_liveness;
    gs2c_daily_goal_info_update news;
    Fill(*news.mutable_goal_info(), def->m_id, goal);
    link.Send(news);
    // Points change with whole rounds only, while the goal's own progress is sent above in any
    // case.
    if (goal.done > before) TellPoints(link);
}
