/*
 * Checks the gifts against the practice server: the states by day and mask, the red dot that
 * follows today's gift, and claiming on the page.
 */
#include <gtest/gtest.h>

#include "features/activities/activities_practice.h"
#include "features/activities/activity_manager.h"
#include "features/login_rewards/high_awards.h"
#include "game/red_dots.h"
#include "proto/character.pb.h"
#include "support/practice_world.h"
#include "ui/ui_helper.h"
#include "ui/ui_manager.h"

using namespace ProtoNetWorkMessage;

namespace {
auto Gifts() { return ActivityManager::instance().Get<HighAwardActivityData>(Activity_Type::HighAward); }
std::string States() {
    std::string states;
    // Values 0, 1 and 2 read as claimable, not reached and claimed.
    for (const auto& gift : Gifts()->prize()) states += "cny"[static_cast<int32_t>(gift->prizeState())];
    return states;
}
}  // namespace

TEST(HighAwards, EachDayBringsAGift) {
    PracticeWorld world;
    const auto isReminded = [] { return XRedDotMgr::instance().IsShown(XRedDotEnum::HighAwardsReminder); };
    // It is day 4 with the first two gifts claimed.
    EXPECT_EQ(States(), "yyccnnn");
    EXPECT_TRUE(isReminded());
    UIManager::instance().OpenAlone("UIRewardActivity", "38");
    world.Advance(0.5f);
    const std::string get = "UIRewardActivity/HighAwardsPage/GetDailyBtn";
    // No day is clicked in between: after the first claim the page moves from day 4 to day 3 by
    // itself.
    for (const char* states : {"yycynnn", "yyyynnn"}) {  // today's, then the one that was missed
        world.Click(get);
        world.Advance(0.5f);
        EXPECT_EQ(States(), states);
        EXPECT_FALSE(isReminded());
    }
    EXPECT_FALSE(world.IsShown(get));
    world.PassDays(1);
    EXPECT_EQ(States(), "yyyycnn");
    EXPECT_TRUE(isReminded());
}

TEST(HighAwards, AllWaitWhereTheServerCountsNoDay) {
    PracticeWorld world;
    // Mask 1 claims the first day; day 0 counts every gift as reached.
    TellOfRole(world.link, {{46, 1}, {78, 0}});
    world.Advance(0.3f);
    EXPECT_EQ(States(), "ycccccc");
}
