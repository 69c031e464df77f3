// What a frame costs in a crowded town: 200 figures that play their clips, each with a plate over its head that follows
// in every fixed step, and a window of 200 item cells open.
#include <benchmark/benchmark.h>

#include <ctime>

#include "platform/draw/picture.h"
#include "platform/objects/clock.h"
#include "platform/objects/loop.h"
#include "platform/objects/scene_object.h"
#include "platform/widgets/draw_panel.h"
#include "platform/widgets/label.h"
#include "platform/widgets/sprite.h"
#include "platform/widgets/ui_root.h"
#include "platform/world/animator.h"
#include "platform/world/camera.h"
#include "platform/world/mesh.h"
#include "platform/world/model.h"
#include "platform/world/scene.h"

namespace {

constexpr int kUnits = 200, kCells = 200;

Sprite* AddSprite(SceneObject* parent, const char* name, float x, float y, int32_t width, int32_t height,
                  int32_t depth) {
    SceneObject* object = SceneObject::Create(name, parent);
    object->SetLocalPosition({x, y, 0});
    auto* sprite = object->Add<Sprite>();
    sprite->SetSprite(name);
    // A picture with a border is sliced, so its edges keep their shape when it is stretched to the
    // given size.
    sprite->SetType(sprite->HasBorder() ? Sprite::Type::Sliced : Sprite::Type::Simple);
    sprite->SetSize(width, height);
    sprite->SetDepth(depth);
    return sprite;
}

Label* AddLabel(SceneObject* parent, const std::string& text, float x, float y, int32_t size, int32_t depth) {
    SceneObject* object = SceneObject::Create("Text", parent);
    object->SetLocalPosition({x, y, 0});
    auto* label = object->Add<Label>();
    label->SetFace(FontFace::SansBold);
    label->SetFontSize(size);
    label->SetOutline(2, Color::Hex(0x120B0E));
    label->SetText(text);
    label->SetDepth(depth);
    return label;
}

// Over a unit's head, on the interface's own camera.
class Plate : public Component {
public:
    // AddPlate sets all three references before the loop steps again; FixedStep uses them without
    // a check.
    Ref<SceneObject> unit;
    Ref<Camera> world, screen;

