/*
 * Sends the claims for VIP awards and listens for what may change them. A claim's reply only
 * updates the red dot.
 */
#include "features/vip/vip_helper.h"
#include "game/red_dots.h"
#include "net/pending_requests.h"
#include "net/processers.h"
#include "proto/character.pb.h"
#include "proto/recharge.pb.h"

using namespace ProtoNetWorkMessage;

void VIPHelper::Claim(Award award, int32_t level) {
    c2gs_get_vip_award request;
    request.set_type(static_cast<int32_t>(award));
    // The level goes along for both kinds of award.
    request.set_vip_level(level);
    SendOnce(request, {GameCode::cmd_gs2c_get_vip_award});
}

// What was taken is told by the numbers that the server keeps.
static const Processers s_awards{{GameCode::cmd_gs2c_get_vip_award, [](const gs2c_get_vip_award&) {
                                      XRedDotMgr::instance().UpdateRedDot(XRedDotEnum::RechargeVipReward);
                                  }}};
// Each property message reckons the awards anew, whether or not it changes the VIP level.
static const MessageWatch s_entered{
    {GameCode::cmd_gs2c_player_property, [](const gs2c_player_property&) { VIPHelper::instance().VipChange(); }}};
