/*
 * Tests the suits in two ways. The first two tests press the window's button against the practice
 * server and look at the resulting state; the last feeds messages straight to the client, with its
 * own table rows, to check level limits, sums and an incomplete answer.
 */
#include <gmock/gmock.h>

#include "config/item_tables.h"
#include "features/handbook/equip_handbook_data.h"
#include "framework/helpers/helpers.h"
#include "proto/equip_suit.pb.h"
#include "support/practice_world.h"
#include "support/sample_world.h"
#include "ui/ui_manager.h"
#include "units/unit_records.h"

using namespace ProtoNetWorkMessage;

namespace {
UIEquipHandbookDataMgr& Suits() { return UIEquipHandbookDataMgr::instance(); }

TEST(Handbook, ASuitIsActivatedForGood) {
    PracticeWorld world;
    UIManager::instance().OpenUI("UIEquipHandbook");
    world.Advance(0.5f);
    ASSERT_TRUE(Suits().IsRed());
    // The red dot was just confirmed, so some shown suit is ready, and Shown puts ready ones at
    // the front.
    const int32_t ready = Suits().Shown().front()->def->m_id, fight = Helpers::playerInfo().m_fightingCapacity;
    world.Click("UIEquipHandbook/ActivateBtn");
    world.Advance(0.5f);
    EXPECT_EQ(Suits().Find(ready)->state, EquipSuitState::HaveActivate);
    EXPECT_GT(Helpers::playerInfo().m_fightingCapacity, fight);
    EXPECT_FALSE(Suits().IsRed());
    world.LogOut();
    EXPECT_EQ(Suits().Find(ready)->state, EquipSuitState::HaveActivate);
}

TEST(Handbook, ASuitWhoseAnswerWasLostIsActiveAtTheNextPress) {
    PracticeWorld world;
    UIManager::instance().OpenUI("UIEquipHandbook");
    world.Advance(0.5f);
    // The server activates the suit but the client never learns of it and still offers the button.
    // The second press is refused with 0, which makes the client fetch the list, and there the
    // suit is active.
    world.ClickUnheard("UIEquipHandbook/ActivateBtn", GameCode::cmd_gs2c_equip_suit_activate);
    world.Click("UIEquipHandbook/ActivateBtn");
    world.Advance(0.5f);
    EXPECT_FALSE(Suits().IsRed());
}

TEST(Handbook, SuitsShowFromTheirLevelOnAndAddOnceActive) {
    TestClient client;
    Helpers::playerInfo().m_level = 10;
    const TestRows<EquipCollectionDefManager, EquipCollectionDef> rows(
        {{.m_id = 1, .m_minlevle = 1, .m_attributes_points = "2,30;12,5"},
         {.m_id = 2, .m_minlevle = 1, .m_attributes_points = "2,70"},
         {.m_id = 3, .m_minlevle = 20, .m_attributes_points = "13,1"}});
    gs2c_equip_suit_infos message;
    // Suit 1 is active, 2 incomplete and 3 ready. 99 has no row in the table and must be dropped
    // without harm.
    for (const auto& [id, state] : {std::pair{1, 2}, {2, 0}, {3, 1}, {99, 1}}) {
        equip_suit_infos& suit = *message.add_data();
        suit.set_id(id);
        suit.set_state(state);
    }
    client.Receive(message);
    EXPECT_EQ(Suits().Shown().size(), 2u);
    // Suit 3 is ready but needs level 20, so at level 10 it must not light the dot.
    EXPECT_FALSE(Suits().IsRed());
    AttributeValues sum = Suits().Sum();
    EXPECT_EQ(sum[Attribute_Type::Max_HP], 30);
    // Type 2 gets 30 from suit 1 and 0 from suit 2, type 12 gets 5. Type 13 belongs to the hidden
    // suit 3 and must be absent.
    EXPECT_EQ(sum.size(), 2u);
    Helpers::playerInfo().m_level = 20;
    EXPECT_TRUE(Suits().IsRed());
    gs2c_equip_suit_activate answer;  // without the suit
    answer.set_ret_code(1);
    client.Receive(answer);
    // Success without the suit's data leaves suit 3 ready, so the dot stays.
    EXPECT_TRUE(Suits().IsRed());
}
}  // namespace
