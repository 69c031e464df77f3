/*
 * Shows the ring tasks and their shop, and turns clicks into requests. The window keeps no tasks,
 * points or goods of its own: each Show function reads the manager again, and UI events call the
 * one whose part has changed. A click on a task goes to Reach, which claims the reward or sends
 * the player where the task is done. Buying runs from OnClickShopItem, which sets m_selected,
 * through ShowNumber and MaxOnClick to BuyOnClick, and CloseBuyPanel ends it.
 */
#include "features/ring_tasks/round_task_window.h"

#include "combat/auto_realize.h"
#include "config/codes.h"
#include "config/task_tables.h"
#include "features/function_bar/flight.h"
#include "features/tasks/task_auto_process.h"
#include "features/tasks/way_there.h"
#include "features/world_boss/world_boss_manager.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "framework/helpers/table_helper.h"
#include "items/item.h"
#include "platform/widgets/button.h"
#include "platform/widgets/input_field.h"
#include "platform/widgets/label.h"
#include "platform/widgets/scroll_view.h"
#include "player/money.h"
#include "ui/goal_row.h"
#include "ui/prop.h"
#include "ui/ui_common_introduce.h"
#include "ui/ui_helper.h"
#include "ui/ui_manager.h"
#include "ui/value_parts.h"

SCRIPT(mRoundTaskShopItem, (m_cell, m_name, m_price, m_limit, m_sellOver), ())
SCRIPT(RoundTask,
       (m_btnRound, m_btnShop, m_taskPage, m_shopPage, m_buyPanel, m_countDown, m_credit, m_record, m_refreshCost,
        m_none, m_recordView, m_tasks, m_shopItems, m_buyItem, m_buyItemName, m_buyItemDes, m_buyItemPrice, m_buyCount),
       (OnSelectTask, OnSelectShop, Refresh, Help, OnClickShopItem, ShowNumber, MaxOnClick, BuyOnClick, CloseBuyPanel))
SCRIPT(UIRoundTask, (), ())

namespace {
using Kind = RoundTaskConditionType;
constexpr int32_t kTooFewPoints = 606700105;
RoundTaskManager& Manager() { return RoundTaskManager::instance(); }
// Some are done wherever the player is.
bool LeadsOn(const mRoundTask& task) {
    return task.mtaskType == Kind::KillBoss || task.mtaskType == Kind::CollectionProp ||
           (task.mDef && task.mDef->m_openType > 0);
}
}  // namespace

// ---- A thing in the shop

void mRoundTaskShopItem::SetData(const std::shared_ptr<mRoundShopItem>& item) {
    // Kept so that OnClickShopItem can get from the clicked row to its item.
    m_data = item;
    m_cell->Set(std::make_shared<PropData>(item->mItem->ItemID()));
    m_cell->HideNumber();
    m_name->SetText(item->mItem->ColoredName());
    m_price->SetText(ToText(item->mPrice));
    m_limit->SetText(Format("剩 {0}", item->LeftTimes()));
    // A limit of 5 with 5 bought leaves 0 and marks the row as sold out. OnClickShopItem refuses
    // by the same test.
    m_sellOver->SetActive(item->LeftTimes() < 1);
}

// ---- The window

void RoundTask::Created() {
    UIPanelControl::Created();
    // Each event redraws one part, so a change in the points leaves the task rows and the shop
    // alone.
    Listen(UIEventEnum::RoundTaskRefresh, this, &RoundTask::ShowTasks);
    Listen(UIEventEnum::RoundRefreshCredit, this, &RoundTask::ShowCredit);
    Listen(UIEventEnum::RoundTaskShopRefresh, this, &RoundTask::ShowShop);
    Listen(UIEventEnum::RoundRefreshBuyRecord, this, &RoundTask::ShowRecord);
}
void RoundTask::Show() {
    UIPanelControl::Show();
    CloseBuyPanel();
    ShowTime();
    RoundTaskRequests::GetAll();  // they may have begun while he played
    // Draws what the manager holds already, without waiting for the answers to GetAll.
    OnSelectTask();
}

void RoundTask::Frame() {
    const auto& tasks = Manager().GetRoundTaskList();
    // any_of stops at the first task whose Refresh returns true. The tasks after it aren't missed,
    // because ShowTasks refreshes the whole list before drawing.
    if (std::ranges::any_of(tasks, [](const auto& task) { return task->Refresh(); })) ShowTasks();
}

