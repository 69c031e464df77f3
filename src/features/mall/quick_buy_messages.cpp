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
    UIQuickBuy::data = std::make_shared<MallData>();
    UIQuickBuy::data->Init(message.single_item());
    UIManager::instance().OpenUI<UIQuickBuy>();
    Raise(UIEventEnum::Mall_ItemSelete, UIQuickBuy::data);
}

const Processers kShops{{GameCode::cmd_gs2c_get_single_shop_item, OnOffer}};
}  // namespace
