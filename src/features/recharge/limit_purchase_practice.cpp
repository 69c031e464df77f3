/*
 * Plays the server's side of the limited bundles for practice. The offers come from a fixed table,
 * and what a role has bought is counted by offer id. Buy checks, charges and counts; TellBought
 * reports the counts, which the client subtracts from the limits. Requests from a link without a
 * role get no answer.
 */
#include "features/activities/activities_practice.h"
#include "framework/helpers/table_helper.h"
#include "items/items_practice.h"
#include "proto/shop.pb.h"
#include "support/practice_server.h"

using namespace ProtoNetWorkMessage;

// Four bundles on sale on the server's fourth day, and one that comes later.
namespace {
// Prices are "currency,amount". Rewards are "item,count" pairs parted by semicolons:
// "40000001,30;45000001,10" gives 30 of the one and 10 of the other.
struct Offer {
    int32_t id, openDay, days;
    const char *before, *price, *rewards;
    int32_t limit;
    const char* text;
};
constexpr Offer kOffers[] = {
    {1, 1, 7, "2,300", "2,98", "40000001,30;45000001,10", 3, "开服头七天，掌柜亏本卖。卖完不补。"},
    {2, 2, 7, "2,500", "4,500", "30060002,1;50020001,20", 2, "绑元也收。"},
    {3, 3, 5, "2,880", "3,200000", "47100006,5;41000011,5", 5, "金币换书，只此几日。"},
    {4, 1, 10, "2,1980", "2,680", "30060003,2;47100008,3;40000001,99", 1, "压箱底的一份。"},
    {5, 9, 7, "2,300", "2,98", "50000001,99", 1, "还没到日子。"},
};

struct PracticeBundles {
    std::map<int32_t, int32_t> bought;
};

void List(PracticeLink& link, const c2gs_limit_purchase_cfg&) {
    if (!link.role) return;
    gs2c_limit_purchase_cfg reply;
    for (const Offer& each : kOffers) {
        limit_purchase_cfg& offer = *reply.add_cfgs();
        offer.set_id(each.id);
        offer.set_open_day(each.openDay);
        offer.set_dur_day(each.days);
        offer.set_initial_price(each.before);
        offer.set_cost(each.price);
        offer.set_award(each.rewards);
        // With the three career cells empty, each career sees the common rewards, which are also
        // what Buy gives.
        offer.set_zsaward("");
        offer.set_fsaward("");
        offer.set_dsaward("");
        offer.set_limit(each.limit);
        offer.set_des(each.text);
    }
    link.Send(reply);
}
void TellBought(PracticeLink& link, const c2gs_limit_purchase_info&) {
    if (!link.role) return;
    gs2c_limit_purchase_info reply;
    for (const auto& [id, number] : link.role->Of<PracticeBundles>().bought) {
        limit_purchase_data& each = *reply.add_datas();
        each.set_id(id);
        each.set_buy_num(number);
    }
    link.Send(reply);
}

bool IsOpen(PracticeRole& role, const Offer& offer) {
    constexpr int32_t kDay = 86400;
    // Now() counts milliseconds, hence the division by 1000. The opening day is 1, so three full
    // days after it the day is 4: offer 3, from day 3 for 5 days, is open until the end of day 7,
    // and offer 5 waits for day 9.
    const int64_t day = (PracticeServer::Now() / 1000 - OpenedAt(role)) / kDay + 1;
    return day >= offer.openDay && day < offer.openDay + offer.days;
}
void Buy(PracticeLink& link, const c2gs_limit_purchase_buy& request) {
    // The values must match those the client's OnAnswer compares with: 0, 1, 2 and 3 in this
    // order.
    enum : int32_t { kBought, kNotOpen, kNoMoney, kNoneLeft };
    if (!link.role) return;
    const auto* offer = std::ranges::find(kOffers, request.id(), &Offer::id);
    // The lookup makes an entry of 0 for an id that was never bought. TellBought will then list
    // it, which changes nothing for the client.
    int32_t& bought = link.role->Of<PracticeBundles>().bought[request.id()];
    gs2c_limit_purchase_buy reply;
    // The test for the end of the table must stand first, since IsOpen reads the offer.
    if (offer == std::end(kOffers) || !IsOpen(*link.role, *offer)) {
        reply.set_errcode(kNotOpen);
    } else if (bought >= offer->limit) {
        reply.set_errcode(kNoneLeft);
    } else {
        const std::vector<int32_t> price = TableHelper::GetListIntArray(offer->price)[0];
        // Pay is reached only by an offer that is open and not used up, so other refusals cost
        // nothing.
        reply.set_errcode(Pay(link, price[0], price[1]) ? kBought : kNoMoney);
    }
    if (reply.errcode() == kBought) {
        // Counts purchases, not items: the limit of 3 on offer 1 allows three times 30 of its
        // first reward.
        ++bought;
        for (const auto& reward : TableHelper::GetListIntArray(offer->rewards)) GiveItem(link, reward[0], reward[1], 1);
    }
    link.Send(reply);
}

const PracticeAnswers kAnswers{{GameCode::cmd_c2gs_limit_purchase_cfg, List},
                               {GameCode::cmd_c2gs_limit_purchase_info, TellBought},
                               {GameCode::cmd_c2gs_limit_purchase_buy, Buy}};
}  // namespace
