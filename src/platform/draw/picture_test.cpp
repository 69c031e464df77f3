/*
 * Draws small scenes with Picture::Take and compares single pixels with colours worked out
 * beforehand. Most tests place self-lit walls before a camera on a screen of 160x80, so that the
 * middle is at (80, 40), and pick points inside or beside each shape. Others look at the number of
 * draw calls, at the back faces that are found to be visible, and at whether joined and single
 * drawing agree. The fixture sets up the screen and the surroundings for each test and puts the
 * screen and the density back after it.
 */
#include "platform/draw/picture.h"

#include <gtest/gtest.h>

#include "platform/assets/sheet.h"
#include "platform/assets/texture.h"
#include "platform/draw/back_faces.h"
#include "platform/objects/loop.h"
#include "platform/objects/scene_object.h"
#include "platform/widgets/draw_panel.h"
#include "platform/widgets/sprite.h"
#include "platform/widgets/ui_root.h"
#include "platform/world/animator.h"
#include "platform/world/camera.h"
#include "platform/world/mesh.h"
#include "platform/world/model.h"

namespace {

// A wall of one colour that shines by itself, two units wide and high.
MeshRenderer* AddWall(const Vector3& place, const Vector4& color, Surface surface = Surface::Solid) {
    auto mesh = std::make_shared<Mesh>();
    for (const Vector3& corner : {Vector3{-1, -1, 0}, Vector3{-1, 1, 0}, Vector3{1, 1, 0}, Vector3{1, -1, 0}}) {
        // The fourth part of the colour is the share of outside light for a solid surface, so 0
        // shines by itself; for a blended one it is the opacity. The normal points back to a
        // camera that looks along +z.
        mesh->vertices.push_back({corner, {0, 0, -1}, color});
        mesh->bounds.Add(corner);
    }
    mesh->indices = {0, 1, 2, 2, 3, 0};
    mesh->parts = {{surface, 0, 6}};
    SceneObject* object = SceneObject::Create("wall");
    object->SetLocalPosition(place);
    auto* renderer = object->Add<MeshRenderer>();
    renderer->mesh = mesh;
    return renderer;
}

Camera* AddCamera(float depth = 0) {
    auto* camera = SceneObject::Create("camera")->Add<Camera>();
    camera->depth = depth;
    camera->clearFlags = ClearFlags::Color;
    camera->background = {0, 0, 1, 1};
    // Half the picture's height equals the distance: at distance d a unit takes 40 / d pixels on
    // the usual screen of 80 rows.
    camera->fieldOfView = 90;
    return camera;
}

class PictureTest : public testing::Test {
protected:
    void SetUp() override {
        // A skip in SetUp keeps the test's body from running, while TearDown still runs.
        if (!Graphics::Open()) GTEST_SKIP() << "this machine can't draw";
        Screen::SetSize(160, 80);
        Surroundings::Current() = {};
    }
    void TearDown() override {
        Loop::Get().Close();
        Screen::SetSize(1280, 720);
        // Each drawn frame sets the density from the interface's scale.
        Sheet::SetDensity(1);
    }
    // Else every later frame in this process would be drawn.
    static void TearDownTestSuite() { Graphics::Leave(); }
    // Rows count from the top, so y = 0 is the upper edge.
    static Color32 At(const Texture& picture, int x, int y) { return picture.pixels[y * picture.width + x]; }
};

}  // namespace

// At their distances the green wall spans the columns 70 to 90, the red one 80 to 120 and the
// white one 0 to 80. Column 100 is plain red, and column 75 has half white over green: red rises
// to 128 and green stays at 255.
TEST_F(PictureTest, NearThingsHideFarOnesAndBlendedOnesShineThrough) {
    AddCamera();
    AddWall({0, 0, 4}, {0, 1, 0, 0});
    AddWall({1, 0, 2}, {1, 0, 0, 0});
    AddWall({-1, 0, 1}, {1, 1, 1, 0.5f}, Surface::Blend);
    const auto picture = Picture::Take();
    EXPECT_EQ(At(*picture, 100, 40), (Color32{255, 0, 0, 255}));
    EXPECT_EQ(At(*picture, 150, 5), (Color32{0, 0, 255, 255}));
    const Color32 mixed = At(*picture, 75, 40);
    EXPECT_NEAR(mixed.r, 128, 2);
    EXPECT_EQ(mixed.g, 255);
}

