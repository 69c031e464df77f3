/*
 * Arranges the children of an object in rows and columns. UITableNoYPos fits its columns to the
 * widest content and moves children only sideways; UITableSort places the entries gathered in
 * m_list, either at fixed distances or one beside the other by their widths. UIGridRef merely asks
 * its grid for a new layout when the event Ref_Grid comes.
 */
#include "ui/table_layouts.h"

#include "framework/core/ui_events.h"
#include "platform/widgets/scroll_view.h"

template <>
struct EnumNames<UITableSort::Direction> {
    using T = UITableSort::Direction;
    static constexpr std::pair<const char*, T> names[] = {{"ToLeftTop", T::ToLeftTop},
                                                          {"ToRightTop", T::ToRightTop},
                                                          {"ToRightBottom", T::ToRightBottom},
                                                          {"ToLeftBottom", T::ToLeftBottom}};
};
template <>
struct EnumNames<UITableSort::WrapMode> {
    using T = UITableSort::WrapMode;
    static constexpr std::pair<const char*, T> names[] = {{"Absolute", T::Absolute}, {"Relative", T::Relative}};
};

SCRIPT(UITableNoYPos, (sorting, hidesInactive, keepsInView, columns, pivot, cellAlignment, padding), ())
SCRIPT(UITableSort, (m_direction, m_wrapMode, m_count, m_padding), (Reposition))
SCRIPT(UIGridRef, (m_grid), ())

void UITableNoYPos::Place(const std::vector<SceneObject*>& children) {
    if (children.empty()) return;
    // Without a column count all children stand in a single row.
    const std::size_t perRow = columns > 0 ? static_cast<std::size_t>(columns) : children.size();
    std::vector<Bounds> cells, wholes(perRow, Bounds{{}, {}, false});  // a column always holds its origin
    for (std::size_t i = 0; i < children.size(); ++i) {
        Bounds cell = WidgetBounds(*children[i], *children[i], !hidesInactive);
        // The bounds are in the child's own space; its scale brings them to the size they have in
        // the parent.
        cell.min = Scale(cell.min, children[i]->LocalScale());
        cell.max = Scale(cell.max, children[i]->LocalScale());
        // Gathers the width of each column over all rows, which is why placing needs a second
        // pass: with 3 columns, children 0, 3 and 6 share the first entry.
        wholes[i % perRow].Add(cell);
        cells.push_back(cell);
    }
    const float share = PivotPoint(cellAlignment).x;
    float start = 0;
    for (std::size_t i = 0; i < children.size(); ++i) {
        if (i % perRow == 0) start = 0;
        const float width = wholes[i % perRow].Size().x;
        const Vector3 place = children[i]->LocalPosition();
        // Puts the cell's left edge, not its origin, at the padding and adds its share of the
        // spare width. With start 0, padding 5, min.x -20, a cell 40 wide in a column of 100 and a
        // share of 0.5, x is 5 + 20 + 30 = 55.
        const float x = start + padding.x - cells[i].min.x + share * (width - cells[i].Size().x);
        children[i]->SetLocalPosition({x, place.y, place.z});
        start += width + 2 * padding.x;
    }
    if (pivot == Pivot::TopLeft) return;
    const float back = PivotPoint(pivot).x * WidgetBounds(Object(), Object()).Size().x;
    for (SceneObject* child : Object().Children()) {
        // A child on a spring is still under way, so its target is moved and not its present
        // place.
        if (auto* spring = child->Get<SpringPosition>())
            spring->target.x -= back;
        else
            child->SetLocalPosition(child->LocalPosition() - Vector3{back, 0, 0});
    }
}

void UITableSort::Sort() {
    const auto number = static_cast<int32_t>(m_direction);
    // A direction outside 0 to 3 gives signs of 0, which puts all entries at the origin.
    const Vector2 signs =
        number < 0 || number > 3
            ? Vector2{}
            : Vector2{m_direction == Direction::ToLeftTop || m_direction == Direction::ToLeftBottom ? -1.0f : 1.0f,
                      m_direction == Direction::ToLeftTop || m_direction == Direction::ToRightTop ? 1.0f : -1.0f};
    if (m_wrapMode == WrapMode::Absolute) PlaceAbsolute(signs);
    if (m_wrapMode == WrapMode::Relative) PlaceRelative(signs);
    // The list serves one arrangement only; the next needs its entries added again.
    m_list.clear();
}

void UITableSort::Sort(const std::function<bool(const SceneObject*, const SceneObject*)>& comesBefore) {
    // Entries whose object is gone must go first, because comesBefore gets the bare pointers.
    // Equal entries keep their order.
    std::erase_if(m_list, [](const auto& entry) { return !entry; });
    std::stable_sort(m_list.begin(), m_list.end(),
                     [&](const auto& a, const auto& b) { return comesBefore(a.Get(), b.Get()); });
    Sort();
}

void UITableSort::Reposition() {
    for (SceneObject* child : Object().Children()) {
        if (child->IsActiveSelf()) Add(child);
    }
    Sort();
}

void UITableSort::PlaceAbsolute(Vector2 signs) {
    for (std::size_t i = 0; i < m_list.size(); ++i) {
        if (!m_list[i]) continue;
        const auto place = static_cast<int32_t>(i);
        // With a count of 3, entry 4 comes to row 1, column 1. A count of 0 gives one row. An
        // entry that is gone leaves its gap.
        const int32_t row = m_count > 0 ? place / m_count : 0;
        m_list[i]->SetLocalPosition({m_padding.x * static_cast<float>(place - row * m_count) * signs.x,
                                     m_padding.y * static_cast<float>(row) * signs.y, 0});
    }
}

void UITableSort::PlaceRelative(Vector2 signs) {
    float x = 0, half = 0;  // of the last live entry in the row
    int32_t lastRow = -1;
    for (std::size_t i = 0; i < m_list.size(); ++i) {
        if (!m_list[i]) continue;
        const int32_t row = m_count > 0 ? static_cast<int32_t>(i) / m_count : 0;
        const float own = WidgetBounds(*m_list[i], *m_list[i]).Size().x * 0.5f;
        // From centre to centre: half of the last width, half of its own and the padding, so 30 +
        // 20 + 10 moves it by 60. Each new row begins at 0 again.
        x = row != lastRow ? 0 : x + signs.x * (half + own + m_padding.x);
        half = own;
        lastRow = row;
        m_list[i]->SetLocalPosition({x, signs.y * static_cast<float>(row) * m_padding.y, 0});
    }
}

void UIGridRef::Created() { Listen(UIEventEnum::Ref_Grid, this, &UIGridRef::Ref); }
void UIGridRef::Ref(int32_t /*index*/) {
    if (m_grid) m_grid->Request();
}
