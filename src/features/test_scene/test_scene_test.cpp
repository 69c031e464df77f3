/*
 * Runs the whole test scene in a test client and plays it by keys alone. The fixture waits until
 * the scene has made its figure. Each test then presses keys, lets time pass with Advance and
 * looks at the figure's state, clip, place or model. The times matter, because the expected states
 * hold only within the length of a skill or a hit.
 */
#include <gtest/gtest.h>

#include "features/test_scene/test_player_controller.h"
#include "features/test_scene/test_scene_start.h"
#include "platform/device/input.h"
#include "platform/world/animator.h"
#include "platform/world/particles.h"
#include "scene/skill_effects.h"
#include "support/test_client.h"
#include "ui/ui_root.h"

namespace {
class TestSceneTest : public testing::Test {
protected:
    TestSceneTest() {
        UIRootInstrance::instance();
        scene = SceneObject::Create("TestSceneStart")->Add<TestSceneStart>();
        // Waits for at most 300 steps of 0.1 s, which is 30 s, and stops as soon as the figure
        // exists. One more second lets it come to rest.
        for (int i = 0; i < 300 && !scene->currentPlayer; ++i) client.Advance(0.1f);
        client.Advance(1);
    }
    // Pressed keys aren't kept in the fixture, so they are let go here, or the next test would
    // begin with them.
    ~TestSceneTest() override { Input::Release(); }

    TestPlayerController& Figure() const { return *scene->currentPlayer; }
    Vector3 Place() const { return Figure().Object().Position(); }
    bool Does(CharacterStateType state) const { return Figure().Machine().Is(state); }
    std::string Clip() const { return Need(Figure().MeshController()->animator()).ClipName(); }
    // The clip that it starts, and whether an effect comes with it.
    std::string Tap(Key key) {
        // Counted before the key goes down, so that only a growing number of particle systems
        // counts as an effect.
        const std::size_t before = ParticleSystem::All().size();
        Input::Press(key, true);
        client.Advance(0.07f);
        Input::Press(key, false);
        return Clip() + (ParticleSystem::All().size() > before ? " with an effect" : "");
    }

    TestClient client;
    Ref<TestSceneStart> scene;
};
}  // namespace

TEST_F(TestSceneTest, AKeyWalksTheFigureUntilAWallAndItStandsWhenTheKeyIsLetGo) {
    const Vector3 start = scene->Object().Position();
    EXPECT_LT(Distance(Place(), start), 0.1f);
    EXPECT_EQ(Clip(), "idle");
    Input::Press(Key::W, true);
    client.Advance(0.5f);
    EXPECT_EQ(Clip(), "move");
    const Vector3 way = Place() - start;  // away from the camera, in the middle between two of the world's axes
    EXPECT_NEAR(way.x, -way.z, 0.05f);
    // Half a second at a speed of 4 makes 2 units, give or take 0.2.
    EXPECT_NEAR(std::hypot(way.x, way.z), 0.5f * scene->MoveSpeed, 0.2f);

    // A minute would carry it 240 units, far enough to meet a wall. After that it still has the
    // state of moving but keeps its place.
    client.Advance(60);
    const Vector3 wall = Place();
    client.Advance(1);
    EXPECT_TRUE(Does(CharacterStateType::MOVE_STATE));
    EXPECT_LT(Distance(Place(), wall), 0.05f);

    Input::Press(Key::W, false);
    client.Advance(0.1f);
    EXPECT_TRUE(Does(CharacterStateType::IDLE_STATE));
    EXPECT_EQ(Clip(), "idle");
}

TEST_F(TestSceneTest, ASkillIsCastWithItsEffectAndEndsInItsTime) {
    EXPECT_EQ(Tap(Key::Digit2), "skill2 with an effect");
    // With the 0.07 s of the tap 0.47 s have passed. The next step makes it 0.72 s, beyond the
    // end.
    client.Advance(0.4f);  // of 0.6 s
    EXPECT_TRUE(Does(CharacterStateType::SKILL_STATE));
    client.Advance(0.25f);
    EXPECT_TRUE(Does(CharacterStateType::IDLE_STATE));

    Tap(Key::Digit2);
    Input::Press(Key::A, true);  // whoever walks off casts no longer
    client.Advance(0.1f);
    EXPECT_TRUE(Does(CharacterStateType::MOVE_STATE));
}

TEST_F(TestSceneTest, AHitShowsItsEffectUntilTheModelHasRecovered) {
    EXPECT_EQ(Tap(Key::H), "hit with an effect");
    // About 0.22 s after the key it still suffers the hit, and at 0.52 s it has recovered.
    client.Advance(0.15f);
    EXPECT_TRUE(Does(CharacterStateType::HIT_STATE));
    client.Advance(0.3f);
    EXPECT_TRUE(Does(CharacterStateType::IDLE_STATE));
}

TEST_F(TestSceneTest, AnotherModelStandsAtTheStartInTheOldOnesPlace) {
    const Ref<TestPlayerController> old = scene->currentPlayer;
    Input::Press(Key::D, true);
    client.Advance(1);
    Input::Press(Key::D, false);
    Tap(Key::M);
    client.Advance(0.5f);
    // The reference turns empty once its figure is destroyed, which proves that the old one is
    // gone.
    EXPECT_FALSE(old);
    EXPECT_LT(Distance(Place(), scene->Object().Position()), 0.1f);
    EXPECT_EQ(Figure().MeshController()->Object().Name(), "ZS01_LV01_BuYi(Clone)");
}

TEST_F(TestSceneTest, TheNextClassBringsItsSkillsAndWhatFliesNeedsNobodyToFlyTo) {
    Tap(Key::M);
    Tap(Key::M);
    client.Advance(0.5f);
    EXPECT_EQ(Figure().MeshController()->Object().Name(), "FS02_LV01_BuYi(Clone)");
    Tap(Key::Digit1);
    float flown = 0;
    // Looks at 60 moments over two seconds and keeps the greatest distance, since the effect may
    // be gone by the end.
    for (int i = 0; i < 60; ++i) {
        client.Advance(1 / 30.0f);
        for (const SceneObject* root : Scene::Roots()) {
            for (const TargetEffect* each : root->AllBelow<TargetEffect>(false)) {
                flown = std::max(flown, Distance(each->Object().Position(), Place()));
            }
        }
    }
    EXPECT_GT(flown, 5);
}
