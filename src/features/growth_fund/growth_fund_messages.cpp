/*
 * Sends the request to buy the fund, provided AskOnce lets this activity's id through, and then
 * raises a report event with the price.
 */
#include "features/growth_fund/growth_fund_activity.h"
#include "framework/core/report_events.h"
#include "net/pending_requests.h"
#include "net/servers.h"
#include "proto/activity.pb.h"

// The server answers with the role's numbers alone.
static PendingRequests<int32_t> s_bought;  // activities

void GrowthFundActivityData::Buy() const {
    if (!s_bought.AskOnce(id())) return;
    MapServer::instance().Send(ProtoNetWorkMessage::c2gs_buy_fund());
    Raise(ReportEventEnum::GoldPurchurse, "成长基金", 1, m_price);
}
