#pragma once
#include "features/tasks/task.h"
#include "framework/core/singletons.h"

// Plays a task for the player: once at its place it does what the task needs, and hands it in when it is done.
class TaskAutoProcess : public SingleInstance<TaskAutoProcess> {
public:
    static void Start(std::shared_ptr<Task> task);  // null: nothing more
    static void Stop();
    const std::shared_ptr<Task>& AutoTask() const { return m_task; }

private:
    void Tick();
    void ImplementTarget() const;

    std::shared_ptr<Task> m_task;
    TimeTaskManager::Task m_timer;
    bool m_processTarget = false;
};

// Gathers one thing after the other nearby.
class AutoPick : public SingleInstance<AutoPick> {
public:
    static void Start();
    static void Stop();
    static void Leave();  // for another place, with whatever task it was for
    static bool IsOn() { return instance().m_timer != nullptr; }

private:
    void UpdatePick();

    TimeTaskManager::Task m_timer;
};
