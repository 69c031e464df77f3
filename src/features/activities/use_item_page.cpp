/*
 * Draws the page of the activity for using up an item, as a bar with a box for each prize, and a
 * plainer page for HappyReward with a text and rewards. Refresh puts the prizes in order, settles
 * which is chosen, then draws the bar, the boxes and the details of the chosen one. A tap on a box
 * goes through OnBox, which fixes the choice and refreshes; until then the page chooses by itself.
 * Boxes and bar both take their places from PlaceOf, so they must use the same order and count.
 */
#include "features/activities/use_item_page.h"

#include "config/activity_tables.h"
#include "features/activities/activity_requests.h"
#include "features/activities/use_item_activity.h"
#include "framework/helpers/helpers.h"
#include "items/item.h"
#include "platform/widgets/button.h"
#include "platform/widgets/label.h"
#include "platform/widgets/sprite.h"
#include "ui/prop.h"

SCRIPT(UseItemBox, (m_box, m_condition, m_select, m_effect, m_got), ())
SCRIPT(UseItemRewardActivityPanel, (m_used, m_condition, m_slider, m_boxes, m_rewards, m_btnGet, m_taken),
       (OnBox, OnClickGetReward))
SCRIPT(HappyRewardActivityPanel, (m_condition, m_rewards), ())

namespace {
using enum ActivityPrizeState_Type;
const ActivityPage kUseItem{"UseItemPage", {Activity_Type::TotalUseItem}};
const ActivityPage kHappy{"HappyRewardPage", {Activity_Type::HappyReward}};

// In the order of their conditions' rows, however they are listed.
RewardActivityDataBase::Prizes InOrder(const UseItemActivityData& activity) {
    // A copy, so the sort leaves the activity's own list as it is.
    RewardActivityDataBase::Prizes prizes = activity.prize();
    std::ranges::sort(prizes, {}, [](const auto& prize) { return prize->prizeIndex(); });
    return prizes;
}
}  // namespace

void UseItemBox::Show(const PrizeData& prize, int32_t number, bool isChosen) {
    constexpr int32_t kKinds = 5;
    const bool isOpen = prize.prizeState() == Yet;
    // OnBox reads this to learn which prize was tapped.
    m_prize = prize.prizeIndex();
    // Box numbers stop at five: a seventh box shows Box_5_2 once claimed and Box_5_1 before.
    m_box->SetSprite(Format("Box_{0}_{1}", std::min(number, kKinds), isOpen ? 2 : 1));
    m_box->SetAlpha(prize.prizeState() == Not ? 0.45f : 1);
    m_condition->SetText(ToText(prize.condition()));
    m_select->SetActive(isChosen);
    m_effect->SetActive(prize.prizeState() == Can);
    m_got->SetActive(isOpen);
}

void UseItemRewardActivityPanel::Init(const std::shared_ptr<ActivityDataBase>& activity) {
    // Compared before the base is handed the new activity. A choice made by hand belongs to one
    // activity, and the same index could mean another prize in the next.
    if (activity->id() != activityId()) m_isTouched = false;
    ActivityPanelBase::Init(activity);
}

float UseItemRewardActivityPanel::PlaceOf(std::size_t index, std::size_t count) {
    constexpr float kFirst = 0.1f;
    // Four prizes lie at 0.1, 0.4, 0.7 and 1. A lone one sits at the end, which also avoids
    // dividing by zero.
    return count < 2 ? 1 : kFirst + (1 - kFirst) * static_cast<float>(index) / static_cast<float>(count - 1);
}
float UseItemRewardActivityPanel::Progress(const UseItemActivityData& activity) const {
    const auto prizes = InOrder(activity);
    const int32_t used = activity.Reached().value_or(0);
    float place = 0;
    int32_t before = 0;
    for (std::size_t i = 0; i < prizes.size(); ++i) {
        const int32_t condition = prizes[i]->condition();
        const float next = PlaceOf(i, prizes.size());
        // With prizes at 10, 30 and 50 and 20 used, the bar stands halfway between 0.1 and 0.55,
        // at 0.325. For a count of zero or more the divisor is above zero, as used has reached
        // before but not condition.
        if (used < condition)
            return place + (next - place) * static_cast<float>(std::max(used - before, 0)) /
                               static_cast<float>(condition - before);
        place = next;
        before = condition;
    }
    // Once the last condition is reached the bar is full; without prizes it is empty.
    return place;
}

void UseItemRewardActivityPanel::Refresh() {
    enum : int32_t { kUsed = 606804001, kNotYet, kTake };
    ActivityPanelBase::Refresh();
    const auto& activity = data<UseItemActivityData>();
    const auto prizes = InOrder(activity);
    const std::string item = Item(activity.ItemId()).ColoredName();
    const auto isThere = [&](int32_t index) { return activity.GetActivityPrizeData(index) != nullptr; };
    // A choice by hand holds while its prize exists. Otherwise the first claimable prize is
    // chosen, or else the first of all, so the page moves on by itself after a claim.
    if (!m_isTouched || !isThere(m_chosen)) {
        const auto first = std::ranges::find(prizes, Can, [](const auto& prize) { return prize->prizeState(); });
        m_chosen = prizes.empty() ? 0 : (first == prizes.end() ? prizes.front() : *first)->prizeIndex();
    }
    m_used->SetText(Helpers::Language(kUsed, item, activity.Reached().value_or(0)));
    m_slider->SetValue(Progress(activity));
    const auto width = static_cast<float>(Need(m_slider->Object().Get<Widget>()).Width());
    Helpers::ShowRows(m_boxes, prizes, [&](UseItemBox& box, const PrizeData& prize, int32_t index) {
        // The same rule as in Progress, scaled to the bar's width, so the bar's end meets a box
        // just when its condition is reached.
        box.Object().SetLocalPosition({width * PlaceOf(static_cast<std::size_t>(index), prizes.size()), 0, 0});
        box.Show(prize, index + 1, prize.prizeIndex() == m_chosen);
    });
    const auto chosen = activity.GetActivityPrizeData(m_chosen);
    // Without prizes the details below keep what they last showed.
    if (!chosen) return;
    m_condition->SetText(Format(chosen->conditionDes(), item, chosen->condition()));
    Prop::ShowAll(m_rewards, chosen->props());
    m_btnGet->Object().SetActive(chosen->prizeState() != Yet);
    Meaning::Set(m_btnGet->Object(), m_chosen);
    // Disabled while a claim for this prize is waiting for its answer, so one can't ask twice from
    // here.
    m_btnGet->SetEnabled(chosen->prizeState() == Can && !activity.IsAsked(*chosen));
    m_btnGet->m_label->SetText(Helpers::Language(chosen->prizeState() == Can ? kTake : kNotYet));
    m_taken->SetActive(chosen->prizeState() == Yet);
}

void UseItemRewardActivityPanel::OnBox(SceneObject* box) {
    m_chosen = box->Get<UseItemBox>()->m_prize;
    m_isTouched = true;
    Refresh();
}
void UseItemRewardActivityPanel::OnClickGetReward() { ActivityRequests::Claim(activityId(), m_chosen); }

void HappyRewardActivityPanel::Refresh() {
    ActivityPanelBase::Refresh();
    const auto& prizes = data<RewardActivityDataBase>().prize();
    m_condition->SetText(data().details());
    // The first prize alone is shown, and an empty list of rewards if there is none.
    Prop::ShowAll(m_rewards, prizes.empty() ? PropList{} : prizes[0]->props());
}
