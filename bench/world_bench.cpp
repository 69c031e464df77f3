// What the world side costs: loading, and a frame with 200 figures in sight.
#include <benchmark/benchmark.h>

#include "platform/device/files.h"
#include "platform/objects/loop.h"
#include "platform/objects/scene_object.h"
#include "platform/objects/smooth_move.h"
#include "platform/world/animator.h"
#include "platform/world/camera.h"
#include "platform/world/gltf.h"
#include "platform/world/mesh.h"
#include "platform/world/navigation.h"
#include "platform/world/scene.h"

namespace {
std::string Read(const std::string& file) { return *Files::Read(Files::ProjectFolder() + "/data/" + file); }

void ReadModel(benchmark::State& state) {
    // The bytes are read before the timed loop, so the disk stays out of the figure. Each round
    // parses the same bytes from memory and destroys the result again.
    const std::string bytes = Read("models/ZS01_LV01_BuYi.glb");
    for (auto _ : state) GltfFile file(bytes);
}
BENCHMARK(ReadModel)->Unit(benchmark::kMillisecond);

void ReadScene(benchmark::State& state) {
    const std::string bytes = Read("scenes/town.glb");
    for (auto _ : state) GltfFile file(bytes);
}
BENCHMARK(ReadScene)->Unit(benchmark::kMillisecond);

void Enter(const char* scene) {
    // Loading moves on while frames are stepped, each 0.02 s long, so this returns only once the
    // scene stands. Callers do it before their timed loop.
    const auto load = LoadScene(scene);
    while (!load->IsDone()) Loop::Get().Step(0.02f);
}

void BuildGround(benchmark::State& state) {
    const GltfFile file(Read("scenes/field_autumn.glb"));
    // Points into a part that `file` owns, so the file must outlive the timed loop. Were several
    // parts to hang on a joint named "walk", the last would be taken.
    const Mesh* walk = nullptr;
    for (const auto& part : file.parts) {
        if (file.rig->joints[static_cast<std::size_t>(part.joint)].name == "walk") walk = part.mesh.get();
    }
    for (auto _ : state) Navigation ground(*walk);
}
BENCHMARK(BuildGround)->Unit(benchmark::kMillisecond);

void FindPathAcrossTheMap(benchmark::State& state) {
    Enter("field_bamboo");
    std::size_t corners = 0;
    // Kept outside the loop and reported below, so the search has a result that is used. The
    // straight line is about 99 long, 70 along x and 70 along z.
    for (auto _ : state) corners = Navigation::FindPath({3, 0, 3}, {73, 0, 73}).corners.size();
    state.counters["corners"] = static_cast<double>(corners);
}
BENCHMARK(FindPathAcrossTheMap)->Unit(benchmark::kMicrosecond);

// Clips, poses, places and bounds of 200 figures with a weapon in hand.
void FrameWith200Figures(benchmark::State& state) {
    Enter("town");
    const Vector3 middle = Scene::Find("spawn_player")->Position();
    for (int i = 0; i < 200; ++i) {
        // The remainder deals the models out in turn, 50 figures of each.
        const char* models[] = {"ZS01_LV01_BuYi", "Monster_012_Lang", "NPC_Guard", "FS02_LV01_BuYi"};
        SceneObject* figure = AssetStore::Get().Load<Template>(models[i % 4])->Instantiate();
        AssetStore::Get().Load<Template>("WQ_LV01_MuJian")->Instantiate(figure->Find("weapon"));
        // Twenty columns 0.4 apart, from x -4 to 3.6, while z creeps on by 0.04 with each figure
        // up to 7.96. Figure 45 stands in column 5, at x -2 and z 1.8 from the middle.
        figure->SetPosition(middle + Vector3{static_cast<float>(i % 20) * 0.4f - 4, 0, static_cast<float>(i) * 0.04f});
        figure->Get<Animator>()->SetBool("move", true);
    }
    for (auto _ : state) {
        Loop::Get().Step(0.02f);
        const Frustum frustum(*Camera::Main());
        std::size_t seen = 0;
        // Goes over the renderers of the town as well, so "seen" is more than a count of figures.
        for (const MeshRenderer* renderer : MeshRenderer::All()) {
            if (!frustum.Touches(renderer->WorldBounds())) continue;
            // Poses are asked for only inside the frustum, and DoNotOptimize keeps the compiler
            // from dropping the unused result.
            benchmark::DoNotOptimize(renderer->JointMatrices().data());
            ++seen;
        }
        state.counters["seen"] = static_cast<double>(seen);
    }
}
BENCHMARK(FrameWith200Figures)->Unit(benchmark::kMillisecond);

// 300 objects that steps may move, 100 of them on their way, each with ten things below it.
void FrameWith100Walkers(benchmark::State& state) {
    struct Walker : Component {
        void FixedStep() override { Object().SetPosition(Object().Position() + Vector3{0.01f, 0, 0}); }
    };
    for (int i = 0; i < 300; ++i) {
        SceneObject* object = SceneObject::Create();
        for (int below = 0; below < 10; ++below) SceneObject::Create("part", object);
        // The argument is 0 or 1, so the same crowd of 3300 objects is measured without SmoothMove
        // and with it.
        if (state.range(0)) object->Add<SmoothMove>();
        if (i < 100) object->Add<Walker>();
    }
    for (auto _ : state) Loop::Get().Step(1 / 30.0f);
    Loop::Get().Close();
}
BENCHMARK(FrameWith100Walkers)->ArgName("smooth")->Arg(0)->Arg(1)->Unit(benchmark::kMicrosecond);
}  // namespace
