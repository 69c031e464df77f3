#pragma once
#include "framework/time/time_task.h"
#include "platform/objects/clock.h"

// A tick that ends with its owner: one task of the scheduler, with callbacks for each period and for the end. Times
// that are not above 0 leave it without effect.
class Timer : public Tracked {
public:
    static constexpr float kForever = 3.4028235e38f;

    Timer(float maxTime, Callback<void()> endAction);
    Timer(float updateTime, float maxTime, Callback<void()> updateAction, Callback<void()> endAction = {});
    Timer(const Timer&) = delete;
    Timer& operator=(const Timer&) = delete;
    ~Timer() override { Destroy(); }

    // No callback runs after this.
    void Destroy();

private:
    void UpdateDevice();
    void EndDevice();

    bool m_enbled = false;
    TimeTaskManager::Task m_timer;
    Callback<void()> m_updateAction, m_endAction;
};

// A stopwatch on game time.
class TimeCounter {
public:
    explicit TimeCounter(float endtime = 0) : m_endTime(endtime) {}

    float GetPassTime() const { return static_cast<float>(Clock::Time() - m_startTime); }
    float GetEndTime() const { return m_endTime - GetPassTime(); }               // what is left; below 0 afterwards
    void AddStartTime(float time) { m_startTime += static_cast<double>(time); }  // so much does not count
    void ResetCounter() { m_startTime = Clock::Time(); }

private:
    double m_startTime = Clock::Time();  // a float would get coarse after a day of play
    float m_endTime;
};

// A number that wraps around.
class Counter {
public:
    explicit Counter(int32_t number = 0) : m_number(number) {}
    int32_t number() const { return m_number; }
    int32_t Add(int32_t number) { return m_number += number; }
    int32_t sub(int32_t number) { return m_number -= number; }
    friend int32_t operator+(const Counter& a, const Counter& b) { return a.m_number + b.m_number; }

private:
    int32_t m_number;
};
