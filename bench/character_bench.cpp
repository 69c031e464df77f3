// What the character window costs, with a full bag: its first opening, later ones, and an item that arrives meanwhile.
#include "items/items_practice.h"
#include "support/frame_costs.h"
#include "ui/ui_manager.h"

using FrameCosts::World;

namespace {
template <class Action>
double CostOf(const Action& action) {
    constexpr int kFrames = 4;
    // Half a second passes before the measured call, so what the last closing or taking left to do
    // isn't charged to this action.
    World().Advance(0.5f);
    return FrameCosts::Of(kFrames, action);
}

void Open() { UIManager::instance().OpenUI("UIMainCharacter"); }
void Close() { UIManager::instance().CloseAllUI(); }

void FirstOpening(benchmark::State& state) {
    World();
    for (auto _ : state) state.SetIterationTime(CostOf(&Open));
    Close();
}
// A single iteration, because a second opening in the same process would already be a later one.
BENCHMARK(FirstOpening)->Iterations(1)->UseManualTime()->Unit(benchmark::kMillisecond);

void LaterOpening(benchmark::State& state) {
    for (auto _ : state) {
        state.SetIterationTime(CostOf(&Open));
        // Left out of the figure, as only the time handed to SetIterationTime counts; the next
        // round needs the window closed.
        Close();
    }
}
BENCHMARK(LaterOpening)->Iterations(50)->UseManualTime()->Unit(benchmark::kMillisecond);

void ItemArrives(benchmark::State& state) {
    constexpr int32_t kBundle = 70000013;
    Open();
    for (auto _ : state) {
        state.SetIterationTime(CostOf([] { GiveItem(World().link, kBundle, 1, 1); }));
        // Each round must begin with the same bag, so the bundle goes out again.
        TakeItems(World().link, kBundle, 1);
    }
    Close();
}
BENCHMARK(ItemArrives)->Iterations(50)->UseManualTime()->Unit(benchmark::kMillisecond);
}  // namespace
