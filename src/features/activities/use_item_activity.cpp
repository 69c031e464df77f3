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

auto Find(int32_t activityId) {
    return std::dynamic_pointer_cast<UseItemActivityData>(ActivityManager::instance().GetActivity(activityId));
}

struct Claimed {
    int32_t activity, prize;
    bool operator==(const Claimed&) const = default;
};
PendingRequests<Claimed> s_claimed;

void OnClaimed(const gs2c_use_item_get_reward& reply) {
    const auto claimed = s_claimed.Answered();
    if (!claimed) return;
    if (!Helpers::IsRefused(reply.retcode(), {{1, 606804005}, {2, 606804006}, {3, 606804007}}))
        return ActivityManager::instance().ChangeState(claimed->activity, claimed->prize, Yet);
    Raise(UIEventEnum::ActivityRewardReceiveFail, claimed->activity, claimed->prize);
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
    ChangeStates([&](const PrizeData& prize) {
        if (std::ranges::find(claimed, prize.id()) != claimed.end()) return Yet;
        return prize.prizeState() == Not && prize.condition() <= used ? Can : prize.prizeState();
    });
    RefreshPanel();
}
void UseItemActivityData::Open() {
    CountingActivityData::Open();
    LookAtPrizes();
}
void UseItemActivityData::LookAtPrizes() {
    CountingActivityData::LookAtPrizes();
    if (m_isNew && isShow()) SetReminder(true);
}

void UseItemActivityData::RequestData() {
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
    if (!s_claimed.AskOnce({id(), prize.prizeIndex()})) return false;
    MapServer::instance().Send(request);
    return true;
}
