/*
 * Keeps what a widget draws, fades and covers up to date. Setters mark the widget changed, its
 * drawing stale or the layout around it due. Alpha and depth come down the tree: each element
 * caches a link to the nearest one above, Unlink drops it when the parent changes or a new element
 * slips in between, and the next call of Above finds it again. For a widget that is being drawn,
 * Unlink also leaves the old drawing and looks for a panel anew.
 */
#include "platform/widgets/widget.h"

#include "platform/widgets/arrange.h"
#include "platform/widgets/draw_panel.h"
#include "platform/widgets/panel_drawing.h"
#include "platform/world/mesh.h"

template <>
struct FieldKindOf<std::shared_ptr<Material>> {
    using Field = std::shared_ptr<Material>;
    // No text can fill this field, so reading says false. A clone gets its own copy of a material
    // marked isOwn, so that changing one doesn't change the other; shared ones stay shared.
    static constexpr FieldKind kind{[](void*, std::string_view) { return false; }, nullptr,
                                    [](void* to, const void* from, const CloneMap&) {
                                        const Field& material = *static_cast<const Field*>(from);
                                        const bool isOwn = material && material->isOwn;
                                        *static_cast<Field*>(to) =
                                            isOwn ? std::make_shared<Material>(*material) : material;
                                    }};
};

SCRIPT(Widget, (m_color, m_width, m_height, m_pivot, m_depth, m_material), ())

Vector2 PivotPoint(Pivot pivot) {
    const auto place = static_cast<int32_t>(pivot);
    // The enum runs by rows of three from the top: Right is 5, so column 2 and row 1 give (1,
    // 0.5).
    return {static_cast<float>(place % 3) * 0.5f, 1 - static_cast<float>(place / 3) * 0.5f};
}

void Geometry::Clear() {
    positions.clear();
    uvs.clear();
    colors.clear();
}

void Geometry::AddQuad(float x0, float y0, float x1, float y1, float u0, float v0, float u1, float v1, Color32 color) {
    positions.insert(positions.end(), {{x0, y0, 0}, {x0, y1, 0}, {x1, y1, 0}, {x1, y0, 0}});
    uvs.insert(uvs.end(), {{u0, v0}, {u0, v1}, {u1, v1}, {u1, v0}});
    colors.insert(colors.end(), 4, color);
}

// ---- Fading

UiElement* UiElement::Above() const {
    // A link that is null although something was found means that it was destroyed, so look again.
    // Without m_hasAbove an element with nothing above would search at every call.
    if (!m_isLinked || (m_above != nullptr) != m_hasAbove) {
        m_isLinked = true;
        m_above = nullptr;
        // A panel on the same object lies above the widget there.
        if (!dynamic_cast<const DrawPanel*>(this)) m_above = Object().Get<DrawPanel>();
        for (SceneObject* at = Object().Parent(); at && !m_above; at = at->Parent()) {
            // The widget comes before a panel on the same object, since its own link leads on to
            // that panel.
            m_above = at->Get<Widget>();
            if (!m_above) m_above = at->Get<DrawPanel>();
        }
        m_hasAbove = m_above != nullptr;
    }
    return m_above;
}

float UiElement::FinalAlpha() const {
    float alpha = Alpha();
    for (const UiElement* above = Above(); above; above = above->Above()) alpha *= above->Alpha();
    return alpha;
}

float UiElement::AlphaInPass(uint32_t pass) {
    // Siblings share the result of what is above them. Numbers must differ from pass to pass; 0
    // would count as done for a new element.
    if (m_pass != pass) {
        m_pass = pass;
        UiElement* above = Above();
        m_passAlpha = above ? Alpha() * above->AlphaInPass(pass) : Alpha();
    }
    return m_passAlpha;
}

void UiElement::Enabled() {
    if (m_wasEnabled) return;
    m_wasEnabled = true;
    Unlink();
    UnlinkBelow();  // a widget that is put above others that are there already fades them from now on
}
void UiElement::Disabled() {}

