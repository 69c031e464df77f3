/*
 * Ties a panel to the shared drawing order and works out what its clip rectangle leaves visible.
 * It enters the canvas when enabled and leaves it when disabled, while its drawing lives from
 * Created to Destroyed. Questions about clipping climb through PanelAbove, so a panel is cut by
 * those around it as well.
 */
#include "platform/widgets/draw_panel.h"

#include "platform/widgets/panel_drawing.h"

SCRIPT(DrawPanel, (m_depth, m_alpha, m_isClipped, m_clipCenter, m_clipOffset, m_clipSize, m_softness, m_overhang), ())

DrawPanel::DrawPanel() = default;
// Stands here because PanelDrawing is complete in this place, as deleting it through the
// unique_ptr needs.
DrawPanel::~DrawPanel() = default;

void DrawPanel::Created() { m_drawing = std::make_unique<PanelDrawing>(this); }

void DrawPanel::Enabled() {
    UiElement::Enabled();
    Canvas::Enter(*this);
    UnlinkBelow();  // widgets that were drawn by the panel above
}

void DrawPanel::Disabled() {
    Canvas::Leave(*this);
    m_drawing->LetGo();
    UiElement::Disabled();
}

void DrawPanel::Destroyed() { m_drawing = nullptr; }

void DrawPanel::ParentChanged() {
    UiElement::ParentChanged();
    Canvas::MarkShapeChanged();
}

void DrawPanel::Refresh() {
    Object().Visit(true, [](SceneObject& object) {
        if (Widget* widget = object.Get<Widget>()) widget->MarkChanged();
        return true;
    });
    if (m_drawing) m_drawing->MarkStale();
}

void DrawPanel::SetHost(DrawPanel* host) {
    m_host = host;
    // The host decides what PanelAbove returns, and with it the drawing order.
    Canvas::MarkShapeChanged();
}

void DrawPanel::SetClip(Vector2 center, Vector2 size) {
    m_isClipped = true;
    m_clipCenter = center;
    m_clipSize = size;
}

DrawPanel* DrawPanel::PanelAbove() const {
    // A host that is hidden doesn't count, and the tree decides until it is back.
    if (m_host && m_host->IsActive()) return m_host;
    for (SceneObject* at = Object().Parent(); at; at = at->Parent()) {
        DrawPanel* panel = at->Get<DrawPanel>();
        if (panel && panel->IsEnabled()) return panel;
    }
    return nullptr;
}

bool DrawPanel::CutsAway() const {
    for (const DrawPanel* panel = this; panel; panel = panel->PanelAbove()) {
        if (panel->m_isClipped) return true;
    }
    return false;
}

Vector4 DrawPanel::ClipEdges() const {
    const Vector2 middle = m_clipCenter + m_clipOffset, half = m_clipSize * 0.5f + Vector2{m_overhang, m_overhang};
    constexpr float kFar = 1e6f;
    Vector4 edges = m_isClipped ? Vector4{middle.x - half.x, middle.y - half.y, middle.x + half.x, middle.y + half.y}
                                : Vector4{-kFar, -kFar, kFar, kFar};
    const DrawPanel* above = PanelAbove();
    if (!above || !above->CutsAway()) return edges;
    const Vector4 outer = above->ClipEdges();
    const Matrix4 toHere = Object().World().Inverse() * above->Object().World();
    // The corners may change sides on the way into this space, as with a mirrored panel, hence the
    // min and max below.
    const Vector3 low = toHere.Point({outer.x, outer.y, 0}), high = toHere.Point({outer.z, outer.w, 0});
    edges.x = std::max(edges.x, std::min(low.x, high.x));
    edges.y = std::max(edges.y, std::min(low.y, high.y));
    // Never less than the left edge: for an own 0 to 100 and an outer 120 to 200 both become 120,
    // an empty width instead of a negative one.
    edges.z = std::max(edges.x, std::min(edges.z, std::max(low.x, high.x)));
    edges.w = std::max(edges.y, std::min(edges.w, std::max(low.y, high.y)));
    return edges;
}

Vector3 DrawPanel::ClipCorner(int32_t index) const {
    const Vector4 edges = ClipEdges();
    return Object().World().Point({index < 2 ? edges.x : edges.z, index == 1 || index == 2 ? edges.w : edges.y, 0});
}

bool DrawPanel::IsVisible(const Vector3& worldPoint) const {
    if (!CutsAway()) return true;
    const Vector3 point = Object().World().Inverse().Point(worldPoint);
    const Vector4 edges = ClipEdges();
    // Points exactly on an edge count as visible.
    return point.x >= edges.x && point.x <= edges.z && point.y >= edges.y && point.y <= edges.w;
}
