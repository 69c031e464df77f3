/*
 * Asks the map server for one item's offer; the wanted number stays here, as the request carries
 * only the item id.
 */
#include "features/shop/quick_buy.h"
#include "net/servers.h"
#include "proto/shop.pb.h"

using namespace ProtoNetWorkMessage;

void QuickBuyController::Request(int32_t itemId, int32_t number) {
    needNum = number;
    c2gs_get_single_shop_item request;
    request.set_item_id(itemId);
    MapServer::instance().Send(request, GameCode::cmd_c2gs_get_single_shop_item);
}
