/*
 * Tests the reward window and the records behind it, with a table of two items in place of the
 * real one. The fixture opens the window before each test; the tests hand it lists and read back
 * what the active cells show. The last one needs no cells and asks the bag helper about the same
 * items.
 */
#include "ui/prop.h"

#include <gtest/gtest.h>

#include "config/item_tables.h"
#include "framework/helpers/helpers.h"
#include "game/game_global_data.h"
#include "items/item.h"
#include "platform/widgets/label.h"
#include "platform/widgets/sprite.h"
#include "support/sample_world.h"
#include "support/test_client.h"
#include "ui/ui_manager.h"

namespace {
// kUnknown has no row in the table below, so its records have no definition.
constexpr int32_t kUnknown = 5, kFlute = 1, kGem = 2;

struct RewardTest : testing::Test {
    TestClient client;
    const TestRows<ItemDefManager, ItemDef> rows{
        {{.m_id = kFlute, .m_type = 1, .m_name = "flute", .m_bagicon = "flute", .m_quality = 2},
         {.m_id = kGem, .m_type = 1, .m_name = "gem", .m_bagicon = "emerald", .m_quality = 4, .m_put_in_bag = 1}}};
    // Members are built in the order written, so client and table stand before the window opens.
    UICommonShowReward& window = *UIManager::instance().OpenUI<UICommonShowReward>();

    RewardTest() { GameGlobalData::instance().Init(); }

    static PropList Rewards(const std::vector<std::pair<int32_t, int32_t>>& rewards) {
        PropList list;
        for (const auto& [id, number] : rewards) list.push_back(std::make_shared<PropData>(id, number));
        return list;
    }
    // What stands in the shown cells.
    std::string Cells() const {
        std::string text;
        for (const Ref<Prop>& cell : window.MeshController()->mPropList) {
            // Cells left over from a longer list are hidden, not removed, and must not count.
            if (!cell->Object().IsActive()) continue;
            text += Format("[{0} {1}{2}]", cell->m_sprite->SpriteName(), cell->number()->Text(), cell->m_name->Text());
        }
        return text;
    }
};
}  // namespace

TEST_F(RewardTest, TheWindowShowsTheLatestListAndNothingOfTheLast) {
    window.SetReward(Rewards({{kFlute, 12345}, {kGem, 9999}}));  // while its layout loads
    client.Advance(0.3f);
    // 12345 is shortened to 1.23万, cut after two places, while 9999 stays whole. The colours
    // follow the quality: 09E127 for 2, B845E3 for 4.
    EXPECT_EQ(Cells(), "[flute#09E127 1.23万[09E127]flute[-]][emerald#B845E3 9999[B845E3]gem[-]]");
    window.SetReward(
        Rewards({{kFlute, 1}, {kFlute, 2}, {kFlute, 3}, {kFlute, 4}, {kFlute, 5}, {kFlute, 6}, {kFlute, 7}}));
    EXPECT_EQ(window.MeshController()->mPropList.size(), 7u);
    window.SetReward(Rewards({{kUnknown, 3}, {kGem, 1}}));
    // The unknown item keeps its place as an empty cell, and its count of 3 is not shown. The
    // other five of the seven cells are hidden.
    EXPECT_EQ(Cells(), "[ ][emerald#B845E3 1[B845E3]gem[-]]");
    client.Click("UICommonShowReward/List");  // the empty cell
    EXPECT_FALSE(client.IsShown("UIGoodsTips"));
    window.SetReward({});
    EXPECT_EQ(Cells(), "");
    client.Click("UICommonShowReward/(Exit)Button");
    EXPECT_FALSE(client.IsShown("UICommonShowReward"));
}

TEST_F(RewardTest, AnOwnedItemIsShownAsItIs) {
    const auto item = std::make_shared<Item>(kGem, 3);
    // Neither 0 nor 1: the record must still say that the item is not bound.
    item->SetBind(2);
    item->SetStrongLevel(7);
    const PropData data(item);
    EXPECT_EQ(data.prop(), item);
    EXPECT_EQ(data.number(), 3);
    EXPECT_FALSE(data.binding());
    window.SetReward({std::make_shared<PropData>(item), std::make_shared<PropData>(kGem, 1, true)});
    client.Advance(0.3f);
    const auto& cells = window.MeshController()->mPropList;
    EXPECT_EQ(cells[0]->m_StrengthLevel->Text(), "+7");
    EXPECT_FALSE(cells[0]->m_binding->IsActive());
    EXPECT_EQ(cells[1]->m_StrengthLevel->Text(), "");
    EXPECT_TRUE(cells[1]->m_binding->IsActive());
    // This record was made from an id alone, yet it has an item of its own, so a tip can open.
    cells[1]->ButtonOnClick();
    client.Advance(0.3f);
    EXPECT_EQ(client.Text("UIGoodsTips/Name"), "[B845E3]gem[-]");
}

TEST_F(RewardTest, OnlyWhatExistsNeedsRoom) {
    // Room is needed only where the gem is in the list: the flute's row leaves m_put_in_bag unset,
    // and the unknown id has no row at all.
    EXPECT_TRUE(Helpers::BagIsFull(PropData(kGem, 1), false));
    EXPECT_FALSE(Helpers::BagIsFull(PropData(kUnknown, 1), false));
    EXPECT_FALSE(Helpers::BagIsFull(Rewards({{kFlute, 1}, {kUnknown, 1}}), false));
    EXPECT_TRUE(Helpers::BagIsFull(Rewards({{kFlute, 1}, {kGem, 1}}), false));
}
