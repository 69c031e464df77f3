/*
 * Checks the pixel positions that the table, the sorter and the grid give their children. Cells of
 * known width are built, the layouts run either by a frame or by a call, and the results are
 * compared with hand-worked numbers.
 */
#include "ui/table_layouts.h"

#include <gtest/gtest.h>

#include "framework/core/ui_events.h"
#include "support/test_client.h"

namespace {
TEST(TableLayouts, PlaceWhatTheyAreGiven) {
    TestClient client;
    const auto add = [](SceneObject& parent, int32_t width) {
        SceneObject* child = SceneObject::Create("Cell", &parent);
        child->SetLocalPosition({0, 7, 0});
        child->Add<Widget>()->SetSize(width, 10);
        return child;
    };
    auto* table = SceneObject::Create("Table")->Add<UITableNoYPos>();
    table->padding = {5, 0};
    SceneObject *wide = add(table->Object(), 100), *narrow = add(table->Object(), 50);
    client.Advance(0.1f);  // lays out by itself once
    // A column is the cell and 5 on each side: the first is 110 wide with its middle at 55, the
    // second starts at 110, so 110 + 5 + 25 = 140.
    EXPECT_EQ(wide->LocalPosition(), (Vector3{55, 7, 0}));
    EXPECT_EQ(narrow->LocalPosition(), (Vector3{140, 7, 0}));

    auto* sorted = SceneObject::Create("Sorted")->Add<UITableSort>();
    sorted->m_count = 3;
    sorted->m_padding = {100, 50};
    std::vector<SceneObject*> entries;
    for (int i = 0; i < 5; ++i) entries.push_back(add(sorted->Object(), 20 * (i + 1)));
    sorted->Reposition();
    // Index 4 at three in a row is column 1, row 1.
    EXPECT_EQ(entries[4]->LocalPosition(), (Vector3{100, -50, 0}));
    sorted->m_wrapMode = UITableSort::WrapMode::Relative;
    sorted->m_direction = UITableSort::Direction::ToLeftTop;
    sorted->Reposition();
    // Half of each width and the padding: 10 + 100 + 20 = 130, leftwards.
    EXPECT_EQ(entries[1]->LocalPosition(), (Vector3{-130, 0, 0}));
    EXPECT_EQ(entries[3]->LocalPosition(), (Vector3{0, 50, 0}));
    entries[1]->SetLocalPosition({});
    sorted->Sort();  // it has forgotten them
    EXPECT_EQ(entries[1]->LocalPosition(), Vector3{});

    auto* grid = SceneObject::Create("Grid")->Add<Grid>();
    SceneObject::Create("Cell", &grid->Object());
    SceneObject* second = SceneObject::Create("Cell", &grid->Object());
    grid->Object().Add<UIGridRef>()->m_grid = grid;
    Raise(UIEventEnum::Ref_Grid, 5);
    client.Advance(0.1f);
    EXPECT_EQ(second->LocalPosition().x, grid->cellWidth);
}
}  // namespace
