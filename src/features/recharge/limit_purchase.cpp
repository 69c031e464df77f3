/*
 * Keeps the limited bundles as the server lists them, tells which are on sale and sends purchases.
 * The offers are asked for when a role enters; OnOffers rebuilds the list and then asks how many
 * were bought, which OnBought turns into what is left. After a purchase OnAnswer asks for those
 * numbers again, so the count comes from the server and is never counted down here. Each change of
 * the list goes out through HasChanged to the page and the red dot.
 */
#include "features/recharge/limit_purchase.h"

#include "features/activities/activity_manager.h"
#include "features/open_server/open_server_page.h"
#include "framework/core/report_events.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "framework/helpers/table_helper.h"
#include "game/red_dots.h"
#include "game/session_order.h"
#include "net/pending_requests.h"
#include "net/processers.h"
#include "net/servers.h"
#include "proto/shop.pb.h"
#include "ui/ui_helper.h"
#include "units/unit_records.h"

using namespace ProtoNetWorkMessage;

namespace {
LimitPurchaseMgr& Offers() { return LimitPurchaseMgr::instance(); }

const Step kLeaveRole{LeaveRole::LimitPurchaseMgr, &LimitPurchaseMgr::Empty};
const Inquiry kEnterRole{EnterRole::LimitPurchaseMgr, [] { MapServer::instance().Send(c2gs_limit_purchase_cfg()); }};
const RedDotRule kReminder{XRedDotEnum::LimitPurchase, [] { return Offers().GetShowReminder(); }};
const OpenServerPage kPage{"LimitPurchasePage", OpenServerActivity_Type::Type_LimitPurchase, 306000011,
                           XRedDotEnum::LimitPurchase, [] { return Offers().GetShowOnTime(); }};

// What was asked for. The handler reads only an error code from the answer, so the id and price
// for the report must be remembered here.
struct Bought {
    int32_t id = 0, price = 0;
    bool operator==(const Bought&) const = default;
};
PendingRequests<Bought> s_bought;

// "2,300" becomes currency 2, amount 300. An empty cell, or one with a single number, gives a
// Price of zeros.
LimitPurchaseMgr::Price ReadPrice(const std::string& cell) {
    const auto groups = TableHelper::GetListIntArray(cell);
    return groups.empty() || groups[0].size() < 2 ? LimitPurchaseMgr::Price()
                                                  : LimitPurchaseMgr::Price{groups[0][0], groups[0][1]};
}

void HasChanged() {
    Raise(UIEventEnum::LimitPurchaseRefresh);
    XRedDotMgr::instance().UpdateRedDot(XRedDotEnum::LimitPurchase);
}

// Replaces the whole list, so pointers into the old one end here. Until OnBought runs, mLeftNum
// stands at the full limit.
void OnOffers(const gs2c_limit_purchase_cfg& message) {
    Offers().mLimitPurchaseList.clear();
    for (const limit_purchase_cfg& each : message.cfgs()) {
        LimitPurchaseMgr::LimitPurchaseInfo info{.mid = each.id(),
                                                 .openDay = each.open_day(),
                                                 .days = each.dur_day(),
                                                 .initial = ReadPrice(each.initial_price()),
                                                 .now = ReadPrice(each.cost()),
                                                 .mLimit = each.limit(),
                                                 .mLeftNum = each.limit(),
                                                 .mDes = each.des()};
        const std::string* const own[] = {&each.zsaward(), &each.fsaward(), &each.dsaward()};
        const int32_t career = Helpers::playerInfo().m_career;
        std::vector<const std::string*> cells{&each.award()};
        // Career 2 adds own[1], the fsaward cell, to the common rewards. A career outside 1 to 3
        // gets the common ones alone.
        if (career >= 1 && career <= 3) cells.push_back(own[career - 1]);
        for (const std::string* cell : cells) {
            for (const std::vector<int32_t>& pair : TableHelper::GetListIntArray(*cell)) {
                if (pair.size() > 1) info.mrewardList.push_back(std::make_shared<PropData>(pair[0], pair[1]));
            }
        }
        Offers().mLimitPurchaseList.push_back(std::move(info));
    }
    HasChanged();
    Raise(UIEventEnum::GetOpenServerData);
    // Sent only once the list stands: OnBought marks entries of that list and would find none
    // before.
    MapServer::instance().Send(c2gs_limit_purchase_info());
}

void OnBought(const gs2c_limit_purchase_info& message) {
    for (const limit_purchase_data& each : message.datas()) {
        const auto offer =
            std::ranges::find(Offers().mLimitPurchaseList, each.id(), &LimitPurchaseMgr::LimitPurchaseInfo::mid);
        // A limit of 3 with 1 bought leaves 2. Ids without an offer are passed over, and offers
        // the message doesn't name keep their number.
        if (offer != Offers().mLimitPurchaseList.end()) offer->mLeftNum = offer->mLimit - each.buy_num();
    }
    HasChanged();
}

void OnAnswer(const gs2c_limit_purchase_buy& reply) {
    enum : int32_t { kBought, kNotOpen, kNoGold, kNoneLeft };
    // Called whatever the error code says. It may give nothing, and then even a successful
    // purchase goes unreported.
    const std::optional<Bought> bought = s_bought.Answered();
    if (reply.errcode() == kBought && bought)
        Raise(ReportEventEnum::GoldPurchurse, Format("限购礼包:{0}", bought->id), 1, bought->price);
    if (reply.errcode() == kNotOpen) Helpers::Say(306000006);
    if (reply.errcode() == kNoGold) UIHelper::ShowNoGold();
    if (reply.errcode() == kNoneLeft) Helpers::Say(306000007);
    // Asked after a refusal too, so a bundle found sold out gets its true count on the page.
    MapServer::instance().Send(c2gs_limit_purchase_info());
}
const Processers kReplies{{GameCode::cmd_gs2c_limit_purchase_cfg, OnOffers},
                          {GameCode::cmd_gs2c_limit_purchase_info, OnBought},
                          {GameCode::cmd_gs2c_limit_purchase_buy, OnAnswer}};
}  // namespace

