// What the main screen costs: a frame's game side while nothing happens, and the reminders after one item has changed.
#include <benchmark/benchmark.h>

#include <ctime>

#include "features/main_screen/main_panel.h"
#include "game/red_dots.h"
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

double Frames(int count) {
    Camera& camera = *Scene::Find("UI Root/Camera")->Get<Camera>();
    const double start = Now();
    for (int i = 0; i < count; ++i) {
        World().Step(kFrame);
        benchmark::DoNotOptimize(BuildUiDrawList(camera).vertices.data());
    }
    return (Now() - start) / count;
}

// Beyond what the same frames cost without it.
void AtRest(benchmark::State& state) {
    constexpr int kFrames = 60;
    World().Advance(2);
    const Ref<UIMain> screen = UIManager::instance().GetUI<UIMain>();
    for (auto _ : state) {
        const double with = Frames(kFrames);
        screen->Hide();
        Frames(1);
        const double without = Frames(kFrames);
        screen->Show();
        Frames(1);
        state.SetIterationTime(std::max(with - without, 0.0));
    }
}
BENCHMARK(AtRest)->Iterations(20)->UseManualTime()->Unit(benchmark::kMillisecond);

void RemindersOfAnItem(benchmark::State& state) {
    World();
    for (auto _ : state) {
        XRedDotMgr::instance().UpdateRedDot({XRedDotEnum::EquipSmrit, XRedDotEnum::EquipForge, XRedDotEnum::Skill});
    }
}
BENCHMARK(RemindersOfAnItem)->Unit(benchmark::kMillisecond);
}  // namespace
