/*
 * Tests costumes from two sides. The first tests press buttons in a running PracticeWorld and let
 * time pass with Advance, because a server answer takes time to come; then they read item counts,
 * labels and the player's data. The CostumesTest ones put small table rows in place, hand server
 * messages to the client themselves and read ShiZhuangManager directly. Both sides use the
 * manager's single instance, so the order of request, answer and leaving the role decides what a
 * check sees.
 */
#include <gmock/gmock.h>

#include "config/appearance_tables.h"
#include "features/fashion/shi_zhuang_manager.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "game/session_order.h"
#include "player/player_data.h"
#include "proto/fashion.pb.h"
#include "support/heard_events.h"
#include "support/items_fixture.h"
#include "support/practice_world.h"
#include "support/sample_world.h"
#include "ui/ui_manager.h"
#include "units/unit_records.h"

using namespace ProtoNetWorkMessage;

namespace {
constexpr int32_t kMoonSilk = 49100012, kLanternSilk = 49100011;

// Takes a costume through its stages by its buttons: activation, wearing, then a star while worn.
// The star button serves for the first and the last, told apart by its label.
TEST(Costumes, OneIsActivatedRaisedWornAndStaysOn) {
    PracticeWorld world;
    UIManager::instance().OpenUI("UIShiZhuang");
    world.Advance(0.5f);
    EXPECT_FALSE(world.IsShown("UIShiZhuang/StarBtn"));  // it has all its stars
    world.Click("UIShiZhuang/Costumes/Rows(Clone)");     // the second one
    world.Advance(0.5f);
    EXPECT_EQ(world.Text("UIShiZhuang/StarBtn/Label"), Helpers::Language(305101003));
    EXPECT_FALSE(world.IsShown("UIShiZhuang/WearBtn"));
    const int32_t silk = Helpers::GetPileNumber(kMoonSilk);
    world.Click("UIShiZhuang/StarBtn");
    world.Advance(0.5f);
    EXPECT_EQ(Helpers::GetPileNumber(kMoonSilk), silk - 5);
    world.Click("UIShiZhuang/WearBtn");
    world.Advance(0.5f);
    const int32_t first = Helpers::playerInfo().m_fashionEquipId;
    EXPECT_NE(first, 0);
    EXPECT_EQ(world.Text("UIShiZhuang/WearBtn/Label"), Helpers::Language(305101008));
    world.Click("UIShiZhuang/StarBtn");  // its next star, worn all the same
    world.Advance(0.5f);
    world.LogOut();
    // Each star is a table row of its own, so the worn id has to move on with the star: the next
    // row is first + 1 here.
    EXPECT_EQ(Helpers::playerInfo().m_fashionEquipId, first + 1);
    EXPECT_EQ(Helpers::playerInfo().m_modelName.substr(0, 4), "SZ02");
}

TEST(Costumes, WhatIsLeftOverRaisesTheKind) {
    PracticeWorld world;
    UIManager::instance().OpenUI("UIShiZhuang");
    world.Advance(0.5f);
    // The first check is on the gain of 60, whatever he had before. The press on the level button
    // then spends all of it, down to 0.
    const int32_t essence = ShiZhuangManager::instance().Prime();
    ShiZhuangManager::RequestReslove(ShiZhuangManager::instance().GetCanResloveItemList());
    world.Advance(0.5f);
    EXPECT_EQ(Helpers::GetPileNumber(kLanternSilk), 0);
    EXPECT_EQ(ShiZhuangManager::instance().Prime(), essence + 60);
    world.Click("UIShiZhuang/LevelBtn");
    world.Advance(0.5f);
    EXPECT_EQ(world.Text("UIShiZhuang/Level"), "Lv.2");
    EXPECT_EQ(ShiZhuangManager::instance().Prime(), 0);
}

// Putting one on brings the full state, too, which doesn't answer the activation.
TEST(Costumes, OnePressAfterTheOtherActivatesOnce) {
    PracticeWorld world;
    UIManager::instance().OpenUI("UIShiZhuang");
    world.Advance(0.5f);
    const int32_t silk = Helpers::GetPileNumber(kMoonSilk);
    // Counted from the wear click, the star presses come at 1 and 2. The delay of 1.5 lets the
    // state sent for the wearing arrive between them, while the activation still waits for its own
    // answer. The second press must not spend another five.
    world.server.Treat(GameCode::cmd_gs2c_all_fashion_info, {.delay = 1.5f});
    world.Click("UIShiZhuang/WearBtn");
    world.Click("UIShiZhuang/Costumes/Rows(Clone)");
    world.Advance(1);
    world.Click("UIShiZhuang/StarBtn");
    world.Advance(1);
    world.Click("UIShiZhuang/StarBtn");
    world.Advance(4);
    EXPECT_EQ(Helpers::GetPileNumber(kMoonSilk), silk - 5);
}

TEST(Costumes, AfterALostLinkHeWearsWhatTheServerKnows) {
    PracticeWorld world;
    UIManager::instance().OpenUI("UIShiZhuang");
    world.Advance(0.5f);
    world.server.Treat(GameCode::cmd_gs2c_all_fashion_info, {.delay = 2});
    world.Click("UIShiZhuang/WearBtn");
    // Checked without an Advance: the click sets the id at once, before an answer can come.
    EXPECT_NE(Helpers::playerInfo().m_fashionEquipId, 0);
    world.LoseLink();
    // RequestData lists the offered costumes anew only if there are none, so the owned one has to
    // keep its button in every step until the new state arrives.
    for (int32_t i = 0; i < 10; ++i) {
        world.Advance(1);
        EXPECT_TRUE(world.IsShown("UIShiZhuang/WearBtn")) << i;  // it is his all the time
    }
    EXPECT_EQ(Helpers::playerInfo().m_fashionEquipId, 0);
}

// The table rows are members, so they are in place before the constructor body runs. That body
// sets class and sex first, because RequestData picks the offered costumes by them.
struct CostumesTest : ItemsTest {
    CostumesTest() {
        Helpers::playerInfo().m_career = 2;
        Helpers::playerInfo().m_sex = 1;
        ShiZhuangManager::instance().RequestData();
    }
    void State(std::initializer_list<int32_t> owned) {
        gs2c_all_fashion_info message;
        for (const int32_t id : owned) {
            fashion_star_info& costume = *message.add_mfashions();
            costume.set_id(id);
            costume.set_isequip(0);
        }
        fashion_level_info& level = *message.add_infos();
        level.set_id(7);
        level.set_level(1);
        level.set_exp(0);
        level.set_type(1);
        client.Receive(message);
    }
    static std::string Ids() {
        std::string ids;
        for (const ShiZhuangInfo& each : ShiZhuangManager::instance().GetShowEquipListWithType(ShiZhuang_Type::Equip))
            ids += Format("{0}{1} ", each.mDef->m_id, each.isOwned ? "!" : "");
        return ids;
    }

