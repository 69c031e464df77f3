#pragma once
#include "combat/auto_realize.h"

class Task;

// Gathers one thing after the other nearby, as long as they are wanted.
class AutoPick : public Pursuit {
public:
    explicit AutoPick(std::function<bool()> isWanted = [] { return true; }) : m_isWanted(std::move(isWanted)) {}

    bool GoOn() override;
    bool Outlasts(Change change) const override { return change == Change::Battle; }
    void Ended() override;

private:
    static constexpr float kEvery = 0.5f;
    std::function<bool()> m_isWanted;
    float m_sinceLook = kEvery;
};

// Sets out for a task that has just been accepted, once the player has closed his window: the giver may have more to
// say, and the answer may come late.
class TaskDeparture : public Pursuit {
public:
    explicit TaskDeparture(std::shared_ptr<Task> task) : m_task(std::move(task)) {}
    static void Begin(const std::shared_ptr<Task>& task);  // where he isn't at something else

    bool GoOn() override;
    bool Outlasts(Change) const override { return false; }

private:
    std::shared_ptr<Task> m_task;
};

// Plays a task for the player: once at its place it does what the task needs, and hands it in when it is done.
class TaskAutoProcess : public Pursuit {
public:
    explicit TaskAutoProcess(std::shared_ptr<Task> task) : m_task(std::move(task)) {}
    static void Start(const std::shared_ptr<Task>& task);
    static void Resume(const std::shared_ptr<Task>& task);  // where he isn't at something else
    static std::shared_ptr<Task> AutoTask();
    static bool TakesSpoils(const Task& task);  // he hunts for it here: he fetches them, and goes home by himself then

    bool GoOn() override;
    bool Outlasts(Change change) const override;
    bool IsLeaving() const override { return m_sinceDone > 0; }
    void Ended() override;

private:
    void ImplementTarget();
    static bool StrikesBack();

    std::shared_ptr<Task> m_task;
    bool m_processTarget = false;
    float m_sinceDone = 0;
    bool m_hasSpoils = false;
    std::optional<AutoPick> m_gathering;
};
