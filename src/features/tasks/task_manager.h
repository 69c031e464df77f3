#pragma once
#include <unordered_set>

#include "features/tasks/task.h"
#include "framework/core/singletons.h"

class Item;
enum class NPC_State_Type : int32_t;
namespace ProtoNetWorkMessage {
class gs2c_all_resident_task_info;
class gs2c_daily_task_info;
class gs2c_guild_task;
class gs2c_init_task_list;
class gs2c_reset_task_list;
class resident_task_info;
}  // namespace ProtoNetWorkMessage

// What the player did and has to do, as the server tells it. Each task stands in one list at most: it can't be had yet,
// can be had, or is under way.
class TaskManager : public SingleInstance<TaskManager> {
public:
    using List = OrderedMap<int32_t, std::shared_ptr<Task>>;

    // The server's words. A second list in play keeps the tasks that are known.
    void InitTaskData(const ProtoNetWorkMessage::gs2c_init_task_list& message);
    void ReInitTaskData(const ProtoNetWorkMessage::gs2c_reset_task_list& message);
    void AcceptTask(int32_t taskId);
    void ProgressUpdate(int32_t taskId, int32_t progress);
    void CompleteTask(int32_t taskId);
    void GiveUpTask(int32_t taskId);

    // What the player does himself.
    void CheckByUpgrade(int32_t level);
    void UpgradeProgressGather(int32_t itemId);  // came or went
    void CampProgressUpdate(int32_t campId);
    void UseItemGetTask(const Item& item);  // accepts the task that the item starts

    bool IsCompleteTask(int32_t taskId) const { return m_completed.contains(taskId); }
    bool IsCanGet(Task& task);  // and makes it so
    std::shared_ptr<Task> IsExistYetTaskWithPick(int32_t objectId) const;
    NPC_State_Type GetNpcState(int32_t npcId) const;
    Tasks GetTaskListByNpc(int32_t npcId) const;  // to hand in, then to accept
    Tasks getList() const;                        // under way
    void ParseTaskList(TaskState state, Tasks& list) const;
    std::vector<int32_t> GetTaskTargetMonster() const;
    static bool GatherBlackIronOreTask();  // goes for the nearest mine; false when there is none

    // The task window shows this task while it is listed, else the first of the kind.
    void Choose(const Task& task);
    void Choose(Task_Type kind);
    std::shared_ptr<Task> ChosenOf(const Tasks& listed) const;

    // The daily task, those that can be done several times, and the guild's (repeated_tasks.cpp).
    void InitDailyTask(const ProtoNetWorkMessage::gs2c_daily_task_info& message);
    std::shared_ptr<Task> GetDailyTask() const;
    std::string GetDailyTaskDes() const;
    void OneKeyFinish(const std::shared_ptr<Task>& task) const;
    int32_t DailyLimit() const;
    static int32_t DailiesADay();  // with those that the player may buy
    int32_t DailiesLeft() const;   // of the free ones, then of those
    bool MustBuyDaily() const;     // before the next one, if that can be
    void SetDailyStar(int32_t star);
    void BoughtDaily();
    void InitResidentTask(const ProtoNetWorkMessage::gs2c_all_resident_task_info& message);
    void UpdateResidentTask(const ProtoNetWorkMessage::resident_task_info& info);
    void InitGuildTask(const ProtoNetWorkMessage::gs2c_guild_task& message);
    const std::vector<int32_t>& GetGuildTaskList() const { return m_GuildTaskList; }
    std::shared_ptr<Task> GetGuildTaskState(int32_t taskId);  // accepts one that is offered
    static std::string Getguildtaskdoubile();

    std::unordered_set<int32_t> m_completed;
    int32_t m_dailyId = 0, m_dailyIdx = 0, m_dailyStar = 0, m_isBuyDailyTaskCount = 0;
    std::shared_ptr<Task> m_currentDailyTask;
    bool m_isCanBuyDailyTask = false, m_isEndDailyTask = false;
    int32_t m_dailyPay = 0, m_dailyExp = 0;  // price and experience of finishing it at once
    int32_t m_paidTask = 0;                  // whose hand-in waits for the server
    bool hasResidentTask = false;
    bool IsFinishGuildTask = false;
    int32_t m_doneForGuild = 0;  // the last one, until he has seen where it is handed in
    int32_t m_GatherItemId = 0;

private:
    template <class Offered>
    void Offer(const Offered& offered, bool withResident);
    std::shared_ptr<Task> Known(int32_t taskId) const;
    void FollowUp(const Task& done);
    void BeginNextOfGuild(const Task& done);
    static void AcceptOfGuild(Task& task);
    void WaitForPeace();
    void LookForPeace();
    static bool FrontTaskIsComplete(const Task& task);
    static void Sort(List& list);

    List m_cannotGetDic, m_canGetDic, m_getDic;
    int32_t m_chosenTask = 0;
    Task_Type m_chosenKind{};
    std::vector<int32_t> m_GuildTaskList;
    TimeTaskManager::Task m_showsGuildTasks;
};
