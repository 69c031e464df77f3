/*
 * Builds the vertices and batches of one panel from the quads of its widgets. Add and Remove keep
 * the list of widgets; Update then refreshes each widget's geometry and, if anything differs,
 * calls Rebuild. Rebuild sorts the widgets, puts their vertices into a scratch list, lets BatchOf
 * choose a batch for those not clipped away, and at last puts the vertices in batch order. Each
 * widget stores its own place in the list, so whatever moves entries has to renumber them.
 */
#include "platform/widgets/panel_drawing.h"

#include "platform/assets/texture.h"

int32_t UiLayer(const SceneObject& object) {
    const SceneObject* at = &object;
    while (at->Layer() == 0 && at->Parent()) at = at->Parent();
    return at->Layer();
}

PanelDrawing::PanelDrawing(DrawPanel* panel_) : panel(panel_) {}
PanelDrawing::~PanelDrawing() { LetGo(); }

void PanelDrawing::Add(Widget& widget) {
    constexpr std::size_t kFewGaps = 64;
    if (m_gaps > kFewGaps && m_gaps * 2 > m_widgets.size()) CloseGaps();  // while nothing is drawn, nobody else does
    widget.m_drawing = this;
    widget.m_place = m_widgets.size();
    m_widgets.push_back(&widget);
    m_isStale = m_isTreeChanged = true;
}

void PanelDrawing::Remove(Widget& widget) {
    // A gap instead of an erase, so the places stored in the other widgets stay right and removal
    // needs no search.
    m_widgets[widget.m_place] = nullptr;
    ++m_gaps;
    widget.m_drawing = nullptr;
    m_isStale = m_isTreeChanged = true;
}

void PanelDrawing::LetGo() {
    // Works on a copy, since Remove changes the list.
    for (Widget* widget : std::vector(m_widgets)) {
        if (!widget) continue;
        Remove(*widget);
        Canvas::LookForPanel(*widget);
    }
}

// Gives true if the picture has to be rebuilt, and remembers what was drawn to compare with next
// time.
bool PanelDrawing::Refresh(Widget& widget, uint32_t pass) {
    const float alpha = widget.AlphaInPass(pass);
    bool changed = false;
    if (widget.m_isChanged || alpha != widget.m_drawnAlpha) {
        widget.m_isChanged = false;
        widget.m_drawnAlpha = alpha;
        widget.m_geometry.Clear();
        if (alpha > 0) {
            try {
                widget.OnFill(widget.m_geometry);
            } catch (const std::exception& error) {
                // Half a fill is not drawn; with m_isChanged already cleared, the widget isn't
                // filled again until it or its alpha changes.
                widget.m_geometry.Clear();
                PlatformLog(LogKind::Error, widget.Object().Path() + " can't be drawn: " + error.what());
            }
        }
        changed = true;
    }
    const uint32_t world = widget.Object().WorldVersion();
    const int32_t layer = widget.Object().Layer();
    if (world == widget.m_drawnWorld && layer == widget.m_drawnLayer) return changed;
    widget.m_drawnWorld = world;
    widget.m_drawnLayer = layer;
    // A widget without vertices may move without a rebuild.
    return changed || !widget.m_geometry.positions.empty();
}

void PanelDrawing::Update(uint32_t pass) {
    if (panel) {
        const uint32_t world = panel->Object().WorldVersion();
        const Vector4 clip = panel->ClipEdges();
        const bool isClipped = panel->CutsAway();
        // The clip rectangle counts only while it cuts.
        if (world != m_world || isClipped != m_isClipped || (isClipped && clip != m_clip)) m_isStale = true;
        m_world = world;
        m_clip = clip;
        m_isClipped = isClipped;
    }
    bool changed = std::exchange(m_isStale, false);
    for (std::size_t i = 0; i < m_widgets.size(); ++i) {
        // Refresh comes before any look at the flag, so one change doesn't keep later widgets from
        // being refreshed.
        if (m_widgets[i] && Refresh(*m_widgets[i], pass)) changed = true;
    }
    if (changed) Rebuild();
}

