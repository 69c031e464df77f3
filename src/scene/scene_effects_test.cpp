/*
 * Checks sheet animation, drawing order, see-through buildings, the grey camera picture and the
 * pooling of effects. Each test starts a TestClient, builds the few objects it needs, moves time
 * on with Advance and then reads the resulting state. Times are chosen away from the moments of
 * change, or compared with a tolerance, so that the length of a frame doesn't decide the outcome.
 */
#include <gtest/gtest.h>

#include "platform/world/bodies.h"
#include "platform/world/camera.h"
#include "platform/world/mesh.h"
#include "platform/world/particles.h"
#include "scene/effect_manager.h"
#include "scene/material_motion.h"
#include "scene/screen_effects.h"
#include "support/heard_log.h"
#include "support/test_client.h"
#include "units/main_character.h"

namespace {
MeshRenderer* AddThing(Surface surface) {
    auto mesh = std::make_shared<Mesh>();
    // One part is enough, but it must exist: the drawing order is set for each part, and a mesh
    // without parts would be passed over.
    mesh->parts = {{surface, 0, 0}};
    auto* renderer = SceneObject::Create("thing")->Add<MeshRenderer>();
    renderer->mesh = mesh;
    return renderer;
}
float Alpha(MeshRenderer* renderer) { return renderer->OwnMaterial()->Get<float>("_Alpha", 1); }
}  // namespace

TEST(SceneEffects, ASheetShowsItsPicturesOnceAndThenHides) {
    TestClient client;
    MeshRenderer* renderer = AddThing(Surface::Blend);
    auto* sheet = renderer->Object().Add<AnimationUV>();
    sheet->uvAnimationTileX = 4;
    sheet->uvAnimationTileY = 2;
    sheet->Hidewhenstopplaying = true;
    client.Advance(0.58f);
    // At the default 10 pictures a second, 0.58 s gives index 5: column 1 and row 1 of a sheet of
    // 4 by 2.
    EXPECT_EQ(renderer->OwnMaterial()->textureScale["_MainTex"], (Vector4{0.25f, 0.5f, 0.25f, 0}));  // the sixth
    EXPECT_TRUE(renderer->IsEnabled());
    // This makes 0.88 s in all, past the 0.7 s at which index 7, the last of eight, is reached and
    // playing ends.
    client.Advance(0.3f);
    EXPECT_FALSE(sheet->play);
    EXPECT_FALSE(renderer->IsEnabled());
}

TEST(SceneEffects, AnEffectsDrawingOrderReachesWhatHasNoneOfItsOwn) {
    TestClient client;
    MeshRenderer *root = AddThing(Surface::Blend), *below = AddThing(Surface::Blend), *own = AddThing(Surface::Blend),
                 *solid = AddThing(Surface::Solid);
    for (MeshRenderer* each : {below, own, solid}) each->Object().SetParent(&root->Object());
    auto* queue = root->Object().Add<ParticleRenderQueue>();
    own->Object().Add<ParticleRenderQueue>()->renderQueue = 3100;
    // Both components apply their first numbers here, so the next step tests a later change and
    // not the start.
    client.Advance(0.1f);
    queue->renderQueue = 3300;
    client.Advance(0.1f);
    EXPECT_EQ(root->OwnMaterial()->queue, 3300);
    EXPECT_EQ(below->OwnMaterial()->queue, 3300);
    // The root's walk passes over this one, because it has an enabled component of its own.
    EXPECT_EQ(own->OwnMaterial()->queue, 3100);
    EXPECT_EQ(solid->OwnMaterial()->queue, 2000);
}

