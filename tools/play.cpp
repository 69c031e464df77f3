// Starts the practice server and the client on the sample data. In a window one plays; without a display the client
// plays from its start into the game by itself, tells each step and saves a picture of it under out/.
#include <malloc.h>

#include <chrono>
#include <csignal>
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

// ./run prints these lines, too, before it installs or builds anything.
constexpr const char* kOptions = R"(
--size WIDTHxHEIGHT    of the window or the pictures
--server HOST:PORT     instead of the practice server
--set NAME=VALUE       another value than in data/settings.json, for this run; as often as needed
--test-scene           a figure to try models, skills and hits on, without any server
)";

struct Server {
    std::string host;
    int32_t port = 0;
};

// What is wrong with the option, or nothing.
std::string Take(const std::string& option, const std::string& value, Server& server) {
    const char between = option == "--size" ? 'x' : option == "--server" ? ':' : '=';
    const std::size_t at = std::min(value.find(between), value.size());
    const std::string first = value.substr(0, at), second = value.substr(std::min(at + 1, value.size()));
    if (option == "--size") {
        const int32_t width = ReadInt(first).value_or(0), height = ReadInt(second).value_or(0);
        Screen::SetSize(width, height);
        return width > 0 && height > 0 ? "" : "needs WIDTHxHEIGHT";
    }
    if (option == "--server") {
        server = {first, ReadInt(second).value_or(0)};
        return !first.empty() && server.port > 0 && server.port <= 65'535 ? "" : "needs HOST:PORT";
    }
    if (option == "--set") {
        return at < value.size() && ChangedSettings::Set(first, second) ? ""
                                                                        : "needs NAME=VALUE as in data/settings.json";
    }
    return "is no option; --help tells them";
}

// The player's terminal or system ends the program: the practice server still saves his world. A second time it ends
// at once.
volatile std::sig_atomic_t g_isToEnd = 0;
void EndSoon(int signal) {
    g_isToEnd = 1;
    std::signal(signal, SIG_DFL);
}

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
    Server server;
    bool isTestScene = false;
    for (int i = 1; i < count; ++i) {
        const std::string option = arguments[i];
        if (option == "--help") return std::printf("%s", kOptions + 1) < 0;
        if (option == "--test-scene") {
            isTestScene = true;
            continue;
        }
        const std::string value = i + 1 < count ? arguments[++i] : "";
        const std::string wrong = Take(option, value, server);
        if (wrong.empty()) continue;
        std::fprintf(stderr, "%s %s\n", option.c_str(), wrong.c_str());
        return 2;
    }
    const bool hasWindow = Window::Open("青岚志", Screen::Width(), Screen::Height());
    if (!hasWindow) Files::SetPersistentFolder(Files::TemporaryFolder() + "/play_alone");
    if (!hasWindow) std::filesystem::remove_all(Files::PersistentFolder());
    if (isTestScene) return PlayTestScene();
    PracticeServer practice(Files::PersistentFolder() + "/practice/world.json");
    const StandIns standIns(practice);
    Road road(practice);
    if (!server.host.empty()) {
        GameMain::instance()->m_loginIp = server.host;
        GameMain::instance()->m_loginPort = server.port;
    }
    int result = 0;
    if (hasWindow) {
        for (const int signal : {SIGHUP, SIGINT, SIGTERM}) std::signal(signal, &EndSoon);
        Loop::Get().Run([] {
            if (g_isToEnd) Loop::Get().Quit();
            return Window::NextFrame();
        });
    } else {
        result = PlayAlone(road);
    }
    Loop::Get().Close();
    Window::Close();
    return result;
}
