/*
 * Turns the server's answer to a prize claim into UI events: codes 1 to 3 raise the failure event,
 * 0 raises success and plays a sound, and other codes are dropped.
 */
#include "features/activities/activity_types.h"
#include "framework/core/ui_events.h"
#include "framework/resources/audio_play_helper.h"
#include "game/red_dots.h"
#include "net/processers.h"
#include "proto/activity.pb.h"

using namespace ProtoNetWorkMessage;

namespace {
void OnAward(const gs2c_get_active_award& reply) {
    constexpr int32_t kSound = 4022, kLastDay = 7;
    if (reply.ret_code() >= 1 && reply.ret_code() <= 3)
        return Raise(UIEventEnum::ActivityRewardReceiveFail, reply.id(), reply.order());
    if (reply.ret_code() != 0) return;
    Raise(UIEventEnum::ActivityRewardReceiveSuccess, reply.id(), reply.order());
    if (reply.id() == static_cast<int32_t>(Activity_Type::HighAward)) {
        // Moves on to the day after the claimed one, up to the last: order 3 gives 4, order 7
        // stays 7.
        Raise(UIEventEnum::HighAwards_RefreshInfo, std::min(reply.order() + 1, kLastDay));
        XRedDotMgr::instance().UpdateRedDot(XRedDotEnum::HighAwardsReminder);
    }
    AudioPlayHelper::PlaySFX(kSound);
}
const Processers kAwards{{GameCode::cmd_gs2c_get_active_award, OnAward}};
}  // namespace
