#include "features/prayer/pray_data_mgr.h"

#include "framework/core/report_events.h"
#include "framework/core/ui_events.h"
#include "game/red_dots.h"
#include "game/session_order.h"
#include "net/pending_requests.h"
#include "net/processers.h"
#include "net/servers.h"
#include "proto/welfare.pb.h"

using namespace ProtoNetWorkMessage;

static const Step s_leaveRole{LeaveRole::UIPrayDataMgr, &UIPrayDataMgr::Renew};
static const Inquiry s_enterRole{EnterRole::UIPrayDataMgr, &UIPrayDataMgr::Request, Inquiry::Daily};
static const RedDotRule s_pray{XRedDotEnum::Pray, [] { return UIPrayDataMgr::instance().CheckShow(); }};

const PrayData* UIPrayDataMgr::Find(PrayType type) const {
    const auto found = m_data.find(type);
    return found == m_data.end() ? nullptr : &found->second;
}
bool UIPrayDataMgr::CheckShow() const {
    return std::ranges::any_of(m_data, [](const auto& each) { return each.second.cost == 0 && each.second.times > 0; });
}

namespace {
PendingRequests<std::pair<PrayType, int32_t>> s_prayers;  // with their ingots

void Read(const google::protobuf::RepeatedPtrField<pray_data_info>& list) {
    for (const pray_data_info& each : list) {
        UIPrayDataMgr::instance().Set(static_cast<PrayType>(each.type()), {.times = each.times(),
                                                                           .cost = each.cost_num(),
                                                                           .itemId = each.item_id(),
                                                                           .number = each.item_num(),
                                                                           .needTimes = each.need_times(),
                                                                           .multiple = each.crit_num()});
    }
    UIPrayDataMgr::instance().ShowAmongRewards();
    Raise(UIEventEnum::PrayShow);
    XRedDotMgr::instance().UpdateRedDot(XRedDotEnum::Pray);
}

const Processers kPrayers{
    {GameCode::cmd_gs2c_pray_data, [](const gs2c_pray_data& message) { Read(message.data()); }},
    {GameCode::cmd_gs2c_pray_rewards,
     [](const gs2c_pray_rewards& message) {
         const auto asked = s_prayers.Answered();
         if (message.ret_code() != 0) return;
         Read(message.data());
         if (asked && asked->second > 0) Raise(ReportEventEnum::GoldPurchurse, "招财福猫", 1, asked->second);
     }},
};
}  // namespace

void UIPrayDataMgr::Request() { MapServer::instance().Send(c2gs_pray_data()); }
void UIPrayDataMgr::Pray(PrayType type, int32_t cost) {
    if (!s_prayers.AskOnce({type, cost})) return;
    c2gs_pray_rewards request;
    request.set_type(static_cast<int32_t>(type));
    MapServer::instance().Send(request);
}
