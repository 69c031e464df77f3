// What a frame costs: the town with 200 figures that play their clips, drawn at 1280 × 720.
#include <benchmark/benchmark.h>

#include <ctime>

#include "platform/draw/picture.h"
#include "platform/objects/loop.h"
#include "platform/objects/scene_object.h"
#include "platform/world/animator.h"
#include "platform/world/camera.h"
#include "platform/world/model.h"
#include "platform/world/scene.h"

namespace {

double ThreadMilliseconds() {
    timespec now{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &now);
    return static_cast<double>(now.tv_sec) * 1e3 + static_cast<double>(now.tv_nsec) / 1e6;
}

void OpenTown() {
    const auto load = LoadScene("town");
    while (!load->IsDone()) Loop::Get().Step(0.02f);
    constexpr const char* kModels[] = {"ZS01_LV01_BuYi", "FS02_LV01_BuYi", "DSYF_LV01_NvBuYi", "Monster_012_Lang",
                                       "Monster_008_ShanXiao"};
    const Vector3 middle = Need(Scene::Find("spawn_player")).Position();
    for (int i = 0; i < 200; ++i) {
        const auto model = AssetStore::Get().Load<Model>(kModels[i % std::size(kModels)]);
        SceneObject* figure = Need(model).Instantiate();
        figure->SetLocalPosition(middle + Vector3{static_cast<float>(i % 20) - 10, 0, static_cast<float>(i / 20) - 5});
        figure->Get<Animator>()->Play(i % 3 ? "move" : "idle", 0, static_cast<float>(i % 7) / 7);
    }
}

void DrawnFrame(benchmark::State& state) {
    if (!Graphics::Open()) return state.SkipWithError("this machine can't draw");
    Picture::SetSamples(static_cast<int32_t>(state.range(0)));
    Scene::ClearAll();
    OpenTown();
    Loop::Get().Step(1.0f / 30);
    const double start = ThreadMilliseconds();
    for (auto _ : state) {
        Loop::Get().Step(1.0f / 30);
        glFinish();
    }
    state.counters["main_ms"] = benchmark::Counter(ThreadMilliseconds() - start, benchmark::Counter::kAvgIterations);
    state.counters["calls"] = Picture::LastCost().calls;
    state.counters["triangles"] = Picture::LastCost().triangles;
}
BENCHMARK(DrawnFrame)->Arg(1)->Arg(4)->Unit(benchmark::kMillisecond)->UseRealTime()->MeasureProcessCPUTime();

}  // namespace
