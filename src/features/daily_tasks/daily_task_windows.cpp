/*
 * Runs the two windows for the daily task: one offers it, the other pays for it when it is done.
 * Both read the current task from TaskManager and its prices from the daily task table, and their
 * buttons send requests through TaskMsg. The offer is drawn again on show, when the task list
 * changes and when the player's changes make m_seen old, so answers to its requests appear without
 * a call from here. Prices are compared with the player's money first, so a request he can't pay
 * for ends in a message instead.
 */
#include "features/daily_tasks/daily_task_windows.h"

#include "config/codes.h"
#include "config/map_tables.h"
#include "config/task_tables.h"
#include "features/npc_talk/speaker.h"
#include "features/tasks/task_manager.h"
#include "features/tasks/task_requests.h"
#include "framework/core/broadcast_events.h"
#include "framework/core/debug_helper.h"
#include "framework/helpers/helpers.h"
#include "framework/helpers/table_helper.h"
#include "items/item.h"
#include "platform/widgets/button.h"
#include "platform/widgets/label.h"
#include "ui/prop.h"
#include "ui/ui_helper.h"
#include "ui/value_parts.h"
#include "units/npc_manager.h"

SCRIPT(DailyTaskAccept,
       (m_speaker, m_name, m_description, m_leftTimes, m_refreshCost, m_oneKeyCost, m_note, m_stars, m_rewardList,
        m_acceptBtn, m_refreshBtn, m_oneKeyFinishBtn),
       (AcceptOnClick, RefreshStarOnClick, OneKeyBtnFinish))
SCRIPT(DailyTaskFinish, (m_speaker, m_name, m_description, m_doubleCost, m_tripleCost, m_rewardList),
       (NormalFinish, DoubleFinish, TripleFinish))
SCRIPT(UIDailyTaskAccept, (), ())
SCRIPT(UIDailyTaskFinish, (), ())

namespace {
constexpr int32_t kMostStars = 10, kCoinName = 40007, kBoundCoinName = 304505044, kGoldName = 27028;

TaskManager& Manager() { return TaskManager::instance(); }
const std::shared_ptr<Task>& Current() { return Manager().m_currentDailyTask; }
// Null without a current task or without a row for it. The windows test this before Giver and
// ShowTask, which rely on there being a task.
const Daily_taskDef* Row() {
    return Current() ? Daily_taskDefManager::instance().GetDataByID(Current()->taskId()) : nullptr;
}
const NpcDef* Giver() {
    // The NPC being dealt with goes first; the one that starts the task stands in when there is
    // none.
    const Ref<NPCBase>& npc = NpcManager::instance().CurrentNpc;
    return npc ? npc->m_def : NpcDefManager::instance().GetDataByID(Current()->startNpc());
}

std::string MoneyName(int32_t money) {
    // Both kinds of coin share one name here; other kinds of money have an empty one.
    switch (static_cast<Currency_Type>(money)) {
        case Currency_Type::Gold_Type:
        case Currency_Type::BindGold_Type: return Helpers::Language(kCoinName);
        case Currency_Type::Shoe_Type: return Helpers::Language(kGoldName);
        default: return {};
    }
}
std::string PriceText(int32_t money, int32_t amount) {
    constexpr int32_t kPrice = 304505041;
    return Helpers::Language(kPrice, amount, MoneyName(money));
}
// Money and amount, or nothing.
std::vector<int32_t> PriceOfAnother() {
    const Daily_taskDef* row = Row();
    std::vector<int32_t> price = TableHelper::GetIntArray(row ? row->m_buy_count_consume : "", ",");
    // Fewer than two numbers count as no price, so whoever finds the list not empty may read both
    // [0] and [1].
    return price.size() < 2 ? std::vector<int32_t>{} : price;
}
void SayLacking(int32_t money) {
    constexpr int32_t kNotEnough = 304505043;
    // Bound coins need a name of their own here, since MoneyName would call them the same as the
    // others.
    const bool isBound = static_cast<Currency_Type>(money) == Currency_Type::BindGold_Type;
    Helpers::Say(kNotEnough, isBound ? Helpers::Language(kBoundCoinName) : MoneyName(money));
}

// Coins of both kinds are paid with bound ones.
bool CanPay(int32_t money, int32_t amount) {
    switch (static_cast<Currency_Type>(money)) {
        case Currency_Type::Gold_Type:
        case Currency_Type::BindGold_Type: return UIHelper::GetBindCoin() >= amount;
        case Currency_Type::Shoe_Type: return UIHelper::GetGold() >= amount;
        // Other kinds of money are not checked: the caller goes on and sends its request.
        default: return true;
    }
}

void ShowTask(Label& name, Label& description, std::vector<Ref<Prop>>& rewards) {
    const Task& task = *Current();
    name.SetText(Format("【{0}】{1}", task.GetDetalTypeDes(), task.m_taskName));
    description.SetText(task.TargetText());
    Prop::ShowAll(rewards, task.m_taskReward);
}
}  // namespace

