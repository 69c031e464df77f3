/*
 * Carries the forecasts' traffic with the server. The list of taken ids fills ForecastDataMgr, a
 * granted award is passed to it by id, and Take sends the request for one award.
 */
#include "features/forecast/forecast_data_mgr.h"
#include "features/forecast/forecast_requests.h"
#include "framework/helpers/helpers.h"
#include "net/message_processer.h"
#include "net/pending_requests.h"
#include "net/servers.h"
#include "proto/guide.pb.h"

using namespace ProtoNetWorkMessage;

static const Processers s_forecasts{
    {GameCode::cmd_gs2c_get_foreshow_info,
     [](const gs2c_get_foreshow_info& message) {
         ForecastDataMgr::instance().InitWithMsg({message.foreshow_ids().begin(), message.foreshow_ids().end()});
     }},
    {GameCode::cmd_gs2c_get_foreshow_award,
     [](const gs2c_get_foreshow_award& message) {
         // Here 1 means granted, while the forge's replies use 0; any other code ends with the
         // text and changes no data.
         if (message.ret_code() != 1) return Helpers::Say("条件不足,领取失败");
         ForecastDataMgr::instance().Claimed(message.foreshow_id());
     }},
};

void ForecastRequests::Take(int32_t id) {
    c2gs_get_foreshow_award request;
    request.set_foreshow_id(id);
    SendOnce(request, {GameCode::cmd_gs2c_get_foreshow_award});
}
