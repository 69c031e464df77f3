// What the living world costs: a crowd in view, a change of map, and what a hundred changes leave in memory.
#include <malloc.h>

#include <numeric>

#include "net/servers.h"
#include "platform/world/mesh.h"
#include "proto/scene.pb.h"
#include "proto/unit.pb.h"
#include "scene/map_practice.h"
#include "scene/scene_helper.h"
#include "support/frame_costs.h"

using FrameCosts::Now, FrameCosts::World;
using namespace ProtoNetWorkMessage;

namespace {
// All but drawing: with the figures' poses and the interface made ready for it.
double Frame() {
    PracticeWorld& world = World();
    static const Ref<Camera> screen = Scene::Find("UI Root/Camera")->Get<Camera>();
    const double start = Now();
    world.Step(1 / 30.0f);
    for (MeshRenderer* renderer : MeshRenderer::All()) benchmark::DoNotOptimize(&renderer->JointMatrices());
    benchmark::DoNotOptimize(BuildUiDrawList(*screen).vertices.data());
    return Now() - start;
}

// So many monsters with their plates around the role, a third of them on a long walk.
void ACrowdInView(benchmark::State& state) {
    constexpr int64_t kFirst = 1 << 20;
    constexpr int32_t kStrawMan = 2101, kBoar = 2102, kInRow = 25;
    PracticeLink& link = World().link;
    const Vector3 middle = PracticeTravel::Place(link);
    gs2c_actor_disapearlist all;
    for (int32_t i = 0; i < state.range(0); ++i) {
        const Vector3 place =
            middle + Vector3{static_cast<float>(i % kInRow) * 0.6f - 7, 0, static_cast<float>(i / kInRow) * 0.6f - 7};
        gs2c_look_info_monster look;
        look.set_id(kFirst + i);
        look.set_monster_data_id(i % 2 == 0 ? kStrawMan : kBoar);
        look.set_hp(30);
        look.set_hpmax(45);
        look.set_move_speed(1);
        PracticeTravel::SetPlace(look, place);
        if (i % 3 == 0) PracticeTravel::SetPlace(*look.add_posinfos(), place + Vector3{0, 0, 20});
        link.Send(look);
        all.add_id_list(look.id());
    }
    const auto next = [] {
        double all = 0;
        for (int32_t i = 0; i < 15; ++i) all += Frame();
        return all;
    };
    const double appear = next();
    World().Advance(2);
    if (state.range(0) > 0) {
        state.counters["us for each to appear"] = (appear - next()) * 1e6 / static_cast<double>(state.range(0));
    }
    for (auto _ : state) state.SetIterationTime(Frame());
    link.Send(all);
    World().Advance(1);
}
BENCHMARK(ACrowdInView)
    ->Arg(0)
    ->Arg(100)
    ->Arg(300)
    ->Arg(600)
    ->Iterations(150)
    ->UseManualTime()
    ->Unit(benchmark::kMillisecond);

struct Change {
    double work = 0, longest = 0;
};

// By the shoes. Its work is what its frames take beyond those of a player who stands there.
Change GoTo(int32_t map) {
    double usual = 0;
    for (int32_t i = 0; i < 30; ++i) usual += Frame() / 30;
    c2gs_pre_transfer_shoes request;
    request.set_map_data_id(map);
    MapServer::instance().Send(request);
    Change change;
    for (int32_t i = 0; i < 10 || SceneHelper::IsChanging(); ++i) {
        const double frame = Frame();
        change.longest = std::max(change.longest, frame);
        change.work += std::max(frame - usual, 0.0);
    }
    return change;
}

void AHundredChangesOfMap(benchmark::State& state) {
    constexpr int32_t kMaps[] = {1004, 1005, 1003};
    constexpr std::size_t kSettled = 10, kRounds = 9;
    Change most;
    std::vector<double> memory;  // after each
    for (auto _ : state) {
        const Change change = GoTo(kMaps[memory.size() % std::size(kMaps)]);
        state.SetIterationTime(change.work);
        most = {std::max(most.work, change.work), std::max(most.longest, change.longest)};
        memory.push_back(static_cast<double>(mallinfo2().uordblks));
    }
    // Who is in view differs each time: the mean of some rounds tells more.
    const auto mean = [](auto from) { return std::accumulate(from, from + kRounds, 0.0) / kRounds; };
    state.counters["the dearest, ms"] = most.work * 1000;
    state.counters["longest frame, ms"] = most.longest * 1000;
    state.counters["KB grown after the tenth"] =
        (mean(memory.end() - kRounds) - mean(memory.begin() + kSettled)) / 1024;
}
BENCHMARK(AHundredChangesOfMap)->Iterations(100)->UseManualTime()->Unit(benchmark::kMillisecond);
}  // namespace
