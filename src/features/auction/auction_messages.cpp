/*
 * Carries the talk between UAuctionData and the server. Requests are filled in by the static
 * methods at the end, and the answers arrive at the handlers in kAuction. A handler first changes
 * the lists and then raises an event, so that listeners read the new state. Requests that move
 * goods or money go through SendOnce together with the code of their answer, while mere questions
 * are simply sent.
 */
#include "features/auction/auction_data.h"
#include "framework/core/ui_events.h"
#include "net/network_helper.h"
#include "net/pending_requests.h"
#include "net/processers.h"
#include "net/servers.h"
#include "proto/auction.pb.h"
#include "ui/window_inquiry.h"

using namespace ProtoNetWorkMessage;

namespace {
UAuctionData& House() { return UAuctionData::instance(); }

// Listings without an item are dropped. TotalPrice and ChangeRoleAuctionInfo use AuctionItem
// without a check, so nothing may enter the lists without one.
template <class Listings>
AuctionList Read(const Listings& listings) {
    AuctionList list;
    for (const auction_info& each : listings) {
        if (!each.has_item()) continue;
        list.push_back({each.id(), each.owner_name(), each.price(), each.expire(), each.cost_type(),
                        std::make_shared<Item>(each.item())});
    }
    return list;
}

// A template because a search and a turn of the page are answered by different messages with the
// same auctions in them. The new page replaces the old list, it isn't added to it.
template <class Message>
void OnFound(const Message& message) {
    House().AuctionInfoList = Read(message.auctions());
    // Ends the waiting that Search began.
    NetworkHelper::CloseHoldOn();
    Raise(UIEventEnum::Auction_BrowseGoodShow);
}
void OnOpened(const gs2c_auction_open& message) {
    // Both lists are in place before the first event, so a listener to either of them sees no
    // mixture of old and new.
    House().RoleAuctionInfoList = Read(message.role_auctions());
    House().AuctionInfoList = Read(message.auctions());
    Raise(UIEventEnum::Auction_ShelfGoodShow);
    Raise(UIEventEnum::Auction_BrowseGoodShow);
}

void OnSold(const gs2c_auction_buy& message) {
    constexpr int32_t kByPlayer = 1;
    // Type 1 answers the player's own purchase, and the lists are left as they are here. With
    // another type somebody has bought from the player, and num says how many pieces go off his
    // listing.
    if (message.type() == kByPlayer) return Raise(UIEventEnum::Auction_Shousuo);
    House().ChangeRoleAuctionInfo(message.id(), message.num());
    Raise(UIEventEnum::Auction_ShelfGoodShow);
}

const Processers kAuction{
    {GameCode::cmd_gs2c_auction_open, OnOpened},
    {GameCode::cmd_gs2c_auction_search, [](const gs2c_auction_search& message) { OnFound(message); }},
    {GameCode::cmd_gs2c_auction_flip, [](const gs2c_auction_flip& message) { OnFound(message); }},
    {GameCode::cmd_gs2c_auction_up,
     [](const gs2c_auction_up&) {
         Raise(UIEventEnum::Auction_ConsignmentRecaver);
         UAuctionData::Open();  // the lists tell what became of it
     }},
    {GameCode::cmd_gs2c_auction_down,
     [](const gs2c_auction_down& message) {
         // Goes by the id in the answer, so the listing stays in view until the server has
         // confirmed it.
         House().RemoveRoleAuctionInfo(message.id());
         Raise(UIEventEnum::Auction_ShelfGoodShow);
     }},
    {GameCode::cmd_gs2c_auction_buy, OnSold},
    {GameCode::cmd_gs2c_auction_low_price,
     [](const gs2c_auction_low_price& message) { Raise(UIEventEnum::Auction_LowPrice, message.price()); }},
};
const WindowInquiry kWindow{"UIActionHouse", [] {
                                UAuctionData::Open();
                                Raise(UIEventEnum::Auction_Shousuo);
                            }};
}  // namespace

void UAuctionData::Open() { MapServer::instance().Send(c2gs_auction_open()); }

void UAuctionData::Search(New_Auction_Type type, New_Auction_Detail_Type detail, int32_t quality) {
    constexpr int32_t kHighest = 80;
    c2gs_auction_search request;
    request.set_min_lv(1);
    request.set_max_lv(kHighest);
    request.set_quality(quality);
    request.set_type(static_cast<int32_t>(type));
    request.set_detail_type(static_cast<int32_t>(detail));
    request.set_sort_type(1);
    // Opened before the request is sent, so that the answer, which closes it, can't come first.
    NetworkHelper::OpenHoldOn();
    MapServer::instance().Send(request);
}

void UAuctionData::PutUp(const Offer& offer) {
    c2gs_auction_up request;
    request.set_item_id(offer.itemId);
    request.set_num(offer.number);
    request.set_price(offer.price);
    request.set_broadcast(offer.isAnnounced ? 1 : 0);
    request.set_time_type(offer.time);
    request.set_cost_type(offer.costType);
    // The code names the answer that ends the wait. Until then a second click doesn't put the
    // piece up again.
    SendOnce(request, {GameCode::cmd_gs2c_auction_up});
}
void UAuctionData::TakeDown(const Auction_Info& listing) {
    c2gs_auction_down request;
    request.set_id(listing.ID);
    request.set_price(listing.Price);
    SendOnce(request, {GameCode::cmd_gs2c_auction_down});
}
bool UAuctionData::SendBuyMsg(int64_t id, int32_t price, int32_t num) {
    c2gs_auction_buy request;
    request.set_id(id);
    request.set_price(price);
    request.set_num(num);
    // False tells the caller that an earlier purchase is still unanswered and this one didn't go
    // out.
    return SendOnce(request, {GameCode::cmd_gs2c_auction_buy});
}
// The answer is passed on as a bare price, without the item or the currency, so whoever asks has
// to remember what he asked about.
void UAuctionData::AskLowestPrice(int32_t itemId, int32_t costType) {
    c2gs_auction_low_price request;
    request.set_item_data_id(itemId);
    request.set_cost_type(costType);
    MapServer::instance().Send(request);
}
