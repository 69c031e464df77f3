/*
 * Moves the children of an object into a grid or a table, and does so again when their sizes
 * change. Requests gather in one shared list, which the hook empties at the Layout moment of a
 * frame. A layout sorts and places the children, then measures them; when the sizes differ from
 * the last ones, it asks the nearest arrangement further up to look again. So changes travel
 * outwards, one round of the list for each level.
 */
#include "platform/widgets/arrange.h"

#include "platform/objects/loop.h"
#include "platform/widgets/button.h"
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

// Makes the request a full one, which LayOutWaiting carries out even when no size has changed.
// SetEnabled comes before the flag goes up, because Enabled adds an entry of its own for a flag
// that is already set.
void Arrangement::Request() {
    SetEnabled(true);
    m_mayHaveRoom = false;
    if (std::exchange(m_isWaiting, true)) return;
    Waiting().emplace_back(this);
}

void Arrangement::MakeRoom(SceneObject& changed) {
    for (SceneObject* at = changed.Parent(); at; at = at->Parent()) {
        auto* around = at->Get<Arrangement>();
        if (around && around->IsEnabled()) {
            // Leaves a waiting request as it is, so that a full one isn't weakened to a mere check
            // of sizes.
            if (around->m_isWaiting) return;
            around->m_isWaiting = around->m_mayHaveRoom = true;
            return Waiting().emplace_back(around), void();
        }
        if (at->Get<UiElement>()) return;  // has a size of its own
    }
}

void Arrangement::LayOutWaiting() {
    // Outer ones come after those in them, which may have grown.
    constexpr int kMostLevels = 8;
    for (int level = 0; level < kMostLevels && !Waiting().empty(); ++level) {
        // Requests made during a layout go into the emptied list and wait for the next round;
        // adding to the list being walked would break the loop. What is left after eight rounds
        // stays for the next frame.
        for (const auto& arrangement : std::exchange(Waiting(), {})) {
            // The object may be gone by now, and after a direct LayOut or an earlier entry for it
            // the flag is down.
            if (!arrangement || !arrangement->m_isWaiting) continue;
            if (!arrangement->IsActive()) continue;  // a hidden one keeps its request until it is shown
            // The sizes are kept with their children, so a child that was added, hidden or moved
            // in the order counts as a change even when no size did.
            if (arrangement->m_mayHaveRoom && arrangement->Measured() == arrangement->m_placed) {
                arrangement->m_isWaiting = arrangement->m_mayHaveRoom = false;
                continue;
            }
            arrangement->LayOut();
        }
    }
}

Arrangement::Sizes Arrangement::Measured() const {
    Sizes sizes;
    for (const SceneObject* child : Shown()) {
        if (const auto size = Measure(*child)) sizes.emplace_back(child, *size);
    }
    return sizes;
}

void Arrangement::Enabled() {
    // Takes up the request that LayOutWaiting dropped from the list while the object was hidden.
    if (m_isWaiting) Waiting().emplace_back(this);
}

void Arrangement::LayOut() {
    m_isWaiting = m_mayHaveRoom = false;
    Place(Shown());
    Sizes sizes = Measured();
    if (sizes != m_placed) {
        m_placed = std::move(sizes);
        MakeRoom(Object());
    }
    ScrollView* view = keepsInView ? Object().GetAbove<ScrollView>() : nullptr;
    if (view && !view->IsDragging()) {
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
    const auto byName = [](const SceneObject* a, const SceneObject* b) { return a->Name() < b->Name(); };
    switch (sorting) {
        case SortBy::None: break;
        case SortBy::Name: sort(byName); break;
        case SortBy::X:
            sort(
                [](const SceneObject* a, const SceneObject* b) { return a->LocalPosition().x < b->LocalPosition().x; });
            break;
        case SortBy::Y:
            sort(
                [](const SceneObject* a, const SceneObject* b) { return a->LocalPosition().y > b->LocalPosition().y; });
            break;
        case SortBy::Custom:
            if (onSort)
                sort(onSort);
            else
                sort(byName);
            break;
    }
    return children;
}

// Its cells are all alike.
std::optional<Bounds> Grid::Measure(const SceneObject& /*child*/) const { return Bounds{}; }

// With perLine 3 and cells of 116, the sixth child goes to (232, -116) when lines run right, and
// to (116, -232) when fillsColumns is set.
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
// A widget takes its own size, whatever hangs over its edge, and a list that of its frame; a plain node takes what its
// widgets cover.
Bounds SizeOf(const SceneObject& child, bool withHidden) {
    if (const Widget* widget = child.Get<Widget>()) {
        const Vector4 edges = widget->Edges();
        return {{edges.x, edges.y, 0}, {edges.z, edges.w, 0}, false};
    }
    if (const DrawPanel* panel = child.Get<DrawPanel>(); panel && panel->IsClipped()) {
        const Vector2 middle = panel->ClipCenter() + panel->ClipOffset(), half = panel->ClipSize() * 0.5f;
        return {{middle.x - half.x, middle.y - half.y, 0}, {middle.x + half.x, middle.y + half.y, 0}, false};
    }
    return WidgetBounds(child, child, withHidden);
}
}  // namespace

std::optional<Bounds> Table::Measure(const SceneObject& child) const { return SizeOf(child, !hidesInactive); }

void Table::Place(const std::vector<SceneObject*>& children) {
    // At least 1, because it divides below even without children. Five children in 2 columns give
    // (5 + 1) / 2 = 3 rows.
    std::size_t perRow = std::max<std::size_t>(children.size(), 1);
    if (columns > 0) perRow = std::min(perRow, static_cast<std::size_t>(columns));
    std::vector<float> widths(perRow), heights((children.size() + perRow - 1) / perRow);
    std::vector<Bounds> bounds;
    for (std::size_t i = 0; i < children.size(); ++i) {
        SceneObject& child = *children[i];
        Bounds own = SizeOf(child, !hidesInactive);
        const Button* button = child.Get<Button>();
        // A button under the finger is scaled for a moment; its resting scale keeps the cells from
        // changing with it.
        const Vector3 scale = button ? button->RestingScale() : child.LocalScale();
        own.min = Scale(own.min, scale);
        own.max = Scale(own.max, scale);
        widths[i % perRow] = std::max(widths[i % perRow], own.Size().x);
        heights[i / perRow] = std::max(heights[i / perRow], own.Size().y);
        bounds.push_back(own);
    }
    const auto sum = [](const std::vector<float>& sizes, float space) {
        // Begins one gap below zero, as there is one gap less than sizes: 10 and 20 with a gap of
        // 5 make 35.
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
        // Takes off the child's own edges, since its origin may lie anywhere in it. In a column
        // 100 wide at x 0, a child from -20 to 20 has 60 to spare; with cell.x 0.5 it goes to 30 +
        // 20 = 50 and covers 30 to 70.
        children[i]->SetLocalPosition(
            {x + spareX * cell.x - bounds[i].min.x, y - spareY * (1 - cell.y) - bounds[i].max.y, place.z});
        x += widths[i % perRow] + gap.x;
        if ((i + 1) % perRow != 0) continue;
        x = left;
        y -= heights[i / perRow] + gap.y;
    }
}
