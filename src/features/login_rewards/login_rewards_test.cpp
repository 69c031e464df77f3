/*
 * Checks the log-in prizes twice: the states straight from the two masks, and the purchase of a
 * missed day through the page.
 */
#include "features/activities/activity_manager.h"
#include "features/login_rewards/login_rewards_activity.h"
#include "framework/helpers/helpers.h"
#include "gtest/gtest.h"
#include "player/player_data.h"
#include "support/practice_world.h"
#include "ui/ui_manager.h"

// Of the first four days the second was missed, and the first is claimed.
TEST(LoginRewards, TheServersTwoNumbersTellTheDays) {
    const TestClient client;
    ActivityManager::instance().SetOpenServerTime(1);
    const auto days = ActivityManager::instance().Get<NewServiceLoginActivityData>(Activity_Type::NewServiceLogin);
    const auto read = [&] {
        std::string text;
        for (const auto& day : days->prize())
            text += days->IsMissed(*day) ? 'm' : "cny"[static_cast<int32_t>(day->prizeState())];
        return text;
    };
    // Bits 1, 3 and 4 are set, so 4 is the last day and day 2 was missed.
    days->SetReached(0b11010);
    days->SetClaimed(0b10);
    EXPECT_EQ(read(), "ymccnnn");
    // Bit 5 joins. Day 1 must stay claimed although its bit is set here too.
    days->SetReached(0b111010);  // the next day
    EXPECT_EQ(read(), "ymcccnn");
    EXPECT_EQ(days->GetGold(2), 10);
    // There is no eighth price, which gives 0 and no error.
    EXPECT_EQ(days->GetGold(8), 0);
    days->Close();
    EXPECT_EQ(read(), "nnnnnnn");  // what was claimed isn't for sale
}

TEST(LoginRewards, AMissedDayIsBought) {
    PracticeWorld world;
    UIManager::instance().OpenAlone("UIRewardActivity", "1");
    world.Advance(0.5f);
    const int32_t before = Helpers::playerData().m_gold;
    // The practice role missed day 2, whose price is the 10 expected below.
    world.Click("LoginRewardsPage/Days(Clone)/Buy");
    world.Advance(0.5f);
    EXPECT_EQ(world.Text("UICommonHint/Text"), Helpers::Language(740002, 10));
    world.Click("UICommonHint/RightButton");
    world.Advance(0.5f);
    EXPECT_EQ(Helpers::playerData().m_gold, before - 10);
    // Once bought, the day is claimed and offers no purchase any more.
    EXPECT_FALSE(world.IsShown("LoginRewardsPage/Days(Clone)/Buy"));
}
