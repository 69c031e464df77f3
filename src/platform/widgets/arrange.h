#pragma once
#include "platform/widgets/widget.h"

enum class SortBy : int32_t { None, Name, X, Y, Custom };
template <>
struct EnumNames<SortBy> {
    static constexpr std::pair<const char*, SortBy> names[] = {
        {"None", SortBy::None}, {"Name", SortBy::Name}, {"X", SortBy::X}, {"Y", SortBy::Y}, {"Custom", SortBy::Custom}};
};

// Places the children of its object, in their order, without the hidden ones. Grids and tables do so again by
// themselves when a child is shown or hidden, or changes its size.
class Arrangement : public Component {
public:
    void LayOut();                               // now
    void Request();                              // once at the frame's end, however often it is asked for
    std::vector<SceneObject*> Shown() const;     // what it places, sorted
    static void MakeRoom(SceneObject& changed);  // the size of this object, or whether it is shown, may have changed

    void Enabled() override;

    SortBy sorting = SortBy::None;
    bool hidesInactive = true;  // hidden children take no place
    bool keepsInView = false;   // afterwards the scroll view around it springs back into its bounds
    Callback<void()> onLaidOut;
    std::function<bool(const SceneObject*, const SceneObject*)> onSort;  // for Custom; "comes before"

protected:
    virtual void Place(const std::vector<SceneObject*>& children) = 0;
    // How large a child is for it; none when it doesn't follow its children.
    virtual std::optional<Bounds> Measure(const SceneObject& /*child*/) const { return std::nullopt; }

private:
    using Sizes = std::vector<std::pair<const SceneObject*, Bounds>>;
    Sizes Measured() const;
    static void LayOutWaiting();
    static const struct FrameHook kLayout;
    bool m_isWaiting = false, m_mayHaveRoom = false;
    Sizes m_placed;
};

// Cells of one size: a child goes to (column × cellWidth, -row × cellHeight).
class Grid : public Arrangement {
public:
    float cellWidth = 116, cellHeight = 116;
    int32_t perLine = 0;        // cells before a new line begins; 0 = never
    bool fillsColumns = false;  // lines run down, not right

protected:
    void Place(const std::vector<SceneObject*>& children) override;
    std::optional<Bounds> Measure(const SceneObject& child) const override;
};

// Columns as wide and rows as high as what the children show. One row: columns 0; one column: columns 1.
class Table : public Arrangement {
public:
    int32_t columns = 0;
    Vector2 gap;                           // between columns and rows
    Pivot pivot = Pivot::TopLeft;          // which point of the whole lies at the object's place
    Pivot cellAlignment = Pivot::TopLeft;  // of a child in its cell

protected:
    void Place(const std::vector<SceneObject*>& children) override;
    std::optional<Bounds> Measure(const SceneObject& child) const override;
};
