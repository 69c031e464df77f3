/*
 * Turns the server's messages about daily, resident and guild tasks into entries of the task
 * manager's offered and accepted lists, and raises an event so that the views redraw. For the
 * daily task the index and the bought count feed CountDailies, whose two flags then decide limits
 * and whether more must be bought. Guild tasks are kept as an ordered list of ids; asking for the
 * state of an offered one can itself send the request to accept it, and a finished one leads on to
 * the next in the list.
 */
#include "config/item_tables.h"
#include "config/settings.h"
#include "config/shop_tables.h"
#include "config/task_tables.h"
#include "features/guild/guild_info.h"
#include "features/tasks/task_manager.h"
#include "features/tasks/task_requests.h"
#include "features/vip/vip_helper.h"
#include "framework/core/broadcast_events.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "framework/helpers/table_helper.h"
#include "player/money.h"
#include "player/player_data.h"
#include "player/player_watch.h"
#include "proto/task.pb.h"
#include "ui/ui_helper.h"

using namespace ProtoNetWorkMessage;

// The tasks that come again: one after the other through the day, some several times, and the guild's.
namespace {
int32_t FreeTasks() { return ConstDefineDefManager::instance().GetConstInt(static_cast<ConstDefine>(77)); }
// The last row whose m_times does not exceed the index sets the price, so the rows have to stand
// in rising order: with rows for 0, 3 and 5, index 4 ends on the row for 3. Where no row fits,
// price and experience keep the values they came in with.
void ReadQuickFinish(int32_t index, int32_t& price, int32_t& experience) {
    for (const DailyTask_QuickCompleteDef& def : DailyTask_QuickCompleteDefManager::instance().data()) {
        if (def.m_times <= index) price = def.m_buy_price;
    }
    for (const DailyTask_RewardDef& def : DailyTask_RewardDefManager::instance().data()) {
        if (def.m_minlevel <= Helpers::level() && Helpers::level() <= def.m_maxlevel)
            experience = def.m_exp_quickcomplete;
    }
}
// The guild's tasks come and go with the guild.
const PlayerWatch s_guild{Property_Type::LeagueId, [] { Raise(TaskBroadcast::TaskListChange, 0); }};

int32_t TasksToBuy() {
    const VipDef* vip = VIPHelper::instance().GetDef(Helpers::playerData().m_vipLevel);
    return vip ? vip->m_daily_task_count : 0;
}
// Derives both flags from the daily index and the bought count. It runs after each daily message
// that names a task and after a change of VIP level, since either can move the limits.
void CountDailies() {
    TaskManager& tasks = TaskManager::instance();
    const int32_t free = FreeTasks(), all = free + TasksToBuy();
    const int32_t done = tasks.m_dailyIdx, bought = tasks.m_isBuyDailyTaskCount;
    // With 10 free and 5 to buy, index 12 and 2 bought gives true, because 12 has used up 10 + 2
    // and is below 15. With 3 bought it gives false, as one paid task is still open. Index 10 with
    // none bought is true through the second half.
    tasks.m_isCanBuyDailyTask = (free < done && done < all && done >= free + bought) || (done == free && bought == 0);
    // The larger of the two limits counts, so tasks already paid for stay playable when the
    // allowance is smaller: with 10 free, 2 to buy and 4 bought, the end is at 14 and not at 12.
    tasks.m_isEndDailyTask = !tasks.m_isCanBuyDailyTask && done >= std::max(all, free + bought);
}
// A higher one may buy more of them.
const PlayerWatch s_vip{Property_Type::VipLevel, [] {
                            CountDailies();
                            Raise(TaskBroadcast::TaskListChange, 0);
                        }};
}  // namespace

// ---- The daily one

void TaskManager::InitDailyTask(const gs2c_daily_task_info& message) {
    // This must come before m_dailyId is overwritten, or the former offer would stay in the list
    // beside the new one. An accepted task in m_getDic is not touched.
    if (message.task_id() != 0 && message.task_id() != m_dailyId) m_canGetDic.erase(m_dailyId);
    m_dailyId = message.task_id();
    m_dailyIdx = message.index();
    m_dailyStar = message.task_star();
    m_isBuyDailyTaskCount = message.buy_count();
    ReadQuickFinish(m_dailyIdx, m_dailyPay, m_dailyExp);
    if (m_dailyId != 0) {
        const auto accepted = m_getDic.find(m_dailyId);
        // An accepted task keeps its object, and with it its state and progress; just the star is
        // brought up to date. Building a new one here would put a task under way back among the
        // offers.
        if (accepted != m_getDic.end()) {
            m_currentDailyTask = accepted->second;
            m_currentDailyTask->SetStar(m_dailyStar);
        } else {
            m_currentDailyTask = Task::BuildDailyTask(m_dailyId, m_dailyStar, TaskState::TaskCanGet);
            m_canGetDic[m_dailyId] = m_currentDailyTask;
            m_currentDailyTask->SetTaskState(TaskState::TaskCanGet);
        }
        CountDailies();
    }
    Raise(TaskBroadcast::TaskListChange, 0);
}

