/*
 * Checks how lists of rows grow, shrink and scroll, first on bare scene objects and then in a
 * panel read from markup. ShownRows holds a list 200 high with rows of 50, so four rows fit and
 * each expected top row follows from the distance scrolled. Its Top reads the text of the row at
 * the upper edge, so the tests see what the reader sees.
 */
#include <gtest/gtest.h>

#include "framework/helpers/helpers.h"
#include "platform/widgets/layout.h"
#include "platform/widgets/ui_root.h"
#include "platform/widgets/widgets.h"
#include "support/test_client.h"

namespace {
class Cell : public Component {};

// One sign for each entry in list order: "+++--" is three shown rows before two hidden ones.
template <class T>
std::string Shown(const std::vector<Ref<T>>& list) {
    std::string shown;
    for (const auto& entry : list) {
        if constexpr (std::is_same_v<T, SceneObject>)
            shown += entry->IsActiveSelf() ? '+' : '-';
        else
            shown += entry->Object().IsActiveSelf() ? '+' : '-';
    }
    return shown;
}
}  // namespace

TEST(WidgetLists, ShowAsManyAsNeededAndKeepTheRest) {
    TestClient client;
    auto* table = SceneObject::Create("table");
    auto* row = SceneObject::Create("row", table);
    row->Add<Cell>();
    // The template is hidden, so the shown copies prove that Constitute switches them on.
    row->SetActive(false);
    std::vector<Ref<Cell>> list;
    Helpers::Constitute(list, 0, row, table);
    EXPECT_TRUE(list.empty());
    struct Case {
        int32_t count;
        const char* shown;
    };
    for (const auto& [count, shown] :
         {Case{5, "+++++"}, {3, "+++--"}, {7, "+++++++"}, {0, "-------"}, {7, "+++++++"}}) {
        Helpers::Constitute(list, count, row, table);
        EXPECT_EQ(Shown(list), shown);
    }
    // Seven copies, the most asked for at one time, and the template itself: asking for 7 again
    // after 0 made nothing new.
    EXPECT_EQ(table->ChildCount(), 8u);

    std::vector<Ref<SceneObject>> objects{row};
    Helpers::Constitute(objects, 2);
    EXPECT_EQ(Shown(objects), "--") << "as the first one is";
    Helpers::Constitute(objects, 3, nullptr);
    EXPECT_EQ(Shown(objects), "+++");
}

namespace {
class TestRow : public Component {
public:
    Ref<Label> m_text;
};
class TestRows : public Component {
public:
    std::vector<Ref<TestRow>> m_rows;
};
SCRIPT(TestRow, (m_text), ())
SCRIPT(TestRows, (m_rows), ())

struct ShownRows {
    TestClient client;
    SceneObject* root = Layout::Read("Test.xml", R"(
        <Panel script="TestRows">
          <List name="Rows" w="400" h="200" gap="0">
            <Touch name="Row" w="400" h="50" template="true" script="TestRow"> <Label name="Text"/> </Touch>
          </List>
        </Panel>)")
                            ->Instantiate(UiRoot::Make()->Find("Camera/Anchor/Panel/Anchor(Center)"));
    std::vector<Ref<TestRow>>& rows = root->Get<TestRows>()->m_rows;
    ScrollView& view = *root->GetBelow<ScrollView>();

    void Add(const std::string& text) {
        Helpers::AddRow(rows, 10, [&](TestRow& row) { row.m_text->SetText(text); });
    }
    // Of the row at the view's upper edge.
    std::string Top() const {
        for (const auto& row : rows) {
            if (!row->Object().IsActiveSelf()) continue;
            // The view's middle is at 0 and its upper edge at 100, so a row of 50 at that edge has
            // its middle at 75.
            const Vector3 place = root->World().Inverse().Point(row->Object().Position());
            if (std::fabs(place.y - 75) < 1) return row->m_text->Text();
        }
        return "none";
    }
};
}  // namespace

TEST(WidgetLists, RowsShowTheRecordsAndTheListKeepsItsPlace) {
    ShownRows list;
    // The records are pointers and the filler takes the string and the index, so FillRow has to
    // dereference each record.
    std::vector<std::shared_ptr<std::string>> names;
    for (int i = 0; i < 8; ++i) names.push_back(std::make_shared<std::string>(ToText(i)));
    const auto show = [&] {
        Helpers::ShowRows(list.rows, names, [](TestRow& row, const std::string& name, int32_t index) {
            row.m_text->SetText(name + (index == 0 ? "!" : ""));
        });
    };
    names.clear();
    show();
    // No records hide even the first row, but it stays in the list as the template for the next
    // call.
    EXPECT_FALSE(list.rows[0]->Object().IsActiveSelf());
    for (int i = 0; i < 8; ++i) names.push_back(std::make_shared<std::string>(ToText(i)));
    show();
    EXPECT_EQ(list.Top(), "0!");
    // Two rows of 50, which brings row 2 to the top.
    list.view.MoveBy({0, 100});
    show();
    EXPECT_EQ(list.Top(), "2");
    // Five rows are 250 high, which leaves 50 to scroll in a view of 200, so the list can't stay
    // at 100.
    names.resize(5);
    show();
    EXPECT_EQ(list.Top(), "1") << "as far as what is left allows";
    list.view.Reveal(list.rows[0]->Object());
    EXPECT_EQ(list.Top(), "0!");
    list.view.Reveal(list.rows[4]->Object());
    EXPECT_EQ(list.Top(), "1");
}

TEST(WidgetLists, AGrowingListFollowsUnlessItsReaderHasScrolledUp) {
    ShownRows list;
    list.view.OnDragStart();  // while it is empty
    list.Add("0");
    list.view.OnDragEnd();
    for (int i = 1; i < 9; ++i) list.Add(ToText(i));
    // Nine rows are 450 high, so the end lies 250 down, five rows past the start.
    EXPECT_EQ(list.Top(), "5");
    EXPECT_NEAR(list.view.Below(), 0, 0.1f);
    list.view.MoveBy({0, -100});
    for (int i = 9; i < 12; ++i) list.Add(ToText(i));  // the first two go
    EXPECT_EQ(list.Top(), "3");
    // Rows 2 to 11 are left, 500 high, and row 3 on top means 50 scrolled: 500 - 200 - 50 = 250.
    EXPECT_NEAR(list.view.Below(), 250, 0.1f);
    list.view.GoToEnd();
    list.Add("last");
    // The ten rows are now 3 to 11 and "last", and the final four of them begin with 9.
    EXPECT_EQ(list.Top(), "9");
    EXPECT_EQ(list.rows.size(), 10u);

    // Begun anew with fewer, and then a shorter one.
    Helpers::ShowRows(list.rows, std::vector<std::string>{"a", "b"},
                      [](TestRow& row, const std::string& text) { row.m_text->SetText(text); });
    std::string shown;
    for (const char* text : {"c", "d", "e"}) {
        // Two of the ten rows are shown: "c" takes a hidden one, then "d" and "e" take over those
        // of "a" and "b", the oldest shown.
        Helpers::AddRow(list.rows, 3, [&](TestRow& row) { row.m_text->SetText(text); });
    }
    // Read in the parent's order, because a reused row must become the last child too, not only
    // the last in the vector.
    for (const SceneObject* row : list.rows[0]->Object().Parent()->Children()) {
        if (row->IsActiveSelf()) shown += row->Get<TestRow>()->m_text->Text();
    }
    EXPECT_EQ(shown, "cde");
}
