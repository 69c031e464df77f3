/*
 * Looks from a corner at the origin, once in perspective and once orthographic, and checks that
 * the point functions, the ray, the drawing matrices and the frustum agree. The screen size is set
 * first, because the pixel numbers rest on it.
 */
#include "platform/world/camera.h"

#include <gtest/gtest.h>

#include "platform/objects/loop.h"
#include "platform/objects/scene_object.h"

TEST(Cameras, TurnPointsOfTheWorldIntoPlacesOfThePictureAndBack) {
    Screen::SetSize(1280, 720);
    for (const bool orthographic : {false, true}) {
        auto* camera = SceneObject::Create("Main Camera")->Add<Camera>();
        camera->orthographic = orthographic;
        camera->Object().SetPosition({17, 17, -17});
        camera->Object().LookAt({0, 0, 0});
        const float distance = Vector3{17, 17, -17}.Length();
        const Vector3 middle = camera->WorldToScreen({0, 0, 0});
        EXPECT_NEAR(middle.x, 640, 0.01f);
        EXPECT_NEAR(middle.y, 360, 0.01f);
        EXPECT_NEAR(middle.z, distance, 0.001f);
        EXPECT_GT(camera->WorldToViewport({1, 0, 1}).x, 0.5f);  // looking north-west, north-east is to the right
        EXPECT_GT(camera->WorldToViewport({0, 1, 0}).y, 0.5f);
        // Beyond the camera on the line through the origin, hence behind it.
        EXPECT_LT(camera->WorldToViewport({40, 40, -40}).z, 0);

        const Vector3 point{2, 1, 3};
        EXPECT_NEAR(Distance(camera->ScreenToWorld(camera->WorldToScreen(point)), point), 0, 0.001f);
        const Vector3 seen = camera->WorldToScreen(point);
        const Ray ray = camera->ScreenRay({seen.x, seen.y});
        // For a unit direction the length of this product is the point's distance from the ray.
        EXPECT_NEAR(Cross(ray.direction, point - ray.origin).Length(), 0, 0.01f);

        // The drawing matrices agree with the places.
        const Vector4 drawn = (camera->Projection() * camera->View()).Project(point);
        // Takes -1 to 1 to the pixels 0 to 1280.
        EXPECT_NEAR((drawn.x / drawn.w + 1) * 640, seen.x, 0.05f);

        const Frustum frustum(*camera);
        EXPECT_TRUE(frustum.Touches({{-1, 0, -1}, {1, 2, 1}, false}));
        // About 42 to the right at a depth of about 29, where half the picture is about 30 wide,
        // or 9 when orthographic.
        EXPECT_FALSE(frustum.Touches({{30, 0, 30}, {31, 2, 31}, false}));
        EXPECT_EQ(Camera::Main(), camera);
        // Without this, Main would find the first round's camera again in the second.
        Loop::Get().Close();
    }
}
