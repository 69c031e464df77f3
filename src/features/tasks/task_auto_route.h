#pragma once
#include "features/tasks/task_path.h"
#include "framework/core/singletons.h"

// Leads the player to a place, and then does what he went there for. A newer walk takes the place of the last.
class TaskAutoRoute : public SingleInstance<TaskAutoRoute> {
public:
    using Action = Callback<void()>;

    static void AutoRoute(const TaskPath& tp, Action breakOff, Action finish, int32_t DemonID = -1);
    static void AutoRouteBreak(const TaskPath& tp, Action finish);  // no automatic fight goes on
    static bool IsUnderWay() { return instance().m_enabled; }

    TaskAutoRoute();

private:
    void AutoRouteFinish();
    void BreakOff();
    void Begin(const TaskPath& tp, Action breakOff, Action finish);

    Action m_break, m_finish;
    bool m_enabled = false;
};
