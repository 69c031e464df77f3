/*
 * Keeps the list of missed runs that can be bought back, and carries the purchases to the server.
 * The constructor fills the list from the table; the server's list then sets the state and the
 * runs left of each item, from which its costs and awards follow. A purchase remembers what it
 * asked for, because the reply brings only a result code. A single item that was paid for is
 * marked here, while other outcomes fetch the whole list again.
 */
#include "features/fetch_back/fetch_back_mgr.h"

#include <numeric>

#include "config/activity_tables.h"
#include "features/tasks/task_award.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "framework/helpers/table_helper.h"
#include "game/session_order.h"
#include "net/pending_requests.h"
#include "net/processers.h"
#include "net/servers.h"
#include "proto/welfare.pb.h"
#include "ui/ui_helper.h"

using namespace ProtoNetWorkMessage;

namespace {
using Kind = FetchBackMgr::Kind;

// The reply names neither kind nor id, so they are kept here until it comes.
struct Asked {
    Kind kind;
    int32_t id;
    bool operator==(const Asked&) const = default;
};
PendingRequests<Asked> s_asked;

const Step s_leaveRole{LeaveRole::FetchBackMgr, &FetchBackMgr::Renew};
const Inquiry s_enterRole{EnterRole::FetchBackMgr, &FetchBackMgr::RequestGetFetchBackRewardInfo, Inquiry::Daily};
const Processers s_answers{
    {GameCode::cmd_gs2c_back_reward_infos,
     [](const gs2c_back_reward_infos& message) { FetchBackMgr::instance().ReceiveFetchBackInfo(message); }},
    {GameCode::cmd_gs2c_back_reward_get,
     [](const gs2c_back_reward_get& message) {
         FetchBackMgr::instance().ReceiveGetFetchBackReward(message.ret_code());
     }},
};
}  // namespace

// Each award is entered with the number for one run. SetLeftTime comes last, because it scales the
// awards that were added before it.
FetchBackItem::FetchBackItem(const Back_rewardDef& def) : mdef(&def) {
    const auto add = [this](int32_t item, int32_t number) {
        mPropDataList.push_back(std::make_shared<PropData>(item, number, number, false));
    };
    if (def.m_rewardexp > 0) add(TaskAwards::kExperience, def.m_rewardexp);
    for (const auto& pair : TableHelper::GetListIntArray(def.m_rewards)) {
        if (pair.size() >= 2) add(pair[0], pair[1]);
    }
    SetLeftTime(def.m_times);
}
// Everything that depends on the number of runs is derived here. With 2 runs left, a price of 10
// and an award of 5 for one run, the cost becomes 20 and the award 10. Awards are scaled from
// number0 and not from the number shown, so repeated calls don't multiply them again.
void FetchBackItem::SetLeftTime(int32_t times) {
    mLeftTime = std::max(times, 0);
    for (const auto& prop : mPropDataList) prop->UpdateNumber(prop->number0() * mLeftTime);
    // A fetched item costs nothing but keeps its runs, so the sums leave it out while its row can
    // still be shown.
    const int32_t paid = mDoneState == FetchBackState::Have ? 0 : mLeftTime;
    mHalfFinishCost = paid * mdef->m_cost_treasure_bind;
    mFullFinishCost = paid * mdef->m_cost_treasure;
}
void FetchBackItem::SetData(const back_reward& told) {
    // The state has to be set first, since SetLeftTime reads it to decide whether there is still a
    // cost.
    mDoneState = static_cast<FetchBackState>(told.state());
    // More finished runs than the table allows would give a negative number; SetLeftTime raises it
    // to 0.
    SetLeftTime(mdef->m_times - told.finish_count());
}

FetchBackMgr::FetchBackMgr() {
    for (const Back_rewardDef& def : Back_rewardDefManager::instance().data()) mFetchBackRewardList.emplace_back(def);
}
FetchBackItem* FetchBackMgr::Find(int32_t id) {
    const auto found = std::ranges::find(mFetchBackRewardList, id, [](const auto& item) { return item.mdef->m_id; });
    return found == mFetchBackRewardList.end() ? nullptr : &*found;
}
int32_t FetchBackMgr::GetHalfCost() const {
    return std::accumulate(mFetchBackRewardList.begin(), mFetchBackRewardList.end(), 0,
                           [](int32_t sum, const FetchBackItem& item) { return sum + item.mHalfFinishCost; });
}
int32_t FetchBackMgr::GetFullCost() const {
    return std::accumulate(mFetchBackRewardList.begin(), mFetchBackRewardList.end(), 0,
                           [](int32_t sum, const FetchBackItem& item) { return sum + item.mFullFinishCost; });
}

// ---- With the server

void FetchBackMgr::RequestGetFetchBackRewardInfo() { MapServer::instance().Send(c2gs_back_reward_infos()); }

// The reply doesn't say what it answers: one at a time.
void FetchBackMgr::RequestGetFetchBackReward(Kind kind, int32_t id) const {
    const auto item = std::ranges::find(mFetchBackRewardList, id, [](const auto& each) { return each.mdef->m_id; });
    const bool isOne = item != mFetchBackRewardList.end(), isHalf = kind == OneHalf || kind == AllHalf;
    // An id that is in the list is priced by itself. The default id 0 is meant for the whole list,
    // where the sums count only what isn't fetched yet.
    const int32_t cost =
        isOne ? (isHalf ? item->mHalfFinishCost : item->mFullFinishCost) : (isHalf ? GetHalfCost() : GetFullCost());
    const bool isAnyLeft = isOne ? item->IsOpen() : std::ranges::any_of(mFetchBackRewardList, &FetchBackItem::IsOpen);
    if (!isAnyLeft) return;
    // Tested before the money, so a second press during a pending purchase is told to wait and not
    // that gold is lacking.
    if (s_asked.IsWaiting()) return SayTooFast();
    if (isHalf && UIHelper::GetBindGold() < cost) return UIHelper::ShowNoBindGold();
    if (!isHalf && UIHelper::GetGold() < cost) return UIHelper::ShowNoGold();
    s_asked.Ask({kind, id});
    c2gs_back_reward_get request;
    request.set_type(kind);
    request.set_id(id);
    MapServer::instance().Send(request);
}

void FetchBackMgr::ReceiveFetchBackInfo(const gs2c_back_reward_infos& message) {
    for (const back_reward& told : message.back_reward_infos()) {
        if (FetchBackItem* item = Find(told.id())) item->SetData(told);
    }
    Raise(UIEventEnum::FetchBackRefresh);
}
void FetchBackMgr::ReceiveGetFetchBackReward(int32_t result) {
    constexpr int32_t kRefusals = 606700200, kMost = 5;
    // Taken before the result is looked at, so that a refusal ends the waiting too.
    const std::optional<Asked> asked = s_asked.Answered();
    // Results 1 to 5 each have a text of their own: 3 says 606700203.
    if (result >= 1 && result <= kMost) Helpers::Say(kRefusals + result);
    FetchBackItem* item = result == 0 && asked ? Find(asked->id) : nullptr;
    if (!item) return RequestGetFetchBackRewardInfo();  // all of it, or something else than is shown
    item->mDoneState = FetchBackState::Have;
    // The runs stay the same; the call is made for the costs, which become 0 now that the state is
    // Have.
    item->SetLeftTime(item->mLeftTime);
    Raise(UIEventEnum::FetchBackRefresh);
}
