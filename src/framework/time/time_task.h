#pragma once
#include "framework/core/singletons.h"

// A callback that comes due on the game's fixed step. The caller keeps the handle to pause, query or cancel it; it ends
// with the object that it calls.
//
// Times are single-precision sums of steps, so 0.1 s at steps of 0.02 s come due in the sixth.
class TimeTask {
public:
    // Once after so many seconds; at 0 or less in the next step.
    TimeTask(Callback<void()> fun, float time);
    // Every updateTime seconds, in each step at 0 or less. Ends after `time` seconds with `over`; at 0 it goes on.
    TimeTask(Callback<void()> fun, float time, float updateTime, Callback<void()> over = {});

    float GetPassTime() const { return m_time; }
    float GetRemainingTime() const { return m_tagTime - m_time; }
    float GetToGetherPer() const { return m_time / m_tagTime; }
    // The time that has passed stays; a target behind it ends the task in the next step.
    void ChangeTargetTime(float time);

    void Stop() { m_bIsStop = true; }
    void Work() { m_bIsStop = false; }
    void NoUse() { m_fun = {}; }  // the end still comes, with its own callback
    void Destroy();               // pauses for good and lets go of both callbacks

    // Adds a step; true once the task is over.
    bool Update(float time) { return Advance(time) && Run(); }

private:
    friend class TimeTaskManager;

    // Whether something comes due.
    bool Advance(float time) {
        if (m_bIsStop || m_isRemoved) return false;
        m_time += time;
        m_updateCount += time;
        return m_updateCount >= m_updateTime || (m_time >= m_tagTime && m_tagTime > 0);
    }
    bool Run();
    void RunPeriods();

    float m_time = 0;
    float m_tagTime = 0;
    float m_updateCount = 0;
    float m_updateTime = 0;
    bool m_bIsStop = false;
    bool m_isOnce = false;
    bool m_isRemoved = false;
    Callback<void()> m_fun;
    Callback<void()> m_over;
};

// Runs the tasks in the order in which they were added. One added in a callback first runs in the next step.
class TimeTaskManager : public SingleInstance<TimeTaskManager> {
public:
    using Task = std::shared_ptr<TimeTask>;

    Task AddTask(Callback<void()> fun, float time);
    Task AddTask(Callback<void()> fun, float time, float updateTime, Callback<void()> over = {});
    // Nothing of the task runs after this call. Harmless for one that is over, and for none.
    void RemoveTask(const Task& task);

    void Update();   // once in each fixed step
    void Release();  // destroys every task, when a role leaves the game
    void Stop() { m_isStop = true; }
    void Start() { m_isStop = false; }

private:
    std::vector<Task> m_taskList;
    std::vector<Task> m_willAdd;
    bool m_areSomeRemoved = false;  // they leave the list before the next walk
    bool m_isStop = false;
};
