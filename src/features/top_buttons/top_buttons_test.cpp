/*
 * Checks which buttons at the top right are shown and what a press leads to while payments, server
 * switches, activities and folding change, and when the next world boss is due. The fixture owns a
 * PracticeWorld and wraps the usual steps: sending one variant, folding through the event and
 * looking up a button by its name. A test that switches a system off switches it on again before
 * it ends, so that the switch does not stay off for later tests.
 */
#include <gtest/gtest.h>

#include "config/activity_tables.h"
#include "config/task_tables.h"
#include "features/activities/activity_manager.h"
#include "features/activities/timing_tasks.h"
#include "features/world_boss/world_boss_manager.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "game/red_dots.h"
#include "game/system_control.h"
#include "proto/boss.pb.h"
#include "proto/character.pb.h"
#include "proto/recharge.pb.h"
#include "support/heard_events.h"
#include "support/practice_world.h"
#include "support/sample_world.h"
#include "ui/ui_manager.h"

using namespace ProtoNetWorkMessage;

namespace {
struct TopButtonsTest : testing::Test {
    // Members are built before the constructor's body runs, so the world is ready here although it
    // is declared last.
    TopButtonsTest() { world.Advance(0.5f); }
    void Tell(int32_t index, int32_t value) {
        gs2c_variant_data_set message;
        message.set_variant_type(1);
        variant_data& each = *message.add_variant_list();
        each.set_index(index);
        each.set_value(value);
        world.link.Send(message);
        world.Advance(0.2f);
    }
    void Fold(bool isFolded) {
        // The event says whether to unfold, hence the reversed flag.
        Raise(UIEventEnum::TopRightButtonHideOrShowHandler, !isFolded);
        world.Advance(0.5f);
    }
    bool IsShown(const std::string& button) { return world.IsShown("TopRightButtons/" + button); }
    PracticeWorld world;
};

TEST_F(TopButtonsTest, FiveStayAndTheOthersUnfold) {
    EXPECT_TRUE(IsShown("Mall"));
    EXPECT_FALSE(IsShown("Lottery"));
    world.Click("TopRightButtons/Fold");
    world.Advance(0.5f);
    EXPECT_TRUE(IsShown("Lottery"));
    Fold(true);  // a target is shown
    EXPECT_FALSE(IsShown("Lottery"));
    EXPECT_TRUE(IsShown("Mall"));

    // The first argument shows or hides the whole row, including the buttons that folding leaves
    // alone.
    Raise(UIEventEnum::ArenaTopRightTimeOut, false, false);  // a map with a goal
    EXPECT_FALSE(IsShown("Mall"));
    Raise(UIEventEnum::ArenaTopRightTimeOut, true, false);
    EXPECT_TRUE(IsShown("Mall"));
}

TEST_F(TopButtonsTest, TheFirstPaymentComesBeforeTheDailyOnes) {
    enum : int32_t { kFirst = 5, kDaily = 47 };
    const auto offered = [&] {
        std::string all;
        // One digit per button in this order, so "011" means both daily ones without the first
        // payment.
        for (const char* each : {"FirstPay", "DailyPay", "DailyFirstPay"}) all += IsShown(each) ? "1" : "0";
        return all;
    };
    Fold(false);
    EXPECT_EQ(offered(), "100");
    // While the first payment is on offer it holds back both daily entries; once claimed, it gives
    // way to them.
    Tell(kFirst, 3);  // claimed
    EXPECT_EQ(offered(), "011");
    Tell(kDaily, 2);
    EXPECT_EQ(offered(), "010");
    // The second daily button is already gone; DailyPay has a switch of its own, which ShowEntries
    // reads again when the event below is raised.
    SystemControlManager::Set(static_cast<int32_t>(SystemSwitch::MeiRiChongZhi), 0);
    Raise(UIEventEnum::TopRightButtons);
    EXPECT_EQ(offered(), "000");
    SystemControlManager::Set(static_cast<int32_t>(SystemSwitch::MeiRiChongZhi), 1);
}

// Without a word from the server, or while the finger is on its way.
TEST_F(TopButtonsTest, WhatHasGoneIsNeitherOfferedNorReplacedUnderTheFinger) {
    const auto prayer = static_cast<int32_t>(SystemSwitch::QiFu);
    ASSERT_TRUE(XRedDotMgr::instance().IsShown(XRedDotEnum::Pray));
    SystemControlManager::Set(prayer, 0);
    EXPECT_FALSE(XRedDotMgr::instance().IsShown(XRedDotEnum::Pray));
    // Unfolding works the entries out anew, so the button goes although no event told of the
    // switch.
    Fold(false);
    EXPECT_FALSE(IsShown("Pray"));
    SystemControlManager::Set(prayer, 1);

    world.Hold("TopRightButtons/Legend");
    // The finger goes 60 to the side and back, so it lifts over the same button without counting
    // as a click.
    world.Move({60, 0});  // no click
    world.Move({-60, 0});
    world.Lift();
    world.Advance(0.5f);
    // With the sale over, its button goes and those behind it would move up. A click on the same
    // spot only 0.05 seconds later must not land on the button that slides into Legend's place.
    ActivityManager::instance().GetActivity(Activity_Type::DiscountMall)->Close();
    world.Advance(0.05f);
    world.ClickAgain();
    world.Advance(0.5f);
    EXPECT_FALSE(world.IsShown("UIStrong"));  // the next one
    EXPECT_TRUE(IsShown("Legend"));
}

// Two kinds of dungeons lie behind one button: either opens it.
TEST(TopButtonsLock, OpensWithTheFirstOfTwoFeatures) {
    const auto says = [](int32_t otherLevel) {
        // The rows stand in for the unlock table before the world is built, so that it starts with
        // these levels.
        const TestRows<UnlockDefManager, UnlockDef> rows(
            {{.m_id = 3, .m_unlockType = 2, .m_level = 33}, {.m_id = 17, .m_unlockType = 2, .m_level = otherLevel}});
        PracticeWorld world(PracticeWorld::Who::New);
        world.Advance(0.5f);
        world.Click("TopRightButtons/Fold");
        world.Advance(0.5f);
        // Listening begins just before the press, so messages from the start of the world are not
        // counted.
        HeardEvents heard;
        heard.On<UIEventEnum::NewMessage>();
        world.Click("TopRightButtons/Copy");
        return heard.Take();
    };
    // With 33 and 40 both features are locked and the message names the lower level. With 1 the
    // second feature is open from the start, so the press says nothing.
    EXPECT_NE(says(40).find("33"), std::string::npos);
    EXPECT_EQ(says(1), "");
}

TEST_F(TopButtonsTest, WhatWasSwitchedOffMeanwhileSaysSo) {
    HeardEvents heard;
    heard.On<UIEventEnum::NewMessage>();
    // No event follows, so the button is still there to press; it is OnButton that asks the switch
    // again and says why nothing opens.
    SystemControlManager::Set(static_cast<int32_t>(SystemSwitch::FuLiDaTing), 0);
    world.Click("TopRightButtons/Welfare");
    SystemControlManager::Set(static_cast<int32_t>(SystemSwitch::FuLiDaTing), 1);
    EXPECT_EQ(heard.Take(), "NewMessage(" + Helpers::Language(70426) + ")");
}

TEST_F(TopButtonsTest, AFightBeginsByItselfAfterTheCountdown) {
    // The countdown starts only if no fight has begun, so the flag is cleared first.
    Helpers::instance().IsBeginFight = false;
    Raise(UIEventEnum::ArenaTopRightTimeOut, false, true);
    EXPECT_EQ(world.Text("TopRightButtons/Count"), "3");
    // After 1.5 seconds one whole second has been counted, which leaves 2; after 3.5 the count is
    // over and the fight has begun.
    world.Advance(1.5f);
    EXPECT_EQ(world.Text("TopRightButtons/Count"), "2");
    EXPECT_FALSE(Helpers::instance().IsBeginFight);
    world.Advance(2);
    EXPECT_TRUE(Helpers::instance().IsBeginFight);
    EXPECT_FALSE(IsShown("Count"));
}

// Hours of the day around now, so that the test holds at any time but the last minutes before midnight.
TEST_F(TopButtonsTest, AnActivityCountsDownThenRuns) {
    // The schedule holds whole minutes, so the seconds of this time are cut off: the start lies
    // about 3 to 62 seconds ahead, which outlasts the 1.5 seconds advanced below. Hour 23 is
    // skipped because the end is written as the next hour.
    const DateTime start = Helpers::DTServerTime().AddSeconds(62);
    if (start.Date() != Helpers::DTServerTime().Date() || start.Hour() == 23) GTEST_SKIP();
    ActivityDef def{.m_iD = 10, .m_type = 3, .m_detailType = 10, .m_days = "1;2;3;4;5;6;7"};
    // A start at 14:05 gives "14,5,15,5", which is one hour from start to end.
    def.m_times = Format("{0},{1},{2},{1}", start.Hour(), start.Minute(), start.Hour() + 1);
    const TestRows<ActivityDefManager, ActivityDef> rows({def});
    ActivityManager::instance().SetOpenServerTime(1);
    world.Advance(1.5f);
    ASSERT_TRUE(TimingTasks::Current());
    const int64_t left = (TimingTasks::Current()->m_StartTime - Helpers::DTServerTime()).count() / DateTime::kSecond;
    // The tip shows whole minutes, so 45 seconds left read as 0.
    EXPECT_NE(world.Text("TopRightButtons/CurrentTip").find(ToText(left / 60) + "分"), std::string::npos);
    world.Advance(static_cast<float>(left) + 1.5f);
    EXPECT_EQ(world.Text("TopRightButtons/CurrentTip"), Helpers::Language(10066));
    EXPECT_TRUE(IsShown("Tip"));  // nothing is unfolded
}

TEST(WorldBossTest, TheNextOneIsKnownOnlyFromItsHours) {
    TestClient client;
    WorldBossManager& bosses = WorldBossManager::instance();
    bosses.Init();
    EXPECT_EQ(bosses.MinutesToNext(), std::nullopt);
    EXPECT_FALSE(bosses.IsDue());
    bosses.SetOpenTime(2107, {});
    EXPECT_EQ(bosses.MinutesToNext(), std::nullopt);
    const DateTime now = Helpers::DTServerTime();
    const auto second = static_cast<int32_t>((now - now.Date()).count() / DateTime::kSecond);
    // A time that passed a minute ago counts for the next day: 1440 minutes less 1.
    bosses.SetOpenTime(2107, {second - 60});  // tomorrow
    EXPECT_EQ(bosses.MinutesToNext(), 24 * 60 - 1);
    // 11 and a half minutes ahead is too early to be due, 10 and a half is not, so the limit lies
    // between them.
    bosses.ChangeBossState(2107, 1, false, Helpers::serverTime() + 11 * 60 + 30);
    EXPECT_FALSE(bosses.IsDue());
    bosses.ChangeBossState(2107, 1, false, Helpers::serverTime() + 10 * 60 + 30);
    EXPECT_TRUE(bosses.IsDue());
    // A boss that is there makes the wait 0, although the listed time is still almost a day off.
    bosses.ChangeBossState(2107, 1, true, 0);
    EXPECT_EQ(bosses.MinutesToNext(), 0);
}
}  // namespace
