/*
 * Joins the turntable to the network: handlers turn the server's messages into manager state,
 * activity totals and events, and the requests of the manager and the depot page are built here. A
 * turn runs from Start, which notes the tickets and opens it, through OnTurned with the result, to
 * the end request of TellEnd, whose answer marks it as paid and may bring new prizes. An activity
 * can be absent, so each one is looked up and skipped if it is not there.
 */
#include "features/activities/activity_manager.h"
#include "features/activities/prize_states.h"
#include "features/lucky_turntable/depot.h"
#include "features/lucky_turntable/lucky_turntable_manager.h"
#include "features/lucky_turntable/turntable_activities.h"
#include "framework/core/ui_events.h"
#include "game/red_dots.h"
#include "game/session_order.h"
#include "net/pending_requests.h"
#include "net/processers.h"
#include "net/servers.h"
#include "proto/turntable.pb.h"
#include "ui/window_inquiry.h"

using namespace ProtoNetWorkMessage;

namespace {
PendingRequests<int32_t> s_turns;  // how many tickets each takes

LuckyTurntableManager& Wheel() { return LuckyTurntableManager::instance(); }

template <class Data>
std::shared_ptr<Data> Activity(Activity_Type type) {
    return ActivityManager::instance().Get<Data>(type);
}

// Keeps the order of the message, because the window uses a prize's index in this list as its
// sector.
PropList ListOf(const google::protobuf::RepeatedPtrField<lucky_turntable_item>& items) {
    PropList list;
    for (const lucky_turntable_item& item : items)
        list.push_back(std::make_shared<PropData>(item.item_data_id(), item.cnt(), false));
    return list;
}

void OnWheel(const gs2c_lucky_turntable_init& message) {
    Wheel().SetWheel(ListOf(message.items()));
    Wheel().SetShop(message.shop_id(), message.sell_price());
    if (const auto wheel = Activity<LuckyTurntableActivityData>(Activity_Type::LuckyTurntable))
        wheel->SetTotal(message.use_reel_num());
    PrizeStates::SetOnlyClaimed(Activity_Type::LuckyTurntableCount, message.count_state());
    if (const auto turns = Activity<LuckyTurntableCountActivityData>(Activity_Type::LuckyTurntableCount))
        turns->SetExpend(message.count());
    PrizeStates::SetOnlyClaimed(Activity_Type::LuckyTurntableRanking, message.ranking_state());
    if (const auto places = Activity<LuckyTurntableRankingActivityData>(Activity_Type::LuckyTurntableRanking))
        places->SetRanking(message.ranking());
    // Records are only ever appended, so they start afresh with each init. The practice server
    // sends the lines again after its init reply, and without this they would be listed twice.
    Wheel().ForgetRecords();
}

void OnTurned(const gs2c_lucky_turntable_start& message) {
    // The ticket count is the one Start put on record; 1 is assumed if there is none. The request
    // is taken off for a failed turn too, since Start refuses while one is waiting.
    const int32_t tickets = s_turns.AnsweredAtLast().value_or(1);
    const bool isSuccess = message.ret() == 0;
    if (const auto wheel = Activity<LuckyTurntableActivityData>(Activity_Type::LuckyTurntable); isSuccess && wheel) {
        // The total is counted on locally: 86 turns and ten tickets give 96, and the count
        // activity gets the same figure. This is done before HasTurned, so listeners to the award
        // find the new totals.
        wheel->SetTotal(wheel->expend() + tickets);
        if (const auto turns = Activity<LuckyTurntableCountActivityData>(Activity_Type::LuckyTurntableCount))
            turns->SetExpend(wheel->expend());
    }
    Wheel().HasTurned(message.item_id(), message.item_num(), isSuccess);
}

void OnRecords(const gs2c_lucky_turntable_record& message) {
    enum : int32_t { kOwn = 1, kEverybodys };
    // Other kinds are dropped before the mapping below, which would otherwise take them for
    // everybody's.
    if (message.type() != kOwn && message.type() != kEverybodys) return;
    const auto type = message.type() == kOwn ? TurntableRecordType::Personal : TurntableRecordType::Anybody;
    for (const lucky_turntable_item& each : message.turntable_records()) {
        // AddRecord needs the definition for name and quality, so an unknown item leaves no line.
        // The event follows once, after the whole message.
        const ItemDef* item = ItemDefManager::instance().GetDataByID(each.item_data_id());
        if (item) Wheel().AddRecord(type, message.player_name(), *item, each.cnt());
    }
    Raise(UIEventEnum::LuckyTurntableRecordRefresh, type, Wheel().Records(type));
}

// What lay there before is no gain: nobody is told of it.
void OnDepot(const gs2c_lucky_turntable_depot_init& message) {
    ItemManager::Container depot;
    for (const depot_item& each : message.items()) {
        const auto item = std::make_shared<Item>(each.item_id(), each.item_num());
        item->SetBind(each.item_binding());
        item->SetPackagePos(each.item_index());
        depot[each.item_index()] = item;
    }
    Wheel().SetDepot(std::move(depot));
    Raise(UIEventEnum::LuckyTurntableDepotRefresh, -1);
    XRedDotMgr::instance().UpdateRedDot(XRedDotEnum::LuckyTurntableDepot);
}

const Processers kWheel{
    {GameCode::cmd_gs2c_lucky_turntable_init, OnWheel},
    {GameCode::cmd_gs2c_lucky_turntable_start, OnTurned},
    {GameCode::cmd_gs2c_lucky_turntable_end,
     [](const gs2c_lucky_turntable_end& message) {
         // The payment is noted whatever the result says. The prizes change only on success and
         // with a list that is not empty, so the present wheel stays otherwise.
         Wheel().Turn().WasPaid();
         if (message.ret() == 0 && message.items_size() > 0) Wheel().SetWheel(ListOf(message.items()));
     }},
    {GameCode::cmd_gs2c_lucky_turntable_record, OnRecords},
    {GameCode::cmd_gs2c_lucky_turntable_rank,
     [](const gs2c_lucky_turntable_rank& message) {
         if (const auto places = Activity<LuckyTurntableRankingActivityData>(Activity_Type::LuckyTurntableRanking))
             places->SetRanking(message.rank());
     }},
    {GameCode::cmd_gs2c_lucky_turntable_depot_init, OnDepot},
};
const WhenLinkIsBack kBack{[] { Wheel().Turn().LinkIsBack(); }};
const WindowInquiry kWindow{"UISuperLuckyBigTurntable", &LuckyTurntableManager::RequestWheel};
}  // namespace

