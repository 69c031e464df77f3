/*
 * Keeps the state of the daily gifts and shows them on a page. The server tells two numbers, the
 * role's day and a mask of claimed gifts; either may come first, and both setters work out the
 * states from what is known so far. The red dot follows today's gift, while the page starts at the
 * gift that FirstToClaim picks and moves on after a claim.
 */
#include "features/login_rewards/high_awards.h"

#include "config/activity_tables.h"
#include "features/activities/activity_manager.h"
#include "features/activities/activity_requests.h"
#include "framework/helpers/helpers.h"
#include "game/red_dots.h"
#include "net/variants.h"
#include "platform/widgets/button.h"
#include "platform/widgets/label.h"
#include "platform/widgets/sprite.h"
#include "ui/prop.h"

SCRIPT(HighAwardDay, (m_name, m_picture, m_toggle, m_today, m_taken, m_dot), ())
SCRIPT(HighAwardsPanel, (m_days, m_number, m_rewardPic, m_awards, m_getDailyBtn, m_gotDailyBtn, m_later),
       (OnDay, OnClickGet))

namespace {
using enum ActivityPrizeState_Type;

const ActivityRecord<HighAwardActivityData> kRecord{Activity_Type::HighAward};
const ActivityPage kPage{"HighAwardsPage", {Activity_Type::HighAward}};

auto Gifts() { return ActivityManager::instance().Get<HighAwardActivityData>(Activity_Type::HighAward); }
// Turns a setter into a plain function for the table of numbers. A number that comes while there
// is no such activity is dropped.
template <void (HighAwardActivityData::*kTake)(int32_t)>
void Tell(int32_t value) {
    if (const auto gifts = Gifts()) (gifts.get()->*kTake)(value);
}
const Variants kNumbers{Variants::OfRole,
                        {{46, &Tell<&HighAwardActivityData::SetClaimed>}, {78, &Tell<&HighAwardActivityData::SetDay>}}};
const RedDotRule kToday{XRedDotEnum::HighAwardsReminder, [] {
                            const auto gifts = Gifts();
                            return gifts && gifts->reminder();
                        }};
}  // namespace

// ---- The days

void HighAwardActivityData::SetDay(int32_t day) {
    // Has to be set before the states are worked out, because IsReached compares with it.
    m_day = day;
    ChangeStates([this](const PrizeData& gift) {
        // Yet means claimed here and must survive, as this number says nothing about claims. With
        // days 1 and 2 claimed, day 4 makes 3 and 4 claimable and leaves 5 to 7 at Not.
        return gift.prizeState() == Yet ? Yet : IsReached(gift) ? Can : Not;
    });
    // Another gift may be today's now, even where no state has changed.
    LookAtPrizes();
    ShowChange();
}
// Unlike SetDay this overrides a claimed state too: a gift whose bit is unset becomes claimable or
// not reached again.
void HighAwardActivityData::SetClaimed(int32_t mask) {
    m_isTold = true;
    ChangeStates([=, this](const PrizeData& gift) {
        // Prize indexes must start at 1. Mask 5 has bits 0 and 2 set, so days 1 and 3 are claimed.
        const bool isClaimed = (static_cast<uint32_t>(mask) >> (gift.prizeIndex() - 1) & 1) != 0;
        return isClaimed ? Yet : IsReached(gift) ? Can : Not;
    });
}
// Only today's gift calls; whoever missed one finds it when he looks.
void HighAwardActivityData::LookAtPrizes() {
    const auto today = GetActivityPrizeData(m_day);
    SetReminder(today && today->prizeState() == Can);
    XRedDotMgr::instance().UpdateRedDot(XRedDotEnum::HighAwardsReminder);
}

// Today's gift goes first, then the earliest claimable one, then today's again. With 3 and 4 open
// on day 4 it gives 4, after that claim 3, and after both 4. A day of 0 or beyond the last gift is
// clamped into the range, which needs at least one gift.
int32_t HighAwardActivityData::FirstToClaim() const {
    const auto today = GetActivityPrizeData(m_day);
    if (today && today->prizeState() == Can) return m_day;
    const auto first = std::ranges::find(m_prize, Can, [](const auto& gift) { return gift->prizeState(); });
    return first == m_prize.end() ? std::clamp(m_day, 1, static_cast<int32_t>(m_prize.size())) : (*first)->prizeIndex();
}
std::string HighAwardActivityData::PictureOf(int32_t day) const {
    const std::vector<std::string> pictures = Split(m_def.m_args, ';');
    // Day 1 takes the first picture. Day 0 wraps to a huge index, fails the bound and yields an
    // empty name, like a day beyond the list.
    const auto place = static_cast<std::size_t>(day - 1);
    return place < pictures.size() ? pictures[place] : "";
}

// ---- The page

void HighAwardDay::Show(const PrizeData& gift, bool isToday) {
    m_number = gift.prizeIndex();
    m_name->SetText(gift.conditionDes());
    m_today->SetActive(isToday);
    m_taken->SetActive(gift.prizeState() == Yet);
    m_dot->SetActive(gift.prizeState() == Can);
}

void HighAwardsPanel::Init(const std::shared_ptr<ActivityDataBase>& activity) {
    ActivityPanelBase::Init(activity);
    // Picked here and not in Refresh, so that a redraw doesn't move the player's own selection.
    m_chosen = data<HighAwardActivityData>().FirstToClaim();
}

void HighAwardsPanel::Refresh() {
    ActivityPanelBase::Refresh();
    const auto& gifts = data<HighAwardActivityData>();
    Helpers::ShowRows(m_days, gifts.prize(), [&](HighAwardDay& card, const PrizeData& gift) {
        card.Show(gift, gift.prizeIndex() == gifts.day());
        card.m_picture->SetSprite(gifts.PictureOf(gift.prizeIndex()));
        card.m_toggle->SetQuietly(gift.prizeIndex() == m_chosen);
    });
    const auto chosen = gifts.GetActivityPrizeData(m_chosen);
    // Without a gift of that number the lower part of the page stays as it was.
    if (!chosen) return;
    m_number->SetSprite(Format("sevenDay_number{0}", m_chosen));
    m_rewardPic->SetSprite(gifts.PictureOf(m_chosen));
    Prop::ShowAll(m_awards, chosen->props());
    m_getDailyBtn->Object().SetActive(chosen->prizeState() == Can);
    Meaning::Set(m_getDailyBtn->Object(), m_chosen);
    m_getDailyBtn->SetEnabled(!gifts.IsAsked(*chosen));
    m_gotDailyBtn->SetActive(chosen->prizeState() == Yet);
    m_later->SetActive(chosen->prizeState() == Not);
}

void HighAwardsPanel::OnDay(SceneObject* day) {
    // Expects the object of a day card, whose m_number was set by Show.
    m_chosen = day->Get<HighAwardDay>()->m_number;
    Refresh();
}
void HighAwardsPanel::OnClickGet() { ActivityRequests::Claim(activityId(), m_chosen); }
void HighAwardsPanel::ReceivePrizeSuccess(int32_t) { m_chosen = data<HighAwardActivityData>().FirstToClaim(); }
