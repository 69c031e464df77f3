/*
 * Keeps the panels in drawing order and joins what they draw into one list of vertices and batches
 * for each camera. BuildUiDrawList first updates the shared state: widgets that look for a panel
 * are handed out, panels are sorted and drawings brought up to date. Then it picks the drawings
 * that the camera sees, and builds the list anew only if these, their versions or the layer mask
 * differ from last time.
 */
#include "platform/widgets/draw_list.h"

#include "platform/assets/sheet.h"
#include "platform/objects/loop.h"
#include "platform/widgets/panel_drawing.h"
#include "platform/widgets/ui_root.h"
#include "platform/world/camera.h"

struct CanvasState {
    std::vector<DrawPanel*> panels;  // shown ones, in drawing order once sorted
    std::vector<Ref<Widget>> looking;
    PanelDrawing scene{nullptr};
    bool isShapeChanged = true, isOrderStale = true;
    uint32_t pass = 0, sheet = 0;

    static CanvasState& Get() {
        static auto* state = new CanvasState;
        return *state;
    }
    void GivePanels();
    void CountRanks();
    void SortPanels();
    void Update();
    static PanelDrawing& DrawingOf(DrawPanel& panel) { return *panel.m_drawing; }
};

void Canvas::Enter(DrawPanel& panel) {
    CanvasState::Get().panels.push_back(&panel);
    MarkShapeChanged();
}
void Canvas::Leave(DrawPanel& panel) {
    std::erase(CanvasState::Get().panels, &panel);
    CanvasState::Get().isOrderStale = true;
}
void Canvas::MarkShapeChanged() { CanvasState::Get().isShapeChanged = true; }
void Canvas::SortPanels() { CanvasState::Get().SortPanels(); }

void CanvasState::CountRanks() {
    if (!std::exchange(isShapeChanged, false)) return;
    isOrderStale = true;
    std::vector<SceneObject*> roots;
    for (const DrawPanel* panel : panels) {
        SceneObject* root = &panel->Object();
        while (root->Parent()) root = root->Parent();
        if (std::find(roots.begin(), roots.end(), root) == roots.end()) roots.push_back(root);
    }
    for (SceneObject* root : roots) root->CountRanks();
}

void CanvasState::SortPanels() {
    CountRanks();
    for (DrawPanel* panel : panels) {
        // SetDepth tells nobody, so a new depth is found here by comparing it with the one last
        // sorted by.
        if (std::exchange(panel->m_placedDepth, panel->m_depth) != panel->m_depth) isOrderStale = true;
    }
    if (!std::exchange(isOrderStale, false)) return;
    std::map<const DrawPanel*, std::vector<DrawPanel*>> inside;  // null: those in no other
    for (DrawPanel* panel : panels) inside[panel->PanelAbove()].push_back(panel);
    // Only what is reached from null comes back into the list, so the panel that PanelAbove names
    // must be in it too.
    panels.clear();
    // Goes depth first: a panel, then all inside it, then its next neighbour. If A (depth 0) holds
    // C (depth 9) and lies beside B (depth 1), the order is A, C, B with places 1, 2, 3.
    const std::function<void(const DrawPanel*)> place = [&](const DrawPanel* around) {
        const auto found = inside.find(around);
        if (found == inside.end()) return;
        std::stable_sort(found->second.begin(), found->second.end(), [](const DrawPanel* a, const DrawPanel* b) {
            return a->m_depth != b->m_depth ? a->m_depth < b->m_depth : a->Object().Rank() < b->Object().Rank();
        });
        for (DrawPanel* panel : found->second) {
            panels.push_back(panel);
            panel->m_place = static_cast<uint32_t>(panels.size());
            place(panel);
        }
    };
    place(nullptr);
}

std::vector<Vector4> DrawPanel::CoveredAreas() const {
    const Matrix4 toSpace = Object().World().Inverse();
    std::vector<Vector4> areas;
    for (const DrawPanel* panel : CanvasState::Get().panels) {
        if (panel->m_place > m_place && panel->Object().GetAbove<UiRoot>()) panel->m_drawing->AddAreas(toSpace, areas);
    }
    const Vector2 screen = UiRoot::Size();
    // Both sides must reach the screen's: with a screen of 1280 × 720, a bar of 1280 × 80 stays.
    std::erase_if(areas,
                  [&](const Vector4& area) { return area.z - area.x >= screen.x && area.w - area.y >= screen.y; });
    return areas;
}

void CanvasState::GivePanels() {
    for (const Ref<Widget>& ref : std::exchange(looking, {})) {
        Widget* widget = ref;
        if (!widget) continue;
        // Done for a hidden widget as well, since it has just left the list.
        PanelDrawing::StopLooking(*widget);
        if (!widget->IsActive()) continue;
        DrawPanel* panel = widget->Panel();
        (panel ? DrawingOf(*panel) : scene).Add(*widget);
        isShapeChanged = true;
    }
}

namespace {
// Hidden widgets too: they come back with what was made for them.
void ForgetPlacesInSheet() {
    for (const SceneObject* root : Scene::Roots())
        for (Widget* widget : root->AllBelow<Widget>()) widget->MarkChanged();
}
}  // namespace

