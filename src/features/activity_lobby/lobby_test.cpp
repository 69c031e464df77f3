/*
 * Plays the day's events through in a practice world: their order in the list, the call to an
 * event, when a player counts as free, and entry by the event's page. The tests move the world's
 * clock on with Advance, which lets timers, windows and replies catch up before anything is
 * checked. Each test has a world of its own from the fixture, so calls noted in one are meant to
 * stay out of the next.
 */
#include <gtest/gtest.h>

#include "combat/auto_realize.h"
#include "config/activity_tables.h"
#include "features/activities/activity_manager.h"
#include "features/activity_lobby/invitations.h"
#include "features/activity_lobby/lobby_activity_manager.h"
#include "framework/helpers/helpers.h"
#include "game/game_global_data.h"
#include "proto/unit.pb.h"
#include "scene/map_data.h"
#include "support/practice_world.h"
#include "ui/ui_manager.h"
#include "units/monster_manager.h"

namespace {
using LobbyActivityManager::State;

struct LobbyTest : testing::Test {
    void SetUp() override {
        if (Helpers::DTServerTime().Hour() == 23) GTEST_SKIP();  // tomorrow's are over for today
    }
    static int32_t Map() { return GameGlobalData::instance().mapData().m_mapID; }
    PracticeWorld world;
};

// What is on all day began first of all. Those of other days come after them.
TEST_F(LobbyTest, WhatRunsStandsFirstAndWhatIsOverLast) {
    auto list = LobbyActivityManager::PlayActInfoList();
    // Events of other days stand at the very end; without taking them out, back() would be one of
    // those and not the last of today.
    std::erase_if(list, [](const auto& event) { return !event.isToday; });
    ASSERT_GE(list.size(), 6U);
    // Both this one and the feast run, but its hours start at midnight and so come first in the
    // order of starts.
    EXPECT_EQ(list[0].activity->type(), Activity_Type::BossHome);
    EXPECT_EQ(list[0].HoursText(), "00:00-24:00");
    EXPECT_EQ(list[1].activity->type(), Activity_Type::Feast);
    EXPECT_EQ(list[1].state, State::Running);
    EXPECT_EQ(list.back().activity->type(), Activity_Type::FamTreasure);
    EXPECT_EQ(list.back().state, State::Over);
}

TEST_F(LobbyTest, EveryEventTellsWhatItIsAndHasAPlace) {
    for (const auto& event : LobbyActivityManager::PlayActInfoList()) {
        const DailyActivityDataBase& activity = *event.activity;
        EXPECT_NE(activity.content(), "") << activity.name();
        // An event needs a person to lead to or a map to enter; with neither there would be no way
        // to take part.
        EXPECT_TRUE(LobbyActivityManager::HostOf(activity) != 0 || activity.def()->m_mapId != 0) << activity.name();
    }
}

// The hunt for demons begins a minute after he has come, in this world also after each log-in.
TEST_F(LobbyTest, AnEventCallsOnceADayWhoeverIsFree) {
    const auto isCalled = [&] {
        // A minute until the hunt begins, a second until the reminder speaks, and one to spare.
        world.Advance(62);
        return world.IsShown("UICommonHint") && world.Text("UICommonHint/Text") == "荡魔行动活动已开启\n是否前往？";
    };
    LobbyActivityManager::firstShow = true;
    EXPECT_TRUE(isCalled());
    // With false the reminder takes its last question back and asks no new one, so the hint has to
    // go without a click.
    LobbyActivityManager::ShowDailyActivityOpenReminder(false);  // it is over
    world.Advance(0.5f);
    EXPECT_FALSE(world.IsShown("UICommonHint"));
    world.LogOut();
    // After the log-in the hunt begins again, but the day's list of calls already names it.
    EXPECT_FALSE(isCalled());
    // The new day no longer matches the one in front of the kept list, so each event may call once
    // more.
    world.PassDays(1);
    world.LogOut();
    world.Click("UICommonHint/LeftButton");  // the blood boss, who calls anew as well
    EXPECT_TRUE(isCalled());
}
// A call has to be written away at once: ForgetUnwritten drops what has not been, as the end of a
// killed client would. The first question is answered before the second call, so that a hint still
// standing is not taken for a new one.
TEST_F(LobbyTest, AKilledClientKnowsWhomItHasCalled) {
    const auto call = [&] {
        Invitations::Call("hunt", "去吗？", {});
        world.Advance(0.1f);
        return world.IsShown("UICommonHint");
    };
    EXPECT_TRUE(call());
    TestClient::ForgetUnwritten();
    world.Advance(0.4f);
    world.Click("UICommonHint/LeftButton");
    world.Advance(0.5f);
    EXPECT_FALSE(call());
}
TEST_F(LobbyTest, NobodyIsCalledAwayFromAWindowOrAFightOfHisOwnHand) {
    EXPECT_TRUE(Invitations::IsFree());
    // An open window alone makes him busy; closing it must make him free again before the fight is
    // tried, or the later checks would prove nothing.
    UIManager::instance().OpenAlone("UIActionHouse");
    world.Advance(0.5f);
    EXPECT_FALSE(Invitations::IsFree());
    UIManager::instance().CloseAllUI();
    world.Advance(0.5f);
    EXPECT_TRUE(Invitations::IsFree());
    // A living boar that is selected counts as a target that can be struck, and so as a fight by
    // hand.
    ProtoNetWorkMessage::gs2c_look_info_monster boar;
    boar.set_id(7001);
    boar.set_monster_data_id(2102);
    boar.set_hp(100);
    boar.set_hpmax(100);
    world.link.Send(boar);
    world.Advance(0.5f);
    GameGlobalData::instance().Select(MonsterManager::instance().Find(7001));
    EXPECT_FALSE(Invitations::IsFree());
    // The boar is still selected, yet he is free: IsFree leaves out a fight that goes on by
    // itself.
    AutoRealize::instance().BeginAutoFight(true, 15);
    EXPECT_TRUE(Invitations::IsFree());
}

TEST_F(LobbyTest, TheEventsPageLetsNobodyInTooEarlyOrTooLate) {
    // Opens the page of one event, presses its button and gives the map on which the player stands
    // eight seconds later. Still 1003 means that he was not let in.
    const auto enter = [&](Activity_Type type) {
        UIManager::instance().OpenAlone("UIDailyActivity", ToText(static_cast<int32_t>(type)));
        world.Advance(0.5f);
        world.Click("EventPage/Button");
        world.Advance(8);
        return Map();
    };
    EXPECT_EQ(enter(Activity_Type::KungFu), 1003);  // not yet
    const auto trial = ActivityManager::instance().GetActivity(Activity_Type::FaBaoTrial);
    // The step is reckoned from the trial's own end, leaving 150 seconds, so it does not depend on
    // the hour at which the test runs.
    world.Advance(static_cast<float>(trial->endTime() - Helpers::serverTime() - 150));
    EXPECT_EQ(enter(Activity_Type::FaBaoTrial), 1003);  // three minutes before its end
    // The same button at the same time does lead to another map, which shows that the refusals
    // before it come from the events and not from the page.
    EXPECT_EQ(enter(Activity_Type::BraveTrials), 1113);
}

TEST_F(LobbyTest, TheHomeOfBossesSellsAStayOnItsPage) {
    UIManager::instance().OpenAlone("UIDailyActivity", ToText(static_cast<int32_t>(Activity_Type::BossHome)));
    world.Advance(0.5f);
    EXPECT_EQ(world.Text("EventPage/LeftCount"), "剩余次数：3/3");
    EXPECT_EQ(world.Text("EventPage/Cost"), "10");
    // The first press only asks about the price, so the page must still be open; the right button
    // of the hint agrees, and then he is moved and the page closes.
    world.Click("EventPage/Button");
    world.Advance(0.5f);
    EXPECT_TRUE(world.IsShown("UIDailyActivity"));
    world.Click("UICommonHint/RightButton");
    world.Advance(9);
    EXPECT_EQ(Map(), 1115);
    EXPECT_FALSE(world.IsShown("UIDailyActivity"));
}
}  // namespace
