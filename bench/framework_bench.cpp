/*
 * Times an event raised to ten listeners, and an update of a task manager whose ten thousand tasks
 * all wait far in the future. Listeners and tasks are set up before the timed loops, so only
 * raising and updating are measured.
 */
#include <benchmark/benchmark.h>

#include "framework/core/ui_events.h"
#include "framework/time/time_task.h"

namespace {
struct Panel : Tracked {
    int32_t sum = 0;
    void OnHp(int32_t now, int32_t max) { sum += now + max; }
};
}  // namespace

static void RaiseToTenHandlers(benchmark::State& state) {
    auto& bus = UIEM::instance();
    std::vector<Panel> panels(10);
    for (Panel& panel : panels) bus.AddEvent(UIEventEnum::MainHeadHpInfoChange, &panel, &Panel::OnHp);
    for (auto _ : state) bus.OnEvent(UIEventEnum::MainHeadHpInfoChange, 80, 100);
    // The bus outlives the panels, so their handlers go before the vector does.
    for (Panel& panel : panels) bus.RemoveEvent(UIEventEnum::MainHeadHpInfoChange, &panel, &Panel::OnHp);
}
BENCHMARK(RaiseToTenHandlers);

static void StepOverTenThousandWaitingTasks(benchmark::State& state) {
    TimeTaskManager manager;
    for (int32_t i = 0; i < 10'000; ++i) manager.AddTask([] {}, 1e9f, 1e9f);
    for (auto _ : state) manager.Update();
}
BENCHMARK(StepOverTenThousandWaitingTasks);