// Both walls stand at the same place, so the layer masks decide which one is seen. The camera of
// depth 2 is made first but draws second, over the right half. Its grey turns pure green into
// 0.587 * 255, about 150.
TEST_F(PictureTest, CamerasDrawInTheirOrderTheirLayersAndTheirPartOfTheScreen) {
    AddWall({0, 0, 1}, {1, 0, 0, 0});
    AddWall({0, 0, 1}, {0, 1, 0, 0})->Object().SetLayer(8);
    Camera* right = AddCamera(2);
    right->viewport = {0.5f, 0, 0.5f, 1};
    right->layerMask = 1 << 8;
    right->grey = 1;
    AddCamera(1)->layerMask = 1;
    const auto picture = Picture::Take();
    EXPECT_EQ(At(*picture, 60, 40), (Color32{255, 0, 0, 255}));
    const Color32 grey = At(*picture, 120, 40);
    EXPECT_EQ(grey.r, grey.g);
    EXPECT_NEAR(grey.g, 150, 2);
}

TEST_F(PictureTest, LightFallsOnBothSidesOfAFace) {
    AddCamera();
    MeshRenderer* wall = AddWall({0, 0, 1}, {0.5f, 0.5f, 0.5f, 1});
    Surroundings::Current().sunFrom = {0, 0, -1};
    const Color32 front = At(*Picture::Take(), 80, 40);
    // The normal now points away from the camera; the shader turns it round, so the light must
    // come out the same.
    wall->Object().SetLocalEuler({0, 180, 0});
    EXPECT_EQ(At(*Picture::Take(), 80, 40), front);
    // With the sun behind the wall the visible side keeps the light of sky and ground alone.
    Surroundings::Current().sunFrom = {0, 0, 1};
    EXPECT_LT(At(*Picture::Take(), 80, 40).r, front.r - 50);
}

TEST_F(PictureTest, ThingsInAListEndAtItsEdge) {
    Camera* camera = AddCamera();
    camera->orthographic = true;
    camera->orthographicSize = 1;
    MeshRenderer* wall = AddWall({0, 0, 1}, {1, 0, 0, 0});
    // The rectangle is a middle and half its size, here x from -1 to 1. At 40 pixels a unit the
    // wall is left in the rows 20 to 40: row 30 is red, rows 10 and 50 show the background.
    wall->OwnMaterial()->values = {{"_NeedClip", 1}, {"_ClipArgs", Vector4{0, 0.25f, 1, 0.25f}}};  // y from 0 to 0.5
    // Has no clipping material, so it must be whole again at row 70, far below the red wall's
    // edge.
    AddWall({1.5f, 0, 1}, {0, 1, 0, 0});
    const auto picture = Picture::Take();
    EXPECT_EQ(At(*picture, 60, 30), (Color32{255, 0, 0, 255}));
    EXPECT_EQ(At(*picture, 60, 50), (Color32{0, 0, 255, 255}));
    EXPECT_EQ(At(*picture, 60, 10), (Color32{0, 0, 255, 255}));
    EXPECT_EQ(At(*picture, 140, 70), (Color32{0, 255, 0, 255}));
}

TEST_F(PictureTest, FiguresLeaveOutOnlyTheBacksThatNobodySees) {
    AddCamera();
    // A cape without thickness before a closed tent, on one joint.
    auto mesh = std::make_shared<Mesh>();
    // Each triangle gets three vertices of its own and a flat normal that follows from the order
    // of its corners.
    const auto add = [&](const Vector3& a, const Vector3& b, const Vector3& c, const Vector4& color) {
        for (const Vector3& corner : {a, b, c}) {
            mesh->indices.push_back(static_cast<uint32_t>(mesh->vertices.size()));
            mesh->vertices.push_back({corner, Cross(b - a, c - a).Normalized(), color});
            mesh->bounds.Add(corner);
        }
    };
    const Vector3 left{-1, -1, 0}, right{1, -1, 0}, back{0, -1, 1.5f}, top{0, 1, 0.5f};
    const Vector4 green{0, 1, 0, 0}, red{1, 0, 0, 0};
    // Four faces close the tent with their fronts outward, so their backs can be seen only from
    // inside. The cape comes fifth and is open to both sides, hence the single true at the end.
    add(left, top, right, green), add(right, top, back, green), add(back, top, left, green),
        add(left, right, back, green);
    add({1.5f, -1, 0}, {1.5f, 1, 0}, {3.5f, -1, 0}, red);
    mesh->parts = {{Surface::Solid, 0, 15}};
    mesh->inverseBind.resize(1);
    const std::vector<bool> seen = FindSeenBacks(*mesh);
    EXPECT_EQ(seen, (std::vector{false, false, false, false, true}));
}

