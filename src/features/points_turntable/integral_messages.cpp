/*
 * Carries the wheels' traffic between the server and IntegralDataMgr: handlers unpack messages
 * into its setters, and its Send methods are defined here. A turn and a purchase each have two
 * halves. The request is first noted in NextTurn or s_purchases, which may refuse it, and the
 * answer settles that note before the manager takes over the result.
 */
#include "config/item_tables.h"
#include "features/points_turntable/integral_data_mgr.h"
#include "framework/core/report_events.h"
#include "net/pending_requests.h"
#include "net/processers.h"
#include "net/servers.h"
#include "proto/score_turntable.pb.h"

using namespace ProtoNetWorkMessage;

namespace {
PendingRequests<int32_t> s_purchases;  // slots of the shop

IntegralDataMgr& Manager() { return IntegralDataMgr::instance(); }

void OnWheels(const gs2c_score_open& message) {
    std::vector<IntegralData> wheels;
    for (const score_info& info : message.info()) {
        IntegralData wheel;
        wheel.Type = static_cast<IntegralType>(info.type());
        wheel.Data = info.value();
        wheel.use_num = info.use_time();
        wheel.get_score = info.score();
        // Adds the id, the values and the cost from the row; the message itself carries only the
        // id of these.
        wheel.Bind(info.id());
        wheels.push_back(std::move(wheel));
    }
    Manager().SetWheels(std::move(wheels), message.yesterday_score());
}

void OnTurned(const gs2c_score_rotate& message) {
    // Settled before HasTurned raises its event, so that a listener doesn't find this turn still
    // on its way. A free turn has a price of 0 and isn't reported as spending.
    const int32_t paid = Manager().NextTurn().Answered(true);
    if (paid > 0) Raise(ReportEventEnum::GoldPurchurse, "积分转盘", 1, paid);
    Manager().HasTurned(static_cast<IntegralType>(message.type()), message.value(), message.use_time(), message.cost());
}

void OnGoods(const gs2c_score_shop_open& message) {
    std::vector<ShopingData> goods;
    // The named fields must stand in the order in which ShopingData declares them, or this doesn't
    // compile.
    for (const score_shop_item_info& info : message.infos())
        goods.push_back({.Index = info.index(),
                         .ItemID = info.item_data_id(),
                         .Num = info.num(),
                         .buy_Item = info.buy_times(),
                         .limit_buy_Item = info.limit_buy_times(),
                         .Score = info.score()});
    Manager().SetGoods(message.total_score(), std::move(goods));
}

void OnBought(const gs2c_score_shop_buy& message) {
    s_purchases.Answered();
    const auto slot = std::ranges::find(Manager().Goods(), message.index(), &ShopingData::Index);
    // Either lookup may fail. Without a slot nothing is reported; a slot whose item has no row is
    // reported with an empty name.
    const ItemDef* item =
        slot == Manager().Goods().end() ? nullptr : ItemDefManager::instance().GetDataByID(slot->ItemID);
    if (slot != Manager().Goods().end())
        Raise(ReportEventEnum::SpecialPurchurse, item ? item->m_name : "", "积分转盘商城", 1, slot->Score);
    Manager().HasBought(message.index(), message.buy_times(), message.score());
}

const Processers kScore{
    {GameCode::cmd_gs2c_score_open, OnWheels},
    {GameCode::cmd_gs2c_score_rotate, OnTurned},
    {GameCode::cmd_gs2c_score_update,
     [](const gs2c_score_update& message) {
         Manager().Change(static_cast<IntegralType>(message.type()), message.id(), message.value());
     }},
    {GameCode::cmd_gs2c_score_shop_open, OnGoods},
    {GameCode::cmd_gs2c_score_shop_buy, OnBought},
};
}  // namespace

void IntegralDataMgr::SendScoreOpen() { MapServer::instance().Send(c2gs_score_open()); }
void IntegralDataMgr::SendScoreShopOpen() { MapServer::instance().Send(c2gs_score_shop_open()); }
bool IntegralDataMgr::SendScoreRotate(IntegralType type, int32_t paid) {
    // A refused payment sends nothing. Otherwise the price is remembered until OnTurned, because
    // the answer names the sum of all spending and not the price of this turn.
    if (!m_next.Pay(paid)) return false;
    c2gs_score_rotate request;
    request.set_type(static_cast<int32_t>(type));
    MapServer::instance().Send(request);
    return true;
}
void IntegralDataMgr::SendScoreShopBuy(int32_t index, int32_t number) {
    // A slot that AskOnce refuses sends no second request, so a double press can't buy twice.
    if (!s_purchases.AskOnce(index)) return;
    c2gs_score_shop_buy request;
    request.set_index(index);
    request.set_times(number);
    MapServer::instance().Send(request);
}
