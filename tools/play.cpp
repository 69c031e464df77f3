// Starts the practice server and the client on the sample data. In a window one plays; without a display the client
// plays from its start into the game by itself, tells each step and saves a picture of it under out/.
//     play [--size WxH] [--server HOST:PORT]     the latter instead of the practice server
//     play --test-scene [--size WxH]             a figure to try models, skills and hits on, without any server
//     play --set useChannelSdk=true              another value than in data/settings.json, for this run
#include <malloc.h>

#include <chrono>
#include <cstdio>
#include <filesystem>

#include "framework/core/changed_settings.h"
#include "game/game_main.h"
#include "platform/device/files.h"
#include "platform/device/window.h"
#include "platform/draw/picture.h"
#include "platform/objects/loop.h"
#include "platform/world/camera.h"
#include "support/practice_server.h"
#include "support/road.h"
#include "support/stand_ins.h"
#include "support/test_scene_tour.h"

namespace {
const auto kStart = std::chrono::steady_clock::now();

int PlayAlone(Road& road) {
    std::filesystem::create_directories("out");
    int number = 0;
    for (const Road::Stage& stage : StandIns::Stages()) {
        const Road::Stage look{stage.name, stage.isReached, nullptr};
        const bool isReached = road.Go(look);
        const std::chrono::duration<float> after = std::chrono::steady_clock::now() - kStart;
        for (int i = 0; i < 20; ++i) Loop::Get().Step(1.0f / 30.0f);  // until nothing moves any longer
        const std::string file = Format("out/{0}.png", ++number);
        Picture::Save(file);
        std::printf("%5.2f s  %s: %s (%s)\n", after.count(), isReached ? "reached" : "NOT REACHED", stage.name,
                    file.c_str());
        if (!isReached) return 1;
        if (stage.act) stage.act(road);
    }
    return 0;
}
}  // namespace

int main(int count, char** arguments) {
    mallopt(M_MMAP_THRESHOLD, 1 << 20);  // large pieces go back to the system at once
    std::string server;
    const bool isTestScene = count > 1 && std::string_view(arguments[1]) == "--test-scene";
    for (int i = isTestScene ? 2 : 1; i + 1 < count; i += 2) {
        const std::string_view option = arguments[i];
        if (option == "--server") server = arguments[i + 1];
        const auto setting = Split(arguments[i + 1], '=');
        if (option == "--set" && setting.size() == 2) ChangedSettings::Set(setting[0], setting[1]);
        const auto size = Split(arguments[i + 1], 'x');
        if (option == "--size" && size.size() == 2) {
            Screen::SetSize(ReadInt(size[0]).value_or(1280), ReadInt(size[1]).value_or(720));
        }
    }
    const bool hasWindow = Window::Open("青岚志", Screen::Width(), Screen::Height());
    if (!hasWindow) Files::SetPersistentFolder(Files::TemporaryFolder() + "/play_alone");
    if (!hasWindow) std::filesystem::remove_all(Files::PersistentFolder());
    if (isTestScene) return PlayTestScene();
    PracticeServer practice(Files::PersistentFolder() + "/practice/world.json");
    const StandIns standIns(practice);
    Road road(practice);
    if (const auto parts = Split(server, ':'); parts.size() == 2) {
        GameMain::instance()->m_loginIp = parts[0];
        GameMain::instance()->m_loginPort = ReadInt(parts[1]).value_or(0);
    }
    int result = 0;
    if (hasWindow)
        Loop::Get().Run(Window::NextFrame);
    else
        result = PlayAlone(road);
    Loop::Get().Close();
    Window::Close();
    return result;
}
