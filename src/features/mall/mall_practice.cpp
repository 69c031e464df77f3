/*
 * Plays the server's side of the mall for practice: it lists the table's offers, sells them and
 * counts what was bought. Lists and purchases share the counts from BoughtBy, so a new list shows
 * earlier purchases. Buy and BuyGift go through the same steps: is it on offer, is any left, is
 * there room, can it be paid, and after that they count the purchase and hand over the item.
 * BuyGift then answers with a code and the count, while Buy builds no reply.
 */
#include "config/shop_tables.h"
#include "features/activities/activities_practice.h"
#include "features/guild/guild_practice.h"
#include "features/mall/mall_data.h"
#include "features/recharge/recharge_practice.h"
#include "framework/helpers/table_helper.h"
#include "items/items_practice.h"
#include "proto/bag.pb.h"
#include "proto/character.pb.h"
#include "proto/shop.pb.h"
#include "support/practice_server.h"

using namespace ProtoNetWorkMessage;

// The mall with all its pages: the rows of its table, for whom they are. The rich role has bought some already.
namespace {
constexpr int32_t kDay = 86400;

struct PracticePurchases {
    static constexpr Lasts kLasts = Lasts::ForTheDay;
    std::map<int32_t, int32_t> bought;  // by offer
};
std::map<int32_t, int32_t>& BoughtBy(PracticeRole& role) {
    // insert leaves existing entries alone, so running this at each call doesn't undo later
    // purchases: 205 starts at 1 and stays at 2 once another is bought.
    if (role.isRich && DaysSince(role) == 0) role.Of<PracticePurchases>().bought.insert({{111, 2}, {205, 1}, {102, 1}});
    return role.Of<PracticePurchases>().bought;
}

bool IsFor(PracticeRole& role, const ShopDef& def) { return def.m_vip <= VipLevelOf(role); }
bool IsOn(const ShopDef& def, MallType page) { return def.m_item_type == static_cast<int32_t>(page); }

template <class Record>
void Write(Record& item, const ShopDef& def, PracticeRole& role) {
    item.set_shop_id(def.m_id);
    item.set_item_data_id(def.m_itemId);
    item.set_item_type(def.m_item_type);
    item.set_price_type(def.m_price_type);
    item.set_price(def.m_price);
    item.set_limit(def.m_limit);
    item.set_order(def.m_order);
    item.set_career(def.m_career);
    item.set_sex(def.m_sex);
    item.set_buy_times(BoughtBy(role)[def.m_id]);
}
// A sell price that can't be read as one number falls back to the full price.
int32_t PriceOf(const ShopDef& def) { return ReadInt(def.m_sellprice).value_or(def.m_price); }
void WriteOffer(shop_item& item, const ShopDef& def, PracticeRole& role) {
    Write(item, def, role);
    item.set_sell_price(PriceOf(def));
}

void List(PracticeLink& link, const c2gs_get_shop_items& request) {
    if (!link.role) return;
    const auto page = static_cast<MallType>(request.shop_type());
    gs2c_get_shop_items reply;
    reply.set_shop_type(request.shop_type());
    for (const ShopDef& def : ShopDefManager::instance().data()) {
        // A request for None gets everything but the guild's page; gifts drop out in the next
        // line, as they have their own kind of record.
        const bool isAsked = page == MallType::None ? !IsOn(def, MallType::Guild) : IsOn(def, page);
        if (isAsked && !IsOn(def, MallType::Gift) && IsFor(*link.role, def))
            WriteOffer(*reply.add_shop_items(), def, *link.role);
    }
    link.Send(reply);
}

void ListGifts(PracticeLink& link, const c2gs_get_gift_shop_items&) {
    if (!link.role) return;
    gs2c_get_gift_shop_items reply;
    for (const ShopDef& def : ShopDefManager::instance().data()) {
        if (!IsOn(def, MallType::Gift) || !IsFor(*link.role, def)) continue;
        gift_shop_item& item = *reply.add_shop_items();
        Write(item, def, *link.role);
        item.set_sell_price(def.m_sellprice);
    }
    link.Send(reply);
}

// The first page that sells the thing to everybody.
void FindOne(PracticeLink& link, const c2gs_get_single_shop_item& request) {
    if (!link.role) return;
    for (const ShopDef& def : ShopDefManager::instance().data()) {
        // Skips limited offers and pages above 4, which is Drinks. If nothing fits, no reply is
        // sent.
        if (def.m_itemId != request.item_id() || def.m_limit > 0 || def.m_item_type > 4) continue;
        gs2c_get_single_shop_item reply;
        WriteOffer(*reply.mutable_single_item(), def, *link.role);
        return link.Send(reply);
    }
}

void Buy(PracticeLink& link, const c2gs_shop_buy& request) {
    const ShopDef* def = ShopDefManager::instance().GetDataByID(request.shop_id());
    if (!link.role || !def || request.num() < 1 || !IsFor(*link.role, *def) || IsOn(*def, MallType::Gift)) return;
    int32_t& bought = BoughtBy(*link.role)[def->m_id];
    // With a limit of 5 and 2 bought, up to 3 pass. A limit of 0 means any number.
    if (def->m_limit > 0 && request.num() > def->m_limit - bought) return;
    // Room is checked before payment, so a full bag costs nothing.
    if (!HasRoom(link, def->m_itemId, request.num(), 1)) return;
    if (!Pay(link, def->m_price_type, int64_t{PriceOf(*def)} * request.num())) return;
    bought += request.num();
    GiveItem(link, def->m_itemId, request.num(), 1);
}

void BuyGift(PracticeLink& link, const c2gs_gift_shop_buy& request) {
    // The codes 0 to 3 match those in OnGiftBought; kNoRoom falls to its default, which leaves the
    // list as it is.
    enum : int32_t { kBought, kNoGold, kNoneLeft, kUnknown, kNoRoom };
    if (!link.role) return;
    const ShopDef* def = ShopDefManager::instance().GetDataByID(request.shop_id());
    const auto buy = [&] {
        if (!def || !IsOn(*def, MallType::Gift) || !IsFor(*link.role, *def)) return kUnknown;
        int32_t& bought = BoughtBy(*link.role)[def->m_id];
        if (bought >= def->m_limit) return kNoneLeft;
        if (!HasRoom(link, def->m_itemId, 1, 1)) return kNoRoom;
        const auto prices = TableHelper::GetListIntArray(def->m_sellprice);
        // The step is the number bought so far, held at the last one: with three steps, 0 bought
        // takes the first price, 2 or more the third. The price is the second number of its group.
        const int32_t price = prices[std::min(static_cast<std::size_t>(bought), prices.size() - 1)][1];
        if (!Pay(link, def->m_price_type, price)) return kNoGold;
        ++bought;
        GiveItem(link, def->m_itemId, 1, 1);
        return kBought;
    };
    gs2c_gift_shop_buy reply;
    reply.set_ret_code(buy());
    reply.set_shop_id(request.shop_id());
    // Read after buy has run, so the count includes this purchase; refusals carry it too.
    reply.set_buy_times(BoughtBy(*link.role)[request.shop_id()]);
    link.Send(reply);
}

const PracticeNewDay kOffers{[](PracticeLink& link, bool hasPassed) {
    constexpr int32_t kOfServer = 2, kEndOfDiscounts = 9, kBought = 31;
    const int64_t now = PracticeServer::Now() / 1000;
    gs2c_variant_data_set end;
    end.set_variant_type(kOfServer);
    variant_data& each = *end.add_variant_list();
    each.set_index(kEndOfDiscounts);
    // The next midnight in UTC: at 90000 the remainder is 3600, so it gives 86400 + 86400 =
    // 172800.
    each.set_value(static_cast<int32_t>(now - now % kDay + kDay));
    link.Send(end);
    // The client watches role variants 31 to 39 and marks its pages as changed, so a page in view
    // is asked for again and shows the new day's counts.
    if (hasPassed) TellOfRole(link, {{kBought, 0}});
}};
const PracticeAnswers kMall{
    {GameCode::cmd_c2gs_get_shop_items, List},          {GameCode::cmd_c2gs_get_gift_shop_items, ListGifts},
    {GameCode::cmd_c2gs_get_single_shop_item, FindOne}, {GameCode::cmd_c2gs_shop_buy, Buy},
    {GameCode::cmd_c2gs_gift_shop_buy, BuyGift},
};
}  // namespace
