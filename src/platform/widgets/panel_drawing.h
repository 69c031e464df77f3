#pragma once
#include "platform/widgets/draw_panel.h"

// The picture of one draw panel: the quads of its widgets in drawing order, made anew only when one of them changed.
class PanelDrawing {
public:
    struct Batch {
        UiBatch batch;
        int32_t layer;
    };

    explicit PanelDrawing(DrawPanel* panel);
    ~PanelDrawing();

    void Add(Widget& widget);
    void Remove(Widget& widget);
    void LetGo();  // all widgets look for another panel
    void MarkStale() { m_isStale = true; }
    static bool StartLooking(Widget& widget) { return !std::exchange(widget.m_isWaiting, true); }
    static void StopLooking(Widget& widget) { widget.m_isWaiting = false; }

    void Update(uint32_t pass);
    // Adds a rectangle for each widget in the picture: left, bottom, right, top in a space that is no turned one.
    void AddAreas(const Matrix4& toSpace, std::vector<Vector4>& areas) const;

    std::vector<UiVertex> vertices;
    std::vector<Batch> batches;
    uint32_t version = 0;    // never the same for two pictures of any panel
    DrawPanel* const panel;  // null for widgets that stand in the scene without one

private:
    struct Entry {
        int32_t depth;
        int32_t z;  // farther ones first
        uint32_t rank;
        Widget* widget;
    };
    struct Span {
        uint32_t first, count;  // vertices
        float left, bottom, right, top;
        uint32_t batch;
    };
    bool Refresh(Widget& widget, uint32_t pass);
    void CloseGaps();
    void Sort();
    void Rebuild();
    uint32_t BatchOf(const Widget& widget, const Span& span, const UiBatch& clip);

    std::vector<Widget*> m_widgets;  // gaps are null
    std::size_t m_gaps = 0;
    std::vector<Entry> m_order;
    std::vector<Span> m_spans;
    std::vector<UiVertex> m_scratch;
    bool m_isStale = true, m_isTreeChanged = true;
    uint32_t m_world = 0;
    Vector4 m_clip;
    bool m_isClipped = false;
};

// All panels that are shown, and the widgets that look for theirs.
namespace Canvas {
void Enter(DrawPanel& panel);
void Leave(DrawPanel& panel);
void LookForPanel(Widget& widget);
// The tree's shape changed: widgets may lie in another order.
void MarkShapeChanged();
// Brings the ranks of all objects and the places of all panels up to date.
void SortPanels();
}  // namespace Canvas

// A widget on layer 0 is drawn on that of the nearest object above that has another.
int32_t UiLayer(const SceneObject& object);
