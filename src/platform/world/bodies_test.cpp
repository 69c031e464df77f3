/*
 * Casts rays at a box and a capsule, and moves a body through a trigger. The objects carry a Zone
 * that writes its news into one shared string. Told steps the Loop once and empties that string,
 * so an expectation sees the news of its own step alone.
 */
#include "platform/world/bodies.h"

#include <gtest/gtest.h>

#include "platform/objects/loop.h"
#include "platform/objects/scene_object.h"

namespace {
std::string g_told;

class Zone : public Component {
public:
    void TriggerEntered(SceneObject* other) override { g_told += Object().Name() + "+" + other->Name() + " "; }
    void TriggerLeft(SceneObject* other) override { g_told += Object().Name() + "-" + other->Name() + " "; }
};

class Bodies : public testing::Test {
protected:
    void TearDown() override { Loop::Get().Close(); }
    static Body& Make(const char* name, const Vector3& position) {
        SceneObject* object = SceneObject::Create(name);
        object->SetPosition(position);
        object->Add<Zone>();
        return *object->Add<Body>();
    }
    static std::string Told() {
        Loop::Get().Step(0.02f);
        return std::exchange(g_told, {});
    }
};
}  // namespace

TEST_F(Bodies, RaysMeetTheNearestOfTheAskedLayers) {
    Body& wall = Make("wall", {0, 0, 10});
    // The turn lays the x length of 4 along the ray, so the near face is at 10 - 2 = 8.
    wall.Object().SetLocalScale({4, 4, 2});
    wall.Object().SetEuler({0, 90, 0});
    Body& unit = Make("unit", {0, 0, 5});
    // The capsule reaches from y = 0 to 2, and the ray at y = 1 meets its wall at 5 - 0.5 = 4.5.
    unit.SetCapsule({0, 1, 0}, 0.5f, 2);
    unit.Object().SetLayer(8);
    const Ray ray{{0, 1, 0}, {0, 0, 1}};
    const auto all = CastRayForAll(ray);
    ASSERT_EQ(all.size(), 2u);
    EXPECT_EQ(all[0].object, &unit.Object());
    EXPECT_NEAR(all[0].distance, 4.5f, 1e-4f);
    EXPECT_NEAR(all[1].position.z, 8, 1e-4f);  // turned, so its long side lies along the ray
    EXPECT_EQ(CastRay(ray, 500, 1 << 8).object, &unit.Object());
    EXPECT_EQ(CastRay(ray, 500, ~(1 << 8)).object, &wall.Object());
    // Just short of the capsule at 4.5.
    EXPECT_EQ(CastRay(ray, 4).object, nullptr);
    EXPECT_EQ(CastRay({{0, 1, 0}, {0, 0, -1}}).object, nullptr);
    // Beside the round top of the capsule, yet inside its box.
    EXPECT_EQ(CastRay({{0.45f, 1.95f, 0}, {0, 0, 1}}, 500, 1 << 8).object, nullptr);
    // From y = 9 down to the top of the capsule at 2.
    EXPECT_NEAR(CastRay({{0, 9, 5}, {0, -1, 0}}).distance, 7, 1e-4f);
}

TEST_F(Bodies, TriggersTellWhoEntersAndLeaves) {
    Body& house = Make("house", {0, 0, 0});
    house.size = {4, 4, 4};
    house.isTrigger = true;
    Body& hero = Make("hero", {9, 0, 0});
    hero.moves = true;
    Make("stone", {0, 0, 0});  // stands still: no news
    EXPECT_EQ(Told(), "");
    // The hero's box reaches from x = 1.5 to 2.5 and the house ends at 2, so they overlap.
    hero.Object().SetPosition({2, 0, 0});
    EXPECT_EQ(Told(), "house+hero hero+house ");
    EXPECT_EQ(Told(), "");
    hero.Object().SetPosition({9, 0, 0});
    EXPECT_EQ(Told(), "house-hero hero-house ");
    hero.Object().SetPosition({0, 0, 0});
    // Takes away the news of entering, so that it cannot mix with what follows.
    Told();
    hero.Object().DestroyNow();
    // The meeting has ended, but with one side gone the house hears nothing of it.
    EXPECT_EQ(Told(), "");
}
