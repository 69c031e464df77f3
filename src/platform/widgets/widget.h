#pragma once
#include "platform/objects/scene_object.h"
#include "platform/widgets/draw_list.h"

class DrawPanel;

// Which point of a widget lies at its object's place.
enum class Pivot : int32_t { TopLeft, Top, TopRight, Left, Center, Right, BottomLeft, Bottom, BottomRight };
template <>
struct EnumNames<Pivot> {
    static constexpr std::pair<const char*, Pivot> names[] = {
        {"TopLeft", Pivot::TopLeft},        {"Top", Pivot::Top},
        {"TopRight", Pivot::TopRight},      {"Left", Pivot::Left},
        {"Center", Pivot::Center},          {"Right", Pivot::Right},
        {"BottomLeft", Pivot::BottomLeft},  {"Bottom", Pivot::Bottom},
        {"BottomRight", Pivot::BottomRight}};
};
Vector2 PivotPoint(Pivot pivot);  // 0 to 1 from the lower left

// What a widget draws: four entries a quad, lower left, upper left, upper right, lower right; v = 1 is the picture's
// top.
struct Geometry {
    std::vector<Vector3> positions;
    std::vector<Vector2> uvs;
    std::vector<Color32> colors;

    void Clear();
    void AddQuad(float x0, float y0, float x1, float y1, float u0, float v0, float u1, float v1, Color32 color);
};

// What fades all below it: a widget or a draw panel.
class UiElement : public Component {
public:
    virtual float Alpha() const = 0;
    virtual void SetAlpha(float alpha) = 0;
    float FinalAlpha() const;                  // times that of all above
    virtual int32_t DepthInPanel() const = 0;  // with that of all above in its draw panel

    // Classes below that override these call them too.
    void Enabled() override;
    void Disabled() override;
    void ParentChanged() override { Unlink(); }

protected:
    friend class PanelDrawing;
    virtual void Unlink() { m_isLinked = false; }
    void UnlinkBelow();                // also the others on its own object
    float AlphaInPass(uint32_t pass);  // the same as FinalAlpha, worked out once for each look at the tree

    UiElement* Above() const;

private:
    mutable Ref<UiElement> m_above;
    mutable bool m_isLinked = false, m_hasAbove = false;
    bool m_wasEnabled = false;
    uint32_t m_pass = 0;
    float m_passAlpha = 1;
};

// The base of everything drawn in the interface, and by itself an invisible area. Sizes are whole UI units, of which
// 1920 × 1080 fit the screen. Fields with m_ are what layouts set and clones copy; code uses the operations.
class Widget : public UiElement {
public:
    const Color& GetColor() const { return m_color; }
    void SetColor(const Color& color);
    float Alpha() const override { return m_color.a; }
    void SetAlpha(float alpha) override { SetColor({m_color.r, m_color.g, m_color.b, alpha}); }
    int32_t Width() const { return Measure(), m_width; }
    int32_t Height() const { return Measure(), m_height; }
    virtual void SetSize(int32_t width, int32_t height);  // never below the minimum
    virtual int32_t MinWidth() const { return 0; }
    virtual int32_t MinHeight() const { return 0; }
    Pivot GetPivot() const { return m_pivot; }
    void SetPivot(Pivot pivot);
    // Inside its draw panel higher ones lie above; what is below it in the tree goes with it.
    int32_t Depth() const { return m_depth; }
    int32_t DepthInPanel() const override;
    void SetDepth(int32_t depth);

    // Left, bottom, right, top around the object's place: of the widget, and of what it draws.
    Vector4 Edges() const;
    virtual Vector4 DrawingEdges() const { return Edges(); }
    Vector2 FromTopLeft(const Vector3& worldPoint) const;  // in units, y down

    virtual std::shared_ptr<Texture> MainTexture() const { return nullptr; }
    virtual std::shared_ptr<Material> GetMaterial() const { return m_material; }
    void SetMaterial(std::shared_ptr<Material> material);
    virtual UiShader Shader() const { return GetMaterial() ? UiShader::Material : UiShader::Plain; }

    DrawPanel* Panel() const;
    // Draws the widget anew in the next picture.
    void MarkChanged() { m_isChanged = true; }
    // The same, and rows and columns around make room.
    void MarkSize();

    void Enabled() override;
    void Disabled() override;

    Color m_color;
    mutable int32_t m_width = 100, m_height = 100;
    Pivot m_pivot = Pivot::Center;
    int32_t m_depth = 0;
    std::shared_ptr<Material> m_material;

protected:
    // Appends the widget's quads to an empty geometry.
    virtual void OnFill(Geometry& /*geometry*/) {}
    virtual void Measure() const {}  // brings m_width and m_height up to date where they follow the content
    void Unlink() override;

private:
    friend class PanelDrawing;
    Geometry m_geometry;
    class PanelDrawing* m_drawing = nullptr;  // the panel that draws it now
    std::size_t m_place = 0;                  // among that panel's widgets
    float m_drawnAlpha = -1;
    uint32_t m_drawnWorld = 0;
    int32_t m_drawnLayer = -1;
    bool m_isChanged = true;
    bool m_isWaiting = false;  // to be given to its panel
};

// What all widgets on and below a node cover, in the space of another object.
Bounds WidgetBounds(const SceneObject& below, const SceneObject& space, bool withHidden = false);
