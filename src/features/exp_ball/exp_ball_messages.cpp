/*
 * Takes each report of a ball's filling, keeps it in the shared ball data, copies the experience
 * onto the matching bag item and then raises the event for the button.
 */
#include "features/exp_ball/exp_ball.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "items/item_manager.h"
#include "net/processers.h"
#include "player/player_data.h"
#include "proto/bag.pb.h"

using namespace ProtoNetWorkMessage;

static const Processers s_balls{{GameCode::cmd_gs2c_add_item_exp, [](const gs2c_add_item_exp& message) {
                                     ExpBallData& data = ExpBallData::instance();
                                     data.m_id = message.id();
                                     data.m_currentExp = message.exp();
                                     data.m_limitExp = message.limit();
                                     data.m_currentVipCount = message.current_count();
                                     // The lookup is by the ball's own id and may find nothing.
                                     // The shared data is overwritten and the event raised either
                                     // way.
                                     const auto ball = Helpers::playerData().m_items->GetPackageItemByID(message.id());
                                     if (ball) ball->UpdateLuckyValue(message.exp());
                                     Raise(UIEventEnum::UpdateExpBtn);
                                 }}};
