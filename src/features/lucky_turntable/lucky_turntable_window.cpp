/*
 * Runs the turntable window: the page with the wheel, the prize pages and the panel around them. A
 * click passes the checks in Turn and goes to the manager; the server's result comes back as the
 * award event, which sets the wheel turning, and TurnIsOver then ends the turn. The pages hold no
 * prizes or totals of their own but read them from the manager and the activities when they draw.
 */
#include "features/lucky_turntable/lucky_turntable_window.h"

#include "config/settings.h"
#include "features/activities/activity_manager.h"
#include "features/lucky_turntable/lucky_turntable_manager.h"
#include "features/lucky_turntable/turntable_activities.h"
#include "features/mall/quick_buy.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "game/red_dots.h"
#include "platform/widgets/button.h"
#include "platform/widgets/label.h"
#include "ui/ui_helper.h"
#include "ui/ui_manager.h"
#include "ui/value_parts.h"
#include "ui/wheel.h"
#include "ui/winners.h"

SCRIPT(LuckyTurntable, (m_wheel, m_surplus, m_expend, m_ranking, m_rule, m_rest, m_personal, m_anybody),
       (TurntableOneTimeOnClick, TurntableTenTimeOnClick, TurntableHundredTimeOnClick, BuyOnClick))
SCRIPT(TurntableReward, (m_tips, m_none, m_prizes, m_kind), ())
SCRIPT(SuperLuckyBigTurntable, (m_lucky), ())
SCRIPT(UISuperLuckyBigTurntable, (), ())

namespace {
constexpr int32_t kIsOver = 904057;

LuckyTurntableManager& Manager() { return LuckyTurntableManager::instance(); }
template <class Data>
std::shared_ptr<Data> Activity(Activity_Type type) {
    return ActivityManager::instance().Get<Data>(type);
}
auto TheWheel() { return Activity<LuckyTurntableActivityData>(Activity_Type::LuckyTurntable); }

// The window outlives the wheel while prizes lie in its store.
bool MayPlay() {
    const auto wheel = TheWheel();
    // Only a known end time that has been reached forbids play, and the very second of the end
    // counts as over. A missing activity does not forbid it.
    const bool isOver = wheel && wheel->endTime() <= Helpers::serverTime();
    if (isOver) Helpers::Say(kIsOver);
    return !isOver;
}
}  // namespace

// ---- The wheel

void LuckyTurntable::Created() {
    Listen(UIEventEnum::LuckyTurntableItemRefresh, this, &LuckyTurntable::ShowWheel);
    Listen(UIEventEnum::LuckyTurntableAward, this, &LuckyTurntable::StartTurntable);
    Listen(UIEventEnum::LuckyTurntableRecordRefresh, this, &LuckyTurntable::RecordsChanged);
}
void LuckyTurntable::Enabled() {
    FreshPage::Enabled();
    ShowWheel();
    // ShowRecords does nothing on an inactive page, so lines that came in meanwhile are caught up
    // with here.
    ShowRecords();
    const auto wheel = TheWheel();
    if (!wheel) return;
    m_rule->SetText(wheel->content());
    m_rest->Until(wheel->endTime(),
                  {this, [this] { m_rest->Object().Get<Label>()->SetText(Helpers::Language(kIsOver)); }});
}

void LuckyTurntable::Refresh() {
    const auto wheel = TheWheel();
    const auto places = Activity<LuckyTurntableRankingActivityData>(Activity_Type::LuckyTurntableRanking);
    m_surplus->SetText(Helpers::Language(904046, LuckyTurntableActivityData::surplus()));
    m_expend->SetText(Helpers::Language(904047, wheel ? wheel->expend() : 0));
    m_ranking->SetText(places && places->ranking() > 0 ? ToText(places->ranking()) : "–");
}
void LuckyTurntable::ShowWheel() {
    // A turning wheel keeps its sectors, or new prizes would change under it before it stops.
    // TurnIsOver calls this again to show what came in the meantime.
    if (!m_wheel->IsTurning()) m_wheel->Show(Manager().items());
    Later();
}
void LuckyTurntable::ShowRecords() {
    if (!IsActive()) return;
    m_personal->Show(Manager().Records(TurntableRecordType::Personal));
    m_anybody->Show(Manager().Records(TurntableRecordType::Anybody));
}

