/*
 * Keeps the client's state of the experience purchases and of the claims that follow them. A state
 * message runs through SetState, which reads the settings anew, stores the counters, works out
 * each claim's state and raises the events for the interface. Buying and claiming only send
 * requests: nothing is counted here until the server tells the state. Price, preview and end time
 * are worked out on demand from what was stored.
 */
#include "features/exp_refine/exp_refine_manager.h"

#include "config/settings.h"
#include "config/skill_tables.h"
#include "features/activities/activity_manager.h"
#include "framework/core/report_events.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "game/session_order.h"
#include "net/pending_requests.h"
#include "net/processers.h"
#include "net/servers.h"
#include "proto/welfare.pb.h"
#include "ui/ui_helper.h"
#include "units/unit_records.h"

using namespace ProtoNetWorkMessage;

static const Step s_leaveRole{LeaveRole::ExpRefineManager, &ExpRefineManager::Renew};
static const Inquiry s_enterRole{EnterRole::ExpRefineManager, &ExpRefineManager::Request, Inquiry::Daily};

void ExpRefineManager::ReadOffer() {
    constexpr int32_t kClaimDays[] = {4, 7};
    constexpr ConstDefine kClaims = ConstDefine::ExpRefineCanBuyDayAndGetRewardPer;
    const auto& constants = ConstDefineDefManager::instance();
    m_timesADay = constants.GetConstInt(ConstDefine::ExpRefineBuy);
    m_prices = constants.GetConstListIntArray(ConstDefine::ExpRefineCost);
    // One constant is read in two ways: here as a plain number of days, below as the list of
    // claims.
    m_days = constants.GetConstInt(kClaims);
    m_claims.clear();
    const auto claims = constants.GetConstListIntArray(kClaims);
    // Rows belong to days 4 and 7 by their position. Surplus rows are left out, and a row with
    // fewer than two numbers is skipped without moving the next one to another day.
    for (std::size_t i = 0; i < std::min(claims.size(), std::size(kClaimDays)); ++i) {
        if (claims[i].size() > 1) m_claims.push_back({kClaimDays[i], claims[i][0], claims[i][1]});
    }
}

// The purchases made today are the index of the next row: after two of them row 2, the third, is
// due. Past the end of the table, or where a row is too short, the result is 0.
int32_t ExpRefineManager::Next(std::size_t column) const {
    const auto next = static_cast<std::size_t>(m_boughtToday);
    return next < m_prices.size() && column < m_prices[next].size() ? m_prices[next][column] : 0;
}
int32_t ExpRefineManager::Claim::Ingots(int32_t spent) const {
    // Rounds up: a share of 2000 gives 124 for 620 ingots, but 125 for 621, where the exact share
    // is 124.2. The product is made in 64 bits.
    return static_cast<int32_t>((int64_t{share} * spent + 9999) / 10000);
}

// A rest of exactly nothing doesn't lead on; the last level of the table is the last one.
ExpRefineManager::Preview ExpRefineManager::GetExpGetAndLevel() const {
    const GamePlayerInfo& player = Helpers::playerInfo();
    Preview preview{player.m_level, Next(1)};
    // Looks the row up again on each call, because the level moves in the loop below.
    const auto row = [&] { return PlayerExpDefManager::instance().GetDataByID(preview.level); };
    int64_t rest = player.m_exp + preview.exp;
    // Each pass takes the present level's cost off before testing what is left. With 50 held, 300
    // given and levels that cost 100, 200 and 100, the rest goes from 350 to 250, 50 and -50, so
    // the preview is two levels up. A missing row or one without a cost ends the walk.
    while (row() && row()->m_exp > 0 && (rest -= row()->m_exp) > 0 &&
           PlayerExpDefManager::instance().GetDataByID(preview.level + 1))
        ++preview.level;
    return preview;
}

// Reckoned when it is asked for: the server may tell when it opened after the offer.
int64_t ExpRefineManager::EndTime() const {
    constexpr int64_t kDay = 86400;
    return ActivityManager::instance().openServerTime() + m_days * kDay;
}
// It stays while something is to be claimed.
bool ExpRefineManager::IsOffered() const {
    if (EndTime() > Helpers::serverTime()) return true;
    // Yet is the state of a claim already taken, as SetState assigns it. Whoever has paid
    // therefore keeps the offer until each claim is taken, also while a claim's day is still to
    // come.
    return m_spent > 0 && std::ranges::any_of(
                              m_claims, [](const Claim& claim) { return claim.state != ActivityPrizeState_Type::Yet; });
}

void ExpRefineManager::SetState(int32_t boughtToday, int32_t spent, int32_t claimed, int32_t day) {
    using enum ActivityPrizeState_Type;
    // Has to come before the loop below, since it builds the claims anew with a blank state.
    ReadOffer();
    m_boughtToday = boughtToday;
    m_spent = spent;
    m_day = day;
    m_next.WasTold();
    // The flags have bit 4 for day 4 and bit 7 for day 7. With 16 claimed on day 5, the first
    // claim is Yet and the second Not; from day 7 on, the second is Can.
    for (Claim& claim : m_claims) claim.state = (claimed >> claim.day & 1) != 0 ? Yet : day < claim.day ? Not : Can;
    Raise(UIEventEnum::ExpRefineRefresh);
    Raise(UIEventEnum::ExpRefineShow, IsOffered());
}

namespace {
void OnBought(const gs2c_exp_refine_buy& message) {
    // Called for each return code, refusals included; the price it gives back is used for the
    // report alone.
    const int32_t price = ExpRefineManager::instance().NextPurchase().Answered(false);
    switch (message.ret_code()) {
        case 0:
            // The count changes only in SetState, hence the one added for the purchase just made.
            Raise(ReportEventEnum::GoldPurchurse, Format("经验炼制{0}", ExpRefineManager::instance().BoughtToday() + 1),
                  1, price);
            break;
        case 1: UIHelper::ShowNoGold(); break;
        case 2: Helpers::Say("已经到达今日购买上限！"); break;
        case 3: Helpers::Say("活动购买日结束不能购买！"); break;
        default: break;
    }
}

const Processers kRefining{
    {GameCode::cmd_gs2c_exp_refine_info,
     [](const gs2c_exp_refine_info& message) {
         ExpRefineManager::instance().SetState(message.buy_times(), message.buy_money(), message.reward_flag(),
                                               message.buy_days());
     }},
    {GameCode::cmd_gs2c_exp_refine_buy, OnBought},
    {GameCode::cmd_gs2c_exp_refine_getreward,
     [](const gs2c_exp_refine_getreward& message) {
         if (message.ret_code() == 1) Helpers::Say("奖励已经领取！");
         if (message.ret_code() == 2) Helpers::Say("未到领奖时间！");
         // Asked after a refusal too, since the claim shown may then be out of date.
         ExpRefineManager::Request();
     }},
};
}  // namespace

void ExpRefineManager::Request() { MapServer::instance().Send(c2gs_exp_refine_info()); }
void ExpRefineManager::Buy() {
    // The price handed over is the one of the next purchase by the state last told. If it is
    // declined, nothing is sent.
    if (!m_next.Pay(Price())) return SayTooFast();
    MapServer::instance().Send(c2gs_exp_refine_buy());
}
void ExpRefineManager::GetReward(int32_t day) {
    c2gs_exp_refine_getreward request;
    request.set_day(day);
    SendOnce(request, {GameCode::cmd_gs2c_exp_refine_getreward});
}
