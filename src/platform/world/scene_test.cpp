/*
 * Loads real scenes by name and checks what can then be found in them: objects and their
 * components, ways over the ground, walls, and the view of the camera. Each test goes in through
 * Enter, which drives the loop by hand, and then looks objects up by name, mostly through Place.
 * Loads and camera moves advance only with the loop's steps, so the tests decide how much time
 * passes. TearDown closes the loop after each test.
 */
#include "platform/world/scene.h"

#include <gtest/gtest.h>

#include "platform/objects/loop.h"
#include "platform/objects/scene_object.h"
#include "platform/world/camera.h"
#include "platform/world/clip_player.h"
#include "platform/world/mesh.h"
#include "platform/world/model.h"
#include "platform/world/navigation.h"

namespace {
// A component for the tests alone. The entry below ties it to names of the pattern XSC-* and gives
// its fields as text; the first test sees that "spawn_player" has become a reference to the object
// of that name.
class SceneMusic : public Component {
public:
    std::string sound;
    Ref<SceneObject> place;
};
SCRIPT(SceneMusic, (sound, place), ())
const AssetScript kMusic("XSC-*", "SceneMusic", {{"sound", "bell"}, {"place", "spawn_player"}});

class Scenes : public testing::Test {
protected:
    void TearDown() override { Loop::Get().Close(); }
    // Gives a load ten frames of 0.02 s at most, so one that never ends fails instead of hanging.
    // The ASSERT leaves only this function; the calling test runs on.
    static void Enter(const std::string& name) {
        const auto load = LoadScene(name);
        for (int frame = 0; frame < 10 && !load->IsDone(); ++frame) Loop::Get().Step(0.02f);
        ASSERT_TRUE(load->IsDone());
    }
    static Vector3 Place(const std::string& name) { return Need(Scene::Find(name)).Position(); }
};
}  // namespace

TEST_F(Scenes, ANewSceneReplacesAllButTheSurvivors) {
    SceneObject* kept = SceneObject::Create("kept");
    kept->SurviveSceneChange();
    // A Ref, unlike the plain pointer above, can still be asked once its object is gone.
    const Ref<SceneObject> old = SceneObject::Create("old");
    // Enter asks for the same scene again while this load is pending and so replaces it; only its
    // start can be checked.
    const auto load = LoadScene("XSC-1001");
    EXPECT_FALSE(load->IsDone());
    EXPECT_LT(load->Progress(), 1);
    Enter("XSC-1001");
    EXPECT_FALSE(old);
    EXPECT_EQ(Scene::Find("kept"), kept);
    EXPECT_EQ(Camera::Main()->Object().Name(), "Main Camera");
    const auto* music = Scene::Find("XSC-1001")->Get<SceneMusic>();  // the game's own component came along
    EXPECT_EQ(music->sound, "bell");
    EXPECT_EQ(music->place->Name(), "spawn_player");
    EXPECT_EQ(Scene::Find("walk"), nullptr);

    Enter("nowhere");
    // The ground of the scene before must be gone as well, not just its objects.
    EXPECT_FALSE(Navigation::Nearest({20, 0, 20}, 5));
    EXPECT_NE(Camera::Main(), nullptr);
}

TEST_F(Scenes, TheWayThroughTheTownLeadsRoundItsWallsAndOutOfTheGate) {
    Enter("town");
    const Vector3 start = Place("spawn_player");
    EXPECT_NEAR(start.x, 34, 0.01f);  // maps run from (0, 0) to their width and depth
    for (const char* name : {"portal_field_autumn", "portal_field_bamboo", "npc_Smith", "npc_Transport"}) {
        const Navigation::Path path = Navigation::FindPath(start, Place(name));
        ASSERT_TRUE(path.isFound) << name;
        EXPECT_LT(Distance(path.corners.front(), start), 0.01f);
        EXPECT_LT(Distance(path.corners.back(), Place(name)), 0.01f) << name;
        for (std::size_t i = 1; i < path.corners.size(); ++i) {
            // Nothing stands between two corners; a hair off the wall, since corners touch it.
            const Vector3 way = path.corners[i] - path.corners[i - 1];
            const Vector3 from = path.corners[i - 1] + way * 0.01f, to = path.corners[i] - way * 0.01f;
            EXPECT_TRUE(Navigation::Nearest((from + to) * 0.5f, 0.02f)) << name;
        }
    }

    const Navigation::Path away = Navigation::FindPath(start, {34, 0, 200});
    EXPECT_FALSE(away.isFound);
    // The reach counts height too: from 3 above the start the ground is beyond 2, from 1 above it
    // is within.
    EXPECT_FALSE(Navigation::Nearest(start + Vector3{0, 3, 0}, 2));
    EXPECT_TRUE(Navigation::Nearest(start + Vector3{0, 1, 0}, 2));
}

