#include "platform/widgets/arrange.h"

#include "platform/objects/loop.h"
#include "platform/widgets/scroll_view.h"

SCRIPT(Grid, (sorting, hidesInactive, keepsInView, cellWidth, cellHeight, perLine, fillsColumns), ())
SCRIPT(Table, (sorting, hidesInactive, keepsInView, columns, gap, pivot, cellAlignment), ())

namespace {
std::vector<Ref<Arrangement>>& Waiting() {
    static auto* waiting = new std::vector<Ref<Arrangement>>;
    return *waiting;
}
}  // namespace

const FrameHook Arrangement::kLayout(FrameMoment::Layout, &Arrangement::LayOutWaiting);

void Arrangement::Request() {
    SetEnabled(true);
    if (std::exchange(m_isWaiting, true)) return;
    Waiting().emplace_back(this);
}

void Arrangement::LayOutWaiting() {
    for (const auto& arrangement : std::exchange(Waiting(), {})) {
        if (!arrangement || !arrangement->m_isWaiting) continue;
        if (arrangement->IsActive()) arrangement->LayOut();
        // A hidden one keeps its request until it is shown.
    }
}

void Arrangement::Enabled() {
    if (m_isWaiting) Waiting().emplace_back(this);
}

void Arrangement::LayOut() {
    m_isWaiting = false;
    Place(Shown());
    if (ScrollView* view = keepsInView ? Object().GetAbove<ScrollView>() : nullptr) {
        view->KeepInBounds(true);
        view->UpdateBars();
    }
    onLaidOut();
}

std::vector<SceneObject*> Arrangement::Shown() const {
    std::vector<SceneObject*> children;
    for (SceneObject* child : Object().Children()) {
        if (!hidesInactive || child->IsActiveSelf()) children.push_back(child);
    }
    const auto sort = [&](const auto& before) { std::stable_sort(children.begin(), children.end(), before); };
    switch (sorting) {
        case SortBy::None: break;
        case SortBy::Name:
            sort([](const SceneObject* a, const SceneObject* b) { return a->Name() < b->Name(); });
            break;
        case SortBy::X:
            sort(
                [](const SceneObject* a, const SceneObject* b) { return a->LocalPosition().x < b->LocalPosition().x; });
            break;
        case SortBy::Y:
            sort(
                [](const SceneObject* a, const SceneObject* b) { return a->LocalPosition().y > b->LocalPosition().y; });
            break;
        case SortBy::Custom:
            if (onSort) sort(onSort);
            break;
    }
    return children;
}

void Grid::Place(const std::vector<SceneObject*>& children) {
    int32_t along = 0, line = 0;
    for (SceneObject* child : children) {
        const auto column = static_cast<float>(fillsColumns ? line : along);
        const auto row = static_cast<float>(fillsColumns ? along : line);
        child->SetLocalPosition({column * cellWidth, -row * cellHeight, child->LocalPosition().z});
        if (++along < perLine || perLine <= 0) continue;
        along = 0;
        ++line;
    }
}

namespace {
// A widget takes its own size, whatever hangs over its edge; a plain node what its widgets cover.
Bounds SizeOf(const SceneObject& child, bool withHidden) {
    const Widget* widget = child.Get<Widget>();
    if (!widget) return WidgetBounds(child, child, withHidden);
    const Vector4 edges = widget->Edges();
    return {{edges.x, edges.y, 0}, {edges.z, edges.w, 0}, false};
}
}  // namespace

void Table::Place(const std::vector<SceneObject*>& children) {
    std::size_t perRow = std::max<std::size_t>(children.size(), 1);
    if (columns > 0) perRow = std::min(perRow, static_cast<std::size_t>(columns));
    std::vector<float> widths(perRow), heights((children.size() + perRow - 1) / perRow);
    std::vector<Bounds> bounds;
    for (std::size_t i = 0; i < children.size(); ++i) {
        SceneObject& child = *children[i];
        Bounds own = SizeOf(child, !hidesInactive);
        const Vector3 scale = child.LocalScale();
        own.min = Scale(own.min, scale);
        own.max = Scale(own.max, scale);
        widths[i % perRow] = std::max(widths[i % perRow], own.Size().x);
        heights[i / perRow] = std::max(heights[i / perRow], own.Size().y);
        bounds.push_back(own);
    }
    const auto sum = [](const std::vector<float>& sizes, float space) {
        float all = sizes.empty() ? 0 : -space;
        for (const float size : sizes) all += size + space;
        return all;
    };
    const Vector2 whole = PivotPoint(pivot), cell = PivotPoint(cellAlignment);
    const float left = -whole.x * sum(widths, gap.x);
    float x = left, y = (1 - whole.y) * sum(heights, gap.y);
    for (std::size_t i = 0; i < children.size(); ++i) {
        const Vector3 size = bounds[i].Size();
        const float spareX = widths[i % perRow] - size.x, spareY = heights[i / perRow] - size.y;
        const Vector3 place = children[i]->LocalPosition();
        children[i]->SetLocalPosition(
            {x + spareX * cell.x - bounds[i].min.x, y - spareY * (1 - cell.y) - bounds[i].max.y, place.z});
        x += widths[i % perRow] + gap.x;
        if ((i + 1) % perRow != 0) continue;
        x = left;
        y -= heights[i / perRow] + gap.y;
    }
}