void CanvasState::Update() {
    // Must come before sorting, as a widget that is handed out marks the shape as changed.
    GivePanels();
    SortPanels();
    // The sheet of pictures may also begin anew while it is drawn from: then all is made once more.
    for (int tries = 0; tries < 3; ++tries) {
        const uint32_t before = Sheet::Version();
        // If the version goes from 5 to 6 during an update, the next round finds 6 instead of the
        // kept 5 and marks the widgets as changed. After three rounds this is left to the next
        // call.
        if (std::exchange(sheet, before) != before) ForgetPlacesInSheet();
        ++pass;
        scene.Update(pass);
        for (DrawPanel* panel : panels) DrawingOf(*panel).Update(pass);
        if (Sheet::Version() == before) break;
    }
}

namespace {
const FrameHook kGivePanels(FrameMoment::Draw, [] { CanvasState::Get().GivePanels(); });

struct CameraPicture {
    Ref<Camera> camera;
    UiDrawList list;
    // The drawings and versions that the list was made of, and those of this call. Pointers from
    // an earlier call are only compared, never followed.
    std::vector<std::pair<const PanelDrawing*, uint32_t>> made, now;
    int32_t mask = 0;
};

bool CanJoin(const UiBatch& a, const UiBatch& b) {
    return !a.isClipped && !b.isClipped && a.texture == b.texture && a.material == b.material && a.shader == b.shader &&
           a.queue == b.queue;
}
}  // namespace

const UiDrawList& BuildUiDrawList(Camera& camera) {
    // Holding pointers keeps each list in its place when the vector grows, so references handed
    // out before stay valid until their camera is gone and its picture is erased.
    static auto* pictures = new std::vector<std::unique_ptr<CameraPicture>>;
    CanvasState& canvas = CanvasState::Get();
    canvas.Update();

    std::erase_if(*pictures, [](const auto& picture) { return !picture->camera; });
    auto found = std::find_if(pictures->begin(), pictures->end(),
                              [&](const auto& picture) { return picture->camera.Get() == &camera; });
    if (found == pictures->end()) {
        pictures->push_back(std::make_unique<CameraPicture>());
        found = std::prev(pictures->end());
        (*found)->camera = &camera;
    }
    CameraPicture& picture = **found;

    picture.now.clear();
    const bool isInterface = camera.Object().GetAbove<UiRoot>();
    const auto note = [&](const PanelDrawing& drawing) {
        // The interface hangs at the world's middle, among what hangs in the world: each camera sees its own.
        const bool isOfInterface = drawing.panel && drawing.panel->Object().GetAbove<UiRoot>();
        // Drawings under a UiRoot go to orthographic cameras only, the rest to cameras that are
        // not under a UiRoot themselves.
        if (isOfInterface ? !camera.orthographic : isInterface) return;
        const bool isSeen = std::any_of(drawing.batches.begin(), drawing.batches.end(),
                                        [&](const auto& batch) { return camera.Sees(batch.layer); });
        if (isSeen) picture.now.emplace_back(&drawing, drawing.version);
    };
    note(canvas.scene);
    for (DrawPanel* panel : canvas.panels) note(CanvasState::DrawingOf(*panel));
    UiDrawList& list = picture.list;
    // The mask is compared too, because a change of it may leave the same drawings in view and yet
    // show other batches.
    if (picture.now == picture.made && picture.mask == camera.layerMask) return list;
    picture.made.swap(picture.now);
    picture.mask = camera.layerMask;

    ++list.version;
    list.vertices.clear();
    list.batches.clear();
    list.panels.clear();
    float z = 0;  // of the panel that the last batch belongs to
    for (const auto& [drawing, version] : picture.made) {
        const float own = drawing->panel ? drawing->panel->Object().World().m[14] : 0;
        for (const PanelDrawing::Batch& from : drawing->batches) {
            if (!camera.Sees(from.layer)) continue;
            const auto begin = drawing->vertices.begin() + from.batch.firstQuad * 4;
            const auto quads = static_cast<uint32_t>(list.vertices.size() / 4);
            list.vertices.insert(list.vertices.end(), begin, begin + from.batch.quadCount * 4);
            // Models may stand between panels that lie one behind the other, never between others.
            if (!list.batches.empty() && own == z && CanJoin(list.batches.back(), from.batch)) {
                // The vertices already follow on directly, so the count alone grows: 10 and 5
                // quads become one batch of 15.
                list.batches.back().quadCount += from.batch.quadCount;
                continue;
            }
            z = own;
            list.batches.push_back(from.batch);
            list.batches.back().firstQuad = quads;
        }
        // Noted for the panel even when its batches were joined to earlier ones, so one batch may
        // run on past this end.
        list.panels.emplace_back(drawing->panel, static_cast<uint32_t>(list.vertices.size() / 4));
    }
    return list;
}

void Canvas::LookForPanel(Widget& widget) {
    if (PanelDrawing::StartLooking(widget)) CanvasState::Get().looking.push_back(&widget);
}
