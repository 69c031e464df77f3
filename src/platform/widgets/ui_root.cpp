/*
 * Fits the interface to the screen. Size gives the screen in units, and the Fit methods follow it
 * with the root's scale, the places of the anchors and the sizes of widgets that span the screen.
 * Each Fit works from the present size, so it can run every frame and follow a screen that changes
 * shape. Make builds the tree of cameras, panels and anchors.
 */
#include "platform/widgets/ui_root.h"

#include "platform/widgets/draw_panel.h"
#include "platform/widgets/touch.h"
#include "platform/world/camera.h"

SCRIPT(UiRoot, (), ())
SCRIPT(Anchor, (side), ())
SCRIPT(SpansScreen, (width, height), ())

float UiRoot::UnitsPerPixel() {
    // The larger ratio wins, so both sides fit: 3000 × 700 pixels give 1080 / 700 = 1.54, not
    // 0.64, and the screen is about 4629 × 1080 units.
    return std::max(kWidth / static_cast<float>(std::max(Screen::Width(), 1)),
                    kHeight / static_cast<float>(std::max(Screen::Height(), 1)));
}
Vector2 UiRoot::Size() {
    return Vector2{static_cast<float>(Screen::Width()), static_cast<float>(Screen::Height())} * UnitsPerPixel();
}

void UiRoot::Fit() {
    // A camera of size 1 sees from -1 to 1.
    const float scale = 2 / std::max(Size().y, 1.0f);
    Object().SetLocalScale({scale, scale, scale});
}

void Anchor::Fit() {
    const Vector2 size = UiRoot::Size(), point = PivotPoint(side);
    Object().SetLocalPosition({(point.x - 0.5f) * size.x, (point.y - 0.5f) * size.y, 0});
}

void SpansScreen::Created() {
    const Widget& widget = Need(Object().Get<Widget>());
    m_shape = static_cast<float>(widget.Width()) / static_cast<float>(std::max(widget.Height(), 1));
}

void SpansScreen::Fit() {
    const UiRoot* root = Object().GetAbove<UiRoot>();
    if (!root || !Object().Parent()) return;
    Widget& widget = Need(Object().Get<Widget>());
    const Vector2 screen = UiRoot::Size();
    // On 1440 × 1080 pixels the screen is 1920 × 1440 units; a 16 : 9 picture that spans both
    // becomes 2560 wide.
    const float across = height ? std::max(screen.x, screen.y * m_shape) : screen.x;
    widget.SetSize(width ? ToInt(std::ceil(across)) : widget.Width(),
                   height ? ToInt(std::ceil(screen.y)) : widget.Height());
    const Vector3 middle = Object().Parent()->World().Inverse().Point(root->Object().Position());
    const Vector4 edges = widget.Edges();
    Vector3 place = Object().LocalPosition();
    // Half the sum of the edges is how far the widget's middle lies from its pivot: 0 for Center,
    // half the width for TopLeft.
    if (width) place.x = middle.x - (edges.x + edges.z) * 0.5f;
    if (height) place.y = middle.y - (edges.y + edges.w) * 0.5f;
    if (place != Object().LocalPosition()) Object().SetLocalPosition(place);
}

SceneObject* UiRoot::Make() {
    constexpr int32_t kLayer = 5, kHighLayer = 25;
    if (SceneObject* there = Scene::Find("UI Root")) return there;
    SceneObject* root = SceneObject::Create("UI Root");
    root->Add<UiRoot>();

    const auto addCamera = [&](const char* name, int32_t layer, float depth) {
        SceneObject* object = SceneObject::Create(name, root);
        auto* camera = object->Add<Camera>();
        camera->orthographic = true;
        camera->orthographicSize = 1;
        camera->nearPlane = -20;
        camera->farPlane = 20;
        camera->clearFlags = ClearFlags::Depth;
        camera->layerMask = 1 << layer;
        camera->depth = depth;
        object->Add<PointerCamera>();
        return object;
    };
    SceneObject* camera = addCamera("Camera", kLayer, 1);
    SceneObject* anchor = SceneObject::Create("Anchor", camera);
    // Plates and numbers over units lie under everything else.
    SceneObject::Create("HUDPanel", anchor)->Add<DrawPanel>()->SetDepth(-10);
    SceneObject* panel = SceneObject::Create("Panel", anchor);
    panel->Add<DrawPanel>();
    for (const auto& [name, side] : EnumNames<Pivot>::names) {
        SceneObject::Create("Anchor(" + std::string(name) + ")", panel)->Add<Anchor>()->side = side;
    }
    // Each side was set after Add, so a Fit in Created can't have known it.
    for (Anchor* each : panel->AllBelow<Anchor>()) each->Fit();
    // Before Camera2 is made, which belongs to the other layer.
    root->SetLayer(kLayer, true);
    addCamera("Camera2", kHighLayer, 2)->SetLayer(kHighLayer);
    return root;
}