int32_t TaskManager::DailiesADay() { return FreeTasks() + TasksToBuy(); }
int32_t TaskManager::DailiesLeft() const {
    // Up to the free count this gives the free tasks that remain, beyond it the purchases that
    // remain. With 10 free, 5 to buy and 2 bought, index 4 gives 6 and index 12 gives 3.
    return m_dailyIdx > FreeTasks() ? TasksToBuy() - m_isBuyDailyTaskCount : FreeTasks() - m_dailyIdx;
}
bool TaskManager::MustBuyDaily() const {
    return m_dailyIdx >= FreeTasks() && (m_isCanBuyDailyTask || m_isEndDailyTask);
}
void TaskManager::SetDailyStar(int32_t star) {
    m_dailyStar = star;
    if (m_currentDailyTask) m_currentDailyTask->SetStar(star);
    Raise(TaskBroadcast::TaskListChange, 0);
}
// Clears the flag at once, without waiting for the server; the next daily message that names a
// task counts it afresh.
void TaskManager::BoughtDaily() {
    m_isCanBuyDailyTask = false;
    Raise(TaskBroadcast::TaskListChange, 0);
}

int32_t TaskManager::DailyLimit() const {
    if (m_isCanBuyDailyTask) return FreeTasks() + TasksToBuy();
    if (m_isEndDailyTask) return m_dailyIdx;
    return FreeTasks() + (m_dailyIdx < 10 ? 0 : TasksToBuy());
}

// Looks among the offered tasks, then the accepted ones. A completed one is in neither, so a new
// record is built for it and marked as done by writing the field, which leaves the marks over the
// people alone. Gives null when the id is in none of the three.
std::shared_ptr<Task> TaskManager::GetDailyTask() const {
    for (const List* list : {&m_canGetDic, &m_getDic}) {
        if (const auto found = list->find(m_dailyId); found != list->end()) return found->second;
    }
    if (!m_completed.contains(m_dailyId)) return nullptr;
    auto done = Task::Build(m_dailyId);
    done->m_taskState = TaskState::TaskYetComplete;
    return done;
}

std::string TaskManager::GetDailyTaskDes() const {
    constexpr int32_t kPrice = 302500001;
    return Helpers::Language(kPrice, m_dailyPay, TableHelper::GetNumberString(m_dailyExp));
}

// The question can stay open while messages arrive, so it remembers just the id and the price and
// looks the task up again when answered. If the price has changed meanwhile, nothing is sent and
// the question is put again with the new one.
void TaskManager::OneKeyFinish(const std::shared_ptr<Task>& task) const {
    constexpr int32_t kPay = 302500003;
    const int32_t price = m_dailyPay;
    UIHelper::Ask(Helpers::Language(kPay, price, TableHelper::GetNumberString(m_dailyExp)),
                  [id = task->taskId(), price] {
                      const std::shared_ptr<Task> now = instance().GetDailyTask();
                      if (!now || now->taskId() != id || now->taskState() == TaskState::TaskCanComplete)
                          return;  // another one by now, or done
                      if (price != instance().m_dailyPay) return instance().OneKeyFinish(now);
                      if (!Money::CanPay(Currency_Type::Shoe_Type, price)) return;
                      // A task that is merely offered has to be accepted before the request to
                      // complete it goes out.
                      if (now->taskState() == TaskState::TaskCanGet) TaskMsg::SendGetDailyTaskMsg(0);
                      instance().m_paidTask = id;
                      TaskMsg::SendCompleteTaskMsg(id, 0, 0, 1);
                  });
}

// ---- Those that can be done several times

void TaskManager::InitResidentTask(const gs2c_all_resident_task_info& message) {
    hasResidentTask = false;
    for (const resident_task_info& info : message.all_resident_list()) {
        const bool isLeft = info.finish_count() < info.max_count();
        hasResidentTask = hasResidentTask || isLeft;
        // An accepted task is left as it is, but its remaining rounds have already counted towards
        // hasResidentTask above.
        if (m_getDic.contains(info.task_id())) continue;
        if (!isLeft) {
            m_canGetDic.erase(info.task_id());
            continue;
        }
        const auto task = Task::BuildResidentTask(info.task_id(), info.finish_count(), info.max_count());
        task->SetTaskState(TaskState::TaskCanGet);
        m_canGetDic[info.task_id()] = task;
    }
    Raise(TaskBroadcast::TaskListChange, 0);
}

