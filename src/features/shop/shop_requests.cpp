#include "features/shop/shop_requests.h"

#include "net/pending_requests.h"
#include "net/servers.h"
#include "proto/shop.pb.h"

using namespace ProtoNetWorkMessage;

// Treasure hunters' credit is told as a property.
bool ShopRequests::Buy(int32_t shopId, int32_t number) {
    c2gs_shop_buy request;
    request.set_shop_id(shopId);
    request.set_num(number);
    return SendOnce(request, {GameCode::cmd_gs2c_money_changed, GameCode::cmd_gs2c_player_single_property});
}

bool ShopRequests::NpcBuy(int32_t npcId, int32_t itemId, int32_t number) {
    c2gs_npc_buy request;
    request.set_npc_data_id(npcId);
    request.set_item_data_id(itemId);
    request.set_num(number);
    return SendOnce(request, {GameCode::cmd_gs2c_money_changed});
}
