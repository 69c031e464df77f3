#include "framework/core/broadcast_events.h"
#include "game/red_dots.h"
#include "net/processers.h"
#include "proto/recharge.pb.h"

using namespace ProtoNetWorkMessage;

static const Processers s_awards{{GameCode::cmd_gs2c_get_vip_award, [](const gs2c_get_vip_award& reply) {
                                      constexpr int32_t kOfLevel = 1;
                                      if (reply.ret_code() != 0) return;
                                      if (reply.type() == kOfLevel) {
                                          Raise(VIPBroadcast::RefreshAwardState);
                                      } else {
                                          Raise(VIPBroadcast::GetDailyReward, reply.vip_level());
                                      }
                                      XRedDotMgr::instance().UpdateRedDot(XRedDotEnum::RechargeVipReward);
                                  }}};
