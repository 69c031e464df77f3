/*
 * Shows the test scene in a window until that is closed or, without a window, takes a tour through
 * it that presses keys and saves pictures. Both ways step the same loop, which is closed before
 * the window. A scene that doesn't load makes the tour return 1.
 */
#include "support/test_scene_tour.h"

#include <cstdio>
#include <filesystem>

#include "features/test_scene/test_player_controller.h"
#include "features/test_scene/test_scene_start.h"
#include "platform/device/input.h"
#include "platform/device/window.h"
#include "platform/draw/picture.h"
#include "support/road.h"
#include "ui/ui_root.h"

namespace {
struct Stop {
    const char* name;
    Key key;
    float seconds;  // until the picture
};
// The stops share one scene and build on each other, so their order matters: the same key M leads
// first to one figure, then to the other.
constexpr Stop kStops[] = {{"walks", Key::D, 1.5f},     {"casts", Key::Digit2, 0.35f},
                           {"is hit", Key::H, 0.08f},   {"is a man", Key::M, 0.5f},
                           {"is a mage", Key::M, 0.5f}, {"casts where nobody stands", Key::Digit4, 0.7f}};

void Pass(float seconds) {
    constexpr float kFrame = 1.0f / 30.0f;
    // Runs whole frames and rounds up: 0.35 s are 10.5 frames and become 11.
    for (; seconds > 0; seconds -= kFrame) Loop::Get().Step(kFrame);
}

int TakeTour(const TestSceneStart& scene) {
    std::filesystem::create_directories("out");
    if (!Road::Until([&] { return scene.currentPlayer && scene.currentPlayer->MeshController(); })) {
        std::printf("the test scene does not load\n");
        return 1;
    }
    Pass(1);
    int number = 0;
    for (const Stop& stop : kStops) {
        const std::string file = Format("out/test_scene_{0}.png", ++number);
        // The key stays down until the picture is saved; the second after its release separates
        // this stop from the next.
        Input::Press(stop.key, true);
        Pass(stop.seconds);
        Picture::Save(file);
        Input::Press(stop.key, false);
        Pass(1);
        std::printf("%s: %s\n", stop.name, file.c_str());
    }
    return 0;
}
}  // namespace

int PlayTestScene() {
    UIRootInstrance::instance();
    const TestSceneStart& scene = *SceneObject::Create("TestSceneStart")->Add<TestSceneStart>();
    int result = 0;
    if (Window::IsOpen())
        Loop::Get().Run(Window::NextFrame);
    else
        result = TakeTour(scene);
    Loop::Get().Close();
    Window::Close();
    return result;
}
