/*
 * Each prize of an activity gets a row, and a click on it sends the claim. The panel's Refresh
 * hands its activity to ShowAll, which lets each row read its texts, progress and button state
 * from the activity and the prize. A row keeps only the activity's id and the prize's index, which
 * is all that a later claim needs.
 */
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
    Helpers::ShowRows(rows, activity.prize(), &PrizeData::id,
                      [&](ActivityPrizeItem& row, const PrizeData& prize) { row.Init(activity, prize); });
}

void ActivityPrizeItem::Init(const RewardUsualActivityDataBase& activity, const PrizeData& prize) {
    using enum ActivityPrizeState_Type;
    m_activityId = activity.id();
    m_prizeIndex = prize.prizeIndex();
    const bool isReached = prize.prizeState() != Not;
    // Where only the server knows how far he is, a prize is reached or it isn't.
    const std::optional<int32_t> reached = activity.Reached();
    // A condition of 1800 with unit 60 gives 30, and 754 seconds reached count as 12. The lower
    // bound of 1 covers a condition smaller than its unit, which would divide to 0.
    const int32_t most = reached ? std::max(prize.condition() / prize.unit(), 1) : 1;
    const int32_t count = reached.value_or(0) / prize.unit();
    // A reached prize shows the full amount, even if the count has fallen since.
    Show(prize.conditionDes(), isReached ? most : std::min(count, most), most, prize.props(),
         prize.prizeState() == Yet  ? State::Taken
         : activity.MayClaim(prize) ? State::Reached
                                    : State::Open);
    SetNote(activity.Note(prize));
    onClick = {this, &ActivityPrizeItem::Claim};
    m_take->SetEnabled(!activity.IsAsked(prize));
    m_go->m_label->SetText(activity.Lacking(prize));
    m_go->SetEnabled(false);
}

void ActivityPrizeItem::Claim() { ActivityRequests::Claim(m_activityId, m_prizeIndex); }

void RewardUsualActivityPanel::Init(const std::shared_ptr<ActivityDataBase>& data) {
    ActivityPanelBase::Init(data);
    // Needs at least one row in m_prizes. Refresh doesn't do this, so it leaves the reader's place
    // in the list alone.
    Helpers::ShowFromStart(m_prizes[0]->Object());
}
void RewardUsualActivityPanel::Refresh() {
    ActivityPanelBase::Refresh();
    ActivityPrizeItem::ShowAll(m_prizes, data<RewardUsualActivityDataBase>());
}
