#include "config/item_tables.h"
#include "features/mall/quick_buy.h"
#include "framework/core/ui_events.h"
#include "net/processers.h"
#include "net/servers.h"
#include "proto/shop.pb.h"
#include "ui/ui_manager.h"

using namespace ProtoNetWorkMessage;

void QuickBuyController::Request(int32_t itemId, int32_t number) {
    needNum = number;
    c2gs_get_single_shop_item request;
    request.set_item_id(itemId);
    MapServer::instance().Send(request);
}

namespace {
void OnOffer(const gs2c_get_single_shop_item& message) {
    const shop_item& item = message.single_item();
    UIQuickBuy::data = std::make_shared<MallData>(
        MallData{item.shop_id(), item.item_data_id(), ItemDefManager::instance().GetDataByID(item.item_data_id()),
                 static_cast<PriceType>(item.price_type()), item.sell_price()});
    UIManager::instance().OpenUI<UIQuickBuy>();
    Raise(UIEventEnum::Mall_ItemSelete, UIQuickBuy::data);
}

const Processers kShops{{GameCode::cmd_gs2c_get_single_shop_item, OnOffer}};
}  // namespace