void LuckyTurntable::Turn(int32_t times) {
    constexpr int32_t kStoreIsFull = 904062, kTooFew = 904055, kTurns = 904056;
    if (!MayPlay()) return;
    // Each turn is counted as a whole place, the most it can need. With 390 things stored ten
    // turns may start; with 391 the sum is 401, above 400, and they are refused.
    if (static_cast<int32_t>(Manager().depot().size()) + times > LuckyTurntableManager::kRoom)
        return Helpers::Say(kStoreIsFull);
    // Ten turns with 7 tickets in hand offer to buy the missing 3. The offer leads to BuyTickets
    // and not back here.
    const int32_t missing = times - LuckyTurntableActivityData::surplus();
    if (missing > 0) return UIHelper::Ask(Helpers::Language(kTooFew), {this, [this, missing] { BuyTickets(missing); }});
    if (!Manager().Start(times)) Helpers::Say(kTurns);
}
void LuckyTurntable::BuyOnClick() { BuyTickets(1); }
void LuckyTurntable::BuyTickets(int32_t number) {
    if (!MayPlay()) return;
    // The click then only asks for the wheel's data, and no purchase is made.
    if (Manager().shopId() == 0) return LuckyTurntableManager::RequestWheel();  // nobody has told the price yet
    BuyManager::Buy(Helpers::globalVariable()->m_raffle_ticket, Manager().reelPrice(), Manager().shopId(), number);
}

void LuckyTurntable::StartTurntable(int32_t itemId, int32_t number, bool isSuccess) {
    // Leaving before TakeUp is deliberate in its effect: HasTurned sees that nobody shows the turn
    // and ends it.
    if (!isSuccess || !IsActive()) return;
    const PropList& prizes = Manager().items();
    // Item and number must both match, since one item can lie in several sectors in different
    // amounts. The first match gives the sector, and -1 stands for none.
    const auto won = std::ranges::find_if(prizes, [&](const std::shared_ptr<PropData>& prize) {
        return prize->id() == itemId && prize->number() == number;
    });
    // This has to happen within the event, because HasTurned checks right after it whether the
    // turn is being shown.
    Manager().Turn().TakeUp();
    m_wheel->TurnTo(won == prizes.end() ? -1 : static_cast<int32_t>(won - prizes.begin()),
                    Callback(this, &LuckyTurntable::TurnIsOver));
    Later();
}
void LuckyTurntable::TurnIsOver() {
    Manager().Turn().End();
    ShowWheel();  // what has changed while it turned
}

// ---- The prizes

void TurntableReward::Created() { Listen(UIEventEnum::ActivityRewardStateChange, this, &TurntableReward::HasChanged); }
void TurntableReward::Refresh() {
    const auto activity = Activity<RewardUsualActivityDataBase>(static_cast<Activity_Type>(m_kind));
    // The hint for a missing activity and the prizes exclude each other. Without an activity the
    // method stops here and leaves the old text and rows untouched.
    m_none->SetActive(!activity);
    if (!activity) return;
    m_tips->SetText(activity->content());
    ActivityPrizeItem::ShowAll(m_prizes, *activity);
}

// ---- The window

void SuperLuckyBigTurntable::Created() {
    UIPanelControl::Created();
    Listen(UIEventEnum::LuckyTurntableClose, this, &SuperLuckyBigTurntable::IsOver);
}
void SuperLuckyBigTurntable::Show() {
    UIPanelControl::Show();
    LuckyTurntableManager::RequestWheel();
}
void SuperLuckyBigTurntable::IsOver(std::shared_ptr<LuckyTurntableActivityData>) {
    // An open turn keeps the window as much as a filled store does, since its prize may still be
    // on the way there.
    const bool isEmpty = Manager().depot().empty() && !Manager().Turn().IsOpen();
    if (isEmpty) UIManager::instance().CloseUI<UISuperLuckyBigTurntable>();
}
