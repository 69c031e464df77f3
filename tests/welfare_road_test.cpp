/*
 * Takes a new role through the gifts of its first day: signing in, the daily gift and the prize
 * for reaching level 10. All steps share one world and build on each other, and each page is
 * reached through its button on the main window.
 */
#include <gtest/gtest.h>

#include "framework/helpers/helpers.h"
#include "player/player_practice.h"
#include "support/practice_world.h"
#include "ui/ui_helper.h"
#include "ui/ui_manager.h"

// The first day of a new role: it signs, opens the day's gift, hunts until level 10 and is among the first to do so.
TEST(WelfareRoad, LeadsFromTheFirstDaysGiftsToACompetitionsPrize) {
    constexpr int32_t kPotion = 50000001, kSignIn = 707, kGifts = 38, kLevelGoal = 1;
    PracticeWorld world(PracticeWorld::Who::New);
    // Starts from a bare main window each time, so no earlier page is in the way. The page number
    // also picks the window: 1 belongs to UIOpenServerActivity, the others to UIRewardActivity.
    const auto open = [&](const char* button, int32_t page) {
        UIManager::instance().CloseAllUI();
        UIManager::instance().OpenUI("UIMain");
        world.Advance(0.3f);
        // The row of buttons may be folded; Fold is pressed only then, as it would otherwise hide
        // them.
        if (!world.IsShown(std::string("TopRightButtons/") + button)) world.Click("TopRightButtons/Fold");
        world.Advance(0.5f);
        world.Click(std::string("TopRightButtons/") + button);
        world.Advance(0.5f);
        const char* window = page == kLevelGoal ? "UIOpenServerActivity" : "UIRewardActivity";
        UIManager::instance().GetUI(window)->SetCommand(ToText(page));
        world.Advance(0.3f);
    };

    open("Welfare", kSignIn);
    world.Click("SignInPage/Button");
    world.Advance(0.5f);
    EXPECT_TRUE(world.IsShown("SignInPage/Items/Signed"));

    open("Welfare", kGifts);
    const int32_t potions = UIHelper::GetItemNumber(kPotion);
    world.Click("HighAwardsPage/GetDailyBtn");
    world.Advance(0.5f);
    EXPECT_EQ(UIHelper::GetItemNumber(kPotion), potions + 20);
    EXPECT_TRUE(world.IsShown("HighAwardsPage/GotDailyBtn"));

    open("SaleBag", kLevelGoal);
    // The role is still below the goal, so there is nothing to take yet.
    EXPECT_FALSE(world.IsShown("CompetitionPage/Goals/Take"));
    // Experience comes in small portions, with time for the level to follow, so the loop ends soon
    // after level 10 is reached.
    while (Helpers::level() < 10) {
        GiveExperience(world.link, 2000);
        world.Advance(0.1f);
    }
    open("SaleBag", kLevelGoal);
    const int32_t scrolls = UIHelper::GetItemNumber(41000010);
    world.Click("CompetitionPage/Goals/Take");
    world.Advance(0.5f);
    EXPECT_EQ(UIHelper::GetItemNumber(41000010), scrolls + 5);
}
