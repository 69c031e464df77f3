/*
 * Loads a scene, moves the character from one side of a tree to the other and reads the alpha of
 * its material to see it fade and return. Time has to pass after each move, since ClearView looks
 * at intervals and fades gradually.
 */
#include "scene/clear_view.h"

#include <gtest/gtest.h>

#include "platform/objects/scene_object.h"
#include "platform/world/camera.h"
#include "platform/world/mesh.h"
#include "platform/world/scene.h"
#include "scene/camera_follow.h"
#include "support/test_client.h"
#include "units/main_character.h"

namespace {
// Without a material or a set _Alpha a thing counts as opaque.
float Alpha(const MeshRenderer& thing) {
    return thing.materials.empty() ? 1 : Need(thing.materials[0].get()).Get<float>("_Alpha", 1);
}
const MeshRenderer& NearestTo(const Vector3& place) {
    const MeshRenderer* nearest = nullptr;
    const auto distance = [&](const MeshRenderer* thing) { return (thing->WorldBounds().Center() - place).Length(); };
    for (const MeshRenderer* thing : MeshRenderer::All()) {
        if (thing->Object().Name() != kTallThing) continue;
        if (!nearest || distance(thing) < distance(nearest)) nearest = thing;
    }
    return Need(nearest);
}
}  // namespace

TEST(ClearView, WhatStandsBetweenHimAndTheCameraFadesAndComesBack) {
    TestClient client;
    const auto load = LoadScene("field_autumn");
    while (!load->IsDone()) client.Advance(0.1f);
    const MeshRenderer &tree = NearestTo({48.7f, 3, 18}), &other = NearestTo({23, 3, 23});
    EXPECT_LT(tree.WorldBounds().Size().x, 7) << "one tree, not the wood";
    EXPECT_LT(tree.WorldBounds().min.y, 0.1f) << "with its trunk";

    SceneObject* self = SceneObject::Create("self");
    self->Add<MainCharacter>();
    // About 3 to either side of the tree in x and z, on one diagonal.
    const Vector3 behind{45.6f, 0, 21.1f}, before{51.7f, 0, 14.9f};
    self->SetPosition(before);
    Need(Camera::Main()).Object().Add<CameraFollow>()->SetTag(self);
    client.Advance(0.5f);
    EXPECT_EQ(Alpha(tree), 1);
    self->SetPosition(behind);
    // At most 0.05 s until the next look and 0.25 s of fading make 0.3 s.
    client.Advance(0.35f);
    EXPECT_LT(Alpha(tree), 0.4f);
    EXPECT_EQ(Alpha(other), 1);
    client.Advance(1);
    EXPECT_LT(Alpha(tree), 0.4f) << "for as long as he stays";
    self->SetPosition(before);
    // 0.3 s held open, then 0.05 s and 0.25 s as before: about 0.6 s.
    client.Advance(1);
    EXPECT_EQ(Alpha(tree), 1);
}
