/*
 * Runs the draws of the fair, from a click to the window that shows the prizes. A click goes
 * through Pay to Draw, which opens m_turn and sends the request; the answer reaches HasDrawn,
 * which raises TurntableSuccess, and an active panel then turns the wheel and ends the turn when
 * it rests. Two things hold back a second draw: s_draws until the answer comes, and m_turn until
 * the turn is over. News that arrives while the wheel turns is stored at once but drawn only
 * afterwards. Without a wheel the page shows the plain draws instead, which go to LotteryManager.
 */
#include "features/lucky_turntable/turntable_draws.h"

#include "features/activities/activity_manager.h"
#include "features/activities/prize_states.h"
#include "features/treasure_hunt/lottery_window.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "game/session_order.h"
#include "net/pending_requests.h"
#include "net/processers.h"
#include "net/servers.h"
#include "net/variants.h"
#include "platform/widgets/button.h"
#include "platform/widgets/label.h"
#include "player/money.h"
#include "proto/turntable.pb.h"
#include "ui/prop.h"
#include "ui/ui_helper.h"
#include "ui/ui_manager.h"
#include "ui/wheel.h"

using namespace ProtoNetWorkMessage;

SCRIPT(TurntableActivityPanel,
       (m_wheelPart, m_drawPart, m_wheel, m_freeTime, m_onceSpend, m_tenSpend, m_count, m_once, m_ten, m_draws),
       (OnceButtonOnClick, TenTimeButtonOnClick, OpenCreditShop))

namespace {
const ActivityRecord<TurntableActivityData> kRecord{Activity_Type::Turntable};
const ActivityPage kPage{"TurntablePage", {Activity_Type::Turntable}};

std::shared_ptr<TurntableActivityData> Fair() {
    return ActivityManager::instance().Get<TurntableActivityData>(Activity_Type::Turntable);
}
// One count feeds two records: the prizes for the number of draws, and the fair itself, which may
// not exist when the number comes.
const Variants kCount{Variants::OfRole, {{45, [](int32_t count) {
                                              PrizeStates::SetCount(Activity_Type::TurntableCount, count);
                                              if (const auto fair = Fair()) fair->SetCount(count);
                                          }}}};

PropList ListOf(const google::protobuf::RepeatedPtrField<lucky_turntable_item>& items) {
    PropList list;
    for (const lucky_turntable_item& item : items)
        list.push_back(std::make_shared<PropData>(item.item_data_id(), item.cnt(), false));
    return list;
}
PendingRequests<bool> s_draws;  // one at a time, whatever it costs

const Processers kFair{
    {GameCode::cmd_gs2c_lucky_turntable_info,
     [](const gs2c_lucky_turntable_info& message) {
         // The message can arrive while there is no fair; it is then dropped.
         if (const auto fair = Fair())
             fair->SetInfo(ListOf(message.turntable_items()), message.left_free_cnt(), message.cost_one_time(),
                           message.cost_ten_time());
     }},
    {GameCode::cmd_gs2c_lucky_turntable,
     [](const gs2c_lucky_turntable& message) {
         constexpr int32_t kFailed = 900262;
         // This comes before any look at the result, so a refusal or a missing fair also frees the
         // way for the next request.
         s_draws.Answered();
         const auto fair = Fair();
         if (message.ret_code() == 1) Helpers::Say(kFailed);
         std::vector<LuckyTurntableItem> items;
         for (const lucky_turntable_item& item : message.item_data_ids())
             items.push_back({item.item_data_id(), item.cnt()});
         // An empty list must not get through, because TurntableSuccess reads items[0].
         if (message.ret_code() == 0 && fair && !items.empty()) fair->HasDrawn(items);
     }},
};
const WhenLinkIsBack kBack{[] {
    if (const auto fair = Fair()) fair->Turn().LinkIsBack();
}};
}  // namespace

// ---- The record

void TurntableActivityData::WillOpen(int32_t startTime, int32_t endTime) {
    // Open follows as soon as the times are stored; startTime is not compared with the clock here.
    RewardActivityDataBase::WillOpen(startTime, endTime);
    m_startTime = startTime;
    m_endTime = endTime;
    Open();
}
// Needs both an open fair and a free draw, so it has to run again whenever m_freeTime changes, as
// SetInfo does.
void TurntableActivityData::LookAtPrizes() { SetReminder(state() == ActivityState_Type::Open && m_freeTime > 0); }

