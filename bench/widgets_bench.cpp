// What the interface costs: a window made and shown, and frames in which nothing, one label or every plate changes.
#include <benchmark/benchmark.h>

#include "platform/objects/loop.h"
#include "platform/widgets/layout.h"
#include "platform/widgets/widgets.h"
#include "platform/world/camera.h"

namespace {
SceneObject* Center() { return UiRoot::Make()->Find("Camera/Anchor/Panel/Anchor(Center)"); }
Camera& UiCamera() { return *Scene::Find("UI Root/Camera")->Get<Camera>(); }

// Gives the layout only, without any objects in the scene; those come with Instantiate. The count
// goes into the text, where one Cell element stands for all the cells.
std::shared_ptr<Layout> WindowWithCells(int count) {
    return Layout::Read("Bench.xml", Format(R"(<Window title="Bench" exitClick="">
        <Grid name="Bag" perLine="20" cell="60" x="40" y="136">
          <Cell count="{0}" w="56" icon="broadsword#FF6200" quality="cell_7" number="$i"/>
        </Grid></Window>)",
                                            count));
}

// Once for each window, when it is first opened: its file is read and checked.
void ReadWindow(benchmark::State& state) {
    // One reading ahead of the clock takes the work that is done only once in a process.
    WindowWithCells(60);
    for (auto _ : state) {
        benchmark::DoNotOptimize(WindowWithCells(60));
        state.PauseTiming();
        Loop::Get().Step(0.02f);
        state.ResumeTiming();
    }
    Loop::Get().Close();
}
BENCHMARK(ReadWindow)->Unit(benchmark::kMillisecond);

// 60 cells of five shown widgets each.
void MakeAndShowWindow(benchmark::State& state) {
    const auto layout = WindowWithCells(60);
    SceneObject* center = Center();
    // Builds the list once without the window, so that the first pass doesn't pay for what the
    // rest of the interface needs.
    BuildUiDrawList(UiCamera());
    for (auto _ : state) {
        SceneObject* window = layout->Instantiate(center);
        // Part of the measured work: a window counts as shown only when its widgets have reached
        // the draw list.
        benchmark::DoNotOptimize(BuildUiDrawList(UiCamera()).vertices.data());
        state.PauseTiming();
        // Removes the window with the clock stopped; otherwise each pass would draw all the
        // earlier ones too.
        window->DestroyNow();
        Loop::Get().Step(0.02f);
        state.ResumeTiming();
    }
    Loop::Get().Close();
}
BENCHMARK(MakeAndShowWindow)->Unit(benchmark::kMillisecond);

// Puts plates of one label and two bars under the HUD panel. The pointers are borrowed from the
// scene, so they hold only as long as the plates stand there.
struct Crowd {
    std::vector<SceneObject*> plates;
    explicit Crowd(int count) {
        SceneObject* panel = UiRoot::Make()->Find("Camera/Anchor/HUDPanel");
        for (int i = 0; i < count; ++i) {
            SceneObject* plate = SceneObject::Create("Plate", panel);
            const auto add = [&](auto* widget, float y) { widget->Object().SetLocalPosition({0, y, 0}); };
            auto* name = SceneObject::Create("Name", plate)->Add<Label>();
            name->SetText("沈青舟" + ToText(i));
            name->SetOutline(2, Color::Hex(0x120B0E));
            add(name, 20);
            for (const char* part : {"bar_bed", "bar_fill"}) {
                auto* bar = SceneObject::Create(part, plate)->Add<Sprite>();
                bar->SetSprite(part);
                bar->SetSize(120, 14);
                add(bar, 0);
            }
            plates.push_back(plate);
        }
    }
};

// A frame with 200 plates and a window of 200 cells: 0 = nothing moves, 1 = one text changes, 2 = every plate moves.
void Frame(benchmark::State& state) {
    WindowWithCells(200)->Instantiate(Center());
    const Crowd crowd(200);
    auto* label = SceneObject::Create("Clock", Center())->Add<Label>();
    // One step and one list before the clock, so that the case in which nothing moves doesn't
    // include the building of 200 cells and 200 plates.
    Loop::Get().Step(0.02f);
    BuildUiDrawList(UiCamera());
    int frame = 0;
    for (auto _ : state) {
        ++frame;
        if (state.range(0) == 1) label->SetText(ToText(frame));
        if (state.range(0) == 2) {
            for (std::size_t i = 0; i < crowd.plates.size(); ++i) {
                // Each plate moves one unit a frame in x and y and wraps at the edge, within -900
                // to 899 and -500 to 499. Plate 50 in frame 1 stands at 1851 % 1800 - 900 = -849
                // and 4551 % 1000 - 500 = 51.
                crowd.plates[i]->SetLocalPosition({static_cast<float>((i * 37 + frame) % 1800) - 900,
                                                   static_cast<float>((i * 91 + frame) % 1000) - 500,
                                                   static_cast<float>(i)});
            }
        }
        Loop::Get().Step(0.02f);
        benchmark::DoNotOptimize(BuildUiDrawList(UiCamera()).vertices.data());
    }
    state.counters["draw calls"] = static_cast<double>(BuildUiDrawList(UiCamera()).batches.size());
    // Four vertices make a quad, so 4000 of them count as 1000.
    state.counters["quads"] = static_cast<double>(BuildUiDrawList(UiCamera()).vertices.size() / 4);
    Loop::Get().Close();
}
BENCHMARK(Frame)->Arg(0)->Arg(1)->Arg(2)->Unit(benchmark::kMicrosecond);
}  // namespace
