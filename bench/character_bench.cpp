// What the character window costs, with a full bag: its first opening, later ones, and an item that arrives meanwhile.
#include <benchmark/benchmark.h>

#include <ctime>

#include "items/items_practice.h"
#include "platform/objects/scene_object.h"
#include "platform/widgets/draw_list.h"
#include "platform/world/camera.h"
#include "support/practice_world.h"
#include "ui/ui_manager.h"

namespace {
constexpr float kFrame = 1.0f / 30.0f;

double Now() {
    timespec time{};
    clock_gettime(CLOCK_PROCESS_CPUTIME_ID, &time);
    return static_cast<double>(time.tv_sec) + static_cast<double>(time.tv_nsec) * 1e-9;
}

PracticeWorld& World() {
    static auto* world = new PracticeWorld;
    return *world;
}

// The frames after something happened, with the interface made ready for drawing.
double Frames() {
    constexpr int kCount = 4;
    Camera& camera = *Scene::Find("UI Root/Camera")->Get<Camera>();
    const double start = Now();
    for (int i = 0; i < kCount; ++i) {
        World().Step(kFrame);
        benchmark::DoNotOptimize(BuildUiDrawList(camera).vertices.data());
    }
    return Now() - start;
}

// What it costs beyond the frames that pass anyway.
template <class Action>
double CostOf(const Action& action) {
    World().Advance(0.5f);
    const double usual = Frames(), start = Now();
    action();
    return std::max(Now() - start + Frames() - usual, 0.0);
}

void Open() { UIManager::instance().OpenUI("UIMainCharacter"); }
void Close() { UIManager::instance().CloseAllUI(); }

void FirstOpening(benchmark::State& state) {
    World();
    for (auto _ : state) state.SetIterationTime(CostOf(&Open));
    Close();
}
BENCHMARK(FirstOpening)->Iterations(1)->UseManualTime()->Unit(benchmark::kMillisecond);

void LaterOpening(benchmark::State& state) {
    for (auto _ : state) {
        state.SetIterationTime(CostOf(&Open));
        Close();
    }
}
BENCHMARK(LaterOpening)->Iterations(50)->UseManualTime()->Unit(benchmark::kMillisecond);

void ItemArrives(benchmark::State& state) {
    constexpr int32_t kBundle = 70000013;
    Open();
    for (auto _ : state) {
        state.SetIterationTime(CostOf([] { GiveItem(World().link, kBundle, 1, 1); }));
        TakeItems(World().link, kBundle, 1);
    }
    Close();
}
BENCHMARK(ItemArrives)->Iterations(50)->UseManualTime()->Unit(benchmark::kMillisecond);
}  // namespace
