/*
 * Keeps the player's standing in two rankings, of charging and of spending, and decides which
 * prizes are his. Both activities share one class, and a kind number in the messages tells them
 * apart. The ranking's answer fills the count, rank and holders that Note() and IsHis() read, then
 * announces the change. A claim is noted in s_claims until its answer comes, so it isn't sent
 * twice meanwhile.
 */
#include "features/gold_ranking/gold_ranking_activity.h"

#include "config/activity_tables.h"
#include "features/activities/activity_manager.h"
#include "framework/helpers/helpers.h"
#include "net/pending_requests.h"
#include "net/processers.h"
#include "net/servers.h"
#include "platform/objects/clock.h"
#include "platform/widgets/markup.h"
#include "proto/activity.pb.h"

using namespace ProtoNetWorkMessage;

namespace {
using enum Activity_Type;
enum Kind : int32_t { kCharging = 1, kSpending };

const ActivityRecord<GoldRankingActivityData> kRecords{TotalPayRanking, TotalExpendRanking};

std::shared_ptr<GoldRankingActivityData> RecordOf(int32_t kind) {
    if (kind != kCharging && kind != kSpending) return nullptr;
    return ActivityManager::instance().Get<GoldRankingActivityData>(kind == kCharging ? TotalPayRanking
                                                                                      : TotalExpendRanking);
}
PendingRequests<Kind> s_claims;

const Processers kAnswers{
    {GameCode::cmd_gs2c_get_activity_rank_info,
     [](const gs2c_get_activity_rank_info& message) {
         if (const auto ranking = RecordOf(message.type())) ranking->ReceiveRankingInfo(message);
     }},
    {GameCode::cmd_gs2c_get_activity_rank_reward,
     [](const gs2c_get_activity_rank_reward& message) {
         // The claim is released before the ranking is looked up and before ReceiveRankingReward()
         // announces the change, so an unknown kind doesn't leave it waiting.
         s_claims.Answered();
         if (const auto ranking = RecordOf(message.type())) ranking->ReceiveRankingReward(message.result());
     }},
};
bool IsForAll(const PrizeData& prize) { return prize.param1() == 0 && prize.param2() == 0; }
}  // namespace

void GoldRankingActivityData::Read() {
    RankingActivityDataBase::Read();
    mCondition = ReadInt(m_def.m_args).value_or(0);
    mMaxRank = 0;
    // A prize for all has 0 here and doesn't raise the maximum; ranges of 1 to 3 and 4 to 10 give
    // 10.
    for (const auto& prize : m_prize) mMaxRank = std::max(mMaxRank, prize->param2());
}

std::string GoldRankingActivityData::content() const {
    return Helpers::Language(IsForCharging() ? 306300003 : 306300004, mCondition);
}
std::string GoldRankingActivityData::Note(const PrizeData& prize) const {
    constexpr int32_t kFree = 306300008;
    if (IsForAll(prize)) return Helpers::Language(IsForCharging() ? 306300005 : 306300006, mCondition);
    const Holder* holder = nullptr;
    for (const Holder& each : m_holders) {
        // The search goes on after a match, so a range such as 4 to 10 names the last holder
        // listed in it.
        if (each.rank >= prize.param1() && each.rank <= prize.param2()) holder = &each;
    }
    if (!holder) return Helpers::Language(kFree);
    return Helpers::Language(IsForCharging() ? 306300009 : 306300010, holder->rank, Literal(holder->name), holder->num);
}

// All by the server's clock.
int64_t GoldRankingActivityData::ClaimTime() const {
    constexpr int32_t kDay = 86400;
    // The ranking counts as decided for the last 24 hours of the activity.
    return m_endTime - kDay;
}
bool GoldRankingActivityData::IsDecided() const { return Helpers::serverTime() >= ClaimTime(); }
bool GoldRankingActivityData::IsHis(const PrizeData& prize) const {
    // With a last ranked place of 10, rank 11 or no rank gets the prize for all if something was
    // counted; rank 10 gets only that of its own range.
    if (IsForAll(prize)) return mCount >= 1 && (mRank == 0 || mRank > mMaxRank);
    return mRank != 0 && mRank >= prize.param1() && mRank <= prize.param2();
}

// ---- With the server

void GoldRankingActivityData::RequestData() {
    constexpr double kEvery = 10;
    if (m_asked && Clock::Time() - *m_asked < kEvery) return;
    m_asked = Clock::Time();
    RequestGetActivityRankInfo();
}
void GoldRankingActivityData::RequestGetActivityRankInfo() const {
    c2gs_get_activity_rank_info request;
    request.set_type(IsForCharging() ? kCharging : kSpending);
    MapServer::instance().Send(request);
}
// The prize isn't sent: the server is told only the kind, so one claim stands for the whole
// ranking and IsAsked() holds for all its prizes. False means that an earlier claim is still
// waiting.
bool GoldRankingActivityData::Claim(const PrizeData&) {
    const Kind kind = IsForCharging() ? kCharging : kSpending;
    if (!s_claims.AskOnce(kind)) return false;
    c2gs_get_activity_rank_reward request;
    request.set_type(kind);
    MapServer::instance().Send(request);
    return true;
}
bool GoldRankingActivityData::IsAsked(const PrizeData&) const {
    return s_claims.IsWaiting(IsForCharging() ? kCharging : kSpending);
}

void GoldRankingActivityData::ReceiveRankingInfo(const gs2c_get_activity_rank_info& message) {
    mIsTaken = message.get_reward() == 1;
    mCount = message.all_gaold();
    // Below the condition the rank from the server is ignored, which rules out the ranked prizes
    // but not the one for all.
    mRank = mCount < mCondition ? 0 : message.my_rank();
    m_holders.clear();
    for (const activity_rank_player_info& each : message.rank_list())
        m_holders.push_back({each.rank(), each.name(), each.num()});
    ShowChange();
}
void GoldRankingActivityData::ReceiveRankingReward(int32_t result) {
    constexpr int32_t kRefusals[] = {306300019, 306300016, 306300020, 306300021};
    ShowChange();  // if it was refused, it may be tried again
    // Results 1 to 4 pick the text at one less, so 3 says 306300020.
    if (result >= 1 && result <= 4) return Helpers::Say(kRefusals[result - 1]);
    if (result == 0) mIsTaken = true;
}
