/*
 * Shows objects from a small stage below a widget as one texture. Stage finds or makes the stage
 * on first use; Prepare then checks what stands there, fits and places it, sizes the texture and
 * sets up a camera, which it returns for the drawing. OnFill draws a quad once there is a texture.
 * Enabled views stay in a shared list that Shown gives out.
 */
#include "platform/widgets/model_view.h"

#include "platform/assets/texture.h"
#include "platform/widgets/touch.h"
#include "platform/widgets/ui_root.h"
#include "platform/world/camera.h"
#include "platform/world/mesh.h"

SCRIPT(ModelView, (m_metres, m_foot, m_turned, m_fits), ())

class TurnFigure : public Touchable {
public:
    void Created() override { Object().GetOrAdd<BoxCollider>(); }
    // A drag of 10 to the right turns the figure by -5 degrees.
    void OnDrag(Vector2 delta) override { Need(Object().Get<ModelView>()).Turn(-0.5f * delta.x); }
    bool TakesDrags() const override { return true; }
};
SCRIPT(TurnFigure, (), ())

namespace {
constexpr const char* kStage = "Stage";
constexpr float kFills = 0.94f;  // of the widget

std::vector<ModelView*>& Views() {
    // Never freed, so a view that is disabled while the program ends still finds the list.
    static auto* views = new std::vector<ModelView*>;
    return *views;
}
}  // namespace

const std::vector<ModelView*>& ModelView::Shown() { return Views(); }

void ModelView::Enabled() {
    Widget::Enabled();
    Views().push_back(this);
}
void ModelView::Disabled() {
    std::erase(Views(), this);
    Widget::Disabled();
}

SceneObject& ModelView::Stage() {
    // Later calls end here, before the rotation is set, so what Turn added stays.
    if (m_stage) return *m_stage;
    m_stage = Object().Find(kStage);  // a copy has one already
    if (!m_stage) m_stage = SceneObject::Create(kStage, &Object());
    m_stage->SetLayer(Camera::kStageLayer);
    m_stage->SetLocalEuler({0, 180 + m_turned, 0});
    Place();
    return *m_stage;
}

void ModelView::Turn(float degrees) {
    Stage().SetLocalRotation(Quaternion::AngleAxis(degrees, {0, 1, 0}) * Stage().LocalRotation());
}

// Feet, or the middle of what fills it.
void ModelView::Place() {
    const Vector4 edges = Edges();
    constexpr float kLeast = 0.75f;
    float scale = m_stage->LocalScale().x;
    if (!m_fits) {
        // A widget 240 high that shows 2.4 metres gives a scale of 100; with a width of 240 and
        // m_across at 3 that becomes 80, and never less than 75.
        scale = (edges.w - edges.y) / m_metres;
        if (m_across > 0) scale = std::clamp((edges.z - edges.x) / m_across, scale * kLeast, scale);
    }
    const Vector3 place{(edges.x + edges.z) * 0.5f, IsCentred() ? (edges.y + edges.w) * 0.5f : edges.y + m_foot, 0};
    if (m_stage->LocalScale().x != scale) m_stage->SetLocalScale({scale, scale, scale});
    if (m_stage->LocalPosition() != place) m_stage->SetLocalPosition(place);
}

