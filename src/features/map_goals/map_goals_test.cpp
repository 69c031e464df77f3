/*
 * Runs the client against the practice server and checks the goal panels by the texts and windows
 * a player would see. A test usually travels with Go, then clicks, sends a message by hand or lets
 * time pass with Advance, and compares what is shown. Several tests lose an answer or the whole
 * link, to see that the state kept on the server's side restores the panels. Time moves only
 * through the world, so the lengths passed to Advance have to leave room for travel, the feast's
 * payments and the trial's rounds.
 */
#include <gtest/gtest.h>

#include "combat/auto_realize.h"
#include "features/activities/activities_practice.h"
#include "features/dungeons/trans_manager.h"
#include "features/tasks/tasks_practice.h"
#include "framework/core/scene_events.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "game/game_global_data.h"
#include "net/servers.h"
#include "player/player_data.h"
#include "proto/activity_map.pb.h"
#include "proto/dungeon.pb.h"
#include "proto/unit.pb.h"
#include "scene/map_data.h"
#include "scene/map_practice.h"
#include "scene/scene_requests.h"
#include "support/heard_events.h"
#include "support/practice_world.h"
#include "ui/ui_helper.h"
#include "units/npc_manager.h"
#include "units/unit_records.h"

using namespace ProtoNetWorkMessage;