void TaskManager::UpdateResidentTask(const resident_task_info& info) {
    const auto accepted = m_getDic.find(info.task_id());
    if (accepted != m_getDic.end()) {
        // The pointer is copied before the erase, which would otherwise take the task with it. The
        // same object then goes back among the offers with its target reset, so the next round
        // counts from nothing; after the last round it is in neither list.
        const auto task = accepted->second;
        m_getDic.erase(info.task_id());
        const bool isLeft = info.finish_count() < info.max_count();
        task->FinishCount = info.finish_count();
        task->MaxCount = info.max_count();
        task->SetTaskState(isLeft ? TaskState::TaskCanGet : TaskState::TaskYetComplete);
        if (task->m_taskTarget) task->m_taskTarget->Reset();
        if (isLeft) m_canGetDic[info.task_id()] = task;
    }
    // The message speaks of one task, so the flag is worked out again from both lists.
    const auto isResident = [](const auto& each) { return each.second->taskMainType() == Task_Type::ResidentDaily; };
    hasResidentTask = std::any_of(m_canGetDic.begin(), m_canGetDic.end(), isResident) ||
                      std::any_of(m_getDic.begin(), m_getDic.end(), isResident);
    Raise(TaskBroadcast::TaskListChange, 0);
}

// ---- The guild's

void TaskManager::InitGuildTask(const gs2c_guild_task& message) {
    std::vector<guild_task_info> ranked(message.guild_task_list().begin(), message.guild_task_list().end());
    // Tasks of equal rank keep the order in which the server sent them.
    std::stable_sort(ranked.begin(), ranked.end(),
                     [](const auto& a, const auto& b) { return a.task_rank() < b.task_rank(); });
    GuildInfo::instance().m_guildTaskNum = 0;
    m_GuildTaskList.clear();
    for (const guild_task_info& each : ranked) {
        // Each id may stand here once, because BeginNextOfGuild finds a task's place by its id and
        // steps on from there.
        if (std::find(m_GuildTaskList.begin(), m_GuildTaskList.end(), each.task_data_id()) == m_GuildTaskList.end()) {
            m_GuildTaskList.push_back(each.task_data_id());
        }
    }
    Raise(UIEventEnum::Guild_Task_Refresh);
    Raise(UIEventEnum::Guild_TaskInfo);
}

std::shared_ptr<Task> TaskManager::GetGuildTaskState(int32_t taskId) {
    if (std::find(m_GuildTaskList.begin(), m_GuildTaskList.end(), taskId) == m_GuildTaskList.end()) return nullptr;
    if (m_completed.contains(taskId)) {
        auto done = Task::Build(taskId);
        done->m_taskState = TaskState::TaskYetComplete;
        return done;
    }
    const auto task = Known(taskId);
    if (!m_canGetDic.contains(taskId)) return task;
    // Going back to TaskCanGet lets AcceptOfGuild send the request again. While an answer is
    // awaited the state stays TaskGoing and AcceptOfGuild returns without sending.
    if (!TaskMsg::IsAccepting(taskId)) task->m_taskState = TaskState::TaskCanGet;  // it was refused, or nobody answered
    AcceptOfGuild(*task);
    return task;
}

// Setting TaskGoing right after sending keeps repeated calls from sending the request twice.
void TaskManager::AcceptOfGuild(Task& task) {
    if (task.taskMainType() != Task_Type::Guild || task.taskState() != TaskState::TaskCanGet) return;
    TaskMsg::SendAcceptTaskMsg(task.taskId(), 0, 0, false);
    task.m_taskState = TaskState::TaskGoing;  // until the server confirms
}

// The next one of the list, whether it was offered or not; behind the last one, what the task itself leads to.
void TaskManager::BeginNextOfGuild(const Task& done) {
    const auto place = std::find(m_GuildTaskList.begin(), m_GuildTaskList.end(), done.taskId());
    const bool isListed = place != m_GuildTaskList.end() && std::next(place) != m_GuildTaskList.end();
    // With the list 7, 8, 9, finishing 7 gives 8. Finishing 9, or a task outside the list, gives
    // the last of its own m_nextTaskId, or 0 if it has none.
    const int32_t next = isListed ? *std::next(place) : done.m_nextTaskId.empty() ? 0 : done.m_nextTaskId.back();
    if (next == 0 || m_getDic.contains(next) || m_completed.contains(next)) return;
    const auto task = Known(next);
    if (task->taskState() == TaskState::TaskGoing || !IsCanGet(*task)) return;
    // The task has to be among the offers before it is accepted, since GetGuildTaskState retries
    // just those found there.
    m_cannotGetDic.erase(next);
    m_canGetDic.emplace(next, task);
    Sort(m_canGetDic);
    AcceptOfGuild(*task);
}

std::string TaskManager::Getguildtaskdoubile() {
    constexpr int32_t kTimes = 300605011;
    const GlobalVariableDef* global = Helpers::globalVariable();
    return global && global->m_guildtaskdoubile >= 1 ? Helpers::Language(kTimes, global->m_guildtaskdoubile) : "";
}