void TurntableActivityData::SetInfo(PropList props, int32_t freeTime, int32_t onceSpend, int32_t tenTimeSpend) {
    // The practice server sends this message after it has handed over the prizes of a finished
    // turn, so its arrival counts as the payment.
    m_turn.WasPaid();
    // Unlike the numbers, the prizes are replaced each time; an empty list takes the wheel off the
    // page.
    m_props = std::move(props);
    // With 30 stored as the price of one draw, SetInfo(props, 1, -1, 270) sets one free draw,
    // keeps the 30 and sets 270 for ten.
    if (freeTime != -1) m_freeTime = freeTime;
    if (onceSpend != -1) m_onceSpend = onceSpend;
    if (tenTimeSpend != -1) m_tenTimeSpend = tenTimeSpend;
    LookAtPrizes();
    ShowChange();
}
void TurntableActivityData::SetCount(int32_t count) {
    m_count = count;
    ShowChange();
}

// The same message asks for a draw and, with None, tells the server that the result was shown.
static void SendDraw(Turntable_Type type) {
    c2gs_lucky_turntable request;
    request.set_type(static_cast<int32_t>(type));
    MapServer::instance().Send(request);
}
void TurntableActivityData::TellEnd() { SendDraw(Turntable_Type::None); }
void TurntableActivityData::Draw(Turntable_Type type) {
    // The order matters: while a turn is open the test stops at IsOpen, so AskOnce does not note a
    // request that is never sent.
    if (m_turn.IsOpen() || !s_draws.AskOnce(true)) return;
    m_turn.Begin();
    SendDraw(type);
}
void TurntableActivityData::HasDrawn(const std::vector<LuckyTurntableItem>& items) {
    // The turn is decided before the event, since an active panel calls TakeUp while it handles
    // it. If no panel did so, no wheel will turn and call End later, so the turn ends here.
    m_turn.Decided(true);
    Raise(UIEventEnum::TurntableSuccess, items);
    if (!m_turn.IsShown()) m_turn.End();
}

// ---- The page

void TurntableActivityPanel::Created() {
    Listen(UIEventEnum::TurntableSuccess, this, &TurntableActivityPanel::TurntableSuccess);
    for (const Ref<DrawButton>& button : m_draws) button->onDraw = &TurntableActivityPanel::DrawOrAsk;
}
// Ingots take the place of the keys that he lacks, for the price that he has read.
void TurntableActivityPanel::DrawOrAsk(LotteryManager::Draw draw) {
    // The price is fixed at the click and worked out again when the player agrees. If he read 20
    // and it has risen to 30 because keys have gone, nothing is sent; if it fell to 10, the draw
    // goes out.
    const auto ingots = LotteryManager::PriceOfMissing(draw);
    const auto request = [draw, ingots] {
        if (LotteryManager::PriceOfMissing(draw) <= ingots)
            LotteryManager::instance().Request(draw, true, draw.type == Lottery_Type::Once ? "好运连连抽奖" : "");
    };
    // With no key missing there is nothing to ask, and the test inside passes with 0 <= 0.
    if (ingots == 0) return request();
    if (Money::CanPay(Currency_Type::Shoe_Type, ingots))
        UIHelper::Ask(Format("还缺 {0} 把钥匙，用 {1} 元宝抵？", draw.keys - LotteryManager::Keys(), ingots), request);
}
void TurntableActivityPanel::Refresh() {
    constexpr int32_t kFree = 10077, kOnce = 10078, kFreeLeft = 10080, kCount = 901117;
    ActivityPanelBase::Refresh();
    // While the wheel turns, labels and prices keep their state, so the outcome is not given away.
    // The callback in TurntableSuccess calls ShowChange to catch up.
    if (m_wheel->IsTurning()) return;
    const auto& fair = data<TurntableActivityData>();
    const bool hasWheel = !fair.props().empty(), isFree = fair.freeTime() > 0;
    m_wheelPart->SetActive(hasWheel);
    m_drawPart->SetActive(!hasWheel);
    for (const Ref<DrawButton>& button : m_draws) button->Show();
    if (!hasWheel) return;
    m_wheel->Show(fair.props());
    m_freeTime->SetText(isFree ? Helpers::Language(kFreeLeft, fair.freeTime()) : "");
    m_once->m_label->SetText(Helpers::Language(isFree ? kFree : kOnce));
    Meaning::Set(m_once->Object(), isFree ? 0 : fair.onceSpend());
    Meaning::Set(m_ten->Object(), fair.tenTimeSpend());
    m_onceSpend->SetText(isFree ? "0" : ToText(fair.onceSpend()));
    m_tenSpend->SetText(ToText(fair.tenTimeSpend()));
    m_count->SetText(Helpers::Language(kCount, fair.count()));
}

