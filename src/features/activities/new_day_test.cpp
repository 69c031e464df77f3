/*
 * Plays through day changes on the practice server and checks what ends, what comes back and what
 * is kept. Each test builds its own PracticeWorld, acts through managers or window clicks, then
 * advances the clock so that answers can arrive before it looks. PassDays moves the world on by
 * whole days, so several calls in one test add up. The last test stays within a day and follows
 * the chests earned by using an item.
 */
#include <gtest/gtest.h>

#include "features/activities/activity_manager.h"
#include "features/activities/activity_types.h"
#include "features/activities/use_item_activity.h"
#include "features/heroes/hero_manager.h"
#include "features/mall/mall_manager.h"
#include "features/open_server/open_server_page.h"
#include "features/sign_in/sign_in_manager.h"
#include "features/vip/vip_helper.h"
#include "framework/helpers/helpers.h"
#include "items/items_practice.h"
#include "player/player_data.h"
#include "player/player_practice.h"
#include "support/practice_world.h"
#include "ui/ui_manager.h"

namespace {
// Asks the list of buttons itself, so no window need be open.
bool IsListed(OpenServerActivity_Type type) {
    const auto all = OpenServerPage::Buttons();
    return std::ranges::find(all, type, &OpenServerButton::type) != all.end();
}
}  // namespace

// The server's first days pass: what belongs to them leaves its window. Who bought the hero still gets his share.
TEST(NewDay, EventsEndAndTheHerosPriceComesBack) {
    using enum OpenServerActivity_Type;
    PracticeWorld world;
    HeroManager& heroes = HeroManager::instance();
    const auto open = [&] {
        // Opening the window alone is not enough: the half second lets requests and their answers
        // run.
        UIManager::instance().OpenAlone("UIOpenServerActivity", "11");
        world.Advance(0.5f);
    };
    open();
    EXPECT_EQ(heroes.GetHeroPlanState(), HeroManager::HeroPlanState::CanBuy);
    HeroManager::SendHeroActionMsg(heroes.GetHeroPlanID(), HeroState::Inactive);
    world.Advance(0.5f);
    EXPECT_EQ(heroes.GetHeroPlanState(), HeroManager::HeroPlanState::CanGetReward);
    // The days add up, so the three rounds take place 0, 2 and 6 days after the purchase. In each
    // one the share must be ready, and after the click it must be taken.
    for (const int32_t days : {0, 2, 4}) {
        world.PassDays(days);
        EXPECT_EQ(heroes.GetHeroPlanState(), HeroManager::HeroPlanState::CanGetReward) << days;
        open();
        world.Click("UIOpenServerActivity/HeroPlanPage/BuyBtn");
        world.Advance(0.5f);
        EXPECT_EQ(heroes.GetHeroPlanState(), HeroManager::HeroPlanState::AlreadyBuy) << days;
    }
    EXPECT_TRUE(heroes.IsAllReturned());
    // Six days have passed by now, enough for these two entries and activity 56 to be gone while
    // the hero's page stays.
    EXPECT_FALSE(IsListed(Type_Level));
    EXPECT_FALSE(IsListed(Type_PeopleBossPk));
    EXPECT_FALSE(ActivityManager::instance().IsOpenActivity(56));
    EXPECT_TRUE(ActivityManager::instance().IsOpenActivity(11));  // its last gift is the seventh day's
    EXPECT_TRUE(IsListed(Type_HeroPlan));
}

TEST(NewDay, TheDaysEventsComeAgain) {
    PracticeWorld world;
    // Fetches the activity anew on each call, as the record may have been replaced when the day
    // changed.
    const auto start = [] { return ActivityManager::instance().GetActivity(Activity_Type::Feast)->startTime(); };
    const auto before = start();
    world.PassDays(1);
    // One day in seconds: the event keeps its clock time and moves only its date.
    EXPECT_EQ(start(), before + 86400);
}

TEST(NewDay, OneMoreDayCanBeSigned) {
    PracticeWorld world;
    SIDM& month = SIDM::instance();
    // A day is open to sign from the start. Signing uses it up, and only the next day brings the
    // reminder back.
    EXPECT_TRUE(month.reminder());
    month.SignIn();
    world.Advance(0.5f);
    EXPECT_FALSE(month.reminder());
    world.PassDays(1);
    EXPECT_TRUE(month.reminder());
}

TEST(NewDay, TheVipGiftAndLimitedGoodsAreThereAgain) {
    constexpr int32_t kChest = 111;  // two a day
    PracticeWorld world;
    // Opens the mall again each time, so that the goods are read after the server has had time to
    // answer.
    const auto isSoldOut = [&] {
        UIManager::instance().OpenAlone("UIMall", "2");
        world.Advance(0.5f);
        const MallList goods = MallManager::instance().GetMallItem(MallType::Gold);
        return Need(*std::ranges::find(goods, kChest, &MallData::m_id)).IsSoldOut();
    };
    VIPHelper::Claim(VIPHelper::Award::OfDay, Helpers::playerData().m_vipLevel);
    world.Advance(0.5f);
    EXPECT_FALSE(VIPHelper::instance().DailyWaits());
    // The test buys nothing itself: the practice role is expected to come with this chest's daily
    // limit already used.
    EXPECT_TRUE(isSoldOut());
    world.PassDays(1);
    EXPECT_TRUE(VIPHelper::instance().DailyWaits());
    EXPECT_FALSE(isSoldOut());
}

TEST(UseItem, ChestsOpenByHowMuchWasUsed) {
    PracticeWorld world(PracticeWorld::Who::New);
    const auto isReminded = [] { return ActivityManager::instance().GetActivity(1001)->reminder(); };
    EXPECT_TRUE(isReminded());  // it is new
    UIManager::instance().OpenAlone("UIOpenServerActivity", "1001");
    // Seeing the page is what ends the first reminder, with nothing claimed yet.
    world.Advance(0.5f);
    EXPECT_FALSE(isReminded());
    // Using 25 is enough for two chests, which the loop below claims one after the other through
    // the same button.
    PracticeDeed::Tell(PracticeDeed::Use, world.link, 50000000, 25);
    UIManager::instance().OpenAlone("UIOpenServerActivity", "1001");
    world.Advance(0.5f);
    const std::string page = "UIOpenServerActivity/UseItemPage/";
    for (int32_t chest = 0; chest < 2; ++chest) {
        EXPECT_TRUE(world.IsShown(page + "BtnGet"));
        world.Click(page + "BtnGet");
        world.Advance(0.5f);
    }
    const auto activity = std::dynamic_pointer_cast<UseItemActivityData>(ActivityManager::instance().GetActivity(1001));
    const auto claimed = [&] {
        // A prize counts as claimed when its state is Yet.
        return std::ranges::count(activity->prize(), ActivityPrizeState_Type::Yet,
                                  [](const auto& prize) { return prize->prizeState(); });
    };
    EXPECT_EQ(claimed(), 2);
    // The third chest needs more than 25, so the button is gone until another 25 are used.
    EXPECT_FALSE(world.IsShown(page + "BtnGet"));
    PracticeDeed::Tell(PracticeDeed::Use, world.link, activity->ItemId(), 25);
    // The window is still open, so the new count is asked for directly and not by opening the page
    // again.
    activity->RequestData();
    world.Advance(0.5f);
    world.Click(page + "BtnGet");
    world.Advance(0.5f);
    EXPECT_EQ(claimed(), 3);
}