void RoundTask::OnSelectTask() {
    m_btnRound->SetValue(true);
    ShowTasks();
    ShowCredit();
    // An empty record forces the request. With text already there, the ten-second rest applies, so
    // switching between the pages doesn't ask each time.
    RoundTaskRequests::GetRoundShopBuyRecord(m_record->Text().empty());
}
void RoundTask::OnSelectShop() {
    m_btnShop->SetValue(true);
    ShowShop();
    ShowCredit();
    RoundTaskRequests::GetRoundShopBuyRecord(m_record->Text().empty());
}

// What can be taken first, what was taken last.
void RoundTask::ShowTasks() {
    // A copy of the list, so sorting leaves the manager's order alone. The tasks themselves are
    // shared, and Refresh works on the manager's own.
    auto tasks = Manager().GetRoundTaskList();
    // Comes before the sort, which ranks by the state of each task.
    for (const auto& task : tasks) task->Refresh();
    const auto rank = [](RoundTaskState state) {
        return state == RoundTaskState::Can ? 0 : state == RoundTaskState::None ? 1 : 2;
    };
    // Stable, so tasks of equal rank keep the manager's order from one drawing to the next. For
    // example, None, Have, Can, None becomes Can, the first None, the second None, Have.
    std::stable_sort(tasks.begin(), tasks.end(),
                     [&](const auto& a, const auto& b) { return rank(a->mtaskState) < rank(b->mtaskState); });
    Helpers::ShowRows(m_tasks, tasks, &mRoundTask::mID, [](GoalRow& row, const std::shared_ptr<mRoundTask>& task) {
        const int32_t target = task->Target();
        const auto state = task->mtaskState == RoundTaskState::Have  ? GoalRow::State::Taken
                           : task->mtaskState == RoundTaskState::Can ? GoalRow::State::Reached
                                                                     : GoalRow::State::Open;
        row.Show(task->mDef ? Helpers::Language(task->mDef->m_des, TableHelper::GetNumberString(target)) : "",
                 task->mProgress, target, task->mPropDataList, state);
        // The row holds the task by shared pointer, so a click still finds it after the manager's
        // list has been replaced.
        row.onClick = [task] { Reach(*task); };
        if (!LeadsOn(*task)) row.m_go->Object().SetActive(false);
    });
    Meaning::Set(*m_taskPage, Manager().mRefreshes);  // others for another price
    m_none->Object().SetActive(tasks.empty());
    m_refreshCost->Set(Manager().mRefreshCurrencyType, Manager().mRefreshCost);
}
void RoundTask::Reach(const mRoundTask& task) {
    if (!task.mDef) return;
    // Comes before the task's kind is looked at: a task that can be claimed asks for its reward
    // and doesn't send the player off again.
    if (task.mtaskState == RoundTaskState::Can) return RoundTaskRequests::GetRoundTaskReward(task.mID);
    const Round_taskDef& def = *task.mDef;
    UIManager& panels = UIManager::instance();
    if (task.mtaskType == Kind::KillBoss) {
        panels.CloseUI<UIRoundTask>();
        WorldBossManager::instance().OpenbossByGroupID(def.m_condition2);
    } else if (task.mtaskType == Kind::CollectionProp) {
        const Vector3 place{static_cast<float>(def.m_posX), 0, static_cast<float>(def.m_posY)};
        // Holds only the id and asks the manager afresh each time, so it depends neither on this
        // window, which closes below, nor on the task object.
        const auto isWanted = [id = task.mID] { return Manager().IsUnderWay(id); };
        const auto gather = [isWanted] { AutoRealize::instance().Pursue(std::make_shared<AutoPick>(isWanted)); };
        // If the flight doesn't come about, the window stays open.
        if (!Flight::To({{def.m_mapID, place}, gather, ShoesUse_Type::NPC, def.m_condition2})) return;
        panels.CloseUI<UIRoundTask>();
    } else if (task.mtaskType >= Kind::Recharge && task.mtaskType <= Kind::FunctionPlay) {
        const WayThere way{def.m_openType, def.m_uiName, def.m_command,    def.m_mapID,
                           def.m_posX,     def.m_posY,   def.m_condition3, def.m_unlock};
        if (way.Go()) panels.CloseUI<UIRoundTask>();
    }
}

void RoundTask::ShowShop() {
    Helpers::ShowRows(m_shopItems, Manager().GetRoundShopItemList(),
                      [](mRoundTaskShopItem& row, const std::shared_ptr<mRoundShopItem>& item) { row.SetData(item); });
}

void RoundTask::ShowCredit() { m_credit->SetText(ToText(Manager().GetRoundTaskCredit())); }
void RoundTask::ShowRecord(const std::string& text) {
    m_record->SetText(text);
    m_recordView->ResetPosition();
}
void RoundTask::ShowTime() {
    constexpr int32_t kOver = 305400007;
    // Without an activity GetEndTime gives the present moment, so there is no time left to count.
    m_countDown->Until(RoundTaskManager::GetEndTime().ToUnixSeconds(),
                       {this, [this] { m_countDown->Object().Get<Label>()->SetText(Helpers::Language(kOver)); }});
}