void UiElement::UnlinkBelow() {
    Object().Visit(true, [this](SceneObject& object) {
        for (Component* component : object.Components()) {
            auto* element = dynamic_cast<UiElement*>(component);
            if (element && element != this) element->Unlink();
        }
        return true;
    });
}

// ---- The widget

void Widget::Enabled() {
    UiElement::Enabled();
    Canvas::LookForPanel(*this);
    Arrangement::MakeRoom(Object());
}

void Widget::Disabled() {
    if (m_drawing) m_drawing->Remove(*this);
    Arrangement::MakeRoom(Object());
    UiElement::Disabled();
}

void Widget::Unlink() {
    UiElement::Unlink();
    if (!m_drawing) return;
    m_drawing->Remove(*this);
    Canvas::LookForPanel(*this);
}

DrawPanel* Widget::Panel() const {
    for (const SceneObject* object = &Object(); object; object = object->Parent()) {
        DrawPanel* panel = object->Get<DrawPanel>();
        // A disabled panel is passed over for one further up.
        if (panel && panel->IsEnabled()) return panel;
    }
    return nullptr;
}

void Widget::SetColor(const Color& color) {
    if (m_color == color) return;
    m_color = color;
    MarkChanged();
}

void Widget::SetSize(int32_t width, int32_t height) {
    // Limited before the comparison, so asking again for less than the minimum changes nothing.
    width = std::max(width, MinWidth());
    height = std::max(height, MinHeight());
    if (m_width == width && m_height == height) return;
    m_width = width;
    m_height = height;
    MarkSize();
}

void Widget::MarkSize() {
    MarkChanged();
    if (IsActive()) Arrangement::MakeRoom(Object());
}

void Widget::SetPivot(Pivot pivot) {
    if (m_pivot == pivot) return;
    m_pivot = pivot;
    MarkChanged();
}

void Widget::SetDepth(int32_t depth) {
    if (m_depth == depth) return;
    m_depth = depth;
    // Only the order changes, not the quads.
    if (m_drawing) m_drawing->MarkStale();
}

int32_t Widget::DepthInPanel() const {
    const UiElement* above = Above();
    return above ? m_depth + above->DepthInPanel() : m_depth;
}

void Widget::SetMaterial(std::shared_ptr<Material> material) {
    m_material = std::move(material);
    MarkChanged();
}

Vector4 Widget::Edges() const {
    const auto width = static_cast<float>(Width()), height = static_cast<float>(Height());
    const Vector2 pivot = PivotPoint(m_pivot);
    // A TopLeft widget of 100 × 40 has edges (0, -40, 100, 0).
    return {-pivot.x * width, -pivot.y * height, (1 - pivot.x) * width, (1 - pivot.y) * height};
}

Vector2 Widget::FromTopLeft(const Vector3& worldPoint) const {
    const Vector3 local = Object().World().Inverse().Point(worldPoint);
    const Vector4 edges = Edges();
    // For a TopLeft widget of 100 × 40 the local point (10, -5) gives (10, 5).
    return {local.x - edges.x, edges.w - local.y};
}

Bounds WidgetBounds(const SceneObject& below, const SceneObject& space, bool withHidden) {
    Bounds bounds;
    const Matrix4 toSpace = space.World().Inverse();
    const std::function<void(const SceneObject&)> add = [&](const SceneObject& object) {
        for (Component* component : object.Components()) {
            const auto* widget = dynamic_cast<const Widget*>(component);
            if (!widget || widget->Width() == 0) continue;
            const Vector4 edges = widget->Edges();
            const Matrix4 matrix = toSpace * object.World();
            // Corners go through the matrix one by one, so a turned widget is covered too.
            for (const Vector3& corner : {Vector3{edges.x, edges.y, 0}, Vector3{edges.x, edges.w, 0},
                                          Vector3{edges.z, edges.w, 0}, Vector3{edges.z, edges.y, 0}}) {
                bounds.Add(matrix.Point(corner));
            }
        }
        for (const SceneObject* child : object.Children()) {
            // Looks at each child's own switch; the node it starts from counts even when hidden.
            if (withHidden || child->IsActiveSelf()) add(*child);
        }
    };
    add(below);
    return bounds;
}
