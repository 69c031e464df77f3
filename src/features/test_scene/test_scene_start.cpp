/*
 * Starts the test scene and keeps its one figure. Started launches the resource system, whose
 * success starts the routine Load. Load reads the tables, waits for the town and only then makes
 * the figure, so its steps depend on their order. From then on Frame turns the input axes into the
 * same control events that the figure hears in the game, and FixedStep drives the timers.
 */
#include "features/test_scene/test_scene_start.h"

#include "config/configure.h"
#include "config/language.h"
#include "config/map_config.h"
#include "features/test_scene/test_player_controller.h"
#include "framework/core/define.h"
#include "framework/core/test_events.h"
#include "framework/helpers/helpers.h"
#include "framework/resources/resource_system.h"
#include "framework/time/time_task.h"
#include "net/network_helper.h"
#include "platform/assets/assets.h"
#include "platform/device/input.h"
#include "platform/world/scene.h"
#include "scene/camera_follow.h"
#include "ui/diagnostics.h"
#include "ui/ui_root.h"

void TestSceneStart::Started() {
    // Load changes the scene later on, and this object must outlive that, since it runs the
    // routine and marks the starting place.
    Object().SurviveSceneChange();
    Listen(UIEventEnum::TestChangeModel, this, &TestSceneStart::OnTestChangeModel);
    ResourceSystem::Init(Callback(this, &TestSceneStart::Suc));
}
void TestSceneStart::Suc(bool success) {
    if (success) StartRoutine(Load());
}

Routine TestSceneStart::Load() {
    constexpr int32_t kTown = 1003;
    Configure::LoadConfigure();
    SceneGroup::instance().LoadFile();
    while (SteamResourceCreater::m_workingNumber > 0) co_await NextFrame();
    LanguageManager::instance().Load();
    const auto town = LoadScene(SceneGroup::instance().Get(kTown));
    while (!town->IsDone()) co_await NextFrame();
    Object().SetPosition(Need(Scene::Find("spawn_player")).Position());

    Helpers::playerInfo().m_career = static_cast<int32_t>(RoleType);
    Helpers::playerInfo().m_speed = MoveSpeed;
    CreatePlayer();
    Need(AssetStore::Get().Load<Template>("UI/TestControls"))
        .Instantiate(UIRootInstrance::instance()->AnchorOf(UIAnchorEnum::Center));
    NetworkHelper::Targets().login = {Define::Setting("loginIp"), ReadInt(Define::Setting("loginPort")).value_or(0)};
    ShowDiagnostics();
}

void TestSceneStart::Frame() {
    // Load may still be waiting, and no control is raised before there is a figure.
    if (!currentPlayer) return;
    const Vector3 way{Input::Horizontal(), Input::Vertical(), 0};
    if (way == Vector3{})
        Raise(UIEventEnum::ControlKey_Stop);
    else
        Raise(UIEventEnum::ControlKey_Move, way);
}
void TestSceneStart::FixedStep() { TimeTaskManager::instance().Update(); }

void TestSceneStart::CreatePlayer() {
    if (currentPlayer) currentPlayer->Destroy();
    currentPlayer = GameUnitCreater::CreateGameUnit<TestPlayerController>();
    // The place is this object's, not the old figure's, so a changed model starts again at
    // spawn_player.
    currentPlayer->PlaceAt(Object().Position());
    CameraFollow::Follow(currentPlayer->Object());
}

void TestSceneStart::OnTestChangeModel(const std::string& name) {
    // The name has to be set before the new figure is made.
    Helpers::playerInfo().m_modelName = name;
    CreatePlayer();
}
