/*
 * Tests a goal's hours on their own, then the daily window against the practice server: a row
 * whose hours begin while it is shown, and a chest being claimed. The window tests advance the
 * world after each step, so that messages and rows can follow before anything is checked.
 */
#include <gtest/gtest.h>

#include "config/task_tables.h"
#include "features/daily_goals/daily_list.h"
#include "features/daily_goals/daily_manager.h"
#include "framework/helpers/helpers.h"
#include "game/red_dots.h"
#include "items/items_practice.h"
#include "platform/objects/clock.h"
#include "platform/widgets/label.h"
#include "proto/role.pb.h"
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
    // The start itself is outside, as the comparison is strict: second 82800 fails and 82801
    // passes.
    EXPECT_FALSE(at(23, 0));
    EXPECT_TRUE(at(23, 1));
    EXPECT_FALSE(at(22, 3599));
}

// He waits for the night watch with the window open.
TEST(DailyGoals, AnHourBeginsBeforeHisEyes) {
    constexpr int64_t kDay = 86400, kBefore = 23 * 3600 - 2;
    PracticeWorld world(PracticeWorld::Who::New);
    const DateTime now = Helpers::DTServerTime();
    const int64_t second = (now - now.Date()).count() / DateTime::kSecond;
    // Moves the clock forward to 22:59:58, which is second 82798. Adding kDay before the remainder
    // keeps the shift from being negative: from second 86000 it is 83198, which leads to the next
    // evening.
    Clock::SetNow(Clock::NowMicroseconds() + (kBefore - second + kDay) % kDay * 1'000'000);
    ProtoNetWorkMessage::gs2c_servertime time;
    time.set_servertime(PracticeServer::Now());
    // The goals' hours are judged by server time, so the client has to be told of the moved clock.
    world.link.Send(time);
    world.Advance(0.5f);
    UIManager::instance().OpenAlone("UIDaily");
    const auto later = [&] {
        world.Advance(0.5f);
        // A row shows its hours only while its goal is undone and outside them, so this counts the
        // goals that wait for their time.
        return std::ranges::count_if(Need(world.Find("UIDaily")).AllBelow<UIDailyNode>(), [](const UIDailyNode* row) {
            return row->Object().IsActive() && !row->m_time->Text().empty();
        });
    };
    EXPECT_EQ(later(), 1);
    // Together with the half second in later(), this passes 23:00:01, the first second that
    // counts.
    world.Advance(3);
    EXPECT_EQ(later(), 0);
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
    // The payment counts for a goal and adds 20 points, and the label follows while the window
    // stays open.
    EXPECT_EQ(world.Text("UIDaily/Points"), "70");
}
}  // namespace
