/*
 * Tests when bundles are on sale and what buying one does. The first test asks the dates directly;
 * the second works through the page against the practice server.
 */
#include "features/recharge/limit_purchase.h"

#include <gtest/gtest.h>

#include "features/activities/activity_manager.h"
#include "framework/helpers/helpers.h"
#include "game/red_dots.h"
#include "items/items_practice.h"
#include "support/practice_world.h"
#include "ui/ui_helper.h"
#include "ui/ui_manager.h"

TEST(LimitPurchase, OffersOpenByTheServersDays) {
    PracticeWorld world;
    const auto isOpen = [](int32_t openDay, int32_t days) {
        return LimitPurchaseMgr::LimitPurchaseInfo{.openDay = openDay, .days = days}.IsOpen();
    };
    // It opened three days ago.
    EXPECT_TRUE(isOpen(1, 4));
    // Three days from the opening are just over, since the end is excluded; with four the offer
    // still runs.
    EXPECT_FALSE(isOpen(1, 3));
    EXPECT_FALSE(isOpen(5, 3));
    // Its start and end fall together, so no moment lies between them.
    EXPECT_FALSE(isOpen(4, 0));
}

TEST(LimitPurchase, IsPaidInItsOwnMoneyAndKeepsItsPlace) {
    PracticeWorld world;
    EXPECT_TRUE(LimitPurchaseMgr::instance().GetShowReminder());
    UIManager::instance().OpenAlone("UIOpenServerActivity", "13");
    world.Advance(0.5f);
    EXPECT_FALSE(LimitPurchaseMgr::instance().GetShowReminder());
    const int32_t gold = UIHelper::GetGold(), sand = UIHelper::GetItemNumber(40000001);
    // Uses up the first bundle, limited to 3: 3 * 98 = 294 gold for 3 * 30 = 90 of item 40000001.
    for (int32_t i = 0; i < 3; ++i) {
        world.Click("LimitPurchasePage/Items/Buy");
        world.Advance(0.5f);
    }
    EXPECT_EQ(UIHelper::GetGold(), gold - 3 * 98);
    EXPECT_EQ(UIHelper::GetItemNumber(40000001), sand + 90);
    EXPECT_EQ(world.Text("LimitPurchasePage/Items/Times"), Helpers::Language(306000008, 0));
    EXPECT_FALSE(world.IsShown("LimitPurchasePage/Items/Buy"));  // sold out, and still the first
}
