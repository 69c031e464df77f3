/*
 * Checks which entry a ChoiceList marks as its records change, and whether it can tell a touch
 * from a choice made by itself. The fixture opens a window with one list; its Show turns the
 * visible rows into a short text, so that an expectation reads as the list would look.
 */
#include "ui/choice_list.h"

#include <gtest/gtest.h>

#include "platform/widgets/label.h"
#include "support/test_client.h"
#include "support/test_layouts.h"
#include "ui/ui_manager.h"

namespace {
struct ChoiceTestRow : Component {
    Ref<Label> m_name;
};
struct ChoiceTestControl : UIPanelControl {
    Ref<ChoiceList> m_list;
};
struct ChoiceTestWindow : UIWindowBase<ChoiceTestControl> {};
SCRIPT(ChoiceTestRow, (m_name), ())
SCRIPT(ChoiceTestControl, (m_list), ())

struct ChoiceListTest : testing::Test {
    TestClient client;
    TestLayouts layouts{{"ChoiceTestWindow",
                         "<Panel name='ChoiceTestWindow' script='ChoiceTestControl'><ChoiceList name='List' none='-'>"
                         "<ListRow name='Rows' template='true' script='ChoiceTestRow'/></ChoiceList></Panel>"}};
    ChoiceList* list = nullptr;

    void SetUp() override {
        const auto window = UIManager::instance().OpenUI<ChoiceTestWindow>();
        client.Advance(0.2f);
        list = window->MeshController()->m_list.Get();
    }
    // Runs before the members are destroyed, so the windows close while the client and layouts
    // still exist.
    ~ChoiceListTest() override { UIManager::instance().DelAllUI(); }

    // The names of the rows, the marked one in brackets.
    std::string Show(const std::vector<int64_t>& ids, int64_t preferred = 0) {
        list->Show<ChoiceTestRow>(
            ids, [](int64_t id) { return id; }, [](ChoiceTestRow& row, int64_t id) { row.m_name->SetText(ToText(id)); },
            preferred);
        std::string shown;
        for (const Ref<Toggle>& row : list->m_rows) {
            // Rows that a shorter list doesn't need stay in m_rows, hidden.
            if (!row->Object().IsActiveSelf()) continue;
            shown += Format(row->Value() ? "[{0}]" : "{0}", row->Object().Get<ChoiceTestRow>()->m_name->Text());
        }
        return shown;
    }
};

TEST_F(ChoiceListTest, MarksItsChoiceHoweverTheListChanges) {
    EXPECT_EQ(Show({1, 2, 3}), "[1]23");
    list->Choose(3);
    EXPECT_EQ(Show({3, 1, 2}), "[3]12");
    EXPECT_EQ(Show({2, 3}), "2[3]");
    // The chosen 3 has gone and nothing is preferred, so the first entry takes its place.
    EXPECT_EQ(Show({2, 4}), "[2]4");
    list->Forget();
    EXPECT_EQ(Show({1, 2, 3}, 3), "12[3]");
    list->Forget();
    EXPECT_EQ(Show({1, 3}, 3), "1[3]");  // a hidden row knows the same id
}

TEST_F(ChoiceListTest, KnowsWhetherAFingerChose) {
    EXPECT_EQ(Show({}), "");
    EXPECT_EQ(list->Chosen(), 0);
    EXPECT_TRUE(list->m_none->IsActive());
    // The choice was 0 in the empty list, so taking 1 now doesn't count as moving on.
    Show({1, 2});
    EXPECT_TRUE(list->WaitsForTouch());
    EXPECT_FALSE(list->HasMovedOn());  // nothing has gone yet
    // The copy of the template is the second row, with id 2; the template itself serves as the
    // first.
    client.Click("ChoiceTestWindow/Rows(Clone)");
    EXPECT_EQ(list->Chosen(), 2);
    EXPECT_FALSE(list->WaitsForTouch());
    Show({1});
    EXPECT_TRUE(list->WaitsForTouch());
    EXPECT_TRUE(list->HasMovedOn());
    // Touching the entry that is already chosen is enough to clear the flag.
    client.Click("ChoiceTestWindow/Rows");
    EXPECT_FALSE(list->HasMovedOn());
}
}  // namespace