void LuckyTurntableManager::RequestWheel() { MapServer::instance().Send(c2gs_lucky_turntable_init()); }

bool LuckyTurntableManager::Start(int32_t times) {
    // Two different waits: an open turn, which may still be showing, and a request that has no
    // answer yet. Both are set before the message is sent, so the answer finds them in place.
    if (m_turn.IsOpen() || s_turns.IsWaiting()) return false;
    s_turns.Ask(times);
    m_turn.Begin();
    c2gs_lucky_turntable_start request;
    request.set_type(times);
    MapServer::instance().Send(request);
    return true;
}
void LuckyTurntableManager::TellEnd() { MapServer::instance().Send(c2gs_lucky_turntable_end()); }

static auto HasGone() {
    // The size is caught when the request is made. With 12 items then, the condition holds from 11
    // on; a mere change in an item's number does not meet it.
    return [before = Wheel().depot().size()] { return Wheel().depot().size() < before; };
}
void DepotRequests::Take(int32_t slot) {
    c2gs_luturntablehouse_to_bag request;
    request.set_type(0);
    request.set_index(slot);
    SendOnceUntil(HasGone(), request);
}
void DepotRequests::TakeAll() {
    c2gs_luturntablehouse_to_bag request;
    request.set_type(1);
    request.set_index(0);
    SendOnceUntil(HasGone(), request);
}
