#include "features/shop/shop_requests.h"

#include "net/pending_requests.h"
#include "net/servers.h"
#include "player/money.h"
#include "proto/shop.pb.h"

using namespace ProtoNetWorkMessage;

// A shop answers by taking its price, and what it refuses not at all. Meanwhile a fight brings coins.
static auto HasPaid() {
    return [purse = Money::Purse()]() mutable {
        const std::vector<int64_t> before = std::exchange(purse, Money::Purse());
        return !std::ranges::equal(purse, before, std::greater_equal<>());
    };
}

bool ShopRequests::Buy(int32_t shopId, int32_t number) {
    c2gs_shop_buy request;
    request.set_shop_id(shopId);
    request.set_num(number);
    return SendOnceUntil(HasPaid(), request);
}

bool ShopRequests::NpcBuy(int32_t npcId, int32_t itemId, int32_t number) {
    c2gs_npc_buy request;
    request.set_npc_data_id(npcId);
    request.set_item_data_id(itemId);
    request.set_num(number);
    return SendOnceUntil(HasPaid(), request);
}