TEST_F(PictureTest, EffectsLieAboveTheirOwnPanelAndBelowLaterOnes) {
    SceneObject* anchor = UiRoot::Make()->Find("Camera/Anchor/Panel/Anchor(Center)");
    const auto add = [&](const char* name, const Color& color, int32_t width) {
        SceneObject* object = SceneObject::Create(name, anchor);
        object->Add<DrawPanel>();
        auto* sprite = SceneObject::Create("sprite", object)->Add<Sprite>();
        sprite->SetSprite("white");
        sprite->SetColor(color);
        sprite->SetSize(width, 100);
        return object;
    };
    MeshRenderer* effect = AddWall({}, {0, 1, 0, 1}, Surface::Blend);
    // The effect hangs below the window's panel, and that is how the painter finds the panel it
    // shines above. The question comes later and must cover it.
    effect->Object().SetParent(add("window", {1, 0, 0, 1}, 600));
    effect->Object().SetLocalScale({200, 50, 1});
    add("question", {0, 0, 1, 1}, 100);
    anchor->SetLayer(5, true);
    const auto picture = Picture::Take();
    // The three lie centred over each other, the narrowest on top: blue in the middle, green where
    // only the effect reaches beyond it, and red where the window alone is left.
    EXPECT_EQ(At(*picture, 80, 40), (Color32{0, 0, 255, 255}));
    EXPECT_EQ(At(*picture, 90, 40), (Color32{0, 255, 0, 255}));
    EXPECT_EQ(At(*picture, 100, 40), (Color32{255, 0, 0, 255}));
}

TEST_F(PictureTest, WidgetsLieOverTheWorldCutAtTheirPanelsEdge) {
    // Leaves the widgets, which are put on layer 5 below, out of this camera's sight.
    AddCamera()->layerMask = 1;
    SceneObject* anchor = UiRoot::Make()->Find("Camera/Anchor/Panel/Anchor(Center)");
    SceneObject* object = SceneObject::Create("list", anchor);
    auto* panel = object->Add<DrawPanel>();
    // 1080 units fill the 80 rows, so 540 keep the rows 20 to 60, and the sprite of 540 units
    // covers the columns 60 to 100. Row 62 and column 40 lie just outside.
    panel->SetClip({0, 0}, {1080, 540});  // the middle half of the height
    panel->SetClipped(true);
    auto* sprite = SceneObject::Create("sprite", object)->Add<Sprite>();
    sprite->SetPivot(Pivot::Center);
    sprite->SetSprite("white");
    sprite->SetSize(540, 1080);
    sprite->SetColor({1, 0, 0, 1});
    object->SetLayer(5, true);
    const auto picture = Picture::Take();
    EXPECT_EQ(At(*picture, 80, 40), (Color32{255, 0, 0, 255}));
    EXPECT_EQ(At(*picture, 80, 62), (Color32{0, 0, 255, 255})) << "below the panel's edge";
    EXPECT_EQ(At(*picture, 40, 40), (Color32{0, 0, 255, 255})) << "beside the sprite";
    EXPECT_LE(Picture::LastCost().interfaceCalls, 1);
}

TEST_F(PictureTest, ThingsUpToQueue2500AreSolid) {
    AddCamera();
    // 2500 is the last solid queue: depth decides there, and the nearer red wall wins although the
    // green one has the higher order.
    AddWall({0, 0, 2}, {1, 0, 0, 0})->OwnMaterial()->queue = 2500;
    MeshRenderer* behind = AddWall({0, 0, 4}, {0, 1, 0, 0});
    behind->OwnMaterial()->queue = 2500;
    behind->order = 1;  // among blended things it would lie above
    EXPECT_EQ(At(*Picture::Take(), 80, 40), (Color32{255, 0, 0, 255}));
}

