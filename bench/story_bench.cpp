// The whole story, from the guide's first words to the boss, client and practice server in turns, without a window.
#include <benchmark/benchmark.h>

#include "framework/helpers/helpers.h"
#include "platform/objects/clock.h"
#include "support/heard_log.h"
#include "support/practice_world.h"
#include "support/story_player.h"

namespace {
void TheWholeStory(benchmark::State& state) {
    constexpr int32_t kBoss = 10010;
    const HeardLog log;
    for (auto _ : state) {
        PracticeWorld world(PracticeWorld::Who::FirstTimer);
        const int64_t begin = PracticeServer::Now();
        StoryPlayer player(world);
        if (!player.PlayUntilDone(kBoss)) state.SkipWithError(player.Standing().c_str());
        state.counters["minutes of play"] = static_cast<double>(PracticeServer::Now() - begin) / 60'000;
        state.counters["level"] = Helpers::level();
        state.counters["errors"] = static_cast<double>(HeardLog::Errors().size());
    }
    if (!HeardLog::Errors().empty()) state.SetLabel(HeardLog::Errors().front());
}
BENCHMARK(TheWholeStory)->Unit(benchmark::kSecond)->Iterations(1);
}  // namespace
