// What other people cost: a new line in the open chat window, which keeps 50, and the rankings with 45 rows.
#include <benchmark/benchmark.h>

#include <ctime>

#include "features/chat/sms_manager.h"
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
    return Now() - start;
}

// Ten a second: one in every third frame, beyond what the frames cost without them.
void ChatLine(benchmark::State& state) {
    constexpr int kApart = 3;
    World();
    UIManager::instance().OpenUI("UIChat");
    World().Advance(1);
    for (auto _ : state) {
        const double usual = Frames(kApart), start = Now();
        SMSManager::instance().Add({.channel = ChatChannel_Type::World,
                                    .id = 902,
                                    .name = "听雨眠",
                                    .text = "有人去赤枫岭吗，缺一个道士",
                                    .career = 3});
        state.SetIterationTime(std::max(Now() - start + Frames(kApart) - usual, 0.0));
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
        const double usual = Frames(kAnswered), start = Now();
        open();
        state.SetIterationTime(std::max(Now() - start + Frames(kAnswered) - usual, 0.0));
    }
}
BENCHMARK(RankingsOpen)->Iterations(30)->UseManualTime()->Unit(benchmark::kMillisecond);
}  // namespace