// ---- On offer

void DailyTaskAccept::Created() {
    UIPanelControl::Created();
    Listen(TaskBroadcast::TaskListChange, this, &DailyTaskAccept::TaskListChange);
}
void DailyTaskAccept::Show() {
    UIPanelControl::Show();
    OpenDailyTask();
}
void DailyTaskAccept::TaskListChange(int32_t) {
    // A hidden window skips the change, as Show draws everything again anyway.
    if (IsActive()) OpenDailyTask();
}

void DailyTaskAccept::OpenDailyTask() {
    constexpr int32_t kLeft = 304505040;
    const Daily_taskDef* row = Row();
    // Everything below, ShowButtons included, uses the current task without a further check.
    if (!row) return Close();
    m_speaker->Show(Giver());
    ShowTask(*m_name, *m_description, m_rewardList);
    m_leftTimes->SetText(Helpers::Language(kLeft, Manager().DailiesLeft()));
    m_stars->Set(Manager().m_dailyStar);
    m_refreshCost->SetText(PriceText(row->mrefreshCostType, row->mrefreshCostMoney));
    ShowButtons();

    const std::vector<int32_t> token = TableHelper::GetIntArray(row->m_fuzi, ",");
    // An item id and how many of it are needed. This stands last because a bad entry ends the
    // method: the rest of the window is filled by then, and the cost label keeps its old text.
    if (token.size() < 2) {
        return DebugHelper::LogError(DebugTypeEnum::OtherLog, Format("任务ID: {0} fuzi配置cuole", row->m_task_id));
    }
    const bool isEnough = UIHelper::GetItemNumber(token[0]) >= token[1];
    m_oneKeyCost->SetText(
        Format("{0}{1} × {2}[-]", isEnough ? Helpers::ColorGreen : Helpers::ColorRed, Item(token[0]).Name(), token[1]));
}

void DailyTaskAccept::ShowButtons() {
    const TaskManager& tasks = Manager();
    const bool isOffered = Current()->taskState() == TaskState::TaskCanGet, mustBuy = tasks.MustBuyDaily();
    // Having to buy goes before the state of the task, in the same order as AcceptOnClick decides,
    // so the label tells what the click will do.
    m_acceptBtn->m_label->SetText(mustBuy ? "购买次数" : isOffered ? "接取任务" : "继续任务");
    const bool isFull = tasks.m_dailyStar >= kMostStars;
    // New stars can be asked for while the task is not yet taken, needs no buying and has fewer
    // than ten stars.
    m_refreshBtn->Object().SetActive(isOffered && !mustBuy && !isFull);
    m_oneKeyFinishBtn->Object().SetActive(isOffered && !mustBuy);
    const std::vector<int32_t> price = PriceOfAnother();
    // The price if another task must be bought, or the word that the stars are full. The empty
    // text is set too, to wipe what stood there before.
    m_note->SetText(mustBuy               ? price.empty() ? "" : PriceText(price[0], price[1])
                                  : isOffered && isFull ? "星级已满"
                                          : "");
}