    // 11 and 12 are two stars of suit 1. 12, 21 and 31 have no next row and so count as full.
    const TestRows<FashionableDefManager, FashionableDef> costumes{
        {{.m_id = 11, .m_next_id = 12, .m_suit_id = 1, .m_type = 1, .m_hp = 100, .m_atk_max = 9, .m_magic_max = 5},
         {.m_id = 12, .m_suit_id = 1, .m_type = 1, .m_consume = "77,1", .m_hp = 200},
         {.m_id = 21, .m_suit_id = 2, .m_type = 1, .m_consume = "77,1"},
         {.m_id = 31, .m_suit_id = 3, .m_type = 1}}};
    const TestRows<Fashionable_sortDefManager, Fashionable_sortDef> order{
        {{.m_id = 1, .m_usecareer = 2, .m_usesex = 2, .m_type = 1, .m_sort = "11;21"},
         {.m_id = 2, .m_usecareer = 1, .m_usesex = 2, .m_type = 1, .m_sort = "31"}}};
    const TestRows<Fashion_levelDefManager, Fashion_levelDef> levels{
        {{.m_id = 7, .m_next_id = 8, .m_type = 1, .m_level = 1, .m_attribute_add = 500}, {.m_id = 8, .m_type = 1}}};
};

TEST_F(CostumesTest, AnOwnedOneTakesItsPlaceInTheList) {
    EXPECT_EQ(Ids(), "11 21 ");
    // 12 shares suit 1 with 11 and takes over its place. 31 is listed for class 1 only, so it
    // isn't offered to this player and goes to the end once owned.
    State({12, 31});
    EXPECT_EQ(Ids(), "12! 21 31! ");
    // Row 12 gives 200 health and 31 none; level row 7 adds 500 * 0.0001, or 5%, which makes 210.
    // The attack line is the magic pair for class 2, and neither owned row has a value there.
    const AttributeLines::List sum = ShiZhuangManager::instance().GetAllAttribute(ShiZhuang_Type::Equip);
    ASSERT_EQ(sum.size(), 8u);
    EXPECT_EQ(sum[0].value, "210");
    EXPECT_EQ(sum[1].value, "0-0");
}

// The same thing may belong to two of them; a total is news only after the first of an entry.
TEST_F(CostumesTest, StacksAreListedOnceAndEssenceIsToldFromTheSecondTotalOn) {
    List(1, {Info(1, 77, 0, 3)});
    State({12, 21});
    EXPECT_EQ(ShiZhuangManager::instance().GetCanResloveItemList().size(), 1u);
    HeardEvents heard;
    heard.On<UIEventEnum::NewMessage>();
    const auto total = [&](int32_t number) {
        gs2c_fashion_jinghua message;
        message.set_num(number);
        client.Receive(message);
        return heard.Take();
    };
    EXPECT_EQ(total(100), "");
    EXPECT_TRUE(ShiZhuangManager::instance().GetCanStarUp(ShiZhuang_Type::Equip));
    EXPECT_EQ(total(90), "NewMessage(消耗：精华x10)");
    ::Run<LeaveRole>();
    // Leaving the role renews the manager, so 300 is a first total again and stays silent.
    EXPECT_EQ(total(300), "");
}
}  // namespace
