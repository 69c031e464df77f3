// An hour of automatic battle, client and practice server in turns, 30 frames a second, without a window.
#include <benchmark/benchmark.h>
#include <malloc.h>

#include "combat/auto_realize.h"
#include "framework/helpers/helpers.h"
#include "support/heard_log.h"
#include "support/practice_world.h"
#include "units/main_character.h"
#include "units/unit_records.h"

namespace {
void AnHourOfBattle(benchmark::State& state) {
    constexpr int32_t kHuntingGround = 1004, kHour = 3600, kSettled = 600;
    const HeardLog log;
    PracticeWorld world;
    AutoRealize& engine = AutoRealize::instance();
    std::size_t settled = 0;
    const int64_t before = Helpers::playerInfo().m_exp;
    for (auto _ : state) {
        engine.BeginFindWayAndReachTargetAutoFight({kHuntingGround, {40.7f, 0, 45.1f}});
        for (int32_t second = 0; second < kHour; ++second) {
            // Memory is noted after 600 of the 3600 seconds, so the growth reported below covers
            // the last 50 minutes and not the filling of caches at the start.
            if (second == kSettled) settled = mallinfo2().uordblks;
            // Without this the rest of the hour would measure a dead role.
            if (MainCharacter::IsDead()) MainCharacter::RequestRecoverLife(RecoverType::NormalGold);
            // The walk begun above has until second 120 to reach its target and start the fight;
            // from second 121 on, a battle that has stopped is begun again.
            if (second > 120 && !engine.AutoFightState()) engine.BeginAutoFight(true, 15);
            world.Advance(1);
        }
    }
    const double grown = static_cast<double>(mallinfo2().uordblks) - static_cast<double>(settled);
    // Divides the hour by the CPU seconds spent: 3600 done in 12 shows as 300.
    state.counters["times real"] = benchmark::Counter(kHour, benchmark::Counter::kIsIterationInvariantRate);
    state.counters["KB grown after 10 min"] = grown / 1024;
    state.counters["errors"] = static_cast<double>(HeardLog::Errors().size());
    state.counters["experience"] = static_cast<double>(Helpers::playerInfo().m_exp - before);
    if (!HeardLog::Errors().empty()) state.SetLabel(HeardLog::Errors().front());
}
BENCHMARK(AnHourOfBattle)->Unit(benchmark::kSecond)->Iterations(1);
}  // namespace
