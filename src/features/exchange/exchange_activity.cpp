/*
 * Keeps the client's data for the two exchange activities: how often each prize was taken, whether
 * the bag covers its cost, and the gifts for log-in and recharge. Counts from the server go into
 * the prizes' current, and Look then works out every prize's state from current, limit and bag. A
 * change in the bag leads to Look as well. The gifts' flags come only from the server, so taking a
 * gift ends in asking for the list again.
 */
#include "features/exchange/exchange_activity.h"

#include "config/activity_tables.h"
#include "config/settings.h"
#include "features/activities/activity_manager.h"
#include "framework/helpers/helpers.h"
#include "framework/helpers/table_helper.h"
#include "game/session_order.h"
#include "items/item_count_watch.h"
#include "net/pending_requests.h"
#include "net/processers.h"
#include "net/servers.h"
#include "proto/activity.pb.h"
#include "ui/ui_helper.h"
#include "ui/ui_manager.h"
#include "units/unit_records.h"

using namespace ProtoNetWorkMessage;

namespace {
using enum ActivityPrizeState_Type;
using enum Activity_Type;

const ActivityRecord<ExchangeActivityData> kExchange{Exchange};
const ActivityRecord<LimitExchangeActivityData> kLimitExchange{LimitExchange};

// Does nothing when there is no such activity, so a message or a bag change may come without one.
template <class Data, class Call>
void With(Activity_Type type, const Call& call) {
    if (const auto exchange = ActivityManager::instance().Get<Data>(type)) call(*exchange);
}
// Both activities are reached through their common base, and one that is not open is left alone
// until Open calls Look itself.
const ItemCountWatch kBag{ItemCountWatch::Activities, [](int32_t, int32_t) {
                              for (const Activity_Type type : {Exchange, LimitExchange}) {
                                  With<ExchangeActivityData>(type, [](ExchangeActivityData& exchange) {
                                      if (exchange.state() == ActivityState_Type::Open) exchange.Look();
                                  });
                              }
                          }};
// The gift flags belong to the day, so they are asked for daily as well as on entering.
const Inquiry kGifts{EnterRole::LimitExchange,
                     [] { With<LimitExchangeActivityData>(LimitExchange, [](auto& exchange) { exchange.Ask(); }); },
                     Inquiry::Daily};

void OnCounts(const gs2c_activity_item_exchange_info& message) {
    With<ExchangeActivityData>(Exchange, [&](ExchangeActivityData& exchange) {
        for (const item_exchange_info& told : message.item_exchange_infos()) {
            // The id here is the prize's index in the activity, unlike the one in SetItemData,
            // which is the prize's own id.
            const auto prize = std::dynamic_pointer_cast<ExchangePrizeData>(exchange.GetActivityPrizeData(told.id()));
            if (prize) prize->current = told.cnt();
        }
        // Once, after all counts are in.
        exchange.Look();
    });
}
const Processers kAnswers{
    {GameCode::cmd_gs2c_activity_item_exchange_info, OnCounts},
    {GameCode::cmd_gs2c_limit_exchange_info,
     [](const gs2c_limit_exchange_info& message) {
         With<LimitExchangeActivityData>(LimitExchange, [&](auto& exchange) { exchange.SetItemData(message); });
     }},
    // The list tells what became of the gifts.
    {GameCode::cmd_gs2c_get_limit_exchange_award,
     [](const gs2c_get_limit_exchange_award&) { MapServer::instance().Send(c2gs_limit_exchange_info()); }},
};

// The limit goes before the cost: 10 of 10 is Yet even with a full bag, while 2 of 10 is Can or
// Not by what the bag holds. A prize without a table row has a limit of 0 and is Yet from the
// start.
ActivityPrizeState_Type StateOf(const ExchangePrizeData& prize) {
    return prize.current >= prize.count() ? Yet : prize.isCanGet() ? Can : Not;
}
}  // namespace

// ---- A row

ExchangePrizeData::ExchangePrizeData(int32_t id, int32_t prizeIndex) : PrizeData(id, prizeIndex) {
    constexpr int32_t kBoth = 2;
    // Each entry is a thing, a number and a third value that must be there but is not read, then
    // perhaps a sex. Without the fourth value, or with 2, it counts for both; otherwise it is
    // added only for a player of that sex.
    for (const std::vector<int32_t>& thing : TableHelper::GetListIntArray(m_def ? m_def->m_srcItems : "")) {
        if (thing.size() < 3) continue;
        const int32_t sex = thing.size() > 3 ? thing[3] : kBoth;
        if (sex == kBoth || sex == static_cast<int32_t>(Helpers::playerInfo().m_sex))
            m_exchange = m_exchange + StepCost::Of(thing[0], thing[1]);
    }
}
int32_t ExchangePrizeData::count() const { return m_def ? m_def->m_totalLimit : 0; }

// ---- The exchange

std::shared_ptr<PrizeData> ExchangeActivityData::MakePrize(int32_t id, int32_t prizeIndex) const {
    return std::make_shared<ExchangePrizeData>(id, prizeIndex);
}

