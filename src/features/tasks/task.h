#pragma once
#include <cstdint>
#include <memory>
#include <vector>

enum class TaskState : int32_t { TaskCannotGet, TaskCanGet, TaskGoing, TaskCanComplete, TaskYetComplete };

enum class Task_Type : int32_t { Main = 1, Feeder, Daily, Guild, Order, Transmigration, Carriage, ResidentDaily };

struct TaskDef;

// One of the player's tasks, as the server tells it.
class Task : public std::enable_shared_from_this<Task> {
public:
    explicit Task(const TaskDef& def) : m_td(&def) {}

    int32_t taskId() const;
    Task_Type taskMainType() const { return m_taskMainType; }
    TaskState taskState() const { return m_taskState; }

    const TaskDef* m_td;  // never absent
    Task_Type m_taskMainType{};
    TaskState m_taskState = TaskState::TaskCannotGet;
};

using Tasks = std::vector<std::shared_ptr<Task>>;
