#include <gtest/gtest.h>

#include "framework/helpers/helpers.h"
#include "support/test_client.h"

namespace {
class Cell : public Component {};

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
    EXPECT_EQ(table->ChildCount(), 8u);

    std::vector<Ref<SceneObject>> objects{row};
    Helpers::Constitute(objects, 2);
    EXPECT_EQ(Shown(objects), "--") << "as the first one is";
    Helpers::Constitute(objects, 3, nullptr);
    EXPECT_EQ(Shown(objects), "+++");
}
