/*
 * Plays purchases through the page and the manager against the practice server. The first test
 * follows gold, total and row through a single purchase and then the purchase of the rest; the
 * second loses an answer and lets a day pass.
 */
#include <gtest/gtest.h>

#include "features/fetch_back/fetch_back_mgr.h"
#include "framework/helpers/helpers.h"
#include "player/player_data.h"
#include "support/practice_world.h"
#include "ui/ui_manager.h"

TEST(FetchBack, WhatWasMissedHasItsPriceOnce) {
    PracticeWorld world;
    FetchBackMgr& missed = FetchBackMgr::instance();
    UIManager::instance().OpenAlone("UIAllPlayActivity", "2");
    world.Advance(0.5f);
    EXPECT_EQ(world.Text("FetchBack/Rows/Left"), "剩余 2 次");
    const int32_t gold = Helpers::playerData().m_gold, all = missed.GetFullCost(),
                  first = missed.GetFetchBackItems()[0].mFullFinishCost;
    missed.RequestGetFetchBackReward(FetchBackMgr::One, 1);
    // Sent before the first answer is in, so it must be turned away: the gold below falls by the
    // first price only.
    missed.RequestGetFetchBackReward(FetchBackMgr::One, 2);  // one answer at a time
    world.Advance(0.5f);
    EXPECT_EQ(Helpers::playerData().m_gold, gold - first);
    EXPECT_EQ(missed.GetFullCost(), all - first);
    EXPECT_TRUE(world.IsShown("FetchBack/Rows/AlreadyFetchBack"));  // and it keeps its place
    world.Click("FetchBack/TakeAll");
    world.Advance(0.5f);
    EXPECT_EQ(missed.GetFullCost(), 0);
}

// Without an answer it may have been paid for.
TEST(FetchBack, ThePageShowsWhatTheServerKnows) {
    PracticeWorld world;
    const auto open = [&] {
        UIManager::instance().OpenAlone("UIAllPlayActivity", "2");
        world.Advance(0.5f);
        return FetchBackMgr::instance().GetFullCost();
    };
    const int32_t all = open();
    // The server takes the payment but its answer goes unheard, so the manager still holds the old
    // prices.
    world.ClickUnheard("FetchBack/TakeAll", GameCode::cmd_gs2c_back_reward_get);
    world.Click("FetchBack/TakeAll");
    world.Advance(0.5f);
    EXPECT_EQ(FetchBackMgr::instance().GetFullCost(), 0);
    // The practice server remembers fetched items for the day only, so the full total is back.
    world.PassDays(1);
    EXPECT_EQ(open(), all);
}
