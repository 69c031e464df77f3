/*
 * Shows the log-in days as rows and lets the player claim or buy a prize. A row keeps just the ids
 * of its activity and prize; on a click it looks both up again and either claims at once or asks
 * about the price first. A purchase ends in the same claim request as a free prize.
 */
#include "features/login_rewards/login_rewards_page.h"

#include "config/codes.h"
#include "features/activities/activity_manager.h"
#include "features/activities/activity_requests.h"
#include "features/login_rewards/login_rewards_activity.h"
#include "framework/helpers/helpers.h"
#include "platform/widgets/button.h"
#include "platform/widgets/label.h"
#include "player/money.h"
#include "player/player_data.h"
#include "ui/prop.h"
#include "ui/ui_helper.h"
#include "ui/value_parts.h"

SCRIPT(NewServiceLoginPrizeItem, (m_condition, m_awards, m_cost, m_take, m_buy, m_yetReceive, m_off, m_on, m_later),
       (ButtonOnClick))
SCRIPT(NewServiceLoginActivityPanel, (m_days), ())
static const ActivityPage s_page{"LoginRewardsPage", {Activity_Type::NewServiceLogin}};

void NewServiceLoginPrizeItem::Init(const NewServiceLoginActivityData& activity, const PrizeData& prize) {
    using enum ActivityPrizeState_Type;
    m_activityId = activity.id();
    m_prizeIndex = prize.prizeIndex();
    const ActivityPrizeState_Type state = prize.prizeState();
    // Holds only in state Not. So for the three states one thing shows at a time: the claim
    // button, the buy button with its price, the claimed mark or the later mark.
    const bool isMissed = activity.IsMissed(prize);
    const bool isFree = !activity.IsAsked(prize);

    m_condition->SetText(prize.conditionDes());
    Prop::ShowAll(m_awards, prize.props());
    m_on->SetActive(state == Can);
    m_off->SetActive(state != Can);
    m_take->Object().SetActive(state == Can);
    m_take->SetEnabled(isFree);
    m_buy->Object().SetActive(isMissed);
    m_buy->SetEnabled(isFree);
    m_cost->Object().SetActive(isMissed);
    m_cost->Set(Currency_Type::Shoe_Type, activity.GetGold(prize.prizeIndex()));
    m_yetReceive->SetActive(state == Yet);
    m_later->SetActive(state == Not && !isMissed);
}

// Serves both buttons; IsMissed decides between claiming and buying. It stops silently if the
// activity or prize is gone, and a full bag ends it before any question or request.
void NewServiceLoginPrizeItem::ButtonOnClick() {
    constexpr int32_t kReallyBuy = 740002;
    const auto activity =
        std::dynamic_pointer_cast<NewServiceLoginActivityData>(ActivityManager::instance().GetActivity(m_activityId));
    const auto prize = activity ? activity->GetActivityPrizeData(m_prizeIndex) : nullptr;
    if (!prize || Helpers::BagIsFull(prize->props(), true)) return;
    if (!activity->IsMissed(*prize)) return void(ActivityRequests::Claim(m_activityId, m_prizeIndex));
    const int32_t cost = activity->GetGold(m_prizeIndex);
    // Checked before the question, so nobody is asked about a price he can't pay.
    if (!Money::CanPay(Currency_Type::Shoe_Type, cost)) return;
    UIHelper::Ask(Helpers::Language(kReallyBuy, cost),
                  {activity.get(), [activity = activity.get(), day = m_prizeIndex] {
                       // Looked up afresh, because the state may have changed while the question
                       // was open. After Close, for instance, m_loginNum is 0 and day 2 no longer
                       // counts as missed.
                       const auto missed = activity->GetActivityPrizeData(day);
                       if (missed && activity->IsMissed(*missed)) ActivityRequests::Claim(activity->id(), day);
                   }});
}

void NewServiceLoginActivityPanel::Init(const std::shared_ptr<ActivityDataBase>& data) {
    ActivityPanelBase::Init(data);
    // Needs at least one row in m_days. It is done here and not in Refresh, which also runs for
    // mere changes of state.
    Helpers::ShowFromStart(m_days[0]->Object());
}
void NewServiceLoginActivityPanel::Refresh() {
    ActivityPanelBase::Refresh();
    const auto& activity = data<NewServiceLoginActivityData>();
    Helpers::ShowRows(m_days, activity.prize(), &PrizeData::id,
                      [&](NewServiceLoginPrizeItem& row, const PrizeData& prize) { row.Init(activity, prize); });
}