void PanelDrawing::AddAreas(const Matrix4& toSpace, std::vector<Vector4>& areas) const {
    for (const Span& span : m_spans) {
        const Vector3 low = toSpace.Point({span.left, span.bottom, 0}), high = toSpace.Point({span.right, span.top, 0});
        areas.push_back({low.x, low.y, high.x, high.y});
    }
}

void PanelDrawing::CloseGaps() {
    std::erase(m_widgets, nullptr);
    for (std::size_t i = 0; i < m_widgets.size(); ++i) m_widgets[i]->m_place = i;
    m_gaps = 0;
}

void PanelDrawing::Sort() {
    // m_order holds plain pointers to widgets, so it is made again after any Add or Remove; the
    // sort keys below are read each time.
    if (std::exchange(m_isTreeChanged, false)) {
        CloseGaps();
        m_order.clear();
        for (Widget* widget : m_widgets) m_order.push_back({0, 0, 0, widget});
    }
    // Half a unit of the panel's space, so that rounding tells no two widgets apart.
    const float unit = panel ? std::max(std::fabs(panel->Object().World().m[10]), 1e-9f) * 0.5f : 0.01f;
    const float start = panel ? panel->Object().World().m[14] : 0;
    for (Entry& entry : m_order) {
        entry.depth = entry.widget->DepthInPanel();
        // With a panel scale of 0.01 a unit is 0.005: a widget 0.01 behind the panel gets -2 and
        // is drawn before one at 0.
        entry.z = -ToInt(std::round((entry.widget->Object().World().m[14] - start) / unit));
        entry.rank = entry.widget->Object().Rank();
    }
    const auto below = [](const Entry& a, const Entry& b) {
        if (a.depth != b.depth) return a.depth < b.depth;
        if (a.z != b.z) return a.z < b.z;
        return a.rank < b.rank;
    };
    // When the order of the last rebuild still holds, this one pass saves the sort.
    if (!std::is_sorted(m_order.begin(), m_order.end(), below)) {
        std::stable_sort(m_order.begin(), m_order.end(), below);
    }
}

// A widget joins the last batch that it can be drawn with: one of its kind, with nothing between that it covers.
uint32_t PanelDrawing::BatchOf(const Widget& widget, const Span& span, const UiBatch& clip) {
    const std::shared_ptr<Texture> texture = widget.MainTexture();
    const UiShader shader = widget.Shader();
    const std::shared_ptr<Material> material = shader == UiShader::Material ? widget.GetMaterial() : nullptr;
    const int32_t layer = UiLayer(widget.Object());
    // Goes back from the newest batch. With text, icon, text, the second text joins the first
    // one's batch unless its rectangle overlaps the icon's, which would then be drawn over it.
    for (std::size_t i = batches.size(); i-- > 0;) {
        const UiBatch& batch = batches[i].batch;
        if (batch.texture == texture && batch.shader == shader && batch.material == material &&
            batches[i].layer == layer) {
            return static_cast<uint32_t>(i);
        }
        if (!panel) break;  // in the scene these rectangles say nothing about what covers what
        const bool covers = std::any_of(m_spans.begin(), m_spans.end(), [&](const Span& other) {
            // Rectangles that just touch don't overlap.
            return other.batch == i && other.left < span.right && span.left < other.right && other.bottom < span.top &&
                   span.bottom < other.top;
        });
        if (covers) break;
    }
    Batch batch{clip, layer};
    batch.batch.texture = texture;
    batch.batch.shader = shader;
    batch.batch.material = material;
    batches.push_back(std::move(batch));
    return static_cast<uint32_t>(batches.size() - 1);
}

