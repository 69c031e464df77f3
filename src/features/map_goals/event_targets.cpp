#include "features/map_goals/event_targets.h"

#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "platform/widgets/label.h"
#include "ui/prop.h"

SCRIPT(ExorciseDemons, (m_map, m_isNeedLeaveButton, m_countdown, m_prop), ())
SCRIPT(BraveTrials, (m_map, m_isNeedLeaveButton, m_countdown, m_prop), ())
SCRIPT(FamTreasure, (m_map, m_isNeedLeaveButton, m_countdown, m_prop), ())
SCRIPT(KungFu, (m_map, m_isNeedLeaveButton, m_countdown, m_score, m_killNumber, m_ranking), ())

namespace {
// The first of the rewards, with what the player has gathered.
void ShowGathered(Prop& cell, const DailyActivityDataBase& data, int32_t number) {
    if (data.props().empty()) return;
    data.props().front()->UpdateNumber(number);
    cell.Set(data.props().front());
}
}  // namespace

void EventTarget::Frame() {
    constexpr int32_t kLeft = 400035;
    if (!m_data) return;
    const int64_t left = std::max<int64_t>(m_data->endTime() - Helpers::serverTime(), 0);
    m_countdown->SetText(Format(Replace(Helpers::Language(kLeft), "/n", "\n"), left / 60, left % 60));
}

void ExorciseDemons::Created() {
    Listen(UIEventEnum::ExorciseDemonsOpen, this, &ExorciseDemons::ExorciseDemonsUpdate);
    Listen(UIEventEnum::ExorciseDemonsUpdate, this, &ExorciseDemons::ExorciseDemonsUpdate);
}
void ExorciseDemons::ExorciseDemonsUpdate(std::shared_ptr<ExorciseDemonsActivityData> data) {
    m_data = data;
    if (data) ShowGathered(*m_prop, *data, data->number);
}

void BraveTrials::Created() {
    Listen(UIEventEnum::BraveTrialsOpen, this, &BraveTrials::BraveTrialsUpdate);
    Listen(UIEventEnum::BraveTrialsUpdate, this, &BraveTrials::BraveTrialsUpdate);
}
void BraveTrials::BraveTrialsUpdate(std::shared_ptr<BraveTrialsActivityData> data) {
    m_data = data;
    if (data) ShowGathered(*m_prop, *data, data->number);
}

void FamTreasure::Created() {
    Listen(UIEventEnum::ActivityAwardOpen, this, &FamTreasure::FamTreasureUpdate);
    Listen(UIEventEnum::ActivityAwardUpdate, this, &FamTreasure::FamTreasureUpdate);
}
void FamTreasure::FamTreasureUpdate(std::shared_ptr<DailyActivityDataBase> data) {
    m_data = std::dynamic_pointer_cast<FamTreasureActivityData>(data);
    if (!m_data) return;
    const PropList& props = m_data->props();
    for (std::size_t i = 0; i < m_prop.size(); ++i) {
        if (i < props.size())
            m_prop[i]->Set(props[i]);
        else
            m_prop[i]->Reset();
    }
}

void KungFu::Created() { Listen(UIEventEnum::KungFuOpen, this, &KungFu::KungFuOpen); }
void KungFu::KungFuOpen(std::shared_ptr<KungFuActivityData> data) {
    constexpr int32_t kScore = 30111, kKills = 30112, kRank = 30113, kUnranked = 760020;
    m_data = data;
    if (!data) return;
    m_score->SetText(Helpers::Language(kScore, data->score));
    m_killNumber->SetText(Helpers::Language(kKills, data->killNumber));
    m_ranking->SetText(
        Helpers::Language(kRank, data->ranking >= 1 ? ToText(data->ranking) : Helpers::Language(kUnranked)));
}