    void FixedStep() override {
        // Takes the point 2.3 above the unit through the world camera to a place on the screen,
        // then through the interface's camera back to a position among the widgets.
        Vector3 place = world->WorldToViewport(unit->Position() + Vector3{0, 2.3f, 0});
        // Drops the depth that came from the world camera, so that all plates land in one plane of
        // the interface.
        place.z = 0;
        Object().SetPosition(screen->ViewportToWorld(place));
    }
};

// Keeps its object on the move, so that nothing can be left as it was.
class Walker : public Component {
public:
    // Each step is 0.02 long and its direction turns with the clock, once round in about 6.28
    // seconds, so a figure circles near its place instead of leaving the view.
    void FixedStep() override {
        const float angle = static_cast<float>(Clock::Time());
        Object().SetLocalPosition(Object().LocalPosition() + Vector3{std::cos(angle), 0, std::sin(angle)} * 0.02f);
    }
};

// The plate hangs under the HUD panel and not under the unit, so it doesn't move with the figure
// by itself: Plate::FixedStep has to carry it.
void AddPlate(SceneObject* unit, int index) {
    SceneObject* screen = UiRoot::Make()->Find("Camera");
    SceneObject* object = SceneObject::Create("Plate", screen->Find("Anchor/HUDPanel"));
    auto* plate = object->Add<Plate>();
    plate->unit = unit;
    plate->world = Camera::Main();
    plate->screen = screen->Get<Camera>();
    AddLabel(object, index % 2 ? "听雪楼主" : "沈青舟", 0, 22, 28, 2);
    AddSprite(object, "bar_bed", 0, 0, 120, 14, 0);
    AddSprite(object, "bar_fill", -10, 0, 94, 8, 1)->SetColor(Color::Hex(0xFF6A5A));
    object->SetLayer(5, true);
}

void AddItemWindow() {
    constexpr const char* kItems[] = {"broadsword", "robe",          "health-potion", "power-ring",      "ore",
                                      "feather",    "secret-book",   "coins-pile",    "crystal-cluster", "maple-leaf",
                                      "katana",     "paper-lantern", "wheat",         "pearl-necklace",  "drop"};
    SceneObject* anchor = UiRoot::Make()->Find("Camera/Anchor/Panel/Anchor(Center)");
    SceneObject* window = SceneObject::Create("Window", anchor);
    window->Add<DrawPanel>()->SetDepth(5);
    AddSprite(window, "win", 0, 0, 1440, 960, 0);
    for (int i = 0; i < kCells; ++i) {
        // Twenty cells in a row and ten rows, with x from -646 to 646 and y from 350 down to -334.
        // Cell 45 is in column 5 of row 2, at x = 5 * 68 - 646 = -306 and y = 350 - 2 * 76 = 198.
        const float x = static_cast<float>(i % 20) * 68 - 646, y = 350 - static_cast<float>(i / 20) * 76;
        const std::string frame = "cell_" + std::to_string(1 + i % 7);
        AddSprite(window, "cell", x, y, 64, 64, 1);
        AddSprite(window, frame.c_str(), x, y, 64, 64, 2);
        AddSprite(window, kItems[i % std::size(kItems)], x, y, 46, 46, 3);
        AddLabel(window, std::to_string(i + 1), x + 14, y - 18, 24, 4);
    }
    window->SetLayer(5, true);
}

// Steps the loop until the load is done, so callers can look up objects of the new scene at once.
// What was made before is cleared, so figures and windows have to be added after this call.
void Enter(const char* scene) {
    Scene::ClearAll();
    const auto load = LoadScene(scene);
    while (!load->IsDone()) Loop::Get().Step(0.02f);
}

void OpenTown() {
    Enter("town");
    constexpr const char* kModels[] = {"ZS01_LV01_BuYi", "FS02_LV01_BuYi", "DSYF_LV01_NvBuYi", "Monster_012_Lang",
                                       "Monster_008_ShanXiao"};
    const Vector3 middle = Need(Scene::Find("spawn_player")).Position();
    for (int i = 0; i < kUnits; ++i) {
        const auto model = AssetStore::Get().Load<Model>(kModels[i % std::size(kModels)]);
        SceneObject* figure = Need(model).Instantiate();
        // Twenty figures in a row, one unit apart and centred on the spawn point: x runs from -9.5
        // to 9.5, z from -4.5 to 4.5.
        const float x = static_cast<float>(i % 20) - 9.5f, z = static_cast<float>(i / 20) - 4.5f;
        figure->SetLocalPosition(middle + Vector3{x, 0, z});
        figure->Add<Walker>();
        // Every third figure idles, 67 of the 200, and the others play their walk. The clips start
        // at seven different points, so neighbours don't share one pose.
        figure->Get<Animator>()->Play(i % 3 ? "move" : "idle", 0, static_cast<float>(i % 7) / 7);
        AddPlate(figure, i);
    }
}

// CPU time of the calling thread alone: time spent asleep and the work of other threads don't
// count. One second and 500,000,000 nanoseconds give 1500.
double ThreadMilliseconds() {
    timespec now{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &now);
    return static_cast<double>(now.tv_sec) * 1e3 + static_cast<double>(now.tv_nsec) / 1e6;
}

// The game's own work: everything but the graphics interface.
void GameSide(benchmark::State& state) {
    OpenTown();
    AddItemWindow();
    for (auto _ : state) {
        Loop::Get().Step(0.02f);
        // Poses and interface lists are asked for by hand, as a drawing would do it; DoNotOptimize
        // keeps the compiler from dropping results that nobody reads.
        for (MeshRenderer* renderer : MeshRenderer::All()) benchmark::DoNotOptimize(&renderer->JointMatrices());
        for (Camera* camera : Camera::InDrawingOrder()) benchmark::DoNotOptimize(&BuildUiDrawList(*camera));
    }
}
BENCHMARK(GameSide)->Unit(benchmark::kMillisecond);

void DrawFrames(benchmark::State& state, int32_t samples) {
    // Callers build their scene first; without graphics the bench ends here with an error and
    // gives no figures.
    if (!Graphics::Open()) return state.SkipWithError("this machine can't draw");
    Picture::SetSamples(samples);
    // One frame ahead of the clock takes the work that only a first frame has.
    Loop::Get().Step(0.02f);
    const double start = ThreadMilliseconds();
    for (auto _ : state) {
        Loop::Get().Step(1.0f / 30);
        // Waits until the graphics commands are carried out. Without it the real time would cover
        // little more than handing them over.
        glFinish();
    }
    const auto perFrame = benchmark::Counter::kAvgIterations;
    // The counter is divided by the number of frames: 300 ms over 100 frames shows as 3.
    state.counters["main_ms"] = benchmark::Counter(ThreadMilliseconds() - start, perFrame);
    // These three counts describe the last frame drawn and aren't averages.
    state.counters["calls"] = Picture::LastCost().calls;
    state.counters["interface_calls"] = Picture::LastCost().interfaceCalls;
    state.counters["triangles"] = Picture::LastCost().triangles;
}

void DrawnFrame(benchmark::State& state) {
    OpenTown();
    if (state.range(1)) AddItemWindow();
    DrawFrames(state, static_cast<int32_t>(state.range(0)));
}
// The first two pairs differ only in the window, the last two only in the samples, so each step
// shows the cost of one thing. Real time is the measure because waiting for the graphics takes no
// CPU time.
BENCHMARK(DrawnFrame)
    ->ArgNames({"samples", "window"})
    ->Args({1, 0})
    ->Args({1, 1})
    ->Args({4, 1})
    ->Unit(benchmark::kMillisecond)
    ->UseRealTime()
    ->MeasureProcessCPUTime();

// 100 monsters of one model on their hunting ground.
void DrawnPack(benchmark::State& state) {
    Enter("field_autumn");
    const Vector3 middle = Need(Scene::Find("spawn_player")).Position();
    for (int i = 0; i < 100; ++i) {
        // These get neither Walker nor plate: their clips play, but they stay in their ten rows of
        // ten.
        SceneObject* wolf = Need(AssetStore::Get().Load<Model>("Monster_012_Lang")).Instantiate();
        wolf->SetLocalPosition(middle +
                               Vector3{static_cast<float>(i % 10) - 4.5f, 0, static_cast<float>(i / 10) - 4.5f});
        wolf->Get<Animator>()->Play("move", 0, static_cast<float>(i % 7) / 7);
    }
    DrawFrames(state, 1);
}
BENCHMARK(DrawnPack)->Unit(benchmark::kMillisecond)->UseRealTime()->MeasureProcessCPUTime();

}  // namespace
