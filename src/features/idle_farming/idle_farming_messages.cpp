/*
 * Sends the requests for resting in the town and for the pay of time away, and hands the server's
 * answers to UIOnhookRewardDataMgr and OfflineRewardManager. Beginning and collecting mark the
 * rest as unsure until an answer settles it; a link that comes back in between makes the client
 * ask how the rest stands.
 */
#include "features/idle_farming/offline_reward.h"
#include "features/idle_farming/onhook_data.h"
#include "framework/resources/audio_play_helper.h"
#include "game/session_order.h"
#include "net/pending_requests.h"
#include "net/processers.h"
#include "net/servers.h"
#include "proto/onhook.pb.h"
#include "ui/ui_manager.h"

using namespace ProtoNetWorkMessage;

void UIOnhookRewardDataMgr::SendBegin(int32_t level) {
    // Lowered again by HasBegun, HasPaid or Init. Without it, s_back wouldn't know that an answer
    // may have been lost.
    instance().m_isUnsure = true;
    c2gs_onhook_req request;
    request.set_onhook_level(level);
    MapServer::instance().Send(request);
}
void UIOnhookRewardDataMgr::SendCollect() {
    instance().m_isUnsure = true;
    SendOnce(c2gs_get_onhook_exp(), {GameCode::cmd_gs2c_get_onhook_exp});
}

// Whichever of its buttons is pressed first counts.
static PendingRequests<bool> s_claimed;
void OfflineRewardManager::RewardReceive(Offline_Type type) {
    // A second press while the first claim is open sends nothing, even with another type.
    if (!s_claimed.AskOnce(true)) return;
    c2gs_get_offline_exp request;
    request.set_type(static_cast<int32_t>(type));
    MapServer::instance().Send(request);
}

namespace {
PendingRequests<bool> s_asked;  // how the rest stands
void AskForRest() {
    s_asked.Ask(true);
    MapServer::instance().Send(c2gs_onhook_exp());
}
// Whoever has begun to rest as the link was lost would begin anew, and lose what he has earned.
const WhenLinkIsBack s_back{[] {
    if (UIOnhookRewardDataMgr::instance().m_isUnsure) AskForRest();
}};

void OnOfflineReward(const gs2c_offline_exp& message) {
    PropList items;
    for (const offline_item& item : message.items())
        items.push_back(std::make_shared<PropData>(item.item_data_id(), item.num()));
    OfflineRewardManager::instance().Init(message.offline_time(), message.offline_exp(), std::move(items));
}

const Processers kIdleFarming{
    {GameCode::cmd_gs2c_onhook_exp,
     [](const gs2c_onhook_exp& message) {
         // Has to be known before Init: an answer that was asked for is believed as it stands,
         // while one that comes unasked can't end a rest.
         const bool wasAsked = s_asked.Answered().has_value();
         UIOnhookRewardDataMgr::instance().Init(message.onhook_time(), message.onhook_level(), wasAsked);
     }},
    {GameCode::cmd_gs2c_onhook_req,
     [](const gs2c_onhook_req& message) { UIOnhookRewardDataMgr::instance().HasBegun(message.ret_code() == 0); }},
    // Who is refused may have been paid already, and the link was lost with that answer.
    {GameCode::cmd_gs2c_get_onhook_exp,
     [](const gs2c_get_onhook_exp& message) {
         if (message.ret_code() == 0) return UIOnhookRewardDataMgr::instance().HasPaid();
         AskForRest();
     }},
    {GameCode::cmd_gs2c_offline_exp, OnOfflineReward},
    {GameCode::cmd_gs2c_get_offline_exp,
     [](const gs2c_get_offline_exp&) {
         constexpr int32_t kReward = 4022;
         // Nothing in the message is read; that it came is enough to end the claim and close the
         // window.
         s_claimed.Answered();
         UIManager::instance().CloseUI<UIOfflineReward>();
         AudioPlayHelper::PlaySFX(kReward);
     }},
};
}  // namespace
