/*
 * Keeps the client's picture of the ring tasks, the price of the next refresh, the points and the
 * goods they buy. Messages from the server are stored first and then announced by an event, on
 * which the windows can redraw. Where a claim or purchase is refused, the whole picture is asked
 * for again instead of being mended. The shop fills in steps: the goods come first, then the
 * counts already bought, which need the goods to attach to.
 */
#include "features/ring_tasks/round_task_manager.h"

#include "config/codes.h"
#include "config/settings.h"
#include "config/task_tables.h"
#include "features/activities/activity_manager.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "game/red_dots.h"
#include "game/session_order.h"
#include "items/item.h"
#include "platform/widgets/markup.h"
#include "proto/round_task.pb.h"
#include "ui/ui_helper.h"
#include "units/unit_records.h"

using namespace ProtoNetWorkMessage;

static const Step s_leave{LeaveRole::RoundTaskManager, &RoundTaskManager::Renew};
namespace {
std::shared_ptr<ActivityDataBase> Activity() {
    return ActivityManager::instance().GetActivity(Activity_Type::RoundTask);
}
template <class Entry>
std::shared_ptr<Entry> Find(const std::vector<std::shared_ptr<Entry>>& list, int32_t id) {
    // Serves tasks and goods alike, as both have an mID. An unknown id gives null, which callers
    // have to check.
    const auto found = std::find_if(list.begin(), list.end(), [&](const auto& entry) { return entry->mID == id; });
    return found == list.end() ? nullptr : *found;
}
}  // namespace

// Needs the activity to be open and at least one reward that can be taken; those already taken
// don't light it.
static const RedDotRule s_reminder{XRedDotEnum::RoundTask, [] {
                                       const auto activity = Activity();
                                       const auto& tasks = RoundTaskManager::instance().GetRoundTaskList();
                                       return activity && activity->state() == ActivityState_Type::Open &&
                                              std::ranges::count(tasks, RoundTaskState::Can,
                                                                 [](const auto& task) { return task->mtaskState; }) > 0;
                                   }};

// ---- When

bool RoundTaskManager::RoundTaskIsOpen() {
    const auto activity = Activity();
    const int64_t now = Helpers::serverTime();
    // Both ends are exclusive: at the very second of the start or the end it counts as closed.
    return activity && activity->startTime() < now && now < activity->endTime();
}
DateTime RoundTaskManager::GetEndTime() {
    const auto activity = Activity();
    // Without an activity the end is now, so no time appears to be left.
    return activity ? Helpers::GetDateTime(activity->endTime()) : Helpers::DTServerTime();
}

// ---- The tasks

void RoundTaskManager::ReceiveRoundTaskInfo(const gs2c_round_task_info& message) {
    // The tasks are made anew, so a pointer kept from before no longer follows the list. The time
    // of arrival goes with them, as minutes online are counted from it.
    mRoundTaskList.clear();
    for (const accept_round_task& task : message.accept_task_list()) {
        mRoundTaskList.push_back(std::make_shared<mRoundTask>(task.task_data_id(), task.task_progress(),
                                                              task.task_state(), Helpers::time()));
    }
    SetRefreshCountChange(message.round_task_refresh_times());
    XRedDotMgr::instance().UpdateRedDot(XRedDotEnum::RoundTask);
    Raise(UIEventEnum::RoundTaskRefresh);
}
void RoundTaskManager::ReceiveRoundTaskUpdate(const gs2c_round_task_update& message) {
    for (const accept_round_task& told : message.progess()) {
        const auto task = Find(mRoundTaskList, told.task_data_id());
        if (!task) continue;
        // State before progress: the check inside SetProgress needs the new state, and SetState
        // would overwrite the progress of a task already taken.
        task->SetState(told.task_state());
        task->SetProgress(told.task_progress(), Helpers::time());
    }
    Raise(UIEventEnum::RoundTaskRefresh);
}
void RoundTaskManager::ReceiveRoundTaskFinish(int32_t taskId, int32_t code) {
    if (Helpers::IsRefused(code, {{1, 606700106}, {2, 606700107}, {3, 606700108}, {4, 606700109}}))
        return RoundTaskRequests::GetAll();  // the server knows more than this list
    const auto task = Find(mRoundTaskList, taskId);
    if (!task) return;
    task->SetState(static_cast<int32_t>(RoundTaskState::Have));
    Raise(UIEventEnum::RoundTaskRefresh);
    // The answer carries no new sum, so the points are asked for.
    RoundTaskRequests::GetRoundTaskCredit();
}
bool RoundTaskManager::IsUnderWay(int32_t taskId) const {
    const auto task = Find(mRoundTaskList, taskId);
    return task && task->mtaskState == RoundTaskState::None;
}
int32_t RoundTaskManager::GetAutoPickTaskID() const {
    for (const auto& task : mRoundTaskList) {
        // The definition can be read without a check: a task without one keeps the kind 0 and
        // never matches here. The state plays no part, so a finished gathering task is returned
        // too.
        if (task->mtaskType == RoundTaskConditionType::CollectionProp) return task->mDef->m_condition2;
    }
    return 0;
}

