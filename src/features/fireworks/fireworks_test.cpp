/*
 * Checks that a purchase blocks further ones until its rewards are shown, and that opening the
 * page clears the reminder.
 */
#include <gtest/gtest.h>

#include "features/fireworks/fireworks.h"
#include "game/red_dots.h"
#include "support/practice_world.h"
#include "ui/ui_helper.h"
#include "ui/ui_manager.h"

TEST(Fireworks, BurnBeforeTheirSpoilsAreSeen) {
    PracticeWorld world;
    const auto isReminded = [] { return XRedDotMgr::instance().IsShown(XRedDotEnum::Fireworks); };
    EXPECT_TRUE(isReminded());
    UIManager::instance().OpenAlone("UIOpenServerActivity", "56");
    world.Advance(0.5f);
    EXPECT_FALSE(isReminded());
    const int32_t gold = UIHelper::GetGold();
    // Three presses within a second: the first is still unanswered or burning at the others, so
    // only one batch of 180 is paid.
    for (int32_t press = 0; press < 3; ++press) {
        FireworksMgr::instance().RequestBuy(FireworksMgr::Batches()[1]);
        world.Advance(0.3f);
    }
    EXPECT_EQ(UIHelper::GetGold(), gold - 180);
    EXPECT_FALSE(world.IsShown("UICommonShowReward"));
    world.Advance(1);
    EXPECT_TRUE(world.IsShown("UICommonShowReward"));
    FireworksMgr::instance().RequestBuy(FireworksMgr::Batches()[0]);
    world.Advance(0.3f);
    // Buying works again once the rewards were shown: 180 and 20 make 200.
    EXPECT_EQ(UIHelper::GetGold(), gold - 200);
}