void ExchangeActivityData::Look() {
    for (const auto& prize : Prizes(m_prize)) {
        const ActivityPrizeState_Type state = StateOf(dynamic_cast<const ExchangePrizeData&>(*prize));
        // The base's version is named on purpose. The override below leaves at once for Can and
        // Not, and also for a Yet whose limit is reached, so no state would be stored through it.
        TimedActivityData::RewardStateChange(prize->prizeIndex(), state, false);
    }
    ShowChange();  // also how much he has
}

// Taken once more; it may go on.
void ExchangeActivityData::RewardStateChange(int32_t prizeIndex, ActivityPrizeState_Type state, bool) {
    // Yet means here that one exchange went through. With 1 of 10 taken, current becomes 2 and
    // Look finds Can or Not; with 9 of 10 it becomes 10 and Look finds Yet. The test against count
    // keeps current from passing the limit.
    const auto prize = std::dynamic_pointer_cast<ExchangePrizeData>(GetActivityPrizeData(prizeIndex));
    if (!prize || state != Yet || prize->current >= prize->count()) return;
    ++prize->current;
    Look();
}
void ExchangeActivityData::Open() {
    TimedActivityData::Open();
    // Gives the prizes their states at once, without waiting for the bag to change or the server
    // to tell.
    Look();
}
void ExchangeActivityData::RequestData() {
    // False sorts before true, so with prize 1 used up the order 1, 2, 3 becomes 2, 3, 1.
    std::ranges::sort(m_prize, {},
                      [](const auto& prize) { return std::pair(prize->prizeState() == Yet, prize->prizeIndex()); });
    ShowChange();
}

// ---- With gifts

LimitExchangeActivityData::LimitExchangeActivityData(const ActivityDef& def) : ExchangeActivityData(def) {
    const auto gifts = ConstDefineDefManager::instance().GetConstListIntArray(ConstDefine::LimitExchangeActivityReward);
    // An entry is kind, thing and number. Kinds 1 and 2 go to places 0 and 1; others are passed
    // over, which keeps the index inside the array. A later entry of the same kind replaces the
    // earlier one.
    for (const std::vector<int32_t>& gift : gifts) {
        if (gift.size() > 2 && (gift[0] == LogIn || gift[0] == Recharge))
            m_gifts[gift[0] - 1].prop = std::make_shared<PropData>(gift[1], gift[2]);
    }
}
bool LimitExchangeActivityData::IsOnActivityTime() const { return m_endTime > Helpers::serverTime(); }

void LimitExchangeActivityData::RequestData() {
    // Shows what is known already; the answer to Ask brings the page up to date through
    // SetItemData.
    ExchangeActivityData::RequestData();
    Ask();
}
void LimitExchangeActivityData::Ask() { MapServer::instance().Send(c2gs_limit_exchange_info()); }
void LimitExchangeActivityData::SetItemData(const gs2c_limit_exchange_info& info) {
    // The flags are cast as they come, so the server's 0, 1 and 2 have to mean Not, Can and Yet.
    m_gifts[0].state = static_cast<LimitExchange_Type>(info.login_flag());
    m_gifts[1].state = static_cast<LimitExchange_Type>(info.pay_flag());
    for (const limit_item_exchange_info& told : info.infos()) {
        // Found by id and not by place, since RequestData reorders the prizes. An id that is not
        // in the list is skipped.
        const auto prize = std::ranges::find(m_prize, told.id(), [](const auto& each) { return each->id(); });
        if (prize != m_prize.end()) dynamic_cast<ExchangePrizeData&>(**prize).current = told.cnt();
    }
    Look();
    // After the flags are set, because the reminder is worked out from them.
    LookAtPrizes();
}
// Only the gifts are worth a reminder.
void LimitExchangeActivityData::LookAtPrizes() {
    const auto waits = [](const DayGift& gift) { return gift.state == LimitExchange_Type::Can; };
    SetReminder(isShow() && IsOnActivityTime() && std::ranges::any_of(m_gifts, waits));
}

// Only a gift that is Can gets as far as the request. A recharge gift that is Not leads to the
// question about recharging, and the other cases just tell the reason.
void LimitExchangeActivityData::Take(Gift gift) const {
    using enum LimitExchange_Type;
    constexpr int32_t kGoPay = 100032, kIsOver = 904057;
    if (state() != ActivityState_Type::Open) return Helpers::Say(kIsOver);  // nothing to charge money for
    const LimitExchange_Type given = GiftOf(gift).state;
    if (gift == LogIn && given != LimitExchange_Type::Can) return Helpers::Say("今日已经领取登录奖励");
    if (gift == Recharge && given == LimitExchange_Type::Yet) return Helpers::Say("今日已经领取充值奖励");
    if (gift == Recharge && given == LimitExchange_Type::Not) {
        return UIManager::instance().OpenUI<UICommonHint>()->SetHint(
            HintType::Question, "今日还未充值，充点小钱儿开心一下吧~", UIHelper::GetCancalWord(), &UICommonHint::Close,
            Helpers::Language(kGoPay), [] {
                UICommonHint::Close();
                UIHelper::OpenRechargeWnd();
            });
    }
    // The gift's state stays as it is here. The reply makes the client ask for the list, and
    // SetItemData sets the new state.
    c2gs_get_limit_exchange_award request;
    request.set_type(gift);
    SendOnce(request, {GameCode::cmd_gs2c_get_limit_exchange_award});
}
