/*
 * Tests how goals are chosen, reached and claimed, in two ways. The fixture feeds hand-made
 * messages straight to a client, which gives exact control of days and states. The other tests run
 * a practice world, whose server answers from its own table, and go through its windows and
 * requests.
 */
#include <gtest/gtest.h>

#include "features/activities/activity_manager.h"
#include "features/goals/final_goal.h"
#include "framework/helpers/helpers.h"
#include "items/items_practice.h"
#include "player/player_practice.h"
#include "proto/goal.pb.h"
#include "support/practice_world.h"
#include "ui/ui_manager.h"
#include "units/unit_records.h"

using namespace ProtoNetWorkMessage;

namespace {
constexpr auto kFinal = FinalGoalMgr::FinalGoal, kMerge = FinalGoalMgr::MergeGoal;

struct GoalsTest : testing::Test {
    GoalsTest() {
        Helpers::playerInfo().m_career = static_cast<int32_t>(Career_Type::Master);
        // The server opened one day ago, so day 2 begins now: a goal of day 1 lasting one day has
        // just ended, and one of day 3 is a day away.
        ActivityManager::instance().SetOpenServerTime(static_cast<int32_t>(Helpers::serverTime()) - 86400);
    }
    void Tell(int32_t id, int32_t type, int32_t openDay, int32_t days) {
        final_goal_cfg& goal = *rows.add_cfgs();
        goal.set_id(id);
        goal.set_type(type);
        goal.set_open_day(openDay);
        goal.set_dur_day(days);
        goal.set_condition1(100);
        // Two props for all, of which only the first is kept; the mage's list adds one more,
        // making two rewards.
        goal.set_award("45000001,5;45000002,1");
        goal.set_zsaward("41000102,1");
        goal.set_fsaward("41000202,2");
        goal.set_show("a;b;c;d;e;f");
    }
    void Progress(int32_t id, int32_t count, int32_t state) {
        gs2c_final_goal_info info;
        final_goal& goal = *info.add_infos();
        goal.set_id(id);
        goal.set_finish(count);
        goal.set_state(state);
        client.Receive(info);
    }
    static int32_t Current() {
        const FinalGoalInfo* goal = FinalGoalMgr::instance().GetCurrent(kFinal);
        return goal ? goal->id : 0;
    }
    TestClient client;
    gs2c_final_goal_cfg rows;
};
}  // namespace

// The rows come in falling order of id, so the result also rests on the sorting. Goals 2 and 3
// both run, and 2 has to win.
TEST_F(GoalsTest, TheFirstThatRunsAndIsntDoneIsShown) {
    Tell(4, FinalGoalInfo::Boss, 3, 5);  // to come
    Tell(3, FinalGoalInfo::Boss, 1, 7);
    Tell(2, FinalGoalInfo::Fight, 1, 7);
    Tell(1, FinalGoalInfo::Boss, 1, 1);  // over
    client.Receive(rows);
    FinalGoalMgr& goals = FinalGoalMgr::instance();
    EXPECT_EQ(Current(), 2);
    EXPECT_EQ(goals.GetCurrent(kFinal)->model, "c");  // a woman's
    ASSERT_EQ(goals.GetCurrent(kFinal)->rewards.size(), 2U);
    EXPECT_EQ(goals.GetCurrent(kFinal)->rewards[1]->id(), 41000202);  // for mages

    EXPECT_TRUE(goals.GetCanGetReward(kFinal));  // not seen yet
    goals.SetReminder(kFinal);
    EXPECT_FALSE(goals.GetCanGetReward(kFinal));
    // This meets the target of goal 2 without any message, as power is read from the player.
    Helpers::playerInfo().m_fightingCapacity = 100;
    EXPECT_TRUE(goals.GetCanGetReward(kFinal));
    Progress(2, 0, FinalGoalInfo::Have);
    EXPECT_EQ(Current(), 3);
    EXPECT_FALSE(goals.GetCanGetReward(kFinal));
    // The server still says None; a count of 100 against a target of 100 makes it Can.
    Progress(3, 100, FinalGoalInfo::None);
    EXPECT_TRUE(goals.GetCanGetReward(kFinal));
    Progress(3, 100, FinalGoalInfo::Have);
    EXPECT_EQ(Current(), 3);  // all are done: the last one stays
    EXPECT_FALSE(goals.GetCurrent(kMerge));
}

TEST(Goals, AreReachedOnTheWayAndClaimedInTheWindow) {
    PracticeWorld world;
    const auto open = [&] {
        UIManager::instance().OpenAlone("UIOpenServerActivity", "12");
        world.Advance(0.5f);
    };
    open();
    const std::string first = world.Text("UIOpenServerActivity/FinalGoalPage/Title");
    world.Click("UIOpenServerActivity/FinalGoalPage/Btn");  // he is strong enough
    world.Advance(0.5f);
    EXPECT_NE(world.Text("UIOpenServerActivity/FinalGoalPage/Title"), first);
    world.Click("UIOpenServerActivity/FinalGoalPage/Btn");
    world.Advance(0.5f);
    EXPECT_TRUE(world.IsShown("UIWorldBoss"));
    // The last click closed the page. Two kills meet the boss goal's target of 2, so the button of
    // the reopened page now claims.
    for (int32_t i = 0; i < 2; ++i) PracticeDeed::Tell(PracticeDeed::Kill, world.link, 2131, 1);
    open();
    const std::string second = world.Text("UIOpenServerActivity/FinalGoalPage/Title");
    world.Click("UIOpenServerActivity/FinalGoalPage/Btn");
    world.Advance(0.5f);
    EXPECT_NE(world.Text("UIOpenServerActivity/FinalGoalPage/Title"), second);
}

TEST(Goals, ShowHowFarHeIsAtEachOpening) {
    PracticeWorld world;
    // With the fight goal claimed, the boss goal becomes the current one, and the kills below
    // count for it.
    FinalGoalMgr::RequestGetReward(1, kFinal);
    world.Advance(0.5f);
    world.server.Treat(GameCode::cmd_gs2c_final_goal_info, {.times = 0});  // the server need not tell by itself
    for (int32_t i = 0; i < 2; ++i) PracticeDeed::Tell(PracticeDeed::Kill, world.link, 2131, 1);
    world.server.Untreat(GameCode::cmd_gs2c_final_goal_info);
    // Opening the page asks for the progress, so the two kills that weren't told arrive now.
    UIManager::instance().OpenAlone("UIOpenServerActivity", "12");
    world.Advance(0.5f);
    EXPECT_EQ(FinalGoalMgr::instance().GetCurrent(kFinal)->state(), FinalGoalInfo::Can);
}

TEST(Goals, OfMergedServersHaveNoSecondPageAmongTheRewards) {
    PracticeWorld world;
    // A merge goal does run here, so its absence from the tab below isn't just for want of one.
    EXPECT_TRUE(FinalGoalMgr::instance().GetCurrent(kMerge));
    for (const auto& each : ActivityManager::instance().GetTabActivity(ActivityTab_Type::RankingActivity))
        EXPECT_NE(each->type(), Activity_Type::MergeGoal);
}