void RoundTask::Refresh() {
    // Begun means progress above 0 with the reward not yet taken. That includes finished tasks
    // still waiting to be claimed, which is why the question reminds the player to claim first.
    const bool isBegun = std::ranges::any_of(Manager().GetRoundTaskList(), [](const auto& task) {
        return task->mtaskState != RoundTaskState::Have && task->mProgress > 0;
    });
    const int32_t price = Manager().mRefreshCost;
    const Currency_Type money = Manager().mRefreshCurrencyType;
    const bool isDear = price > 0 && (money == Currency_Type::Shoe_Type || money == Currency_Type::BindShoe_Type);
    // The question comes only when there is something to lose. With no progress and a price of 0,
    // or a price in a currency other than the two named above, the request goes out at once.
    // Progress alone, or a price of 20 in one of those two, asks first.
    if (!isBegun && !isDear) return Manager().RequestRefreshRoundTask();
    UIHelper::Ask(Format("{0}{1}确定刷新吗？", isBegun ? "没做完的任务会从头开始，做完的请先领奖。" : "",
                         isDear ? Format("刷新花费 {0} {1}。", price, Money::Name(money)) : ""),
                  {this, [this, refreshes = Manager().mRefreshes] {
                       // The count was noted when the question was asked. If it was 2 then and is
                       // 3 now, the price shown may no longer hold, so Refresh starts over and
                       // judges progress and price anew.
                       if (refreshes != Manager().mRefreshes) return Refresh();  // for another price
                       Manager().RequestRefreshRoundTask();
                   }});
}
void RoundTask::Help() {
    constexpr int32_t kRules = 606700115;
    UIManager::instance().OpenUI<UICommonIntroduce>()->SetLabelIntro(Helpers::Language(kRules));
}

// ---- Buying

void RoundTask::OnClickShopItem(SceneObject* row) {
    constexpr int32_t kSoldOut = 606700104;
    const std::shared_ptr<mRoundShopItem> item = row->Get<mRoundTaskShopItem>()->GetData();
    // Returns before m_selected changes, so a sold-out row never becomes the selection.
    if (item->LeftTimes() < 1) return Helpers::Say(kSoldOut);
    m_selected = item;
    m_buyPanel->SetActive(true);
    m_buyItem->Set(std::make_shared<PropData>(item->mItem->ItemID()));
    m_buyItem->HideNumber();
    m_buyItemName->SetText(item->mItem->ColoredName());
    m_buyItemDes->SetText(item->mItem->Description());
    // The bounds come first, so that the starting count of 1 is set within this item's range and
    // not the previous one's. ShowNumber then writes the price for it.
    m_buyCount->SetBounds(1, item->LeftTimes());
    m_buyCount->SetQuietly(1);
    ShowNumber();
}
void RoundTask::ShowNumber() {
    if (!m_selected) return;
    // Multiplied in 64 bits: 50000 pieces at 50000 points make 2500000000, more than an int32_t
    // can hold.
    const int64_t total = int64_t{m_buyCount->Value()} * m_selected->mPrice;
    const bool isEnough = Manager().GetRoundTaskCredit() >= total;
    m_buyItemPrice->SetText(Format("{0}{1}[-]", isEnough ? Helpers::ColorGreen : Helpers::ColorRed, total));
}
void RoundTask::MaxOnClick() {
    // As many as the points pay for: 250 points at 100 each give 2. A price below 1 counts as 1,
    // which keeps the division from being by zero.
    if (m_selected) m_buyCount->SetValue(Manager().GetRoundTaskCredit() / std::max(m_selected->mPrice, 1));
}
void RoundTask::BuyOnClick() {
    if (!m_selected) return;
    const int32_t count = m_buyCount->Value();
    // ShowNumber only colours the total, so the purchase is stopped here when the points fall
    // short. The panel then stays open for a smaller count.
    if (Manager().GetRoundTaskCredit() < int64_t{count} * m_selected->mPrice) return Helpers::Say(kTooFewPoints);
    RoundTaskRequests::BuyRoundShopItem(m_selected->mID, count);
    // Has to follow the request, because it clears m_selected, from which the id is read.
    CloseBuyPanel();
}
void RoundTask::CloseBuyPanel() {
    m_buyPanel->SetActive(false);
    // With no selection ShowNumber, MaxOnClick and BuyOnClick return at once.
    m_selected = nullptr;
}