void TurntableActivityPanel::OnceButtonOnClick() {
    constexpr int32_t kTicket = 20000204, kUseTicket = 40048;
    const auto& fair = data<TurntableActivityData>();
    // Free draws go first, then tickets, then ingots.
    if (fair.state() == ActivityState_Type::Open && fair.freeTime() == 0 && Helpers::GetPileNumber(kTicket) > 0)
        return UIHelper::Ask(Helpers::Language(kUseTicket), {this, [this] {
                                                                 // Counted again because the ticket may have gone
                                                                 // while the question was open. The price of 0 keeps
                                                                 // Pay from asking for ingots.
                                                                 if (Helpers::GetPileNumber(kTicket) > 0)
                                                                     Pay(Turntable_Type::Once, 0);
                                                             }});
    // With 2 free draws this is Free at 0; with none and a price of 30 it is Once at 30.
    Pay(fair.freeTime() > 0 ? Turntable_Type::Free : Turntable_Type::Once, fair.freeTime() > 0 ? 0 : fair.onceSpend());
}
void TurntableActivityPanel::TenTimeButtonOnClick() {
    Pay(Turntable_Type::TenTime, data<TurntableActivityData>().tenTimeSpend());
}
// The price serves only the check on this side; the request carries just the type.
void TurntableActivityPanel::Pay(Turntable_Type type, int32_t price) {
    constexpr int32_t kNotOpen = 70352;
    auto& fair = data<TurntableActivityData>();
    if (fair.state() != ActivityState_Type::Open) return Helpers::Say(kNotOpen);
    if (!m_wheel->IsTurning() && Money::CanPay(Currency_Type::Shoe_Type, price)) fair.Draw(type);
}

// The first of the things decides where the wheel rests; then all are shown.
void TurntableActivityPanel::TurntableSuccess(std::vector<LuckyTurntableItem> items) {
    // A hidden panel leaves the turn untaken, and HasDrawn then ends it.
    if (!IsActive()) return;
    auto& fair = data<TurntableActivityData>();
    // Both id and number must agree, so 2 pieces of a thing are not mistaken for 10 of the same.
    const auto won = std::ranges::find_if(fair.props(), [&](const std::shared_ptr<PropData>& prize) {
        return prize->id() == items[0].id && prize->number() == items[0].number;
    });
    PropList drawn;
    for (const auto& [id, number] : items) drawn.push_back(std::make_shared<PropData>(id, number, false));
    // Must happen inside the event, as HasDrawn asks IsShown right after it.
    fair.Turn().TakeUp();
    // The place counts from 0, so the third prize gives 2; a thing that is not on the wheel gives
    // -1. The callback holds its own copy of the prizes and looks the record up anew, because the
    // fair may have gone by the time the wheel rests.
    m_wheel->TurnTo(won == fair.props().end() ? -1 : static_cast<int32_t>(won - fair.props().begin()), [drawn] {
        if (const auto record = Fair()) {
            record->Turn().End();
            record->ShowChange();  // what has changed while it turned
        }
        UIManager::instance().OpenUI<UICommonShowReward>()->SetReward(drawn);
    });
}
void TurntableActivityPanel::OpenCreditShop() { UIManager::instance().OpenUI<UINewLottery>()->SetCommand("credit"); }
