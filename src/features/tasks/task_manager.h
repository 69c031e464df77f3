#pragma once
#include <unordered_set>

#include "features/tasks/task.h"
#include "framework/core/singletons.h"

class Item;

// What the player did and has to do.
class TaskManager : public SingleInstance<TaskManager> {
public:
    bool IsCompleteTask(int32_t taskId) const { return m_completed.contains(taskId); }

    void UseItemGetTask(const Item& item);  // accepts the task that the item starts

    std::unordered_set<int32_t> m_completed;
    int32_t m_dailyIdx = 0;
    int32_t m_GatherItemId = 0;
};