void ModelView::Fit(const std::vector<Renderer*>& renderers) {
    // Measuring goes through all vertices, so it waits until the number of renderers or the first
    // one changes. Prepare turns an empty list away before front() is read.
    if (!m_fits || (m_fitted == renderers.size() && m_firstFitted == renderers.front())) return;
    m_fitted = renderers.size();
    m_firstFitted = renderers.front();
    const Matrix4 toStage = m_stage->World().Inverse();
    Bounds bounds, seen;  // seen: as it stands there, turned
    // The stage itself starts at 180 + m_turned; the half turn left out here only mirrors the
    // points, so the width comes out the same.
    const Quaternion turn = Quaternion::AngleAxis(m_turned, {0, 1, 0});
    for (const Renderer* renderer : renderers) {
        const auto* shown = dynamic_cast<const MeshRenderer*>(renderer);
        if (!shown || !shown->mesh) continue;
        const Matrix4 place = toStage * shown->Object().World();
        for (const MeshVertex& vertex : shown->mesh->vertices) {
            const Vector3 point = place.Point(vertex.position);
            bounds.Add(point);
            seen.Add(turn * point);
        }
    }
    if (bounds.empty) return;
    const Vector3 size = bounds.Size();
    Vector3 middle = bounds.Center();
    if (!IsCentred()) middle.y -= size.y * 0.5f;
    // With 200 units of height, no m_foot and things 2 high, the height allows 100; if the width
    // allows 150, the scale is 94. Depth counts as width too, since the figure can be turned.
    const float scale = kFills * std::min((static_cast<float>(Height()) - m_foot) / std::max(size.y, 0.01f),
                                          static_cast<float>(Width()) / std::max({size.x, size.z, seen.Size().x, 0.01f}));
    m_stage->SetLocalScale({scale, scale, scale});
    // The shift is relative to where things stand now, so a later fit doesn't add the old shift
    // again.
    for (SceneObject* thing : m_stage->Children()) thing->SetLocalPosition(thing->LocalPosition() - middle);
}

Camera* ModelView::Prepare() {
    const std::vector<Renderer*> renderers = m_stage ? m_stage->AllBelow<Renderer>(false) : std::vector<Renderer*>();
    if (renderers.empty() || FinalAlpha() <= 0) {
        if (std::exchange(m_picture, nullptr)) MarkChanged();
        // A list that passes the test above is never of size 0, so the next things are fitted
        // anew.
        m_fitted = 0;
        return nullptr;
    }
    // Things that arrive later bring layers of their own, and a panel gives its own to all below it.
    m_stage->Visit(true, [](SceneObject& object) {
        if (object.Layer() != Camera::kStageLayer) object.SetLayer(Camera::kStageLayer);
        return true;
    });
    Fit(renderers);
    Place();

    constexpr int32_t kMost = 2048;
    const auto pixels = [&](int32_t units) {
        return std::clamp(ToInt(std::round(static_cast<float>(units) / UiRoot::UnitsPerPixel())), 1, kMost);
    };
    const int32_t width = pixels(Width()), height = pixels(Height());
    if (!m_picture || m_picture->width != width || m_picture->height != height) {
        m_picture = std::make_shared<Texture>(width, height, std::vector<Color32>());
        MarkChanged();
    }

    if (!m_camera) {
        m_camera = SceneObject::Create("Eye", &Object())->Add<Camera>();
        m_camera->SetEnabled(false);  // draws only when it is asked to
        m_camera->orthographic = true;
        m_camera->nearPlane = -20;
        m_camera->farPlane = 20;
        m_camera->stage = m_stage;
    }
    const Vector4 edges = Edges();
    m_camera->Object().SetLocalPosition({(edges.x + edges.z) * 0.5f, (edges.y + edges.w) * 0.5f, 0});
    // Half the widget's height in world units: 300 high at a world scale of 0.01 gives 1.5.
    m_camera->orthographicSize = static_cast<float>(Height()) * 0.5f * Object().WorldScale().y;
    m_camera->viewport = {0, 0, static_cast<float>(width) / static_cast<float>(Screen::Width()),
                          static_cast<float>(height) / static_cast<float>(Screen::Height())};
    return m_camera;
}

void ModelView::OnFill(Geometry& geometry) {
    if (!m_picture) return;
    const Vector4 edges = Edges();
    Color color = GetColor();
    color.a = FinalAlpha();
    const auto part = [](float value) { return static_cast<uint8_t>(Clamp01(value) * 255); };
    // Drawn pictures lie in memory from bottom to top.
    geometry.AddQuad(edges.x, edges.y, edges.z, edges.w, 0, 1, 1, 0,
                     {part(color.r), part(color.g), part(color.b), part(color.a)});
}