void DailyTaskAccept::AcceptOnClick() {
    if (!Current()) return;
    if (Manager().MustBuyDaily()) return Buy();
    if (Current()->taskState() == TaskState::TaskCanGet) return TaskMsg::SendGetDailyTaskMsg(0);
    // A copy, not the reference that Current() gives: it keeps the task alive and the same one,
    // even if the manager's current task is replaced while the window closes.
    const std::shared_ptr<Task> task = Current();
    Close();
    task->Process();
}

void DailyTaskAccept::Buy() {
    constexpr int32_t kNoMore = 304505042, kNoGold = 70120;
    const std::vector<int32_t> price = PriceOfAnother();
    // The limit comes before the price, so a player who may buy no more is not told that he lacks
    // money.
    if (!Manager().m_isCanBuyDailyTask) return UIHelper::ShowNoGold(kNoMore);
    // A row without a price is sent as well; there is nothing to compare then.
    if (price.empty() || CanPay(price[0], price[1])) return TaskMsg::SendBuyDailytaskMsg();
    if (static_cast<Currency_Type>(price[0]) == Currency_Type::Shoe_Type) return UIHelper::ShowNoGold(kNoGold);
    SayLacking(price[0]);
}

void DailyTaskAccept::RefreshStarOnClick() {
    const Daily_taskDef* row = Row();
    // The same limit of stars at which ShowButtons hides the button.
    if (!row || Manager().m_dailyStar >= kMostStars) return;
    if (!CanPay(row->mrefreshCostType, row->mrefreshCostMoney)) return SayLacking(row->mrefreshCostType);
    TaskMsg::SendRefreshStarMsg();
}
// 1 asks to have the task finished at once, where AcceptOnClick sends 0 to take it the usual way.
void DailyTaskAccept::OneKeyBtnFinish() { TaskMsg::SendGetDailyTaskMsg(1); }

// ---- Done

void DailyTaskFinish::Show() {
    UIPanelControl::Show();
    if (!Row()) return Close();
    m_speaker->Show(Giver());
    ShowTask(*m_name, *m_description, m_rewardList);
    const Price twice = PriceOf(2), thrice = PriceOf(3);
    m_doubleCost->SetText(PriceText(twice.money, twice.amount));
    m_tripleCost->SetText(PriceText(thrice.money, thrice.amount));
}

// "1,0,0;2,3,50;3,3,100": times, money, amount. The money of the second holds for the third.
DailyTaskFinish::Price DailyTaskFinish::PriceOf(std::size_t times) const {
    const Daily_taskDef* row = Row();
    const auto prices = TableHelper::GetListIntArray(row ? row->m_multiple_reward : "");
    // With the prices above, three times gives {3, 100}: the money from the second entry, the
    // amount from the third. Times must be 2 or more, so that the check of the size covers
    // prices[1] too. Short or missing entries give money 0 and amount 0.
    if (prices.size() < times || prices[1].size() < 3 || prices[times - 1].size() < 3) return {};
    return {prices[1][1], prices[times - 1][2]};
}

void DailyTaskFinish::DoubleFinish() { Pay(2); }
void DailyTaskFinish::TripleFinish() { Pay(3); }
void DailyTaskFinish::Pay(std::size_t times) {
    const Price price = PriceOf(times);
    // If the money is lacking, the window stays open and the plain reward can still be taken.
    if (!CanPay(price.money, price.amount)) return SayLacking(price.money);
    Finish(static_cast<int32_t>(times));
}
void DailyTaskFinish::Finish(int32_t times) {
    if (Current()) TaskMsg::SendCompleteDailyTaskMsg(Current()->taskId(), times);
    // Closes without waiting for an answer, and also when there is no task left to complete.
    Close();
}
