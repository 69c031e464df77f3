/*
 * Exchanges the mall's messages with the server and turns the answers into offers. SendBuyGift
 * must first get leave from the gift's NextPrice; the other senders just send. A list replaces the
 * page it is for and raises its events last, so windows draw from complete data. The answer to a
 * gift purchase updates that one offer or, if it was refused as sold out or unknown, has the gift
 * shop sent again.
 */
#include "config/item_tables.h"
#include "features/mall/mall_manager.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "framework/helpers/table_helper.h"
#include "game/session_order.h"
#include "net/processers.h"
#include "net/servers.h"
#include "proto/shop.pb.h"
#include "ui/ui_helper.h"

using namespace ProtoNetWorkMessage;

void MallManager::SendGetShop(MallType type) {
    c2gs_get_shop_items request;
    request.set_shop_type(static_cast<int32_t>(type));
    MapServer::instance().Send(request);
}
bool MallManager::SendBuyGift(int32_t shopId) {
    // NextOf makes the entry for a gift when it is first needed; after a purchase, leave for the
    // next one comes with OnGiftBought or a new list.
    if (!NextOf(shopId).Pay(1)) return SayTooFast(), false;
    c2gs_gift_shop_buy request;
    request.set_shop_id(shopId);
    MapServer::instance().Send(request);
    return true;
}
void MallManager::SendGetGiftShop() { MapServer::instance().Send(c2gs_get_gift_shop_items()); }

namespace {
// What both kinds of records say.
template <class T>
void ReadOffer(MallData& data, const T& item) {
    data.m_id = item.shop_id();
    data.m_itemID = item.item_data_id();
    data.m_def = ItemDefManager::instance().GetDataByID(item.item_data_id());
    data.m_priceType = static_cast<PriceType>(item.price_type());
    data.m_price = item.price();
    data.m_career = item.career();
    data.m_sex = item.sex();
}

template <class Items, class Take>
void InOrder(const Items& items, const Take& take) {
    // Pointers are sorted, so the message stays as it is and no record is copied. Equal orders
    // keep the server's sequence: 5, 1, 5 become the second, the first and the third.
    std::vector<const typename Items::value_type*> sorted;
    for (const auto& item : items) sorted.push_back(&item);
    std::ranges::stable_sort(sorted, {}, [](const auto* item) { return item->order(); });
    for (const auto* item : sorted) take(*item);
}
}  // namespace

void MallData::Init(const shop_item& item) {
    ReadOffer(*this, item);
    m_mallType = static_cast<MallType>(item.item_type());
    m_sellPrice = item.sell_price();
    m_limit = item.limit();
    m_boughtNumber = item.buy_times();
    // Without a limit this is zero or less once something was bought, but IsSoldOut and
    // GetCanBuyCount disregard it when m_limit is 0.
    mLeftBuyTimes = item.limit() - item.buy_times();
}

// The prices stand second in their groups: "1,10;2,20".
void MallData::InitGift(const gift_shop_item& item) {
    ReadOffer(*this, item);
    m_mallType = MallType::Gift;
    // Remains the price if there are no steps, since SetLeftBuyTimes then leaves it alone.
    m_sellPrice = item.price();
    // One piece per purchase, even once the price no longer rises.
    m_InputRange = 1;
    mShopItemTotalLeftTimes = item.limit();
    // The steps are appended, so this needs a fresh record, as MallManager::InitGift gives it.
    for (const std::vector<int32_t>& step : TableHelper::GetListIntArray(item.sell_price())) {
        if (step.size() > 1) msellPriceList.push_back(step[1]);
    }
    // Must follow the loop and the total, as it works out price, limit and remainder from both.
    SetLeftBuyTimes(item.buy_times());
}

// Each offer names its own page.
void MallManager::Init(const gs2c_get_shop_items& message) {
    const auto type = static_cast<MallType>(message.shop_type());
    if (type == MallType::None)
        m_dic.clear();
    else if (m_dic.contains(type))
        m_dic[type].clear();  // one that never had anything stays unknown, and is asked for again
    InOrder(message.shop_items(), [this](const shop_item& item) {
        const auto data = std::make_shared<MallData>();
        data->Init(item);
        m_dic[data->m_mallType].push_back(data);
    });
    if (type == MallType::Guild)
        Raise(UIEventEnum::Guild_Mall, type);
    else
        Raise(UIEventEnum::Mall_Open);
}

void MallManager::InitGift(const gs2c_get_gift_shop_items& message) {
    MallList& gifts = m_dic[MallType::Gift];
    gifts.clear();
    // A fresh list tells the current prices, so gifts whose answer was lost can be bought again.
    for (auto& [gift, next] : m_next) next.WasTold();
    InOrder(message.shop_items(), [&](const gift_shop_item& item) {
        gifts.push_back(std::make_shared<MallData>());
        gifts.back()->InitGift(item);
    });
    Raise(UIEventEnum::Mall_Open);
    Raise(UIEventEnum::GiftShopItemRefresh, GiftShopItemType::None);
}

namespace {
void OnGiftBought(const gs2c_gift_shop_buy& message) {
    enum : int32_t { kBought, kNoGold, kNoneLeft, kUnknown };
    // Comes before the switch, so that a refusal ends the waiting too; otherwise the gift would
    // stay blocked until the next list.
    MallManager::instance().NextOf(message.shop_id()).Answered(true);
    switch (message.ret_code()) {
        case kBought: return MallManager::instance().HasBoughtGift(message.shop_id(), message.buy_times());
        case kNoGold: return UIHelper::ShowNoGold();
        case kNoneLeft: Helpers::Say("购买次数已经到达上限"); break;
        case kUnknown: Helpers::Say("不存在该商品"); break;
        default: return;
    }
    MallManager::SendGetGiftShop();  // it has other goods than the player sees
}

const Processers kMall{
    {GameCode::cmd_gs2c_get_shop_items,
     [](const gs2c_get_shop_items& message) { MallManager::instance().Init(message); }},
    {GameCode::cmd_gs2c_get_gift_shop_items,
     [](const gs2c_get_gift_shop_items& message) { MallManager::instance().InitGift(message); }},
    {GameCode::cmd_gs2c_gift_shop_buy, OnGiftBought},
};
// What was bought just before the link was lost may have another price by now.
const WhenLinkIsBack kBack{[] { MallManager::instance().HasChanged(); }};
}  // namespace
