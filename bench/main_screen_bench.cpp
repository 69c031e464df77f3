// What the main screen costs: a frame's game side while nothing happens, and the reminders after one item has changed.
#include "features/main_screen/main_panel.h"
#include "game/red_dots.h"
#include "support/frame_costs.h"
#include "ui/ui_manager.h"

using FrameCosts::Frames, FrameCosts::World;

namespace {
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
        state.SetIterationTime(std::max(with - without, 0.0) / kFrames);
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
