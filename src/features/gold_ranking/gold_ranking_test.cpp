/*
 * Checks in the practice world that the prize a player may take follows the rank the server
 * reports, and that a click on the page takes it.
 */
#include <gtest/gtest.h>

#include "features/activities/activity_manager.h"
#include "features/gold_ranking/gold_ranking_activity.h"
#include "proto/activity.pb.h"
#include "support/practice_world.h"
#include "ui/ui_manager.h"

// The ranking of those who spend is in its last day; the rich one has spent too little for a place.
TEST(GoldRanking, EverybodyTakesThePrizeOfHisPlace) {
    PracticeWorld world;
    UIManager::instance().OpenAlone("UIRewardActivity", "58");
    world.Advance(0.5f);
    const auto ranking = ActivityManager::instance().Get<GoldRankingActivityData>(Activity_Type::TotalExpendRanking);
    const auto isHis = [&](int32_t index) { return ranking->IsHis(*ranking->GetActivityPrizeData(index)); };
    EXPECT_EQ(ranking->rank(), 0);
    EXPECT_EQ(ranking->count(), 680);
    EXPECT_TRUE(isHis(4));
    EXPECT_FALSE(isHis(3));
    world.Click("GoldRankingPage/Take");
    world.Advance(0.5f);
    EXPECT_TRUE(ranking->IsTaken());

    // Type 2 is the ranking of spenders. With rank 5 the fitting prize must change from 4 to 3
    // from this message alone, without opening the page again.
    ProtoNetWorkMessage::gs2c_get_activity_rank_info news;
    news.set_type(2);
    news.set_my_rank(5);
    news.set_get_reward(0);
    news.set_all_gaold(1200);
    world.link.Send(news);
    world.Advance(0.2f);
    EXPECT_TRUE(isHis(3));
    EXPECT_FALSE(isHis(4));
}
