/*
 * Gives each window that joins the depths and the place in front of the one before it. m_depth and
 * m_z run along with the top window; each entry keeps their values from before it joined, so that
 * Leave can take them back. When the room is used up, all windows are placed anew from the start.
 */
#include "ui/window_stack.h"

#include "platform/widgets/draw_panel.h"

namespace {
constexpr int32_t kFirstDepth = 1;
constexpr float kZStep = -200, kNearestZ = -5000;
}  // namespace

std::vector<WindowStack::Entry>::iterator WindowStack::Find(SceneObject& window) {
    // Windows may be deleted without leaving. Their entries go here first, so the ones that remain
    // can be followed without a check.
    std::erase_if(m_entries, [](const Entry& entry) { return !entry.window; });
    return std::find_if(m_entries.begin(), m_entries.end(), [&](const Entry& e) { return e.window.Get() == &window; });
}

void WindowStack::Join(SceneObject& window) {
    // A window that is already in the stack is taken out first and so comes to the top.
    Leave(window);
    if (m_entries.empty()) Clear();
    m_entries.push_back({&window});
    Place(m_entries.back());
    if (m_depth > kHighestDepth || m_z < kNearestZ) StackAnew();
}

void WindowStack::Place(Entry& entry) {
    SceneObject& window = *entry.window;
    entry.lastDepth = m_depth;
    const auto panels = window.AllBelow<DrawPanel>();
    if (!panels.empty()) {
        const int32_t first = panels.front()->Depth();
        // Brings the window's first panel to 1 before the running depth is added. Panels at 3 and
        // 5 over a depth of 10 get a shift of 2 and land on 11 and 13. Because of this StackAnew
        // can place windows that still carry their old depths.
        const int32_t shift = first >= 2 ? first - 1 : 0;
        int32_t highest = 0;
        for (DrawPanel* panel : panels) {
            panel->SetDepth(panel->Depth() - shift + m_depth);
            highest = std::max(highest, panel->Depth());
        }
        m_depth = highest;
    }
    // Its lowest part may share the depth of the highest one below; then the order in the tree decides.
    if (SceneObject* panel = window.Parent(); panel && panel->Parent()) {
        panel->SetChildIndex(panel->Parent()->ChildCount() - 1);
    }

    entry.lastZ = m_z;
    const Vector3 place = window.LocalPosition();
    window.SetLocalPosition({place.x, place.y, m_z});
    float nearest = 0;
    window.Visit(true, [&](SceneObject& object) {
        // Looks for the object that reaches furthest towards the camera, by its own local z. With
        // one at -150, a window at 0 puts the next one at -350.
        if (&object != &window) nearest = std::min(nearest, object.LocalPosition().z);
        return true;
    });
    m_z += kZStep + nearest;
}

void WindowStack::Leave(SceneObject& window) {
    const auto found = Find(window);
    if (found == m_entries.end()) return;
    const Entry entry = *found;
    // Only the top window gives its room back. One from further down leaves a gap, as the windows
    // above it keep their places.
    if (found == std::prev(m_entries.end())) {
        m_depth = entry.lastDepth;
        m_z = entry.lastZ;
    }
    m_entries.erase(found);
    for (DrawPanel* panel : window.AllBelow<DrawPanel>()) panel->SetDepth(panel->Depth() - entry.lastDepth);
    const Vector3 place = window.LocalPosition();
    window.SetLocalPosition({place.x, place.y, 0});
    if (m_entries.empty()) Clear();
}

void WindowStack::StackAnew() {
    m_depth = kFirstDepth;
    m_z = 0;
    for (Entry& entry : m_entries) Place(entry);
}

void WindowStack::Clear() {
    m_entries.clear();
    m_depth = kFirstDepth;
    m_z = 0;
}