void PanelDrawing::Rebuild() {
    static uint32_t versions = 0;
    version = ++versions;
    Sort();
    batches.clear();
    m_spans.clear();
    m_scratch.clear();

    UiBatch clip;
    Bounds shown;  // of the clip rectangle, in the world
    if (m_isClipped) {
        // The matrix below is inverted, so an empty clip rectangle must not give a scale of 0.
        const Vector2 half{std::max((m_clip.z - m_clip.x) * 0.5f, 1e-3f),
                           std::max((m_clip.w - m_clip.y) * 0.5f, 1e-3f)};
        const Vector3 middle{(m_clip.x + m_clip.z) * 0.5f, (m_clip.y + m_clip.w) * 0.5f, 0};
        const Matrix4& world = panel->Object().World();
        clip.isClipped = true;
        // Maps the clip rectangle to -1 to 1: for edges at 0 and 200, x = 150 becomes 0.5, and a
        // softness of 10 becomes 0.1.
        clip.toClip = (world * Matrix4::Place(middle, {}, {half.x, half.y, 1})).Inverse();
        clip.softness = {panel->m_softness.x / half.x, panel->m_softness.y / half.y};
        // The panel may be turned, so its box in the world needs each corner.
        for (const Vector2 corner :
             {Vector2{m_clip.x, m_clip.y}, {m_clip.x, m_clip.w}, {m_clip.z, m_clip.w}, {m_clip.z, m_clip.y}}) {
            shown.Add(world.Point({corner.x, corner.y, 0}));
        }
    }

    for (const Entry& entry : m_order) {
        const Widget& widget = *entry.widget;
        const Geometry& geometry = widget.m_geometry;
        // Rounds down to whole quads: 10 complete vertices count as 8.
        const std::size_t count =
            std::min(geometry.positions.size(), std::min(geometry.uvs.size(), geometry.colors.size())) &
            ~std::size_t{3};
        if (count == 0) continue;
        const Matrix4& world = widget.Object().World();
        const auto first = static_cast<uint32_t>(m_scratch.size());
        constexpr float kFar = 1e30f;
        Span span{first, static_cast<uint32_t>(count), kFar, kFar, -kFar, -kFar, 0};
        for (std::size_t i = 0; i < count; ++i) {
            const Vector3 point = world.Point(geometry.positions[i]);
            // Pictures lie in memory from top to bottom.
            m_scratch.push_back({point, {geometry.uvs[i].x, 1 - geometry.uvs[i].y}, geometry.colors[i]});
            span.left = std::min(span.left, point.x);
            span.right = std::max(span.right, point.x);
            span.bottom = std::min(span.bottom, point.y);
            span.top = std::max(span.top, point.y);
        }
        if (m_isClipped && (span.right < shown.min.x || span.left > shown.max.x || span.top < shown.min.y ||
                            span.bottom > shown.max.y)) {
            // Takes back the vertices just added, so that the next widget starts where this one
            // did.
            m_scratch.resize(first);
            continue;
        }
        span.batch = BatchOf(widget, span, clip);
        batches[span.batch].batch.quadCount += static_cast<uint32_t>(count / 4);
        m_spans.push_back(span);
    }

    uint32_t quads = 0;
    // Two batches of 3 and 5 quads start at 0 and 3; the copy below keeps to the same order.
    for (Batch& batch : batches) {
        batch.batch.firstQuad = quads;
        quads += batch.batch.quadCount;
    }
    // A single batch already has its vertices in order; swapping also leaves the old buffer's
    // memory for the next rebuild.
    if (batches.size() < 2) {
        vertices.swap(m_scratch);
        return;
    }
    vertices.clear();
    for (uint32_t i = 0; i < batches.size(); ++i) {
        // Spans follow the sorted order, so within a batch widgets keep it.
        for (const Span& span : m_spans) {
            if (span.batch != i) continue;
            const auto begin = m_scratch.begin() + span.first;
            vertices.insert(vertices.end(), begin, begin + span.count);
        }
    }
}
