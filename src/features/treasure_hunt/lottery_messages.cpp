/*
 * Sends the hunt's requests to the map server and turns its answers into the state that
 * LotteryManager holds for the windows. A draw is recorded in s_draws before it is sent, because
 * the answer's handler needs the price and the type that were asked. After a successful draw the
 * award window opens, gets its prizes, and the count to the big award is asked for again. Sorting,
 * taking one item and taking all share one gate, s_stores, which the next store message answers.
 */
#include "features/treasure_hunt/lottery_manager.h"
#include "features/treasure_hunt/lottery_requests.h"
#include "features/treasure_hunt/lottery_window.h"
#include "framework/core/report_events.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "net/pending_requests.h"
#include "net/processers.h"
#include "net/servers.h"
#include "player/money.h"
#include "proto/common.pb.h"
#include "proto/lottery.pb.h"
#include "ui/ui_helper.h"
#include "ui/ui_manager.h"
#include "ui/window_inquiry.h"

using namespace ProtoNetWorkMessage;

namespace {
// A draw as it stood when it was sent. OnDrawn reads from here how many keys were missing and what
// they cost, as his keys may have changed by the time the answer comes.
struct Asked {
    LotteryManager::Draw draw;
    int32_t missing = 0;  // keys
    int64_t ingots = 0;   // for them
    std::string purchase;
    friend bool operator==(const Asked& a, const Asked& b) { return a.draw == b.draw; }
};
PendingRequests<Asked> s_draws;
PendingRequests<bool> s_stores;  // true: something moves in it, and its places hold only until it is told

LotteryManager& Manager() { return LotteryManager::instance(); }

void OnDrawn(const gs2c_lucky_lottery& message) {
    // An answer that matches no recorded request falls back to type None with no missing keys, so
    // no purchase is reported for it.
    const Asked asked = s_draws.AnsweredAtLast().value_or(Asked{});
    const int32_t result = message.ret_code();
    if (result == 6 || result == 8) return UIHelper::ShowNoGold();
    if (result == 7) return Helpers::Say("仓库空间不足");
    if (Helpers::IsRefused(result, {{1, 303101004}, {2, 303101005}, {3, 303101006}, {4, 303101007}, {5, 303101008}}))
        return;
    PropList prizes;
    for (const lucky_turntable_item& item : message.items())
        prizes.push_back(std::make_shared<PropData>(item.item_data_id(), item.cnt(), false));
    // Things without a definition in the item tables are dropped, as the window could not show
    // them.
    std::erase_if(prizes, [](const std::shared_ptr<PropData>& prize) { return !prize->def(); });
    // The report wants the price of one key: 6 ingots for 3 missing keys give 2. The test for
    // missing keys also keeps the division from zero.
    if (asked.missing > 0 && !asked.purchase.empty())
        Raise(ReportEventEnum::GoldPurchurse, asked.purchase, asked.missing,
              static_cast<int32_t>(asked.ingots / asked.missing));
    UIManager::instance().OpenUI<UILotteryAward>();
    Manager().SetPrizes(asked.draw, std::move(prizes));
    LotteryManager::RequestInfo();
}

const Processers kLottery{
    {GameCode::cmd_gs2c_get_lottery_info,
     [](const gs2c_get_lottery_info& message) { Manager().SetRestTimes(message.big_award_rest_times()); }},
    {GameCode::cmd_gs2c_lucky_lottery, OnDrawn},
    {GameCode::cmd_gs2c_get_lottery_bag,
     [](const gs2c_get_lottery_bag& message) {
         s_stores.Answered();
         std::vector<std::shared_ptr<Item>> items;
         for (const item_info& info : message.temp_items()) {
             // An id that comes twice keeps its first place but takes the later data: ids 7, 9, 7
             // leave two items, 7 before 9.
             const auto same = std::ranges::find(items, info.id(), &Item::ID);
             if (same == items.end())
                 items.push_back(std::make_shared<Item>(info));
             else
                 *same = std::make_shared<Item>(info);
         }
         ItemManager::Container store;
         for (const auto& item : items) store[static_cast<int32_t>(store.size())] = item;
         Manager().SetStore(std::move(store));
     }},
};
const WindowInquiry kWindow{"UINewLottery", [] {
                                LotteryManager::RequestInfo();
                                LotteryManager::RequestStore();
                            }};

// Sends nothing while AskOnce refuses. A move shifts the places in the store, and TakeOut names
// its item by place, so a second move sent too early could reach another item.
void Move(const google::protobuf::Message& request) {
    if (s_stores.AskOnce(true)) MapServer::instance().Send(request);
}
}  // namespace

bool LotteryManager::Request(const Draw& draw, bool paysMissing, const std::string& purchase) {
    const int32_t missing = std::max(draw.keys - Keys(), 0);
    const int64_t ingots = PriceOfMissing(draw);
    if (missing > 0 && !paysMissing) return false;
    if (!Money::CanPay(Currency_Type::Shoe_Type, ingots)) return false;
    if (s_draws.IsWaiting()) return SayTooFast(), false;
    // Recorded before sending, so that the answer finds it.
    s_draws.Ask({draw, missing, ingots, purchase});
    c2gs_lucky_lottery request;
    request.set_type(static_cast<int32_t>(draw.type));
    MapServer::instance().Send(request);
    return true;
}
void LotteryManager::RequestInfo() { MapServer::instance().Send(c2gs_get_lottery_info()); }
void LotteryManager::RequestStore() {
    s_stores.Ask(false);
    MapServer::instance().Send(c2gs_get_lottery_bag());
}
void LotteryManager::SortStore() { Move(c2gs_lottery_temp_bag_sort()); }
void LotteryManager::TakeAll() { Move(c2gs_get_lottery_items()); }

void LotteryRequests::TakeOut(const Item& item) {
    constexpr int32_t kGone = 303701003;
    if (Helpers::BagIsFull(1, true)) return;
    const ItemManager::Container& store = Manager().Store();
    // Looked up by ID, because the store may have been replaced since the item was shown. The
    // place sent is the item's own, not the map's key.
    const auto found = std::ranges::find_if(store, [&](const auto& each) { return each.second->ID() == item.ID(); });
    if (found == store.end()) return Helpers::Say(kGone);
    c2gs_get_lottery_item request;
    request.set_temp_index(found->second->PackagePos());
    Move(request);
}
