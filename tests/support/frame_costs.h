#pragma once
#include <benchmark/benchmark.h>

#include <ctime>

#include "platform/objects/scene_object.h"
#include "platform/widgets/draw_list.h"
#include "platform/world/camera.h"
#include "support/practice_world.h"

// What happens in play costs, for the benches: in seconds of the processor, with the interface made ready for drawing.
namespace FrameCosts {
inline double Now() {
    timespec time{};
    clock_gettime(CLOCK_PROCESS_CPUTIME_ID, &time);
    return static_cast<double>(time.tv_sec) + static_cast<double>(time.tv_nsec) * 1e-9;
}

inline PracticeWorld& World() {
    static auto* world = new PracticeWorld;
    return *world;
}

inline double Frames(int count) {
    Camera& camera = *Scene::Find("UI Root/Camera")->Get<Camera>();
    const double start = Now();
    for (int i = 0; i < count; ++i) {
        World().Step(1.0f / 30.0f);
        benchmark::DoNotOptimize(BuildUiDrawList(camera).vertices.data());
    }
    return Now() - start;
}

// With the frames in which it shows, beyond what as many cost without it.
template <class Action>
double Of(int frames, const Action& action) {
    Frames(1);  // what came before is drawn for the first time
    const double usual = Frames(frames), start = Now();
    action();
    return std::max(Now() - start + Frames(frames) - usual, 0.0);
}
}  // namespace FrameCosts
