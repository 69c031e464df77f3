#pragma once
#include <memory>
#include <string>
#include <vector>

#include "features/tasks/task_path.h"
#include "features/tasks/task_target.h"
#include "framework/time/time_task.h"
#include "platform/base/math.h"

enum class TaskState : int32_t { TaskCannotGet, TaskCanGet, TaskGoing, TaskCanComplete, TaskYetComplete };

enum class Task_Type : int32_t { None, Main, Feeder, Daily, Guild, Order, Transmigration, Carriage, ResidentDaily };

class PropData;
struct TaskDef;

// One of the player's tasks, as the server tells it.
class Task : public Tracked, public std::enable_shared_from_this<Task> {
public:
    static constexpr int32_t kEscort = 789846513;  // stands in the tracker while a carriage is escorted

    // An unknown id is logged, and gives a task without texts, target and ways.
    static std::shared_ptr<Task> Build(int32_t taskId);
    static std::shared_ptr<Task> BuildResidentTask(int32_t taskId, int32_t finishCount, int32_t maxCount);
    static std::shared_ptr<Task> BuildDailyTask(int32_t taskId, int32_t star, TaskState state);
    static std::shared_ptr<Task> BuildEscort(int32_t carriageState, int32_t carriageType);

    int32_t taskId() const;
    Task_Type taskMainType() const { return m_taskMainType; }
    Task_Detai_Type taskType() const { return m_taskType; }
    TaskState taskState() const { return m_taskState; }
    int32_t startNpc() const;
    int32_t endNpc() const;
    bool isComplete() const { return m_taskTarget && m_taskTarget->IsComplete(); }
    bool IsByItem() const;  // begins with the use of an item, and is never offered

    // The server's word changes the state.
    void SetTaskState(TaskState state);  // and the marks over the people at both ends
    void Accept();
    void ProgressUpdate(int32_t progress);
    void GiveUp();
    void Completed();
    void SetStar(int32_t star);  // of the daily task: what it asks for and gives

    // What a touch on the task does: leads to whom it begins or ends with, or to where it is done (task_process.cpp).
    void Process();
    void RunToNPC();
    static std::shared_ptr<Task>& g_data();  // stepped last

    // Texts.
    std::string GetProgress() const;      // "(3/10)"
    std::string GetDetalTypeDes() const;  // "讨伐"
    std::string GetSignin() const;        // what to do now
    std::string TargetText() const;       // "击败 山魈"
    std::string StartTalk() const { return FirstLine(m_startNpcTalk); }
    std::string EndTalk() const { return FirstLine(m_endNpcTalk); }
    bool IsCounted() const;

    explicit Task(const TaskDef& def) : m_td(&def) {}

    const TaskDef* m_td;  // never absent
    std::string m_taskName, m_taskDescription, m_startNpcTalk, m_endNpcTalk;
    Task_Type m_taskMainType{};
    Task_Detai_Type m_taskType{};
    TaskState m_taskState = TaskState::TaskCannotGet;
    std::vector<int32_t> m_lastTaskId, m_nextTaskId;
    std::optional<TaskTarget> m_taskTarget;
    std::vector<std::shared_ptr<PropData>> m_taskReward;
    std::optional<TaskPath> m_receive, m_complete, m_target, m_continuePath1, m_continuePath2;
    int32_t FinishCount = 0, MaxCount = 0;  // of one that can be done several times a day

private:
    static std::string FirstLine(const std::string& text);
    void ReadRow();
    void ReadPaths();
    std::optional<TaskPath> Continuation() const;
    void SendTo(const TaskPath& place, Callback<void()> then) const;
    void LeaveOff() const;  // whoever is on his way for it stays where he is

    int32_t m_star = 0;
};
using Tasks = std::vector<std::shared_ptr<Task>>;
