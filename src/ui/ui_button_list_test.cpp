/*
 * Opens a ranking window, touches a player's row to bring up the button list, and checks that
 * closing the windows takes the list along.
 */
#include <gtest/gtest.h>

#include "support/practice_world.h"
#include "ui/ui_manager.h"

TEST(ButtonList, AMenuLeavesWithItsWindow) {
    PracticeWorld world;
    UIManager::instance().OpenAlone("UIRankingList");
    world.Advance(1);
    world.Click("UIRankingList/Items(Clone)/Player");
    world.Advance(0.3f);
    ASSERT_TRUE(world.IsShown("UIButtonList"));
    UIManager::instance().CloseAllUI();  // as when he falls
    world.Advance(0.3f);
    EXPECT_FALSE(world.IsShown("UIButtonList"));
}