TEST_F(PictureTest, AMaskDarkensTheCornersAlone) {
    // In the middle 1.15 is cut to 1 and changes nothing. The extreme corner gets 0.55, and 0.55 *
    // 255 is about 140.
    AddCamera()->mask = 1.15f;
    const auto picture = Picture::Take();
    EXPECT_EQ(At(*picture, 80, 40), (Color32{0, 0, 255, 255}));
    EXPECT_NEAR(At(*picture, 1, 1).b, 140, 12);
}

TEST_F(PictureTest, EqualFiguresTakeOneCallAndLookAsIfDrawnSingly) {
    Screen::SetSize(480, 160);
    AddCamera()->fieldOfView = 30;
    std::vector<MeshRenderer*> wolves;
    for (int i = 0; i < 6; ++i) {
        SceneObject* wolf = AssetStore::Get().Load<Model>("Monster_012_Lang")->Instantiate();
        // At distance 12 and 30 degrees a unit takes about 25 pixels, so the figures stand some 55
        // columns apart, the first near column 102.
        wolf->SetPosition({static_cast<float>(i) * 2.2f - 5.5f, -0.8f, 12});
        wolf->SetEuler({0, 100.0f + static_cast<float>(i) * 25, 0});
        // Turn and pose differ from figure to figure; neither may keep them from sharing a call.
        wolf->Get<Animator>()->Play("move", 0, static_cast<float>(i) * 0.15f);
        wolves.push_back(wolf->Get<MeshRenderer>());
        // The shadows would add a call of their own to the count.
        wolves.back()->castsShadow = false;
    }
    // Gives the largest difference of any colour channel within the columns from, inclusive, to
    // to, exclusive.
    const auto difference = [](const Texture& a, const Texture& b, int from, int to) {
        int most = 0;
        for (int y = 0; y < a.height; ++y) {
            for (int x = from; x < to; ++x) {
                const Color32 p = At(a, x, y), q = At(b, x, y);
                most = std::max({most, std::abs(p.r - q.r), std::abs(p.g - q.g), std::abs(p.b - q.b)});
            }
        }
        return most;
    };
    const auto calls = [] { return Picture::LastCost().calls; };
    const auto together = Picture::Take();
    EXPECT_EQ(calls(), 1);
    // Too little for the eye, enough to keep them apart.
    const auto setApart = [&](std::size_t i) {
        // Each blue part differs by at least 0.0001, so no two looks are equal and each figure
        // takes its own call.
        wolves[i]->OwnMaterial()->values["_Color"] = Color{1, 1, 1 - static_cast<float>(i + 1) * 1e-4f, 1};
    };
    for (std::size_t i = 0; i < wolves.size(); ++i) setApart(i);
    const auto singly = Picture::Take();
    EXPECT_EQ(calls(), 6);
    EXPECT_LE(difference(*together, *singly, 0, 480), 2);

    // One glows, one fades, one is poisoned: they change, the others don't.
    for (MeshRenderer* wolf : wolves) wolf->materials.clear();
    wolves[1]->OwnMaterial()->values = {{"_RimColor", Color{1, 0, 0, 1}}, {"_RimPower", 1.0f}};
    wolves[3]->OwnMaterial()->values = {{"_Alpha", 0.4f}};
    wolves[5]->OwnMaterial()->values = {{"_Color", Color{0.2f, 1, 0.2f, 1}}};
    const auto mixed = Picture::Take();
    // The odd figures have looks of their own already; setting the even ones apart gives a singly
    // drawn picture to compare with.
    for (const std::size_t i : {0, 2, 4}) setApart(i);
    EXPECT_LE(difference(*mixed, *Picture::Take(), 0, 480), 2);
    for (int i = 0; i < 6; ++i) {
        // Compares 16 columns around each figure's middle: the odd ones must have changed clearly,
        // the even ones not.
        const int middle = 102 + i * 55, changed = difference(*mixed, *singly, middle - 8, middle + 8);
        if (i % 2)
            EXPECT_GT(changed, 40) << i;
        else
            EXPECT_LE(changed, 2) << i;
    }
}