TEST(SceneEffects, ABuildingIsSeenThroughOnlyWhileTheOwnCharacterIsBehindIt) {
    TestClient client;
    MeshRenderer* house = AddThing(Surface::Solid);
    auto* zone = house->Object().Add<Body>();
    zone->SetBox({}, {4, 4, 4});
    house->Object().Add<BuildTransparency>()->m_collider = {zone};
    const auto add = [] {
        SceneObject* object = SceneObject::Create("walker");
        // Walkers begin well outside the box, which is only 4 wide around the house.
        object->SetPosition({20, 0, 0});
        auto* body = object->Add<Body>();
        body->moves = true;
        return object;
    };
    SceneObject *self = add(), *other = add();
    self->Add<MainCharacter>();
    // Somebody else enters first, to show that the house stays opaque for anyone but the main
    // character.
    other->SetPosition({});
    client.Advance(1.2f);
    EXPECT_EQ(Alpha(house), 1);
    self->SetPosition({});
    client.Advance(1.2f);
    EXPECT_NEAR(Alpha(house), 0.3f, 1e-4f);
    // The own character is still inside, so a stranger's leaving must not bring the house back.
    other->SetPosition({20, 0, 0});
    client.Advance(1.2f);
    EXPECT_NEAR(Alpha(house), 0.3f, 1e-4f) << "somebody else left";
    self->SetPosition({20, 0, 0});
    client.Advance(0.5f);
    // Half a second into the way back, alpha is about midway between 0.3 and 1, which is 0.65.
    EXPECT_NEAR(Alpha(house), 0.65f, 0.05f);
    client.Advance(0.7f);
    EXPECT_EQ(Alpha(house), 1);
    EXPECT_EQ(house->OwnMaterial()->shader, "");
}

TEST(SceneEffects, TheCamerasPictureGreysWithinASecondEachTime) {
    TestClient client;
    auto* camera = SceneObject::Create("eye")->Add<Camera>();
    auto* grey = camera->Object().Add<AfterDraw>();
    client.Advance(0.5f);
    EXPECT_NEAR(camera->grey, 0.5f, 0.05f);
    client.Advance(1);
    // After 1.5 s in all the value stays at 1 and doesn't grow further.
    EXPECT_EQ(camera->grey, 1);
    grey->SetEnabled(false);
    // Switching the component off clears the grey at once, without another frame.
    EXPECT_EQ(camera->grey, 0);
    grey->SetEnabled(true);
    client.Advance(0.2f);
    // The fade begins anew from 0 and doesn't take up the earlier value.
    EXPECT_NEAR(camera->grey, 0.2f, 0.05f);
}

TEST(SceneEffects, AnEffectPlaysOnceGoesBackToItsPoolAndComesFromThereAgain) {
    TestClient client;
    EffectManager& effects = EffectManager::instance();
    const auto first = effects.Play("fx_burst_ice"), second = effects.Play("fx_burst_ice");
    ASSERT_NE(first.Get(), second.Get());
    // Only the first is told to remove itself; the second stays as a comparison and must outlive
    // the four seconds below.
    first->AutoRemoveActive();
    client.Advance(0.1f);
    const auto* particles = first->Object().GetBelow<ParticleSystem>();
    ASSERT_TRUE(particles);
    EXPECT_GE(particles->order, 2001);
    client.Advance(4);
    EXPECT_FALSE(first->Object().IsActive());
    EXPECT_TRUE(second->Object().IsActive());
    const auto again = effects.Play("fx_burst_ice");
    // The same object comes back, which shows that it was kept and not built again.
    EXPECT_EQ(again.Get(), first.Get());
    // One effect is destroyed behind the manager's back, so Remove has to cope with it and still
    // put the other away.
    second->Object().DestroyNow();
    effects.Remove();
    EXPECT_FALSE(again->Object().IsActive());
}

TEST(SceneEffects, AMissingEffectIsEmptyAndANamelessOneNone) {
    TestClient client;
    const HeardLog log;
    const auto missing = EffectManager::instance().Play("no_such_effect");
    // An unknown name still gives an object that callers can use, while an empty name gives
    // nothing.
    ASSERT_TRUE(missing);
    missing->AutoRemoveByLoopOnce();
    client.Advance(0.2f);
    EXPECT_FALSE(EffectManager::instance().Play(""));
}
