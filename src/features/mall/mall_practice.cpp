#include "features/guild/guild_practice.h"
#include "features/mall/mall_data.h"
#include "items/items_practice.h"
#include "proto/bag.pb.h"
#include "proto/shop.pb.h"
#include "support/practice_server.h"

using namespace ProtoNetWorkMessage;

// The shop of the role's guild.
namespace {
struct Offer {
    int32_t id, itemId, price, limit;
};
constexpr Offer kOffers[] = {
    {601, 70000021, 60, 5}, {602, 40000001, 8, 0},   {603, 40000005, 20, 0},  {604, 50000001, 3, 0},
    {605, 50010001, 3, 0},  {606, 47100007, 120, 3}, {607, 10042430, 800, 1}, {608, 10082450, 1500, 1},
};
struct PracticePurchases {
    std::map<int32_t, int32_t> bought;
};

void List(PracticeLink& link, const c2gs_get_shop_items& request) {
    if (!link.role || static_cast<MallType>(request.shop_type()) != MallType::Guild) return;
    gs2c_get_shop_items reply;
    reply.set_shop_type(request.shop_type());
    for (const Offer& offer : kOffers) {
        shop_item& item = *reply.add_shop_items();
        item.set_shop_id(offer.id);
        item.set_item_data_id(offer.itemId);
        item.set_item_type(request.shop_type());
        item.set_price_type(static_cast<int32_t>(PriceType::Guild));
        item.set_price(offer.price);
        item.set_sell_price(offer.price);
        item.set_limit(offer.limit);
        item.set_career(4);
        item.set_sex(2);
        item.set_buy_times(link.role->Of<PracticePurchases>().bought[offer.id]);
    }
    link.Send(reply);
}

void Buy(PracticeLink& link, const c2gs_shop_buy& request) {
    const auto offer = std::ranges::find(kOffers, request.shop_id(), &Offer::id);
    if (!link.role || offer == std::end(kOffers) || request.num() < 1) return;
    PracticeGuild& guild = GuildOf(*link.role);
    int32_t& bought = link.role->Of<PracticePurchases>().bought[offer->id];
    const int64_t price = int64_t{offer->price} * request.num();
    if (guild.devote < price || (offer->limit > 0 && bought + request.num() > offer->limit)) return;
    guild.devote -= static_cast<int32_t>(price);
    bought += request.num();
    gs2c_money_changed message;
    message.set_money_type(static_cast<int32_t>(Currency_Type::League_Devote));
    message.set_money_value(guild.devote);
    link.Send(message);
    GiveItem(link, offer->itemId, request.num(), 1);
}

const PracticeAnswers kGuildShop{{GameCode::cmd_c2gs_get_shop_items, List}, {GameCode::cmd_c2gs_shop_buy, Buy}};
}  // namespace