TEST_F(Scenes, AllPlacesOfTheMapsCanBeReached) {
    for (const char* map : {"town", "field_autumn", "field_bamboo", "XSC-1001"}) {
        Enter(map);
        int places = 0;
        for (const SceneObject* place : Scene::Find(map)->Children()) {
            const bool isPlace = place->Name().starts_with("spawn_") || place->Name().starts_with("npc_") ||
                                 place->Name().starts_with("portal_");
            if (!isPlace) continue;
            ++places;
            const Navigation::Path path = Navigation::FindPath(Place("spawn_player"), place->Position());
            // Ends the whole test at the first place without a way, since the path has no last
            // corner to compare then.
            ASSERT_TRUE(path.isFound) << map << " " << place->Name();
            EXPECT_LT(Distance(path.corners.back(), place->Position()), 0.05f) << map << " " << place->Name();
        }
        // Without this a map whose places were renamed would pass unchecked.
        EXPECT_GT(places, 0) << map;
    }
}

TEST_F(Scenes, AWallStopsAStraightWalkAndPushesAway) {
    Enter("XSC-1001");
    // The ray leaves the map across its border at z = 0, so it must hit there, with the normal
    // pointing back inside, towards greater z.
    const auto wall = Navigation::Ray({20, 0, 1}, {20, 0, -5});
    ASSERT_TRUE(wall);
    EXPECT_NEAR(wall->position.z, 0, 0.01f);
    EXPECT_NEAR(wall->normal.z, 1, 0.01f);
    EXPECT_FALSE(Navigation::Ray({20, 0, 1}, {20.5f, 0, 1.5f}));
    const auto edge = Navigation::ClosestEdge({20, 0, 0.06f});
    ASSERT_TRUE(edge);
    EXPECT_NEAR(edge->distance, 0.06f, 0.01f);
    EXPECT_NEAR(edge->normal.z, 1, 0.01f);
    // The wall at z = 0 is 5 away and the search reaches only 1.
    EXPECT_FALSE(Navigation::ClosestEdge({20, 0, 5}, 1));
}

TEST_F(Scenes, TheLogInCameraGlidesToEachRole) {
    Enter("xuanren02");
    const Camera& camera = Need(Camera::Main());
    EXPECT_NEAR(camera.fieldOfView, 42, 0.1f);
    EXPECT_GT(camera.WorldToViewport(Place("role_login")).z, 0);
    auto& player = Need(camera.Object().Get<ClipPlayer>());
    for (const char* role : {"ZS_M", "ZS_F", "FS_M", "FS_F", "DS_M", "DS_F"}) {
        const Vector3 before = camera.Object().Position();
        player.CrossFade(std::string("Create_Camera_") + role);
        Loop::Get().Step(0.02f);
        // One frame into the fade the camera must still be close to where it was, whichever role
        // it showed before.
        EXPECT_LT(Distance(camera.Object().Position(), before), 1) << "no jump";
        // 80 steps of 0.02 s are 1.6 s, by which time the clip must have ended.
        for (int i = 0; i < 80; ++i) Loop::Get().Step(0.02f);
        EXPECT_FALSE(player.IsPlaying());
        // Aims 1 above the role's place, at the body rather than the feet. The viewport runs from
        // 0 to 1, so the role must stand between 0.25 and 0.75 both ways.
        const Vector3 seen = camera.WorldToViewport(Place(std::string("role_") + role) + Vector3{0, 1, 0});
        EXPECT_GT(seen.z, 0);
        EXPECT_NEAR(seen.x, 0.5f, 0.25f) << role;
        EXPECT_NEAR(seen.y, 0.5f, 0.25f) << role;
    }
}
