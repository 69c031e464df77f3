#pragma once
#include <memory>
#include <vector>

#include "framework/core/singletons.h"
#include "framework/time/timers.h"

// Calls at each whole hour of the server's day.
class WholePointTime : public SingleInstance<WholePointTime> {
public:
    void Start(int64_t now);  // the server's Unix seconds; forgets whoever was entered before
    void Stop() { m_timer = nullptr; }
    void Add(Callback<void()> call) { m_list.push_back(std::move(call)); }

private:
    void Tick();
    void Wait(float seconds);

    std::unique_ptr<Timer> m_timer, m_last;  // the last one is in the midst of its own call
    std::vector<Callback<void()>> m_list;
};
