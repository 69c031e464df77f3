#pragma once
#include "platform/widgets/widget.h"

// Draws the widgets below it, up to the next panel, and may clip them to a rectangle. A panel inside another lies above
// that one's own widgets and goes with it; panels side by side lie above each other by depth, then in the tree's order.
class DrawPanel final : public UiElement {
public:
    DrawPanel();
    ~DrawPanel() override;

    int32_t Depth() const { return m_depth; }
    void SetDepth(int32_t depth) { m_depth = depth; }
    uint32_t Place() const { return m_place; }  // in the drawing order of all panels, as it was last looked at
    // Lies in that panel, and is cut by it, in place of the one that is around it in the tree; null ends it.
    void SetHost(DrawPanel* host);
    float Alpha() const override { return m_alpha; }
    void SetAlpha(float alpha) override { m_alpha = Clamp01(alpha); }
    int32_t DepthInPanel() const override { return 0; }

    bool IsClipped() const { return m_isClipped; }
    void SetClipped(bool clipped) { m_isClipped = clipped; }
    // The clip rectangle's middle is center + offset; scrolling moves the offset.
    Vector2 ClipCenter() const { return m_clipCenter; }
    Vector2 ClipOffset() const { return m_clipOffset; }
    Vector2 ClipSize() const { return m_clipSize; }
    void SetClip(Vector2 center, Vector2 size);
    void SetClipOffset(Vector2 offset) { m_clipOffset = offset; }
    Vector4 ClipEdges() const;  // left, bottom, right, top in the panel's space, cut to those of the panels above
    Vector3 ClipCorner(int32_t index) const;          // in the world; lower left, upper left, upper right, lower right
    bool IsVisible(const Vector3& worldPoint) const;  // not cut away by this panel or one above

    // Where the interface covered it in the last picture, a rectangle for each widget of the panels above: left,
    // bottom, right, top in its own space. A veil over the whole screen doesn't count.
    std::vector<Vector4> CoveredAreas() const;

    // Draws everything anew in the next picture, also after a change that no widget tells.
    void Refresh();

    void Created() override;
    void Enabled() override;
    void Disabled() override;
    void Destroyed() override;
    void ParentChanged() override;

    int32_t m_depth = 0;
    float m_alpha = 1;
    bool m_isClipped = false;
    Vector2 m_clipCenter, m_clipOffset, m_clipSize{100, 100}, m_softness;
    float m_overhang = 0;  // so far beyond the clip rectangle things are still seen: frames and dots at their edges

private:
    friend class PanelDrawing;
    friend struct CanvasState;
    DrawPanel* PanelAbove() const;
    bool CutsAway() const;  // this panel or one above is clipped
    std::unique_ptr<PanelDrawing> m_drawing;
    Ref<DrawPanel> m_host;
    uint32_t m_place = 0;
    int32_t m_placedDepth = 0;
};
