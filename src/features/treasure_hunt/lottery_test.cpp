/*
 * Checks three separate rules: which table row decides what the hunt shows, how the wheel's public
 * record treats a player's name and its own length, and which index a score falls on.
 */
#include <gtest/gtest.h>

#include "config/activity_tables.h"
#include "features/lucky_turntable/lucky_turntable_manager.h"
#include "features/points_turntable/integral_data_mgr.h"
#include "features/treasure_hunt/lottery_manager.h"
#include "platform/widgets/markup.h"
#include "support/sample_world.h"
#include "support/test_client.h"

TEST(Lottery, ShowsTheBandOfThePlayersLevel) {
    TestClient client;
    const TestRows<LuckdrawshowDefManager, LuckdrawshowDef> rows(
        {{.m_id = 1, .m_maxlevle = 60, .m_usecareer = 1, .m_usesex = 0, .m_content = "5,6", .m_content1 = "7"},
         {.m_id = 2, .m_maxlevle = 90, .m_usecareer = 1, .m_usesex = 0, .m_content = "8", .m_content1 = "9"}});
    using List = std::vector<int32_t>;
    // The highest level of a band belongs to it: 60 still reads the first row and 61 the second.
    // Level 91 lies above both, and sex 1 matches neither row, so those lists are empty.
    EXPECT_EQ(LotteryManager::ShownTo(60, 0, 1).around, (List{5, 6}));
    EXPECT_EQ(LotteryManager::ShownTo(61, 0, 1).middle, (List{9}));
    EXPECT_EQ(LotteryManager::ShownTo(91, 0, 1).around, List());
    EXPECT_EQ(LotteryManager::ShownTo(60, 1, 1).around, List());
}

TEST(LuckyWheel, ANameCantChangeTheRecordOfEverybody) {
    TestClient client;
    auto& wheel = LuckyTurntableManager::instance();
    // Adds 51 records, one more than are kept.
    for (int32_t i = 0; i <= 50; ++i)
        wheel.AddRecord(TurntableRecordType::Anybody, "[FF0000]甲/n乙", {.m_id = 1, .m_name = "灯", .m_quality = 2}, i);
    const std::vector<std::string>& records = wheel.Records(TurntableRecordType::Anybody);
    EXPECT_EQ(records.size(), 50U);
    EXPECT_EQ(StripMarkup(records.front()), "[FF0000]甲/n乙\n灯 ×1");
}

TEST(PointsWheel, RestsAtTheLastOfEqualValues) {
    IntegralData wheel;
    wheel.Score = {10, 20, 20, 30, 50};
    // 20 stands at 1 and 2, and the later index counts. 7 lies below the first value and gives 0.
    EXPECT_EQ(wheel.GetScoreIndex(20), 2);
    EXPECT_EQ(wheel.GetScoreIndex(7), 0);
    EXPECT_EQ(wheel.Best(), 50);
}
