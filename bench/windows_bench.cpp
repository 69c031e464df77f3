// The first opening of every window, one after the other: what the slowest costs, and which that is.
#include "support/frame_costs.h"
#include "support/look_over.h"
#include "ui/ui_manager.h"

namespace {
void SlowestFirstOpening(benchmark::State& state) {
    constexpr int kFrames = 4;
    PracticeWorld& world = FrameCosts::World();
    for (auto _ : state) {
        std::pair<double, std::string> slowest;
        for (const std::string& name : AllPanels()) {
            UIManager::instance().CloseAllUI();
            UIManager::instance().OpenUI("UIMain");
            world.Advance(0.5f);
            const double cost = FrameCosts::Of(kFrames, [&] { UIManager::instance().OpenUI(name); });
            slowest = std::max(slowest, std::pair(cost, name));
        }
        state.SetIterationTime(slowest.first);
        state.SetLabel(slowest.second);
    }
}
BENCHMARK(SlowestFirstOpening)->Iterations(1)->UseManualTime()->Unit(benchmark::kMillisecond);
}  // namespace
