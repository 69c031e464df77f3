/*
 * Sends the requests of the rebirth page and passes the replies on as events, which the page
 * listens for. It keeps no state of its own.
 */
#include "features/character/rebirth_page.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "net/pending_requests.h"
#include "net/processers.h"
#include "net/servers.h"
#include "proto/rebirth.pb.h"

using namespace ProtoNetWorkMessage;

void RebirthRequests::Info() { MapServer::instance().Send(c2gs_zs_info()); }
void RebirthRequests::Exchange() { SendOnce(c2gs_zs_exchange(), {GameCode::cmd_gs2c_zs_exchange}); }
void RebirthRequests::LevelUp() { SendOnce(c2gs_zs_level_up(), {GameCode::cmd_gs2c_zs_level_up}); }

// The new values come as the player's properties.
static const Processers s_rebirth{
    {GameCode::cmd_gs2c_zs_info,
     [](const gs2c_zs_info& message) {
         // The order matters, as the page reads by position: first the exchanges at this level,
         // then the total.
         Raise(UIEventEnum::UpdateCostTime, std::vector<int32_t>{message.cur_lv_times(), message.total_times()});
     }},
    {GameCode::cmd_gs2c_zs_exchange,
     [](const gs2c_zs_exchange& reply) {
         // An accepted exchange changes the counts, so they are asked for again. A refused one
         // only shows the text for its code.
         if (!Helpers::IsRefused(reply.ret_code(), {{1, 304504006}, {2, 304504007}, {3, 304504008}}))
             RebirthRequests::Info();
     }},
    {GameCode::cmd_gs2c_zs_level_up,
     [](const gs2c_zs_level_up& reply) {
         if (!Helpers::IsRefused(reply.ret_code(), {{1, 304504004}, {2, 304504005}}))
             Raise(UIEventEnum::UpdateZSLevelUp);
     }},
};
