/*
 * Plays both exchange activities through their pages against the practice server. The first test
 * follows one prize's state as its cost comes and goes, the second the log-in gift over a change
 * of day. Each step is followed by a short Advance so that messages and pages can catch up.
 */
#include <gtest/gtest.h>

#include "features/activities/activity_manager.h"
#include "features/exchange/exchange_activity.h"
#include "items/items_practice.h"
#include "support/practice_world.h"
#include "ui/ui_manager.h"

namespace {
using enum ActivityPrizeState_Type;

TEST(Exchange, GoesOnWhileThereIsSomethingToGive) {
    constexpr int32_t kSalve = 50000000;
    PracticeWorld world;
    const auto exchange = ActivityManager::instance().Get<ExchangeActivityData>(Activity_Type::Exchange);
    const auto state = [&] { return exchange->GetActivityPrizeData(1)->prizeState(); };
    UIManager::instance().OpenAlone("UIRewardActivity", "28");
    world.Advance(0.5f);
    // Takes away whatever the role began with, so that the ten given next are all it has.
    TakeItems(world.link, kSalve, CountItems(*world.link.role, kSalve));
    GiveItem(world.link, kSalve, 10, 0);
    world.Advance(0.5f);
    EXPECT_EQ(state(), Can);
    // One exchange takes 5, so ten are enough for exactly two.
    for (const char* count : {"1/10", "2/10"}) {
        world.Click("ExchangePage/Prizes/Button");
        world.Advance(0.5f);
        EXPECT_EQ(world.Text("ExchangePage/Prizes/Label"), count);
    }
    // Not and no Yet: the bag is empty, but only 2 of 10 are used up.
    EXPECT_EQ(state(), Not);
    GiveItem(world.link, kSalve, 5, 0);
    world.Advance(0.5f);
    EXPECT_EQ(state(), Can);
}

TEST(Exchange, EachDayHasAGiftForTheLogIn) {
    PracticeWorld world;
    const auto exchange = ActivityManager::instance().Get<LimitExchangeActivityData>(Activity_Type::LimitExchange);
    EXPECT_TRUE(exchange->reminder());
    UIManager::instance().OpenAlone("UIRewardActivity", "50");
    world.Advance(0.5f);
    world.Click("LimitExchangePage/mObjLogIn");
    world.Advance(0.5f);
    EXPECT_TRUE(world.IsShown("LimitExchangePage/LogInDone"));
    world.Click("LimitExchangePage/mObjRecharge");
    world.Advance(0.5f);
    // One gift that is ready is enough for the reminder, so it goes off only when neither is.
    EXPECT_FALSE(exchange->reminder());
    world.PassDays(1);
    // The new day's flags arrive without the page being opened again, and the mark on it has to go
    // as well.
    EXPECT_TRUE(exchange->reminder());
    EXPECT_FALSE(world.IsShown("LimitExchangePage/LogInDone"));
}
}  // namespace
