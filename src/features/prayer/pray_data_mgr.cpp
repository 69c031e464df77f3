/*
 * Keeps what the server tells of each kind of prayer and sends the player's requests. A pray_data
 * message and a successful pray_rewards message both end in Read, which stores the entries,
 * updates the entry among the rewards, raises PrayShow for the cards and refreshes the red dot.
 * Each kind has a NextPrice: Pray has to get past its Pay before anything is sent, and the replies
 * report back to it through WasTold or Answered.
 */
#include "features/prayer/pray_data_mgr.h"

#include "framework/core/report_events.h"
#include "framework/core/ui_events.h"
#include "game/red_dots.h"
#include "game/session_order.h"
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
    // A cost of 0 isn't enough by itself, since a kind with times 0 has no prayer left, whatever
    // it costs.
    return std::ranges::any_of(m_data, [](const auto& each) { return each.second.cost == 0 && each.second.times > 0; });
}

namespace {
UIPrayDataMgr& Prayers() { return UIPrayDataMgr::instance(); }

void Read(const google::protobuf::RepeatedPtrField<pray_data_info>& list) {
    for (const pray_data_info& each : list) {
        Prayers().Set(static_cast<PrayType>(each.type()), {.times = each.times(),
                                                           .cost = each.cost_num(),
                                                           .itemId = each.item_id(),
                                                           .number = each.item_num(),
                                                           .needTimes = each.need_times(),
                                                           .multiple = each.crit_num()});
    }
    // Follows the loop because its reminder comes from CheckShow, which looks at the stored kinds
    // together.
    Prayers().ShowAmongRewards();
    Raise(UIEventEnum::PrayShow);
    XRedDotMgr::instance().UpdateRedDot(XRedDotEnum::Pray);
}

const Processers kPrayers{
    {GameCode::cmd_gs2c_pray_data,
     [](const gs2c_pray_data& message) {
         for (const pray_data_info& each : message.data()) Prayers().Next(static_cast<PrayType>(each.type())).WasTold();
         Read(message.data());
     }},
    {GameCode::cmd_gs2c_pray_rewards,
     [](const gs2c_pray_rewards& message) {
         if (message.ret_code() != 0) {  // of which kind it doesn't say
             for (const PrayType type : {PrayType::CoinPray, PrayType::GoldPray}) Prayers().Next(type).Answered(false);
             return;
         }
         // Adds up what Answered returns for each entry; a sum of 0 raises no purchase report.
         int32_t paid = 0;
         for (const pray_data_info& each : message.data())
             paid += Prayers().Next(static_cast<PrayType>(each.type())).Answered(true);
         Read(message.data());
         if (paid > 0) Raise(ReportEventEnum::GoldPurchurse, "招财福猫", 1, paid);
     }},
};
}  // namespace

void UIPrayDataMgr::Request() { MapServer::instance().Send(c2gs_pray_data()); }
bool UIPrayDataMgr::Pray(PrayType type) {
    // When Pay refuses, no request goes out, and the false keeps PrayItem::PrayOnClick from
    // playing its effect.
    if (!Next(type).Pay(m_data[type].cost)) return SayTooFast(), false;
    c2gs_pray_rewards request;
    request.set_type(static_cast<int32_t>(type));
    MapServer::instance().Send(request);
    return true;
}
