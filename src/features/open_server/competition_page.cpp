/*
 * Shows the goals of one kind of competition with their rewards, the prizes left and the time they
 * run. Refresh sorts what the manager has for m_type and hands each goal to ShowGoal, whose row
 * sends the claim back to the manager.
 */
#include "features/open_server/competition_page.h"

#include "features/activities/activity_panel_base.h"
#include "features/open_server/server_competition.h"
#include "framework/helpers/helpers.h"
#include "framework/helpers/reward_texts.h"
#include "platform/widgets/button.h"
#include "platform/widgets/label.h"
#include "ui/goal_row.h"

SCRIPT(ServerCompletition, (m_head, m_progress, m_goals), ())

namespace {
ServerCompletitionManager& Manager() { return ServerCompletitionManager::instance(); }
const OpenServerPage s_page{"CompetitionPage", OpenServerActivity_Type::Type_Level, [] { return Manager().Buttons(); }};

void ShowGoal(GoalRow& row, const ServerCompetition& goal) {
    enum : int32_t { kNotYet = 301200022, kAllGone = 301200024 };
    const bool isTaken = goal.state == ServerCompetition::Taken, isReached = goal.state == ServerCompetition::Can;
    row.Show(goal.Text(), 0, 0, Rewards::OfPairs(goal.rewards),
             isTaken     ? GoalRow::State::Taken
             : isReached ? GoalRow::State::Reached
                         : GoalRow::State::Open);
    row.SetNote(Format("剩余 {0} 份", goal.prizesLeft));
    // A goal whose prizes have run out says so here; the other states share one text.
    row.m_go->m_label->SetText(Helpers::Language(goal.state == ServerCompetition::Gone ? kAllGone : kNotYet));
    row.m_go->SetEnabled(false);
    // The id is copied, since the goal itself may be replaced before the row is clicked.
    row.onClick = {&row, [id = goal.id] { Manager().Claim(id); }};
}
}  // namespace

void ServerCompletition::Refresh() {
    constexpr int32_t kAbout = 301200005, kNames = 301200005, kOver = 305800014;
    auto goals = Manager().GetDataList(m_type);
    // Goals that can be claimed come first, then open and exhausted ones, then those taken, each
    // group by id. With 1 taken, 2 open and 3 reached the order is 3, 2, 1.
    std::ranges::stable_sort(goals, {}, [](const ServerCompetition* goal) {
        const bool isTaken = goal->state == ServerCompetition::Taken, isReached = goal->state == ServerCompetition::Can;
        return std::pair(isTaken ? 2 : isReached ? 0 : 1, goal->id);
    });
    // The name is found by adding the type's number to the base. With no goals the text for kOver
    // stands in for the dates, which keeps goals[0] from being read.
    m_head->Show(Helpers::Language(kNames + static_cast<int32_t>(m_type)), Helpers::Language(kAbout),
                 goals.empty() ? Helpers::Language(kOver) : OpenServerPage::Days(goals[0]->start, goals[0]->end));
    m_progress->SetText(ServerCompletitionManager::Progress(m_type));
    Helpers::ShowRows(m_goals, goals, &ServerCompetition::id, &ShowGoal);
}
