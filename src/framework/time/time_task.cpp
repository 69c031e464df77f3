/*
 * Runs callbacks after a delay or at a period, on the fixed step. AddTask parks a task in a
 * waiting list; Update moves it into the main list, advances each task by the step and runs those
 * that are due. Removal just sets flags, and the entry is erased at the start of a later Update,
 * so the list does not shift during the walk.
 */
#include "framework/time/time_task.h"

#include "framework/core/debug_helper.h"
#include "platform/objects/clock.h"

namespace {
void Call(const Callback<void()>& callback, const char* name) {
    const Callback<void()> held = callback;  // it may let go of itself
    try {
        held();
    } catch (const std::exception& error) {
        DebugHelper::LogError(DebugTypeEnum::RunningLog,
                              std::string(name) + " run error, eventName is TimeTaskex is " + error.what());
    }
}
}  // namespace

TimeTask::TimeTask(Callback<void()> fun, float time)
    : m_tagTime(time), m_updateTime(std::max(0.0f, time)), m_isOnce(true), m_fun(std::move(fun)) {}

TimeTask::TimeTask(Callback<void()> fun, float time, float updateTime, Callback<void()> over)
    : m_tagTime(time), m_updateTime(updateTime), m_fun(std::move(fun)), m_over(std::move(over)) {}

void TimeTask::ChangeTargetTime(float time) {
    m_tagTime = time;
    // A single task comes due by its period, which therefore has to follow the target.
    if (m_isOnce) m_updateTime = std::max(0.0f, time);
}

void TimeTask::Destroy() {
    m_bIsStop = true;
    m_fun = {};
    m_over = {};
}

bool TimeTask::Run() {
    const auto isGone = [](const Callback<void()>& callback) { return callback && !callback.IsAlive(); };
    // A callback cleared by NoUse is empty, not gone, so such a task still lives to its end.
    if (isGone(m_fun) && (!m_over || isGone(m_over))) return true;
    if (m_isOnce) {
        Call(m_fun, "m_fun");
        return true;
    }
    RunPeriods();
    if (m_isRemoved || m_time < m_tagTime || m_tagTime <= 0) return false;
    Call(m_over, "m_over");
    return true;
}

// A step that spans several periods makes up for each.
void TimeTask::RunPeriods() {
    // With a period of 2, a step of 4.5 gives two calls and leaves 0.5 for the next step.
    while (m_updateCount >= m_updateTime && !m_isRemoved) {
        Call(m_fun, "m_fun");
        const float rest = m_updateCount - m_updateTime;
        // Subtracting a zero, negative or vanishingly small period does not lower the count, and
        // the loop would not end.
        if (!(rest < m_updateCount)) {  // no period to speak of: once a step
            m_updateCount = 0;
            return;
        }
        m_updateCount = rest;
    }
}

TimeTaskManager::Task TimeTaskManager::AddTask(Callback<void()> fun, float time) {
    return m_willAdd.emplace_back(std::make_shared<TimeTask>(std::move(fun), time));
}

TimeTaskManager::Task TimeTaskManager::AddTask(Callback<void()> fun, float time, float updateTime,
                                               Callback<void()> over) {
    return m_willAdd.emplace_back(std::make_shared<TimeTask>(std::move(fun), time, updateTime, std::move(over)));
}

void TimeTaskManager::RemoveTask(const Task& task) {
    if (!task || task->m_isRemoved) return;
    // Work can lift the pause but not the removal mark, so a removed task stays dead.
    task->m_bIsStop = task->m_isRemoved = m_areSomeRemoved = true;
}

void TimeTaskManager::Update() {
    if (m_isStop) return;
    m_taskList.insert(m_taskList.end(), m_willAdd.begin(), m_willAdd.end());
    m_willAdd.clear();
    if (std::exchange(m_areSomeRemoved, false)) {
        std::erase_if(m_taskList, [](const Task& task) { return task->m_isRemoved; });
    }
    const float step = Clock::Delta();
    for (std::size_t i = 0; i < m_taskList.size(); ++i) {  // a callback may release them all
        if (!m_taskList[i]->Advance(step)) continue;
        // Holds the task while it runs, since Release in its callback empties the list.
        const Task task = m_taskList[i];
        if (task->Run()) RemoveTask(task);
    }
}

void TimeTaskManager::Release() {
    // The lists are emptied first, so a task added while the old ones are destroyed is not lost
    // with them.
    for (auto* list : {&m_willAdd, &m_taskList}) {
        for (const Task& task : std::exchange(*list, {})) task->Destroy();
    }
}
