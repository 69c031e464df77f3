#include <gtest/gtest.h>

#include "config/task_tables.h"
#include "features/daily_goals/daily_list.h"
#include "features/daily_goals/daily_manager.h"
#include "framework/helpers/helpers.h"
#include "game/red_dots.h"
#include "items/items_practice.h"
#include "support/practice_world.h"
#include "ui/ui_manager.h"

namespace {
TEST(DailyGoals, AreOpenInTheirHoursOnly) {
    const TestClient client;
    const Daily_goalDef night{.m_id = 1, .m_goal_max_cnt = 1, .m_time = 810300108};  // 23:00-24:00
    const DailyInfoData goal(night);
    const auto at = [&](int32_t hour, int32_t second) {
        return goal.GetIsOnTime(DateTime(2026, 5, 1, hour).AddSeconds(second));
    };
    EXPECT_FALSE(at(23, 0));
    EXPECT_TRUE(at(23, 1));
    EXPECT_FALSE(at(22, 3599));
}

// The rich one has fifty points, and has taken the first chest.
TEST(DailyGoals, PointsOpenChests) {
    constexpr int32_t kSecond = 70000042;
    PracticeWorld world;
    const auto owns = [&](int32_t chest) { return CountItems(*world.link.role, chest); };
    UIManager::instance().OpenAlone("UIDaily");
    world.Advance(0.5f);
    const int32_t before = owns(kSecond);
    EXPECT_EQ(world.Text("UIDaily/Points"), "50");
    const Liveness_awardDef& second = *Liveness_awardDefManager::instance().GetDataByID(2);
    EXPECT_TRUE(DailyManager::instance().CanClaim(second));
    world.Click("UIDaily/Boxes(Clone)");
    world.Advance(0.5f);
    EXPECT_EQ(owns(kSecond), before + 1);
    EXPECT_TRUE(DailyManager::instance().IsClaimed(second));

    EXPECT_TRUE(Pay(world.link, Currency_Type::Shoe_Type, 100));  // another goal
    world.Advance(0.5f);
    EXPECT_EQ(world.Text("UIDaily/Points"), "70");
}
}  // namespace
