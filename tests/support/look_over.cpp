/*
 * Examines windows as they are laid out at the moment and touches them as a finger would. LookOver
 * compares the edges of each text with those of the picture behind it, both in world coordinates.
 * AllPanels finds the window classes through the registered script classes. OtherTabs and TouchTab
 * go together: one gives the tabs to try, the other presses one through the input device and steps
 * the loop.
 */
#include "support/look_over.h"

#include "platform/device/input.h"
#include "platform/objects/loop.h"
#include "platform/widgets/button.h"
#include "platform/widgets/draw_panel.h"
#include "platform/widgets/label.h"
#include "platform/widgets/layout_data.h"
#include "platform/widgets/reach.h"
#include "platform/widgets/scroll_view.h"
#include "platform/widgets/sprite.h"
#include "platform/widgets/ui_root.h"
#include "platform/world/camera.h"
#include "ui/ui_panel.h"

namespace {
constexpr float kTolerance = 6;  // UI units

struct Box {
    float left, bottom, right, top;
};
// Takes two opposite corners into the world and sorts them, so that left stays below right for a
// mirrored widget too.
Box BoxOf(const Widget& widget) {
    const Vector4 edges = widget.Edges();
    const Matrix4& world = widget.Object().World();
    const Vector3 a = world.Point({edges.x, edges.y, 0}), b = world.Point({edges.z, edges.w, 0});
    return {std::min(a.x, b.x), std::min(a.y, b.y), std::max(a.x, b.x), std::max(a.y, b.y)};
}

// The picture that the text stands on.
const Widget* FrameOf(const Label& label) {
    // Climbs from the label's parent and takes the nearest sprite that holds the middle of the
    // text. Sprites beside the label are not considered.
    const Box text = BoxOf(label);
    const float x = (text.left + text.right) / 2, y = (text.bottom + text.top) / 2;
    for (const SceneObject* at = label.Object().Parent(); at; at = at->Parent()) {
        const auto* sprite = at->Get<Sprite>();
        if (!sprite) continue;
        const Box frame = BoxOf(*sprite);
        if (x > frame.left && x < frame.right && y > frame.bottom && y < frame.top) return sprite;
    }
    return nullptr;
}

}  // namespace

std::vector<std::string> LookOver(SceneObject& window) {
    std::vector<std::string> faults;
    // The world length of one UI unit for this window. At a scale of 0.01 the tolerance of 6 units
    // becomes 0.06.
    const float unit = window.World().Direction({1, 0, 0}).Length();
    for (const Label* label : window.AllBelow<Label>(false)) {
        const std::string& text = label->Text();
        if (text.empty()) continue;
        const auto blame = [&](const char* why) {
            faults.push_back(label->Object().Path() + " \"" + text + "\" " + why);
        };
        const Box box = BoxOf(*label);
        const auto* panel = label->Object().GetAbove<DrawPanel>();
        if (panel && !panel->IsVisible(label->Object().Position())) continue;  // further down a list
        const Widget* frame = FrameOf(*label);
        // A text without a picture behind it has nothing to run out of.
        if (!frame) continue;
        const Box around = BoxOf(*frame);
        if (box.left < around.left - kTolerance * unit || box.right > around.right + kTolerance * unit)
            blame("runs out of its frame");
    }
    return faults;
}

std::vector<std::string> AllPanels() {
    std::vector<std::string> names;
    for (const ScriptClass* each : ScriptClass::All()) {
        const ClassInfo* info = ClassInfo::Find(each->name);
        // The cast also gives null for a class without a probe, which drops it from the list.
        if (info && dynamic_cast<const IUIPanel*>(info->probe)) names.emplace_back(each->name);
    }
    std::sort(names.begin(), names.end());
    return names;
}

std::vector<Ref<Toggle>> OtherTabs(SceneObject& window) {
    constexpr int32_t kTabs = 1;  // the group of a window's own
    std::vector<Ref<Toggle>> tabs;
    for (Toggle* toggle : window.AllBelow<Toggle>(false)) {
        // Toggles inside a scroll view are entries of a list, even if they share the group's
        // number.
        const bool isTab = toggle->Group() == kTabs && toggle->m_label && !toggle->Object().GetAbove<ScrollView>();
        if (isTab && !toggle->Value()) tabs.emplace_back(toggle);
    }
    return tabs;
}

void TouchTab(const Toggle& tab) {
    const BoxCollider* collider = tab.Object().Get<BoxCollider>();
    const std::optional<Vector2> pixel = collider && tab.IsActive() ? Reach::PixelOf(*collider) : std::nullopt;
    if (!pixel) return;
    // Press and release each get a frame of their own, as the loop has to see the one before the
    // other.
    for (const bool isDown : {true, false}) {
        Input::Put(0, *pixel, isDown);
        Loop::Get().Step(0.03f);
    }
}
