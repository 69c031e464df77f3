/*
 * Keeps the state that the server gives each gift, and answers from it what can be claimed. The
 * states are asked for when a role enters, when its level changes and after each claim; OnStates
 * stores them by gift id, and HasChanged then tells the window and the red dots. What a gift
 * contains is not held here but read from its activity, so an answer needs both: the activity's
 * prizes and the states.
 */
#include "features/vip/big_gift.h"

#include "features/activities/activity_manager.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "game/red_dots.h"
#include "game/session_order.h"
#include "net/pending_requests.h"
#include "net/processers.h"
#include "net/servers.h"
#include "player/player_watch.h"
#include "proto/recharge.pb.h"

using namespace ProtoNetWorkMessage;

namespace {
using enum Activity_Type;
BigGiftMgr& Gifts() { return BigGiftMgr::instance(); }

const Step kLeaveRole{LeaveRole::BigGiftMgr, &BigGiftMgr::Empty};
const Inquiry kEnterRole{EnterRole::BigGiftMgr, &BigGiftMgr::BigGiftInfoReq, Inquiry::Daily};
const PlayerWatch kLevel{Property_Type::Level, &BigGiftMgr::BigGiftInfoReq};
const RedDotRule kForLevels{XRedDotEnum::LevelUpBigGift, [] { return Gifts().Waits(LevelBigGift); }};
const RedDotRule kForRecharges{XRedDotEnum::OnceRechargeBigGift, [] { return Gifts().Waits(OnceRechargeGift); }};

void OnStates(const gs2c_special_gift_info& message) {
    for (const gift_info& each : message.gift_infos()) {
        Gifts().SetState(each.gift_id(), static_cast<BigGiftState>(each.gift_state()));
    }
    Gifts().HasChanged();
}
void OnClaimed(const gs2c_special_gift_reward& reply) {
    // The error code is the index: 0 says nothing, 2 says 305500011, and a code of 4 or more is
    // passed over, as it has no text here.
    constexpr int32_t kTexts[] = {0, 305500010, 305500011, 305500009};
    // Asked after a refusal too. The reply changes no state by itself, so if an earlier reply was
    // lost, this is what brings the window up to date.
    BigGiftMgr::BigGiftInfoReq();
    if (reply.errcode() > 0 && reply.errcode() < static_cast<int32_t>(std::size(kTexts)))
        Helpers::Say(kTexts[reply.errcode()]);
}
const Processers kReplies{{GameCode::cmd_gs2c_special_gift_info, OnStates},
                          {GameCode::cmd_gs2c_special_gift_reward, OnClaimed}};
}  // namespace

std::shared_ptr<BigGiftActivityData> BigGiftMgr::GiftsOf(Activity_Type type) {
    return ActivityManager::instance().Get<BigGiftActivityData>(type);
}

BigGiftState BigGiftMgr::StateOf(const PrizeData& gift) const {
    const auto found = m_states.find(gift.id());
    // A gift that no message has named yet counts as None.
    return found == m_states.end() ? BigGiftState::None : found->second;
}
bool BigGiftMgr::Waits(Activity_Type type) const {
    const auto gifts = GiftsOf(type);
    return gifts && std::ranges::any_of(gifts->prize(),
                                        [this](const auto& gift) { return StateOf(*gift) == BigGiftState::Can; });
}
bool BigGiftMgr::IsOffered(Activity_Type type) const {
    const auto gifts = GiftsOf(type);
    // None and Tomorrow count as offered as well, so the button stays until each gift of the
    // activity is Have.
    return gifts && std::ranges::any_of(gifts->prize(),
                                        [this](const auto& gift) { return StateOf(*gift) != BigGiftState::Have; });
}

// Of the recharge's gifts the server names none before there was one; the second one comes the next day.
void BigGiftMgr::SetState(int32_t giftId, BigGiftState state) {
    // Matching needs the activity's prizes to be known by now; without them a None is stored as it
    // came.
    const auto recharge = GiftsOf(OnceRechargeGift);
    const bool isForRecharge =
        recharge && std::ranges::any_of(recharge->prize(), [=](const auto& gift) { return gift->id() == giftId; });
    m_states[giftId] = isForRecharge && state == BigGiftState::None ? BigGiftState::Tomorrow : state;
}
void BigGiftMgr::HasChanged() const {
    // Runs once after a whole message, so that listeners don't see half of its states. A message
    // may hold gifts of both activities, so both are announced.
    for (const Activity_Type type : {LevelBigGift, OnceRechargeGift}) {
        Raise(UIEventEnum::BigGiftHideBtn, type, IsOffered(type));
        Raise(UIEventEnum::BigGiftChoseType, type);
    }
    XRedDotMgr::instance().UpdateRedDot(XRedDotEnum::LevelUpBigGift);
    XRedDotMgr::instance().UpdateRedDot(XRedDotEnum::OnceRechargeBigGift);
}

void BigGiftMgr::BigGiftInfoReq() { MapServer::instance().Send(c2gs_special_gift_info()); }
void BigGiftMgr::BigGiftGetRewardReq(int32_t activityId, int32_t giftId) {
    c2gs_special_gift_reward request;
    request.set_activity_id(activityId);
    request.set_gift_id(giftId);
    SendOnce(request, {GameCode::cmd_gs2c_special_gift_reward});
}