// ---- New ones

void RoundTaskManager::SetRefreshCountChange(int32_t count) {
    mRefreshes = count;
    const auto prices = ConstDefineDefManager::instance().GetConstListIntArray(ConstDefine::RoundTaskRefreshCost);
    // With no prices, or an incomplete one below, the former price stays.
    if (prices.empty()) return;
    // Negative counts take the first price and counts past the end the last: 99 with three prices
    // gives index 2. The subtraction can't wrap, since an empty list has returned already.
    const auto& price = prices[std::min(static_cast<std::size_t>(std::max(count, 0)), prices.size() - 1)];
    if (price.size() < 2) return;
    mRefreshCurrencyType = static_cast<Currency_Type>(price[0]);
    mRefreshCost = price[1];
}
// Looks only at the client's own purse, to spare a request that would fail; the server decides on
// the payment. Having exactly the price is enough. Other currencies are sent without a check.
void RoundTaskManager::RequestRefreshRoundTask() const {
    switch (mRefreshCurrencyType) {
        case Currency_Type::BindShoe_Type:
            if (UIHelper::GetBindGold() < mRefreshCost) return UIHelper::ShowNoBindGold();
            break;
        case Currency_Type::BindGold_Type:
            if (UIHelper::GetBindCoin() < mRefreshCost) return UIHelper::ShowNoCoin();
            break;
        case Currency_Type::Shoe_Type:
            if (UIHelper::GetGold() < mRefreshCost) return UIHelper::ShowNoGold();
            break;
        default: break;
    }
    RoundTaskRequests::RefreshRoundTask();
}

// ---- Points, and what they buy

void RoundTaskManager::ReceiveRoundTaskCredit(int32_t credit) {
    mRoundTaskCredit = credit;
    Raise(UIEventEnum::RoundRefreshCredit);
}
void RoundTaskManager::ReceiveRoundTaskShopConfig(const gs2c_round_task_shop_cfg& message) {
    mRoundShopItemList.clear();
    const GamePlayerInfo& player = Helpers::playerInfo();
    for (const round_task_shop_item& row : message.shop_item_list()) {
        const bool isForBoth = static_cast<Sex_Type>(row.sex()) == Sex_Type::NoneSex;
        // Career 0 fits everyone. Goods for others are left out altogether, so later lookups by
        // their id find nothing.
        if ((row.career() != 0 && row.career() != player.m_career) || (!isForBoth && row.sex() != player.m_sex))
            continue;
        mRoundShopItemList.push_back(std::make_shared<mRoundShopItem>(
            mRoundShopItem{row.id(), std::make_shared<Item>(row.itemid()), row.price(), row.limit()}));
    }
    std::stable_sort(mRoundShopItemList.begin(), mRoundShopItemList.end(),
                     [](const auto& a, const auto& b) { return a->mID < b->mID; });
    // New entries begin with nothing bought. The event waits for this answer, so that the shop
    // isn't drawn with those zeros.
    RoundTaskRequests::GetRoundShopInfo();
}
void RoundTaskManager::ReceiveRoundTaskShopInfo(const gs2c_round_task_shop_info& message) {
    for (const round_task_shop_buy_times& bought : message.shop_item_buy_list()) {
        if (const auto item = Find(mRoundShopItemList, bought.id())) item->mBuyTimes = bought.buy_times();
    }
    Raise(UIEventEnum::RoundTaskShopRefresh);
}
void RoundTaskManager::ReceiveRoundTaskShopBuy(int32_t shopId, int32_t count, int32_t code) {
    if (Helpers::IsRefused(code, {{1, 606700105}, {2, 606700105}, {3, 606700112}, {4, 606700113}}))
        return RoundTaskRequests::GetAll();
    const auto item = Find(mRoundShopItemList, shopId);
    if (!item) return;
    // Added here because the answer brings only a code; the id and the count are those of the
    // request it belongs to.
    item->mBuyTimes += count;
    RoundTaskRequests::GetRoundTaskCredit();
    RoundTaskRequests::GetRoundShopBuyRecord(true);
    Raise(UIEventEnum::RoundTaskShopRefresh);
}
// The newest purchase first.
void RoundTaskManager::ReceiveRoundTaskShopBuyRecord(const gs2c_get_round_shop_record& message) {
    constexpr int32_t kBought = 606700111;
    std::string text;
    // The server lists the oldest first, so this runs from the back.
    for (int32_t i = message.record_list_size() - 1; i >= 0; --i) {
        const round_shop_record& record = message.record_list(i);
        const auto item = Find(mRoundShopItemList, record.shop_id());
        // Others may have bought goods that this player isn't offered; such purchases are not
        // shown. Before the goods have arrived, this leaves out every record.
        if (!item) continue;
        if (!text.empty()) text += "\n";
        text += Helpers::Language(kBought, Literal(record.name()), item->mItem->ColoredName(), record.num());
    }
    // Raised with an empty text as well, so that an older list doesn't stay on show.
    Raise(UIEventEnum::RoundRefreshBuyRecord, text);
}
