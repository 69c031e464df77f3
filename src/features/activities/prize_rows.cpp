#include "features/activities/prize_rows.h"

#include "features/activities/activity_manager.h"
#include "features/activities/activity_requests.h"
#include "framework/helpers/helpers.h"
#include "platform/widgets/button.h"
#include "platform/widgets/label.h"

SCRIPT(ActivityPrizeItem, (), ())
SCRIPT(RewardUsualActivityPanel, (m_prizes), ())

void ActivityPrizeItem::ShowAll(std::vector<Ref<ActivityPrizeItem>>& rows,
                                const RewardUsualActivityDataBase& activity) {
    Helpers::ShowRows(rows, activity.prize(),
                      [&](ActivityPrizeItem& row, const PrizeData& prize) { row.Init(activity, prize); });
}
void ActivityPrizeItem::Normal(const std::vector<Ref<ActivityPrizeItem>>& rows, int32_t prizeIndex) {
    for (const Ref<ActivityPrizeItem>& row : rows) {
        if (row->m_prizeIndex != prizeIndex) continue;
        row->m_asked.reset();
        row->m_take->SetEnabled(true);
    }
}

void ActivityPrizeItem::Init(const RewardUsualActivityDataBase& activity, const PrizeData& prize) {
    using enum ActivityPrizeState_Type;
    const std::pair which(activity.id(), prize.prizeIndex());
    if (which != std::pair(m_activityId, m_prizeIndex) || prize.prizeState() != Can) m_asked.reset();
    std::tie(m_activityId, m_prizeIndex) = which;
    const bool isReached = prize.prizeState() != Not;
    // Where only the server knows how far he is, a prize is reached or it isn't.
    const std::optional<int32_t> reached = activity.Reached();
    const int32_t most = reached ? std::max(prize.condition() / prize.unit(), 1) : 1;
    const int32_t count = reached.value_or(0) / prize.unit();
    Show(prize.conditionDes(), isReached ? most : std::min(count, most), most, prize.props(),
         prize.prizeState() == Yet ? State::Taken
         : isReached               ? State::Reached
                                   : State::Open);
    SetNote(activity.Note(prize));
    onClick = {this, &ActivityPrizeItem::Claim};
    m_take->SetEnabled(!m_asked || m_asked->IsOver());
    m_go->m_label->SetText(activity.Lacking(prize));
    m_go->SetEnabled(false);
}

void ActivityPrizeItem::Claim() {
    if (!ActivityRequests::Claim(m_activityId, m_prizeIndex)) return;
    m_asked.emplace();
    m_take->SetEnabled(false);
}

// What was lost with the link may be claimed again.
void ActivityPrizeItem::Frame() {
    if (!m_asked || !m_asked->IsOver()) return;
    m_asked.reset();
    m_take->SetEnabled(true);
}

void RewardUsualActivityPanel::Init(const std::shared_ptr<ActivityDataBase>& data) {
    ActivityPanelBase::Init(data);
    StateChange();
    Helpers::ShowFromStart(m_prizes[0]->Object());
}
void RewardUsualActivityPanel::StateChange() {
    ActivityPrizeItem::ShowAll(m_prizes, data<RewardUsualActivityDataBase>());
}
