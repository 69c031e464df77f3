/*
 * Plays the server's side of the auction house. The goods of others and the role's own listings
 * are kept with the role, and the handlers reach them through ListsOf, which makes the goods on
 * first use. Putting something up checks it, takes the fees, moves the piece from the bag into a
 * listing and starts a timer. When that runs out, Sell mails the money, tells the client and
 * removes the listing. Buying moves pieces the other way, from the goods of others into the bag.
 */
#include "config/settings.h"
#include "config/shop_tables.h"
#include "features/auction/consign_page.h"
#include "features/mail/mail_practice.h"
#include "items/bag_practice.h"
#include "items/item.h"
#include "items/items_practice.h"
#include "items/values_practice.h"
#include "proto/auction.pb.h"
#include "support/practice_server.h"
#include "units/players_practice.h"

using namespace ProtoNetWorkMessage;

// The ten others sell, and a minute after the role has put something up, one of them buys it.
namespace {
constexpr int32_t kHour = 3600;

struct PracticeHouse {
    gs2c_auction_open lists;
    // A mark of its own, because an empty list may also mean that everything was bought, and then
    // it must not fill up again.
    bool isNew = true;
};

void FillHouse(PracticeLink& link, gs2c_auction_open& lists) {
    constexpr int32_t kListings = 23, kStack = 20;
    const auto players = PracticePlayers();
    const auto& rules = AuctionDefManager::instance().data();
    // With no rules the loop doesn't run, so the remainder below is never taken by zero.
    for (int32_t i = 0; i < kListings && i < static_cast<int32_t>(rules.size()); ++i) {
        // Steps of 7 mix the kinds: with 30 rules the picks are 0, 7, 14, 21, 28, 5 and so on. No
        // rule comes twice unless their number is a multiple of 7.
        const AuctionDef& def = *std::next(rules.begin(), i * 7 % static_cast<int32_t>(rules.size()));
        // Every third listing is for coins. Items that stack come in lots of 1 to 20: the one with
        // i = 7 has 1 + 21 % 20 = 2 pieces.
        const bool isForCoins = i % 3 == 0, isStack = Item(def.m_id).Overlaycnt() > 1;
        auction_info& listing = *lists.add_auctions();
        listing.set_id(link.server.NewId());
        listing.set_owner_name(players[static_cast<std::size_t>(i) % players.size()].name);
        listing.set_cost_type(static_cast<int32_t>(isForCoins ? PriceType::BindCoin : PriceType::Gold));
        // From 90 to 112 percent of the advised price. For 100 and i = 5 that is 95 + 1 = 96, and
        // the 1 keeps a very small price from being rounded down to nothing.
        listing.set_price((isForCoins ? def.m_advice_coin_price : def.m_advice_price) * (90 + i) / 100 + 1);
        *listing.mutable_item() = NewPracticeItem(link, def.m_id, isStack ? 1 + i * 3 % kStack : 1);
        if (!isStack) Strengthen(*listing.mutable_item(), i % 4);
        // Needs the item to be in place, since the number of pieces is read from it.
        listing.set_total_price(listing.price() * listing.item().count());
        // Whole hours from 1 up: for i = 10 it is 1 + 50 % 47 = 4.
        listing.set_expire(kHour * (1 + i * 5 % 47));
    }
}

gs2c_auction_open& ListsOf(PracticeLink& link) {
    auto& house = link.role->Of<PracticeHouse>();
    // The exchange reads the mark and clears it in one step, so the house is filled once for a
    // role.
    if (std::exchange(house.isNew, false)) FillHouse(link, house.lists);
    // Counted anew on each call, since purchases shorten the list in between.
    house.lists.set_num(house.lists.auctions_size());
    return house.lists;
}

template <class Listings>
auto Find(Listings& listings, int64_t id) {
    return std::ranges::find(listings, id, &auction_info::id);
}

void Sell(PracticeLink& link, int64_t id) {
    auto& own = *ListsOf(link).mutable_role_auctions();
    const auto sold = Find(own, id);
    // The listing may have been taken down, or sold by an earlier timer. Then there is nothing to
    // pay for.
    if (sold == own.end()) return;
    constexpr int32_t kGold = 80000010, kCoins = 80000004;
    const bool isForGold = sold->cost_type() == static_cast<int32_t>(PriceType::Gold);
    SendPracticeMail(link, {.title = Format("拍卖行：您的{0}已售出", Item(sold->item().item_id()).Name()),
                            .content = "货款随信附上，欢迎再来。",
                            .from = "拍卖行",
                            .items = {{isForGold ? kGold : kCoins, sold->total_price()}}});
    gs2c_auction_buy notice;
    // The client takes type 1 for the answer to its own purchase, so a sale needs another number.
    notice.set_type(2);
    notice.set_id(id);
    notice.set_num(sold->item().count());
    // Erased after the mail and the notice have read what they need, because the iterator is
    // invalid from here on.
    own.erase(sold);
    link.Send(notice);
    link.server.Save();
}
void SellLater(PracticeLink& link, int64_t id) {
    constexpr float kBuyerComes = 60;
    // The timer keeps the id and looks the listing up again, since an iterator or a reference
    // might not outlast a minute of changes to the list.
    Later(link, kBuyerComes, [id](PracticeLink& later) { Sell(later, id); });
}
const PracticeWelcome kWelcome{40, [](PracticeLink& link) {
                                   // Listings that are still there when the role comes in get a
                                   // new minute. Should an older timer also run, the second one
                                   // finds nothing.
                                   for (const auction_info& each : ListsOf(link).role_auctions())
                                       SellLater(link, each.id());
                               }};

void Search(PracticeLink& link, const c2gs_auction_search& request) {
    if (!link.role) return;
    gs2c_auction_search reply;
    for (const auction_info& each : ListsOf(link).auctions()) {
        const AuctionDef* def = AuctionDefManager::instance().GetDataByID(each.item().item_id());
        // A 0 in the type, the kind or the quality lets everything pass. An item without a rule of
        // its own is left out, and def is tested first because the rest reads from it.
        const bool fits = def && (request.type() == 0 || request.type() == def->m_type) &&
                          (request.detail_type() == 0 || request.detail_type() == def->m_detail_type) &&
                          (request.quality() == 0 || request.quality() == Item(each.item()).Quality());
        if (fits) *reply.add_auctions() = each;
    }
    reply.set_num(reply.auctions_size());
    link.Send(reply);
}

// What it costs is taken first; a refusal changes nothing.
bool IsPaid(PracticeLink& link, const c2gs_auction_up& request, const AuctionDef& def) {
    constexpr int32_t kHalves[] = {2, 3, 4};
    const int64_t total = int64_t{request.num()} * request.price();
    // The factors are halves, so the three times cost 1, 1.5 and 2 times the storage fee. Three
    // pieces at 5 coins for the second time make 3 * 5 * 3 / 2 = 22, rounded down. Other time
    // types are moved to the nearest of the three, which keeps the index within the array.
    const int64_t storage =
        int64_t{request.num()} * def.m_keep_coin * kHalves[std::clamp(request.time_type(), 1, 3) - 1] / 2;
    const int32_t announcement =
        request.broadcast() == 1 ? GlobalVariableDefManager::instance().GetDataByID(1)->m_auctionPutawayHorn : 0;
    // The operators stop at the first payment that fails, so the later ones aren't tried.
    return Pay(link, request.cost_type(), ConsignmentPanel::ServiceFee(total)) &&
           Pay(link, PriceType::BindCoin, storage) && Pay(link, PriceType::Gold, announcement);
}

void PutUp(PracticeLink& link, const c2gs_auction_up& request) {
    if (!link.role) return;
    gs2c_auction_up reply;
    // Stands for a refusal until everything below has succeeded. The reply goes out either way and
    // ends the client's wait.
    reply.set_ret(1);
    const item_info* piece = FindPiece(*link.role, request.item_id());
    const AuctionDef* def = piece ? AuctionDefManager::instance().GetDataByID(piece->item_id()) : nullptr;
    // Testing def first also covers a missing piece, because def is null then. Bound pieces can't
    // be sold, and both price limits are themselves allowed.
    const bool isAllowed = def && piece->bind() == 0 && request.num() >= 1 && request.num() <= piece->count() &&
                           request.price() >= def->m_price_bottom && request.price() <= def->m_price_top;
    // Paying comes second, so an offer that isn't allowed costs nothing.
    if (isAllowed && IsPaid(link, request, *def)) {
        auction_info& listing = *ListsOf(link).add_role_auctions();
        listing.set_id(link.server.NewId());
        listing.set_owner_name(link.role->name);
        listing.set_price(request.price());
        listing.set_total_price(request.price() * request.num());
        listing.set_cost_type(request.cost_type());
        // Each step doubles the time: 12 hours shifted by 0, 1 or 2 make 12, 24 or 48.
        listing.set_expire(12 * kHour << (std::clamp(request.time_type(), 1, 3) - 1));
        *listing.mutable_item() = *piece;
        listing.mutable_item()->set_count(request.num());
        // When a part of a stack is sold, the rest in the bag keeps the old id, so the listed part
        // needs a new one. A whole stack takes its id along.
        if (request.num() < piece->count()) listing.mutable_item()->set_id(link.server.NewId());
        // Comes after the copy and the comparison above, since piece belongs to the bag that is
        // changed here.
        TakeFromSlot(link, piece->index(), request.num());
        SellLater(link, listing.id());
        reply.set_ret(0);
        link.server.Save();
    }
    link.Send(reply);
}

bool Fits(PracticeLink& link, const item_info& item, int32_t count) {
    return HasRoom(link, item.item_id(), count, item.bind());
}

void TakeDown(PracticeLink& link, const c2gs_auction_down& request) {
    if (!link.role) return;
    auto& own = *ListsOf(link).mutable_role_auctions();
    const auto listing = Find(own, request.id());
    if (listing == own.end() || !Fits(link, listing->item(), listing->item().count())) return;
    // The item goes into the bag before its listing is erased, because it is read from that
    // listing.
    PutIntoBag(link, listing->item());
    own.erase(listing);
    gs2c_auction_down reply;
    reply.set_id(request.id());
    link.Send(reply);
    link.server.Save();
}

void Buy(PracticeLink& link, const c2gs_auction_buy& request) {
    if (!link.role) return;
    auto& goods = *ListsOf(link).mutable_auctions();
    const auto listing = Find(goods, request.id());
    gs2c_auction_buy reply;
    reply.set_type(1);
    reply.set_id(request.id());
    const bool isThere = listing != goods.end() && request.num() >= 1 && request.num() <= listing->item().count();
    // Room is checked before payment, so that no money is taken for goods that don't fit.
    if (isThere && Fits(link, listing->item(), request.num()) &&
        Pay(link, listing->cost_type(), int64_t{request.num()} * listing->price())) {
        item_info bought = listing->item();
        // What was bought becomes a piece of its own, while the listing goes on under its old item
        // id.
        bought.set_id(link.server.NewId());
        bought.set_count(request.num());
        PutIntoBag(link, bought);
        // Of 5 pieces with 2 bought, 3 stay at the same price each, and the total follows the new
        // count. At 0 the listing is removed.
        listing->mutable_item()->set_count(listing->item().count() - request.num());
        listing->set_total_price(listing->price() * listing->item().count());
        if (listing->item().count() == 0) goods.erase(listing);
        // Set on success alone, so a refusal is answered without a number of pieces.
        reply.set_num(request.num());
    }
    link.Send(reply);
}

void TellLowest(PracticeLink& link, const c2gs_auction_low_price& request) {
    if (!link.role) return;
    gs2c_auction_low_price reply;
    // 0 means that nothing was found yet. Prices of 120, 95 and 110 give 120, 95 and 95, and it
    // stays 0 when nobody sells the item for that currency.
    reply.set_price(0);
    for (const auction_info& each : ListsOf(link).auctions()) {
        if (each.item().item_id() != request.item_data_id() || each.cost_type() != request.cost_type()) continue;
        reply.set_price(reply.price() == 0 ? each.price() : std::min(reply.price(), each.price()));
    }
    link.Send(reply);
}

const PracticeAnswers kAnswers{
    {GameCode::cmd_c2gs_auction_open,
     [](PracticeLink& link, const c2gs_auction_open&) {
         // Before a role is chosen there are no lists to send, so the request goes unanswered.
         if (link.role) link.Send(ListsOf(link));
     }},
    {GameCode::cmd_c2gs_auction_search, Search},
    {GameCode::cmd_c2gs_auction_up, PutUp},
    {GameCode::cmd_c2gs_auction_down, TakeDown},
    {GameCode::cmd_c2gs_auction_buy, Buy},
    {GameCode::cmd_c2gs_auction_low_price, TellLowest},
};
}  // namespace
