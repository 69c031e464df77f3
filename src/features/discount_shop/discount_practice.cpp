/*
 * Plays the merchant's side of the shop for the practice server. Each role has its own
 * PracticeMerchant, made of a position in the goods table, the time of the next change and the
 * places already bought. Show changes the goods when they are due or a refresh is paid, then
 * answers with the whole list; Buy works on the same position, so both see the same thing at a
 * place.
 */
#include "config/settings.h"
#include "config/shop_tables.h"
#include "framework/helpers/helpers.h"
#include "items/items_practice.h"
#include "proto/shop.pb.h"
#include "support/practice_server.h"

using namespace ProtoNetWorkMessage;

// The merchant has eight things at a time, and others every half hour.
namespace {
constexpr int32_t kShown = 8, kEvery = 1800, kScroll = 40000201;

struct PracticeMerchant {
    int32_t turn = 0;
    // At 0 it counts as overdue, so the first request for the list brings fresh goods.
    int64_t changes = 0;  // Unix seconds
    std::set<int32_t> bought;
};

void Change(PracticeMerchant& merchant) {
    // Five rows on while eight are shown: places 1 to 8 go from rows 6 to 13 to rows 11 to 18, so
    // place 1 gets another row and three rows stay in view.
    merchant.turn += 5;
    merchant.changes = PracticeServer::Now() / 1000 + kEvery;
    // These are places and not goods, so they mean nothing once the goods have moved.
    merchant.bought.clear();
}

const Discount_shopDef& GoodsAt(const PracticeMerchant& merchant, int32_t index) {
    const auto& rows = Discount_shopDefManager::instance().data();
    // The table wraps round: with 20 rows, turn 15 and index 8 give 23, which is row 3. It needs
    // at least one row.
    return rows[static_cast<std::size_t>(merchant.turn + index) % rows.size()];
}
// The discount counts in tenths and the result is rounded down: 55 at 7 costs 38. A discount that
// can't be read counts as 10, the full price.
int32_t PriceOf(const Discount_shopDef& def) { return def.m_price * ReadInt(def.m_discount).value_or(10) / 10; }

void Show(PracticeLink& link, const c2gs_discount_shop_op& request) {
    constexpr int32_t kRefresh = 2;
    if (!link.role) return;
    auto& merchant = link.role->Of<PracticeMerchant>();
    // The type is tested first, so a plain list costs nothing. A scroll is tried before gold, and
    // a refresh that can't be paid is still answered, with the goods as they are.
    const bool isPaid =
        request.type() == kRefresh &&
        (PayItems(link, kScroll, 1) || Pay(link, PriceType::Gold, Helpers::globalVariable()->m_refresh_shop));
    if (isPaid || merchant.changes <= PracticeServer::Now() / 1000) Change(merchant);
    gs2c_discount_shop_op reply;
    reply.set_type(request.type());
    reply.set_refresh_time(static_cast<int32_t>(merchant.changes));
    for (int32_t index = 1; index <= kShown; ++index) {
        const Discount_shopDef& def = GoodsAt(merchant, index);
        discount_item_info& item = *reply.add_items();
        item.set_index(index);
        item.set_item_data_id(def.m_id);
        item.set_num(def.m_num);
        item.set_binded(def.m_binded);
        item.set_price(def.m_price);
        item.set_new_price(PriceOf(def));
        item.set_discount(ReadInt(def.m_discount).value_or(10));
        // True arrives as 1, the state that the client takes for bought.
        item.set_state(merchant.bought.contains(index));
    }
    link.Send(reply);
}

void Buy(PracticeLink& link, const c2gs_discount_shop_buy& request) {
    if (!link.role || request.index() < 1 || request.index() > kShown) return;
    auto& merchant = link.role->Of<PracticeMerchant>();
    const Discount_shopDef& def = GoodsAt(merchant, request.index());
    // Everything that can refuse the purchase comes before the payment, so nobody pays for a thing
    // already sold or one without room.
    if (merchant.bought.contains(request.index()) || !HasRoom(link, def.m_id, def.m_num, def.m_binded)) return;
    if (!Pay(link, PriceType::Gold, PriceOf(def))) return;
    merchant.bought.insert(request.index());
    GiveItem(link, def.m_id, def.m_num, def.m_binded);
    gs2c_discount_shop_buy reply;
    reply.set_index(request.index());
    link.Send(reply);
}

const PracticeGoods kGoods{{kScroll, 99, true}};
const PracticeAnswers kMerchant{{GameCode::cmd_c2gs_discount_shop_op, Show},
                                {GameCode::cmd_c2gs_discount_shop_buy, Buy}};
}  // namespace
