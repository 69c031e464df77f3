/*
 * Carries the activities' traffic with the server in both directions. Incoming messages are handed
 * by kActivities to functions that change the manager's records or PrizeStates and raise UI
 * events. A claim goes from ActivityRequests::Claim to the record's Claim, which notes it in the
 * shared claims and sends it; the answer arrives in OnAward, which settles the note and marks the
 * prize or reports the failure. Both ends have to name a claim by the same pair of activity id and
 * prize index.
 */
#include "features/activities/activity_manager.h"
#include "features/activities/activity_requests.h"
#include "features/activities/prize_claims.h"
#include "features/activities/prize_states.h"
#include "features/activities/ranking_activity.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "framework/resources/audio_play_helper.h"
#include "game/red_dots.h"
#include "net/processers.h"
#include "net/servers.h"
#include "proto/activity.pb.h"
#include "proto/activity_map.pb.h"
#include "proto/welfare.pb.h"

using namespace ProtoNetWorkMessage;

void ActivityManager::SetActivity(const gs2c_active_info& message) {
    enum : int32_t { kOpens = 1, kCloses };
    for (const active_info& info : message.ids()) {
        const auto activity = GetActivity(info.id());
        // Until the server has told its opening time no row has a record, so word about such
        // activities passes without effect.
        if (!activity) continue;
        // This alone does not open an activity. Open follows only where the class calls it from
        // WillOpen, as RewardUsualActivityDataBase does.
        if (message.type() == kOpens) activity->WillOpen(info.start_time(), info.end_time());
        if (message.type() == kCloses) activity->Close();
    }
}

namespace {
struct ActivityClaims : SingleInstance<ActivityClaims> {
    PrizeClaims<std::pair<int32_t, int32_t>> claims;  // by activity and prize
};

void OnAward(const gs2c_get_active_award& reply) {
    constexpr int32_t kSound = 4022, kTakenBefore = 2;
    // Stands ahead of the returns, so the claims hear of the answer whatever its code.
    const bool hadNoAnswer = ActivityClaims::instance().claims.Answered({reply.id(), reply.order()});
    // Code 2 counts as a success if Answered gave true, and the prize is marked as after code 0.
    // With false it is a failure like codes 1 and 3.
    const bool hasIt = reply.ret_code() == kTakenBefore && hadNoAnswer;
    if (reply.ret_code() >= 1 && reply.ret_code() <= 3 && !hasIt)
        return Raise(UIEventEnum::ActivityRewardReceiveFail, reply.id(), reply.order());
    if (reply.ret_code() != 0 && !hasIt) return;
    // Yet is the state of a prize that has been claimed. It is set before the success event, so
    // listeners already find it.
    ActivityManager::instance().ChangeState(reply.id(), reply.order(), ActivityPrizeState_Type::Yet);
    Raise(UIEventEnum::ActivityRewardReceiveSuccess, reply.id(), reply.order());
    AudioPlayHelper::PlaySFX(kSound);
}

void OnHolders(const gs2c_rank_reward_info& message) {
    using enum ActivityPrizeState_Type;
    const auto ranking =
        std::dynamic_pointer_cast<RankingActivityDataBase>(ActivityManager::instance().GetActivity(message.id()));
    if (!ranking) return;
    for (const reward_info& place : message.reward_list()) {
        const auto prize = ranking->GetActivityPrizeData(place.index());
        if (prize && !place.name().empty()) prize->SetDes(place.name());
        // State 0 becomes Not, 1 becomes Can and any other number Yet. The page is not told for
        // each place, since the event after the loop covers them all, including a changed name
        // that RewardStateChange would not notice.
        ranking->RewardStateChange(place.index(), place.state() == 0 ? Not : place.state() == 1 ? Can : Yet, false);
    }
    Raise(UIEventEnum::ActivityRewardStateChange, message.id());
}

// What was paid or spent since it began, and which prizes were claimed.
void OnPeriod(Activity_Type type, int32_t total, int32_t claimed) {
    if (!PrizeStates::IsOpen(type)) return;
    PrizeStates::SetCount(type, total);
    PrizeStates::SetClaimed(type, claimed);
}

const Processers kActivities{
    {GameCode::cmd_gs2c_active_info,
     [](const gs2c_active_info& message) { ActivityManager::instance().SetActivity(message); }},
    {GameCode::cmd_gs2c_get_active_award, OnAward},
    {GameCode::cmd_gs2c_rank_reward_info, OnHolders},
    {GameCode::cmd_gs2c_period_total_pay_info,
     [](const gs2c_period_total_pay_info& m) { OnPeriod(Activity_Type::PeriodTotalPay, m.money(), m.reward_flag()); }},
    {GameCode::cmd_gs2c_period_total_cost_info,
     [](const gs2c_period_total_cost_info& m) { OnPeriod(Activity_Type::PeriodSpend, m.treasure(), m.reward_flag()); }},
    {GameCode::cmd_gs2c_reset_online_award,
     [](const gs2c_reset_online_award&) {
         // The manager's clock and the progress of the online prizes are kept apart, so both have
         // to go back to zero.
         ActivityManager::instance().SetOnlineTime(0);
         PrizeStates::SetReached(Activity_Type::Online, 0);
     }},
};
}  // namespace

void ActivityManager::ReqPreEnterActivityMap(int32_t id) {
    c2gs_pre_enter_map_activity request;
    request.set_activity_id(id);
    MapServer::instance().Send(request);
}

bool RewardActivityDataBase::Claim(const PrizeData& prize) {
    c2gs_get_active_award request;
    request.set_id(id());
    request.set_order(prize.prizeIndex());
    // When AskOnce refuses, nothing is sent. The pair has to equal the one that OnAward builds
    // from the reply, or the answer would not find its claim.
    if (!ActivityClaims::instance().claims.AskOnce({id(), prize.prizeIndex()})) return false;
    MapServer::instance().Send(request);
    return true;
}
bool RewardActivityDataBase::IsAsked(const PrizeData& prize) const {
    return ActivityClaims::instance().claims.IsWaiting({id(), prize.prizeIndex()});
}
void RankingActivityDataBase::RequestData() {
    c2gs_rank_reward_info request;
    request.set_id(id());
    MapServer::instance().Send(request);
}

bool ActivityRequests::Claim(int32_t activityId, int32_t prizeIndex) {
    const auto activity =
        std::dynamic_pointer_cast<RewardActivityDataBase>(ActivityManager::instance().GetActivity(activityId));
    const auto prize = activity ? activity->GetActivityPrizeData(prizeIndex) : nullptr;
    // The order matters: the prize must exist before its props are read, and the bag is checked
    // before Claim, which already notes the claim and sends it.
    if (!prize || Helpers::BagIsFull(prize->props(), true) || !activity->Claim(*prize)) return false;
    activity->ShowChange();  // its button waits
    return true;
}
