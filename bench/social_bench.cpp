// What other people cost: a new line in the open chat window, which keeps 50, and the rankings with 45 rows.
#include "features/chat/sms_manager.h"
#include "support/frame_costs.h"
#include "ui/ui_manager.h"

using FrameCosts::World;

namespace {
// Ten a second: one in every third frame, beyond what the frames cost without them.
void ChatLine(benchmark::State& state) {
    constexpr int kApart = 3;
    World();
    SMSManager::instance().ChatChangeType = ChatChannel_Type::World;
    UIManager::instance().OpenUI("UIChat");
    World().Advance(1);
    for (auto _ : state) {
        state.SetIterationTime(FrameCosts::Of(kApart, [] {
            SMSManager::instance().Add({.channel = ChatChannel_Type::World,
                                        .id = 902,
                                        .name = "听雨眠",
                                        .text = "有人去赤枫岭吗，缺一个道士",
                                        .career = 3});
        }));
    }
    UIManager::instance().CloseUI(*UIManager::instance().GetUI("UIChat"));
}
BENCHMARK(ChatLine)->Iterations(200)->UseManualTime()->Unit(benchmark::kMillisecond);

void RankingsOpen(benchmark::State& state) {
    constexpr int kAnswered = 8;
    const auto open = [] { UIManager::instance().OpenUI("UIRankingList"); };
    World();
    open();
    for (auto _ : state) {
        UIManager::instance().CloseAllUI();
        World().Advance(0.5f);
        state.SetIterationTime(FrameCosts::Of(kAnswered, open));
    }
}
BENCHMARK(RankingsOpen)->Iterations(30)->UseManualTime()->Unit(benchmark::kMillisecond);
}  // namespace
