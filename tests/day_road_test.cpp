/*
 * Runs three longer stories of daily events in a practice world. The first goes through the
 * windows to the feast and back, then collects the goal, the chest and the missed rewards that
 * follow from it. The second uses up four daily allowances and lets a day pass, and the third
 * keeps windows open until their events are over. They act through clicks or managers, advance the
 * clock so that answers can arrive, and then compare the player's records with what was read
 * before.
 */
#include <gtest/gtest.h>

#include "config/task_tables.h"
#include "features/activities/activity_manager.h"
#include "features/activity_lobby/lobby_window.h"
#include "features/daily_goals/daily_manager.h"
#include "features/exchange/exchange_activity.h"
#include "features/fetch_back/fetch_back_mgr.h"
#include "features/guild/guild_info.h"
#include "features/guild_boss/copy_requests.h"
#include "features/lucky_turntable/turntable_draws.h"
#include "features/points_turntable/integral_data_mgr.h"
#include "framework/helpers/helpers.h"
#include "game/game_global_data.h"
#include "items/items_practice.h"
#include "player/player_data.h"
#include "scene/map_data.h"
#include "support/practice_world.h"
#include "ui/choice_list.h"
#include "ui/ui_manager.h"

// A day's pleasures: from the lobby through its host to the feast's table, richer out of it, the goal that this
// reaches, the chest that its points open, and what was missed yesterday.
TEST(DayRoad, LeadsToTheFeastAndItsChest) {
    constexpr int32_t kTown = 1003, kHall = 1108, kChest = 70000043;
    if (Helpers::DTServerTime().Hour() == 23) GTEST_SKIP();  // the feast ends with the day
    PracticeWorld world;
    // Asked anew at each call, because the journey changes the map.
    const auto map = [] { return GameGlobalData::instance().mapData().m_mapID; };
    const PlayerData& player = Helpers::playerData();
    // Read before the journey: the feast's price and its reward are measured against these.
    const int32_t coins = player.m_bindCoin, gold = player.m_gold;

    constexpr int32_t kFeast = 8;
    const auto lobby = UIManager::instance().OpenUI<UILobbyActivity>();
    world.Advance(0.5f);
    lobby->MeshController()->m_events->Choose(kFeast);
    world.Click("UILobbyActivity/Go");
    world.Advance(8);
    world.Click("UINpcFunc/EnterBtn");
    world.Advance(8);
    // Stops the test here if he didn't arrive, since the clicks that follow need the hall.
    ASSERT_EQ(map(), kHall);
    world.Click("MapGoals/Feast/Button");
    world.Advance(0.5f);
    EXPECT_EQ(world.Text("UIFeastRewardChoose/ConsumeNum"), "10");
    world.Click("UIFeastRewardChoose/Button");
    world.Advance(7);
    // The price is exactly the 10 that the window named.
    EXPECT_EQ(player.m_gold, gold - 10);
    EXPECT_FALSE(world.IsShown("UIFeastRewardChoose"));
    world.Click("Leave/Way");
    world.Advance(0.3f);
    world.Click("UICommonHint/RightButton");
    world.Advance(8);
    ASSERT_EQ(map(), kTown);
    EXPECT_GT(player.m_bindCoin, coins);

    EXPECT_TRUE(DailyManager::instance().Goals().at(6).IsDone());
    // Counted in the server's role, not in the client's bag, so the chest must really have been
    // granted there.
    const int32_t chests = CountItems(*world.link.role, kChest);
    UIManager::instance().OpenAlone("UIDaily");
    world.Advance(0.5f);
    world.Click("UIDaily/Boxes(Clone)");  // reached before
    world.Advance(0.5f);
    DailyManager::Claim(*Liveness_awardDefManager::instance().GetDataByID(3));
    world.Advance(0.5f);
    EXPECT_EQ(CountItems(*world.link.role, kChest), chests + 1);

    UIManager::instance().OpenAlone("UIAllPlayActivity", "2");
    world.Advance(0.5f);
    world.Click("FetchBack/TakeAll");
    world.Advance(0.5f);
    // With everything taken back, nothing is left to pay for.
    EXPECT_EQ(FetchBackMgr::instance().GetFullCost(), 0);
}

TEST(DayRoad, WhatIsUsedUpTodayIsThereTomorrow) {
    PracticeWorld world;
    const auto exchange = ActivityManager::instance().Get<LimitExchangeActivityData>(Activity_Type::LimitExchange);
    const auto fair = ActivityManager::instance().Get<TurntableActivityData>(Activity_Type::Turntable);
    UIManager::instance().OpenAlone("UIGuild");
    // Asks for the exchange's state and waits for the answer before reading, so each call also
    // moves the world on by half a second. All four allowances go into one text, and a single
    // comparison covers them.
    const auto left = [&] {
        exchange->Ask();
        world.Advance(0.5f);
        const bool hasGift =
            exchange->GiftOf(exchange->LogIn).state == LimitExchangeActivityData::LimitExchange_Type::Can;
        return Format("turns {0}, boss {1}, gift {2}, draws {3}",
                      IntegralDataMgr::instance().GetData(IntegralType::use)->use_num,
                      GuildInfo::instance().m_copyInfo[1], static_cast<int32_t>(hasGift), fair->freeTime());
    };
    const std::string fresh = "turns 0, boss 0, gift 1, draws 2";
    EXPECT_EQ(left(), fresh);
    IntegralDataMgr::instance().SendScoreRotate(IntegralType::use, 0);
    GuildCopyRequests::Call(1);
    exchange->Take(exchange->LogIn);
    fair->Draw(Turntable_Type::Free);
    world.Advance(1);
    // Ends the wheel's turn at once, without waiting for it to run out.
    fair->Turn().End();
    // Each allowance has been used once: turns and boss go from 0 to 1, the gift from 1 to 0, the
    // draws from 2 to 1.
    EXPECT_EQ(left(), "turns 1, boss 1, gift 0, draws 1");
    world.PassDays(1);
    EXPECT_EQ(left(), fresh);
}

// Though its window is still open.
TEST(DayRoad, AnEventThatIsOverTakesNothing) {
    PracticeWorld world;
    // Opens the window while the event may still run, then lets days pass one by one until it is
    // closed. Twelve days are the limit, so an event that doesn't end can't hold the loop for
    // ever.
    const auto outlast = [&](const char* window, int32_t event) {
        UIManager::instance().OpenAlone(window);
        world.Advance(0.5f);
        for (int32_t i = 0; i < 12 && ActivityManager::instance().IsOpenActivity(event); ++i) world.PassDays(1);
        world.Advance(1);
    };
    outlast("UIGamblingTurnTable", 51);
    // Read only after the days have passed, so that nothing they bring is mistaken for the price
    // of a turn.
    const int32_t gold = Helpers::playerData().m_gold;
    world.Click("UIGamblingTurnTable/Turn");
    world.Advance(1);
    EXPECT_EQ(Helpers::playerData().m_gold, gold);
    outlast("UIDicsount", 42);
    const std::string scrolls = world.Text("UIDicsount/TitackLab");
    world.Click("UIDicsount/Refresh");
    world.Advance(1);
    EXPECT_EQ(world.Text("UIDicsount/TitackLab"), scrolls);
}
