#pragma once
#include "features/tasks/task.h"

// What the player is on his way to talk about: the dialogue opens with it.
class TaskNpc {
public:
    static std::shared_ptr<Task>& g_data();
};