namespace {
struct MapGoalsTest : testing::Test {
    void Go(int32_t map) {
        SceneRequests::TransferShoes(map, {}, ShoesUse_Type::WorldMap, 0);
        // Leaves time for the change of map to finish.
        world.Advance(8);
        // A failed ASSERT leaves only this helper; the calling test goes on and fails further down
        // as well.
        ASSERT_EQ(GameGlobalData::instance().mapData().m_mapID, map);
    }
    // Whoever comes near the goddess falls, until it is over.
    void Defend(int32_t seconds) {
        // Ends early once the result is up, so seconds is an upper limit.
        for (; seconds > 0 && !world.IsShown("UITransResult"); --seconds) {
            for (PracticeUnit& unit : PracticeTravel::Units(world.link)) {
                // Felled through the time to return instead of by fighting, which makes the
                // outcome independent of the role's strength. The goddess is spared by her row.
                if (unit.row != 300000 && !unit.IsDead()) unit.returns = 1000;
            }
            world.Advance(1);
        }
    }
    PracticeWorld world;
};

TEST_F(MapGoalsTest, AMapsGoalTakesTheTrackersPlaceAndTheWayOutLeadsBack) {
    EXPECT_TRUE(world.IsShown("Mission_Party/TaskButton"));
    EXPECT_FALSE(world.IsShown("Leave/Way"));
    Go(1112);
    EXPECT_FALSE(world.IsShown("Mission_Party/TaskButton"));
    EXPECT_TRUE(world.IsShown("MapGoals/ExorciseDemons/Countdown"));
    EXPECT_NE(world.Text("MapGoals/ExorciseDemons/Countdown").find("分"), std::string::npos);
    // Sent by hand, so the expected 350 doesn't depend on what the practice server has counted
    // itself.
    gs2c_update_exp_coin_map count;
    count.set_type(1);
    count.set_value(350);
    world.link.Send(count);
    world.Advance(0.2f);
    EXPECT_EQ(world.Text("MapGoals/ExorciseDemons/Number"), "350");

    world.Click("Leave/Way");
    world.Advance(0.3f);
    // The way out asks first, and the map changes only after the right button.
    EXPECT_EQ(world.Text("UICommonHint/Text"), Helpers::Language(901403));
    world.Click("UICommonHint/RightButton");
    world.Advance(8);
    EXPECT_EQ(GameGlobalData::instance().mapData().m_mapID, 1003);
    EXPECT_TRUE(world.IsShown("Mission_Party/TaskButton"));
    EXPECT_FALSE(world.IsShown("Leave/Way"));
}

TEST_F(MapGoalsTest, RareSpoilsAreNotLeftWithoutAWord) {
    Go(1123);
    gs2c_look_info_item drop;
    // The cast is needed: a shift by 47 doesn't fit a 32-bit int. The 1 fills the low bits.
    drop.set_id(int64_t{6} << 47 | 1);
    drop.set_item_data_id(40000702);
    drop.add_owner_id(1);
    world.link.Send(drop);
    world.Advance(0.3f);
    world.Click("Leave/Way");
    world.Advance(0.3f);
    // With a drop of his own on the ground, the player gets this question in place of the usual
    // 901403.
    EXPECT_EQ(world.Text("UICommonHint/Text"), "尚有稀有物品未拾取，是否确定离开");
    world.Click("UICommonHint/RightButton");
    world.Advance(0.3f);
    EXPECT_EQ(GameGlobalData::instance().mapData().m_mapID, 1123);
}

TEST_F(MapGoalsTest, TheTowerCountsWhatFalls) {
    Go(1106);
    EXPECT_EQ(world.Text("MapGoals/Purgatory/MonsterNumber_2"), "0/6");
    gs2c_copy_monster_count kills;
    kills.set_type(1);
    kills.set_count(4);
    world.link.Send(kills);
    world.Advance(1);
    EXPECT_EQ(world.Text("MapGoals/Purgatory/MonsterNumber_2"), "4/6");
    EXPECT_FALSE(world.IsShown("MapGoals/Purgatory/MonsterName_4"));

    // Another tab hides the panel for five seconds. The end is held as a moment on the real-time
    // clock, so the text has to differ on return; the short last step gives Frame a chance to
    // write it.
    const std::string rest = world.Text("MapGoals/Purgatory/EndTime");
    world.Click("Mission_Party/TeamButton");
    world.Advance(5);
    world.Click("Mission_Party/TargetButton");
    world.Advance(0.1f);
    EXPECT_NE(world.Text("MapGoals/Purgatory/EndTime"), rest);  // it has gone on
}

// Whoever enters the game on such a map: the main screen comes later than the server's word.
TEST_F(MapGoalsTest, AnEventsPanelShowsWhatIsKnown) {
    world.server.Treat(GameCode::cmd_gs2c_enter_map_activity, {.times = 0});
    world.server.Treat(GameCode::cmd_gs2c_contest_field_info, {.times = 0});
    Go(1108);
    // The countdown has to be filled when the panel opens, without leaning on the two messages
    // treated above.
    EXPECT_NE(world.Text("MapGoals/Feast/Countdown"), "");
    Go(1110);
    EXPECT_NE(world.Text("MapGoals/KungFu/Countdown"), "");
}

TEST_F(MapGoalsTest, TheFeastPaysBetweenTheServersReports) {
    Go(1108);
    const auto exp = [&] { return ReadInt(world.Text("MapGoals/Feast/ExpContent")).value_or(0); };
    // More than the three seconds between payments, so at least one has been shown.
    world.Advance(4);
    const int32_t once = exp();
    EXPECT_GT(once, 0);
    gs2c_enter_map_activity report;
    report.set_exp(7);
    report.set_coin(0);
    report.set_times(3);
    world.link.Send(report);
    world.Advance(0.2f);
    // The report replaces the sum and isn't added to it.
    EXPECT_EQ(exp(), 7);
    const int64_t before = Helpers::playerData().m_bindCoin;
    HeardEvents heard;
    heard.On<UIEventEnum::NewMessageWithType>();
    // Three seconds hold one payment.
    world.Advance(3);
    const std::string told = heard.Take();
    EXPECT_NE(told.find("经验"), told.npos);
    // First and last place are the same, so the word occurs exactly once: the gain isn't announced
    // by both the panel and the server's payment.
    EXPECT_EQ(told.find("经验"), told.rfind("经验"));
    world.Advance(4);
    EXPECT_GT(Helpers::playerData().m_bindCoin, before);  // what he is told there is his
}

TEST_F(MapGoalsTest, TheFeastSellsNothingOnceItIsOver) {
    constexpr int32_t kFeast = 8;
    const std::string more = "MapGoals/Feast/Button", offer = "UIFeastRewardChoose";
    Go(1108);
    const auto open = [&] {
        world.Click(more);
        world.Advance(0.5f);
        return world.IsShown(offer);
    };
    EXPECT_TRUE(open());
    // First way to lose the offer: the role is taken off the map while the window is open.
    PracticeTravel::LeadOut(world.link);
    world.Advance(8);
    EXPECT_FALSE(world.IsShown(offer));

    Go(1108);
    EXPECT_TRUE(open());
    // Second way: the event ends while the role stays. The open window has to go, and the button
    // mustn't bring it back.
    EndEvent(world.link, kFeast);
    world.Advance(1);
    EXPECT_FALSE(world.IsShown(offer));
    EXPECT_FALSE(open());
}

TEST_F(MapGoalsTest, WhatCountsOutlastsALostLink) {
    Go(1112);
    // Without auto-fight no further monster falls, so the number can be compared after the link is
    // lost.
    AutoRealize::instance().BeginAutoFight(false, 0);
    const auto monster = [](const PracticeUnit& unit) { return unit.kind == PracticeUnit::Kind::Monster; };
    // It is back on its feet before the comparison, and its kill must still count.
    std::ranges::find_if(PracticeTravel::Units(world.link), monster)->returns = 0.5f;
    world.Advance(1);
    const std::string counted = world.Text("MapGoals/ExorciseDemons/Number");
    EXPECT_NE(counted, "0");
    world.LoseLink();
    world.Advance(1);
    // The new link gets the number from the role's PracticeGoal through Arrive.
    EXPECT_EQ(world.Text("MapGoals/ExorciseDemons/Number"), counted);
}

TEST_F(MapGoalsTest, TheFeastOffersNothingThatWasBoughtUnheard) {
    const std::string offer = "UIFeastRewardChoose";
    for (const bool isLinkLost : {true, false}) {
        Go(1108);
        world.Click("MapGoals/Feast/Button");
        world.Advance(0.5f);
        // The server sells, but its answer doesn't reach the client, so the offer is still open on
        // the next line.
        world.ClickUnheard(offer + "/Button", GameCode::cmd_gs2c_buy_map_exp);
        ASSERT_TRUE(world.IsShown(offer));
        // Read after the first purchase was paid; the same amount at the end proves that no second
        // payment was taken.
        const int32_t gold = UIHelper::GetGold();
        // The client can learn of it in two ways: from the report after a new link, or from the
        // answer to a second click, which succeeds without charge.
        if (isLinkLost)
            world.LoseLink();
        else
            world.Click(offer + "/Button");
        world.Advance(1);
        EXPECT_FALSE(world.IsShown(offer));
        EXPECT_EQ(UIHelper::GetGold(), gold);
        Go(1003);
        // The purchase lasts for the day, so the second pass needs a new one to be able to buy
        // again.
        world.PassDays(1);
    }
}

TEST_F(MapGoalsTest, TheTrialGoesThroughItsRoundsAndLeadsBack) {
    constexpr int32_t kTask = 20021;
    // Accepted with progress 0; the win has to raise it to 1.
    TasksOf(world.link).accepted[kTask] = 0;
    Helpers::instance().InitHelpers();  // as the start does
    Helpers::playerData().m_zsLevel = 1;
    Go(1117);
    EXPECT_NE(world.Text("MapGoals/Transmigration/RoundLabel").find("0/5"), std::string::npos);
    // Long enough for the start and the first wave, but too short for round 2.
    world.Advance(14);
    EXPECT_NE(world.Text("MapGoals/Transmigration/RoundLabel").find("1/5"), std::string::npos);
    EXPECT_NE(world.Text("MapGoals/Transmigration/ProcessLabel"), "");
    EXPECT_EQ(world.Text("MapGoals/Transmigration/Monsters"), "山魈 0/3");
    // The three enemies of the round fall, and the server's count of the living turns into 3/3.
    Defend(2);
    EXPECT_EQ(world.Text("MapGoals/Transmigration/Monsters"), "山魈 3/3");
    // Four more rounds of ten seconds remain, so 50 leaves a margin.
    Defend(50);
    EXPECT_TRUE(world.IsShown("UITransResult/Won"));
    EXPECT_EQ(TasksOf(world.link).accepted[kTask], 1);
    world.Advance(18);  // leads back by itself, and to her who keeps the reward
    EXPECT_EQ(GameGlobalData::instance().mapData().m_mapID, 1003);
    const Ref<NPCBase> priestess = NpcManager::instance().Find(Helpers::instance().ReliveWangCopyNpcID());
    ASSERT_TRUE(priestess);
    EXPECT_LT(Distance(priestess->Object().Position(), Helpers::playerInfo().m_pos), 4);
}

TEST_F(MapGoalsTest, ALostLinkOnlyDelaysTheTrial) {
    Helpers::playerData().m_zsLevel = 1;
    Go(1117);
    MapServer::instance().DisConnect();  // the sign to begin goes nowhere
    world.Advance(10);
    world.LoseLink();
    // The start was lost with the link. It has to be sent again, or the server's round would stay
    // at -1.
    world.Advance(14);
    EXPECT_EQ(TransManager::instance().CurrentRound, 1);
    // Lost in the middle of a round this time: the server keeps the round on the role, so ten
    // seconds later the second one is on.
    world.LoseLink();
    world.Advance(10);
    EXPECT_EQ(TransManager::instance().CurrentRound, 2);
}

TEST_F(MapGoalsTest, TheWayToTheRewardCrossesNoOtherErrand) {
    Helpers::instance().InitHelpers();
    // Set by hand, as after a won trial, so that the end of the scene change would send the role
    // to the reward.
    TransManager::instance().IsSuccess = true;
    const Vector3 there = Helpers::playerInfo().m_pos + Vector3{12, 0, 0};
    Raise(SceneEventEnum::SceneChangeOver);
    // An errand given right after that must win; the role ends near its goal and not on the way to
    // the priestess.
    AutoRealize::instance().Send({{0, there}});
    world.Advance(5);
    EXPECT_LT(Distance(there, Helpers::playerInfo().m_pos), 3);
}

TEST_F(MapGoalsTest, ANeglectedGoddessFalls) {
    Helpers::playerData().m_zsLevel = 1;
    Go(1117);
    // Nobody fights, so the enemies live on and their hurt adds up until it reaches her hp.
    AutoRealize::instance().BeginAutoFight(false, 0);
    for (int32_t i = 0; i < 50 && !world.IsShown("UITransResult"); ++i) world.Advance(1);
    EXPECT_TRUE(world.IsShown("UITransResult/Lost"));
}
}  // namespace