void LimitPurchaseMgr::RequestGetLimitPurchaseReward(const LimitPurchaseInfo& info) {
    if (!s_bought.AskOnce({info.mid, info.now.amount})) return;
    c2gs_limit_purchase_buy request;
    request.set_id(info.mid);
    MapServer::instance().Send(request);
}

// Reckoned when it is asked for: the server may tell when it opened after the offers.
int64_t LimitPurchaseMgr::LimitPurchaseInfo::Start() const {
    constexpr int64_t kDay = 86400;
    // Day 1 starts at the opening time itself; an openDay of 3 starts 2 * 86400 = 172800 seconds
    // after it.
    return ActivityManager::instance().openServerTime() + (openDay - 1) * kDay;
}
int64_t LimitPurchaseMgr::LimitPurchaseInfo::End() const {
    constexpr int64_t kDay = 86400;
    // With openDay 2 and 7 days, the offer starts one day after the opening and ends eight days
    // after it.
    return Start() + days * kDay;
}
bool LimitPurchaseMgr::LimitPurchaseInfo::IsOpen() const {
    const int64_t now = Helpers::serverTime();
    // Without an opening time no day can be reckoned, so nothing is open. Both ends are excluded,
    // so an offer of 0 days is never open.
    return ActivityManager::instance().openServerTime() != 0 && Start() < now && now < End();
}

// The pointers lead into mLimitPurchaseList and hold only until OnOffers rebuilds it. Keep the mid
// to remember an offer for longer.
std::vector<const LimitPurchaseMgr::LimitPurchaseInfo*> LimitPurchaseMgr::Open() const {
    std::vector<const LimitPurchaseInfo*> open;
    for (const LimitPurchaseInfo& each : mLimitPurchaseList) {
        if (each.IsOpen()) open.push_back(&each);
    }
    // False sorts before true, so what is left comes first, and then the lower mid. If 1 is sold
    // out and 2 and 4 are not, the order is 2, 4, 1.
    std::ranges::stable_sort(open, {}, [](const auto* each) { return std::pair(each->mLeftNum < 1, each->mid); });
    return open;
}
bool LimitPurchaseMgr::GetShowOnTime() const {
    // Sold-out bundles count as well, unlike in the reminder.
    return std::ranges::any_of(mLimitPurchaseList, &LimitPurchaseInfo::IsOpen);
}
bool LimitPurchaseMgr::GetShowReminder() const {
    return !m_hasLooked && std::ranges::any_of(mLimitPurchaseList, [](const LimitPurchaseInfo& each) {
        return each.IsOpen() && each.mLeftNum > 0;
    });
}
void LimitPurchaseMgr::HasLooked() {
    m_hasLooked = true;
    XRedDotMgr::instance().UpdateRedDot(XRedDotEnum::LimitPurchase);
}
