/*
 * Keeps the client's record of an activity that rewards using up an item, and handles its
 * messages. RequestData asks for the progress, and the answer goes through SetData, which works
 * out each prize's state. Claim notes the prize in s_claimed before it sends; OnClaimed takes it
 * from there, as it reads only the result code from the reply, and then marks the prize or asks
 * for the progress anew.
 */
#include "features/activities/use_item_activity.h"

#include "config/activity_tables.h"
#include "features/activities/activity_manager.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "net/pending_requests.h"
#include "net/processers.h"
#include "net/servers.h"
#include "proto/activity.pb.h"

using namespace ProtoNetWorkMessage;

namespace {
using enum ActivityPrizeState_Type;

const ActivityRecord<UseItemActivityData> kRecord{Activity_Type::TotalUseItem};

// Null for an unknown id and for an activity of another kind, so callers have to test it.
auto Find(int32_t activityId) {
    return std::dynamic_pointer_cast<UseItemActivityData>(ActivityManager::instance().GetActivity(activityId));
}

PendingRequests<std::pair<int32_t, int32_t>> s_claimed;  // an activity and its prize

void OnClaimed(const gs2c_use_item_get_reward& reply) {
    const auto claimed = s_claimed.AnsweredAtLast();
    if (!claimed) return;
    const auto& [activity, prize] = *claimed;
    if (Helpers::IsRefused(reply.retcode(), {{1, 606804005}, {2, 606804006}, {3, 606804007}})) {
        if (const auto record = Find(activity)) record->RequestData();  // he may have it, and the answer was lost
        return Raise(UIEventEnum::ActivityRewardReceiveFail, activity, prize);
    }
    ActivityManager::instance().ChangeState(activity, prize, Yet);
    Raise(UIEventEnum::ActivityRewardReceiveSuccess, activity, prize);
}

const Processers kMessages{
    {GameCode::cmd_gs2c_use_item_progress,
     [](const gs2c_use_item_progress& message) {
         if (const auto activity = Find(message.act_id()))
             activity->SetData(message.progress(), {message.get_list().begin(), message.get_list().end()});
     }},
    {GameCode::cmd_gs2c_use_item_get_reward, OnClaimed},
};
}  // namespace

int32_t UseItemActivityData::ItemId() const { return ReadInt(m_def.m_args).value_or(0); }

void UseItemActivityData::SetData(int32_t used, const std::vector<int32_t>& claimed) {
    SetTotal(used);
    // With 25 used, prizes at 10, 20 and 50, of which the first is claimed, become Yet, Can and
    // Not. A prize already marked Yet or Can keeps its state if the list leaves it out.
    ChangeStates([&](const PrizeData& prize) {
        if (std::ranges::find(claimed, prize.id()) != claimed.end()) return Yet;
        return prize.prizeState() == Not && prize.condition() <= used ? Can : prize.prizeState();
    });
    ShowChange();  // how far he is
}
void UseItemActivityData::Open() {
    CountingActivityData::Open();
    LookAtPrizes();
}
void UseItemActivityData::LookAtPrizes() {
    CountingActivityData::LookAtPrizes();
    // Comes after the base's look, so that an unseen page has its dot even with nothing to claim.
    if (m_isNew && isShow()) SetReminder(true);
}

void UseItemActivityData::RequestData() {
    // Asking counts as having seen the page. Looking again then leaves the dot to the base's rule
    // alone.
    m_isNew = false;
    LookAtPrizes();
    c2gs_use_item_progress request;
    request.set_act_id(id());
    MapServer::instance().Send(request);
}
bool UseItemActivityData::Claim(const PrizeData& prize) {
    c2gs_use_item_get_reward request;
    request.set_act_id(id());
    request.set_id(prize.id());
    // The server is sent the prize's id, but the waiting list goes by its index, and IsAsked must
    // use the same pair. When AskOnce declines, nothing is sent.
    if (!s_claimed.AskOnce({id(), prize.prizeIndex()})) return false;
    MapServer::instance().Send(request);
    return true;
}
bool UseItemActivityData::IsAsked(const PrizeData& prize) const {
    return s_claimed.IsWaiting({id(), prize.prizeIndex()});
}
