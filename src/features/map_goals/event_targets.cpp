/*
 * Fills the goal panels of three events with the time left and what the player has achieved. Data
 * reaches a panel on two paths: through the events listened for in Created, and through ShowEvent,
 * which fetches it from ActivityManager when the panel opens. Both end in the same update method,
 * which has to cope with null.
 */
#include "features/map_goals/event_targets.h"

#include "features/activities/activity_manager.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "platform/widgets/label.h"
#include "ui/prop.h"
#include "ui/value_parts.h"

SCRIPT(ExorciseDemons, (m_map, m_isNeedLeaveButton, m_countdown, m_prop), ())
SCRIPT(FamTreasure, (m_map, m_isNeedLeaveButton, m_countdown, m_prop), ())
SCRIPT(KungFu, (m_map, m_isNeedLeaveButton, m_countdown, m_score, m_killNumber, m_ranking), ())

namespace {
const ActivityManager& Events() { return ActivityManager::instance(); }

// The first of the rewards, with what the player has gathered.
void ShowGathered(Prop& cell, const DailyActivityDataBase& data, int32_t number) {
    // An empty list has no front, so the cell stays as it is.
    if (data.props().empty()) return;
    // The count is written into the reward object itself, and before Set, so that the cell is
    // given the new number.
    data.props().front()->UpdateNumber(number);
    cell.Set(data.props().front());
}
}  // namespace

void EventTarget::Open() {
    TargetBase::Open();
    ShowEvent();
}
void EventTarget::CountDown(const DailyActivityDataBase* data) {
    if (data) m_countdown->Until(data->endTime());
}

void ExorciseDemons::Created() {
    Listen(UIEventEnum::ExorciseDemonsOpen, this, &ExorciseDemons::ExorciseDemonsUpdate);
    Listen(UIEventEnum::ExorciseDemonsUpdate, this, &ExorciseDemons::ExorciseDemonsUpdate);
}
void ExorciseDemons::ShowEvent() {
    ExorciseDemonsUpdate(Events().Get<ExorciseDemonsActivityData>(Activity_Type::ExorciseDemons));
}
void ExorciseDemons::ExorciseDemonsUpdate(std::shared_ptr<ExorciseDemonsActivityData> data) {
    CountDown(data.get());
    if (data) ShowGathered(*m_prop, *data, data->number);
}

void FamTreasure::Created() {
    Listen(UIEventEnum::ActivityAwardOpen, this, &FamTreasure::FamTreasureUpdate);
    Listen(UIEventEnum::ActivityAwardUpdate, this, &FamTreasure::FamTreasureUpdate);
}
void FamTreasure::ShowEvent() { FamTreasureUpdate(Events().Get<DailyActivityDataBase>(Activity_Type::FamTreasure)); }
void FamTreasure::FamTreasureUpdate(std::shared_ptr<DailyActivityDataBase> data) {
    // The event carries the base type, so other activities can arrive here too. The cast turns
    // them away along with null, for which it also gives null.
    if (!std::dynamic_pointer_cast<FamTreasureActivityData>(data)) return;
    CountDown(data.get());
    const PropList& props = data->props();
    // Goes by the cells and not by the rewards: with 5 cells and 3 rewards the last 2 are reset,
    // and rewards beyond the cells aren't shown.
    for (std::size_t i = 0; i < m_prop.size(); ++i) {
        if (i < props.size())
            m_prop[i]->Set(props[i]);
        else
            m_prop[i]->Reset();
    }
}

void KungFu::Created() { Listen(UIEventEnum::KungFuOpen, this, &KungFu::KungFuOpen); }
void KungFu::ShowEvent() { KungFuOpen(Events().Get<KungFuActivityData>(Activity_Type::KungFu)); }
void KungFu::KungFuOpen(std::shared_ptr<KungFuActivityData> data) {
    constexpr int32_t kScore = 30111, kKills = 30112, kRank = 30113, kUnranked = 760020;
    CountDown(data.get());
    // CountDown accepts null, but the scores below don't.
    if (!data) return;
    m_score->SetText(Helpers::Language(kScore, data->score));
    m_killNumber->SetText(Helpers::Language(kKills, data->killNumber));
    // A rank below 1 means unranked, so 0 shows the text for that and 1 shows "1".
    m_ranking->SetText(
        Helpers::Language(kRank, data->ranking >= 1 ? ToText(data->ranking) : Helpers::Language(kUnranked)));
}
