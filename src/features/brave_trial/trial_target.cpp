/*
 * Runs the panel on a trial's map, with m_trial choosing which activity and which ranking it
 * reads. Open clears what an earlier visit left and, for the brave trial, requests the standings.
 * From then on UI events redraw the rows and the gathered prize, while Frame rewrites the time
 * left from the server's clock.
 */
#include "features/brave_trial/trial_target.h"

#include "features/activities/activity_manager.h"
#include "features/activities/daily_activity_data.h"
#include "features/brave_trial/trial_ranking.h"
#include "framework/core/broadcast_events.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "net/servers.h"
#include "platform/widgets/label.h"
#include "proto/activity_map.pb.h"
#include "ui/prop.h"
#include "units/unit_records.h"

SCRIPT(BraveRankItem, (m_rank, m_name, m_score), ())
SCRIPT(BraveTrailsActivity, (m_trial, m_countdown, m_ranking, m_own, m_prop), ())
static const MapGoal s_braveTrial{"UIBraveTrails", {Map_Type::BraveTrials}};
static const MapGoal s_treasureTrial{"UIFaBaoTrial", {Map_Type::FaBaoTrial}};

namespace {
// "1:02:05", "2:05".
std::string TimeText(int64_t seconds) {
    const auto two = [](int64_t number) { return (number < 10 ? "0" : "") + ToText(number); };
    const int64_t hours = seconds / 3600, minutes = seconds % 3600 / 60;
    // 3725 seconds give 1 hour, 125 / 60 = 2 minutes and 5 seconds. Minutes get their leading zero
    // only behind an hour. The seconds must not be negative; Frame sees to that.
    return (hours > 0 ? ToText(hours) + ":" + two(minutes) : ToText(minutes)) + ":" + two(seconds % 60);
}
}  // namespace

void BraveRankItem::SetInfo(int32_t rank, const std::string& name, int32_t damage) {
    // Rank and damage share this rule, so a player without a place shows "--" in both.
    const auto number = [](int32_t value) { return value == 0 ? "--" : ToText(value); };
    m_rank->SetText(number(rank));
    m_name->SetText(Literal(name));
    m_score->SetText(number(damage));
}

std::shared_ptr<BraveTrialsActivityData> BraveTrailsActivity::Trial() const {
    return ActivityManager::instance().Get<BraveTrialsActivityData>(static_cast<Activity_Type>(m_trial));
}

void BraveTrailsActivity::Created() {
    Listen(UIEventEnum::UpdateBraveTrailRanking, this, &BraveTrailsActivity::UpdateRanking);
    Listen(UIEventEnum::BraveTrialsOpen, this, &BraveTrailsActivity::ShowGathered);
    Listen(UIEventEnum::BraveTrialsUpdate, this, &BraveTrailsActivity::ShowGathered);
}
// The ranking of the magic treasures comes by itself.
void BraveTrailsActivity::Open() {
    TargetBase::Open();
    Raise(ChatBroadcast::HideChat);
    m_prop->Reset();
    if (static_cast<Activity_Type>(m_trial) == Activity_Type::BraveTrials) {
        ShowGathered(Trial());
        // Empties the list before the request, so the last visit's standings don't stand there
        // until the answer comes.
        TrialRanking::Of(Activity_Type::BraveTrials).Init({});
        MapServer::instance().Send(ProtoNetWorkMessage::c2gs_brave_damage_infos());
    }
    // The other trial has raised nothing up to here, so this call is what fills its rows from the
    // list already held.
    UpdateRanking();
}
void BraveTrailsActivity::Close() {
    TargetBase::Close();
    Raise(ChatBroadcast::ShowChat);
}
void BraveTrailsActivity::Frame() {
    // Past the end the time stays at "0:00". Without an activity the label is left as it is.
    if (const auto trial = Trial())
        m_countdown->SetText(TimeText(std::max<int64_t>(trial->endTime() - Helpers::serverTime(), 0)));
}

void BraveTrailsActivity::UpdateRanking() {
    const GamePlayerInfo& self = Helpers::playerInfo();
    const std::vector<TrialRanking::Damage> all = TrialRanking::Of(static_cast<Activity_Type>(m_trial)).Sorted();
    // The search runs over the sorted list, so the position is the rank: two players ahead give 2
    // + 1 = 3. Whoever isn't listed gets 0 for both numbers.
    const auto own = std::ranges::find(all, self.m_ID, &TrialRanking::Damage::player);
    const bool isRanked = own != all.end();
    m_own->SetInfo(isRanked ? static_cast<int32_t>(own - all.begin()) + 1 : 0, self.m_name, isRanked ? own->damage : 0);
    for (std::size_t i = 0; i < m_ranking.size(); ++i) {
        // Rows beyond the list are hidden. Players beyond the last row aren't shown, though the
        // own line still tells a rank that low.
        m_ranking[i]->Object().SetActive(i < all.size());
        if (i < all.size()) m_ranking[i]->SetInfo(static_cast<int32_t>(i) + 1, all[i].name, all[i].damage);
    }
}

// The first of the rewards, with how much of it he has.
void BraveTrailsActivity::ShowGathered(std::shared_ptr<BraveTrialsActivityData> data) {
    // The events may carry another activity's data. It is told apart by its pointer, so Trial must
    // return the same object that the event carries. The last test guards front below.
    if (!data || data != Trial() || data->props().empty()) return;
    // The count is written into the activity's own prop, and this must come before Set hands that
    // prop to the widget.
    data->props().front()->UpdateNumber(data->number);
    m_prop->Set(data->props().front());
}
