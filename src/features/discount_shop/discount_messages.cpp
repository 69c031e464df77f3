/*
 * Carries the travelling merchant's goods between the server and DiscountManager. Ask sends both
 * the list and the refresh request and notes in s_lists whether the answer may open the window;
 * OnGoods takes the answer, replaces the whole list and raises DiscountOpen for a window already
 * there. Things are bought by their place in that list, so Buy holds back while a list is on its
 * way. The red dot depends on the activity's state and on isSeen, and is updated wherever one of
 * them changes here.
 */
#include "config/settings.h"
#include "features/activities/activity_manager.h"
#include "features/discount_shop/discount_manager.h"
#include "features/discount_shop/discount_window.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "game/session_order.h"
#include "net/pending_requests.h"
#include "net/processers.h"
#include "net/servers.h"
#include "proto/shop.pb.h"
#include "ui/ui_manager.h"
#include "ui/window_inquiry.h"

using namespace ProtoNetWorkMessage;

namespace {
enum : int32_t { kList = 1, kRefresh = 2, kBought = 1 };
PendingRequests<bool> s_lists;  // whether the player wants to see it

const RedDotRule s_unseen{XRedDotEnum::DiscountShop,
                          [] { return DiscountManager::IsOpen() && !DiscountManager::instance().isSeen; }};
const Step s_leaveRole{LeaveRole::DiscountManager, &DiscountManager::Empty};
// Things are bought by their place: after a lost answer others may lie there than are shown.
const WindowInquiry s_window{"UIDicsount", &DiscountRequests::ListAgain};

// The merchant's days. Each time he comes there is something to look at.
class DiscountMallActivityData : public RewardUsualActivityDataBase {
public:
    using RewardUsualActivityDataBase::RewardUsualActivityDataBase;
    void Open() override {
        RewardUsualActivityDataBase::Open();
        // Set before the update, because the dot's rule reads it.
        DiscountManager::instance().isSeen = false;
        XRedDotMgr::instance().UpdateRedDot(XRedDotEnum::DiscountShop);
    }
    void Close() override {
        RewardUsualActivityDataBase::Close();
        // Updated after the base class has closed, since the rule asks for the activity's state.
        XRedDotMgr::instance().UpdateRedDot(XRedDotEnum::DiscountShop);
    }
};
const ActivityRecord<DiscountMallActivityData> kActivity{Activity_Type::DiscountMall};

std::shared_ptr<RewardUsualActivityDataBase> Activity() {
    return ActivityManager::instance().Get<RewardUsualActivityDataBase>(Activity_Type::DiscountMall);
}

bool Ask(int32_t type, bool opens = false) {
    c2gs_discount_shop_op request;
    request.set_type(type);
    // Only a request that really went out is noted. A note without a request would wait for an
    // answer that never comes, and block buying meanwhile.
    if (!SendOnce(request, {GameCode::cmd_gs2c_discount_shop_op})) return false;
    s_lists.Ask(opens);
    return true;
}

void OnGoods(const gs2c_discount_shop_op& message) {
    DiscountManager& shop = DiscountManager::instance();
    // The answer is the full list, so nothing of the old one is kept, not even what was marked as
    // bought.
    shop.m_list.clear();
    for (const discount_item_info& info : message.items()) {
        const auto offer = std::make_shared<MallData>(info.item_data_id(), PriceType::Gold, info.price());
        offer->m_id = info.index();
        offer->m_sellPrice = info.new_price();
        offer->m_pieces = info.num();
        offer->m_limit = 1;
        // Each thing can be had once: state 1 leaves no purchase, and any other state leaves one.
        offer->mLeftBuyTimes = info.state() == kBought ? 0 : 1;
        shop.m_list.push_back(offer);
    }
    shop.time = message.refresh_time();
    shop.isSeen = true;
    XRedDotMgr::instance().UpdateRedDot(XRedDotEnum::DiscountShop);
    // The note made by Ask decides: false for ListAgain, although its type is that of a plain
    // list. With no note, the type decides, and everything but a refresh opens the window.
    const bool opens = s_lists.AnsweredAtLast().value_or(message.type() != kRefresh);
    if (opens && !UIManager::instance().IsShielding()) UIManager::instance().OpenUI<UIDicsount>();
    // Comes last, when list, time and isSeen are all set.
    Raise(UIEventEnum::DiscountOpen);
}

void OnBought(const gs2c_discount_shop_buy& message) {
    // The purchase shows as sold out only here, on the server's word; an index that isn't in the
    // list changes nothing.
    for (const auto& offer : DiscountManager::instance().m_list) {
        if (offer->m_id == message.index()) offer->mLeftBuyTimes = 0;
    }
    Raise(UIEventEnum::DiscountOpen);
}

const Processers kShop{
    {GameCode::cmd_gs2c_discount_shop_op, OnGoods},
    {GameCode::cmd_gs2c_discount_shop_buy, OnBought},
};
}  // namespace

// Without the activity the shop is closed and its end time is 0, which lies in the past for the
// window's countdown.
bool DiscountManager::IsOpen() { return Activity() && Activity()->state() == ActivityState_Type::Open; }
int32_t DiscountManager::EndTime() { return Activity() ? Activity()->endTime() : 0; }
int32_t DiscountManager::money() {
    const GlobalVariableDef* global = Helpers::globalVariable();
    return global ? global->m_refresh_shop : 0;
}

void DiscountRequests::List() { Ask(kList, true); }
void DiscountRequests::ListAgain() { Ask(kList); }
bool DiscountRequests::Refresh() { return Ask(kRefresh); }
bool DiscountRequests::Buy(int32_t index) {
    // If place 3 is touched while new goods are under way, the server may already have something
    // else at place 3. The result is true only when the request was sent, not when the thing was
    // bought.
    if (s_lists.IsWaiting()) return SayTooFast(), false;  // something else lies there by then
    c2gs_discount_shop_buy request;
    request.set_index(index);
    return SendOnce(request, {GameCode::cmd_gs2c_discount_shop_buy});
}
