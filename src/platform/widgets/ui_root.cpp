#include "platform/widgets/ui_root.h"

#include "platform/widgets/draw_panel.h"
#include "platform/widgets/touch.h"
#include "platform/world/camera.h"

SCRIPT(UiRoot, (height), ())
SCRIPT(Anchor, (side), ())

void UiRoot::Fit() {
    // A camera of size 1 sees from -1 to 1.
    const float scale = 2 / height;
    Object().SetLocalScale({scale, scale, scale});
}

void Anchor::Fit() {
    const UiRoot* root = Object().GetAbove<UiRoot>();
    const float height = root ? root->height : UiRoot::kHeight;
    const float width =
        height * static_cast<float>(Screen::Width()) / static_cast<float>(std::max(Screen::Height(), 1));
    const Vector2 point = PivotPoint(side);
    Object().SetLocalPosition({(point.x - 0.5f) * width, (point.y - 0.5f) * height, 0});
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
    for (Anchor* each : panel->AllBelow<Anchor>()) each->Fit();
    root->SetLayer(kLayer, true);
    addCamera("Camera2", kHighLayer, 2)->SetLayer(kHighLayer);
    return root;
}
