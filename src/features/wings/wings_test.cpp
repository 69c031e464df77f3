/*
 * Checks the wings in two ways. Three tests play through PracticeWorld, clicking in the window and
 * giving the practice server time to answer; the other two feed messages or records straight in
 * and compare the outcome. The expected numbers rest on the rich role's start in the practice
 * server or on rows made on the spot.
 */
#include <gmock/gmock.h>

#include "config/appearance_tables.h"
#include "features/wings/wing_info.h"
#include "features/wings/wing_view_manager.h"
#include "framework/helpers/helpers.h"
#include "player/player_data.h"
#include "proto/wing.pb.h"
#include "support/practice_world.h"
#include "support/sample_world.h"
#include "ui/ui_manager.h"
#include "units/unit_records.h"

using namespace ProtoNetWorkMessage;

namespace {
TEST(Wings, TrainingFillsTheStepAndBringsTheNext) {
    PracticeWorld world;
    const GamePlayerInfo& self = Helpers::playerInfo();
    UIManager::instance().OpenUI("UIWing");
    world.Advance(0.5f);
    ASSERT_EQ(self.m_wings, 104);
    EXPECT_EQ(world.Text("UIWing/Bar/Label"), "50/100");
    // Noted before the first click, as training uses up the one and a rise lifts the other.
    const int32_t feathers = Helpers::GetPileNumber(41000021), fight = self.m_fightingCapacity;
    world.Click("UIWing/StartLvUpBtn");
    world.Advance(0.5f);
    EXPECT_EQ(world.Text("UIWing/Bar/Label"), "75/100");
    EXPECT_EQ(Helpers::GetPileNumber(41000021), feathers - 4);
    world.Click("UIWing/StartLvUpBtn");
    // 75 and another 25 reach 100, so the wing goes from 104 to 105.
    world.Advance(0.5f);
    EXPECT_EQ(self.m_wings, 105);
    EXPECT_GT(self.m_fightingCapacity, fight);
    EXPECT_EQ(world.Text("UIWing/Wing/Level"), "三品 1阶");
    world.Click("UIWing/OneKeyLvUpBtn");  // four at once
    world.Advance(0.5f);
    EXPECT_EQ(self.m_wings, 106);
}

TEST(Wings, OneLookIsWornAndTakenOff) {
    PracticeWorld world;
    const GamePlayerInfo& self = Helpers::playerInfo();
    UIManager::instance().OpenUI("UIWing");
    world.Advance(0.5f);
    world.Click("UIWing/Looks");
    world.Advance(0.5f);
    // The page has moved to the first owned look, 101, so this wears that one.
    world.Click("UIWing/Operation");
    world.Advance(0.5f);
    EXPECT_EQ(self.m_wingview, 101);
    world.LogOut();
    // The look is still on after the logout; it then comes off by a request, without the window.
    EXPECT_EQ(Helpers::playerInfo().m_wingview, 101);
    WingRequests::TakeOff();
    world.Advance(0.5f);
    EXPECT_EQ(Helpers::playerInfo().m_wingview, 0);
}

TEST(Wings, ALookWhoseAnswerWasLostIsShownAsWorn) {
    PracticeWorld world;
    UIManager::instance().OpenUI("UIWing");
    world.Advance(0.5f);
    world.Click("UIWing/Looks");
    world.Advance(0.5f);
    const std::string wear = world.Text("UIWing/Operation/Label");
    const auto putOnUnheard = [&](auto&& next) {
        // The server puts the look on, but its sync doesn't arrive, so the button still offers to
        // wear it.
        world.server.Treat(GameCode::cmd_gs2c_sync_wing_view_id, {.times = 0});
        world.Click("UIWing/Operation");
        world.Advance(0.5f);
        EXPECT_EQ(world.Text("UIWing/Operation/Label"), wear);
        world.server.Untreat(GameCode::cmd_gs2c_sync_wing_view_id);
        next();
        EXPECT_NE(world.Text("UIWing/Operation/Label"), wear);
        WingRequests::TakeOff();
        world.Advance(0.5f);
    };
    // The second click is refused as already worn, and the refusal makes the client ask for the
    // full list. The other way loses the link instead and clicks nothing.
    putOnUnheard([&] { world.Click("UIWing/Operation"), world.Advance(0.5f); });
    putOnUnheard([&] { world.LoseLink(), world.Advance(10); });
}

// What is listed is owned, whatever it was before; what isn't has gone.
TEST(Wings, AFullStateHoldsWhole) {
    TestClient client;
    // Set before the manager is first used here, since its constructor picks by career; look 4 of
    // career 2 therefore stays out.
    Helpers::playerInfo().m_career = 1;
    const TestRows<Wing_viewDefManager, Wing_viewDef> rows({{.m_id = 1, .m_career = 1, .m_hp = 5},
                                                            {.m_id = 2, .m_career = 1, .m_hp = 7},
                                                            {.m_id = 3, .m_career = 1, .m_hp = 9},
                                                            {.m_id = 4, .m_career = 2}});
    const auto states = [] {
        std::string text;
        // Written as id:state, with 0 for lacking, 1 for owned and 2 for worn.
        for (const WingView& view : WingViewManager::instance().AllViewList())
            text += Format("{0}:{1} ", view.viewDef->m_id, static_cast<int32_t>(view.state));
        return text;
    };
    const auto receive = [&](int32_t dressed, std::initializer_list<int32_t> owned) {
        gs2c_wing_view_info message;
        message.set_wing_view_id(dressed);
        for (const int32_t id : owned) message.add_wing_view_ids(id);
        client.Receive(message);
        return states();
    };
    // 3 is worn though the list leaves it out, and the owned looks lead.
    EXPECT_EQ(receive(3, {2}), "2:1 3:2 1:0 ");
    // 7 from the owned look and 9 from the worn one; the 5 of look 1 stays out.
    EXPECT_EQ(WingViewManager::instance().Sum()[Attribute_Type::Max_HP], 16);
    EXPECT_EQ(receive(0, {3}), "3:1 1:0 2:0 ");
    EXPECT_EQ(receive(0, {2, 3}), "2:1 3:1 1:0 ");
    const auto change = [&](int32_t type, int32_t id) {
        gs2c_sync_wing_view_id message;
        message.set_type(type);
        message.set_wing_view_id(id);
        client.Receive(message);
        return states();
    };
    EXPECT_EQ(change(WingViewManager::kDressed, 1), "2:1 3:1 1:0 ");  // not his
    EXPECT_EQ(change(WingViewManager::kDressed, 2), "2:2 3:1 1:0 ");
    EXPECT_EQ(change(WingViewManager::kDressed, 3), "2:1 3:2 1:0 ");
    // Gaining 1 sorts the list again, which puts it in front.
    EXPECT_EQ(change(WingViewManager::kGained, 1), "1:1 2:1 3:2 ");
    EXPECT_EQ(change(WingViewManager::kTakenOff, 3), "1:1 2:1 3:1 ");
}

TEST(Wings, ARecordChoosesWhatItShows) {
    TestClient client;
    WingDef def{.m_hp = 50, .m_atk_min = 2, .m_atk_max = 4, .m_showList = "1,1;2,1;9,50010;0,0"};
    // The record isn't loaded from a table, so this is called by hand before its lines are read.
    def.OnLoaded();
    std::string text;
    for (const AttributeLine& line : Wings::LinesOf(def)) text += line.value + " ";
    // Four entries give three lines: 0,0 adds none.
    EXPECT_EQ(text, "50 2-4 " + Helpers::Language(50010) + " ");
    const WingDef three{.m_cost_coin = 5, .m_cost_item = "1,2;3,4;5,6"};
    EXPECT_EQ(Wings::CostOf(three).Lines().size(), 3u);  // money and two things
}
}  // namespace
