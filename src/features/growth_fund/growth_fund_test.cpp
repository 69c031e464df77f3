/*
 * Tests the fund at two levels. The first two tests work on the data directly, with table rows and
 * player values set by hand. The last two click through the page in the practice world, including
 * the hints that refuse a sale and the question that confirms it.
 */
#include "config/activity_tables.h"
#include "config/settings.h"
#include "features/activities/activity_manager.h"
#include "features/growth_fund/growth_fund_activity.h"
#include "framework/helpers/helpers.h"
#include "gtest/gtest.h"
#include "items/items_practice.h"
#include "player/player_data.h"
#include "support/practice_world.h"
#include "support/sample_world.h"
#include "ui/ui_manager.h"
#include "units/unit_records.h"

TEST(GrowthFund, PaysWhoeverBoughtItAtHisLevelAndRebirth) {
    using enum ActivityPrizeState_Type;
    const TestClient client;
    // At level 70 without a rebirth the first prize is reached and the second is not, as it also
    // asks for one rebirth.
    const TestRows<ActivityPrizeDefManager, ActivityPrizeDef> prizes(
        {{.m_id = 1, .m_condition = 50}, {.m_id = 2, .m_condition = 60, .m_param1 = 1}});
    const TestRows<ActivityDefManager, ActivityDef> row({{.m_iD = 36, .m_detailType = 36, .m_reward = "1;2"}});
    ActivityManager::instance().SetOpenServerTime(1);
    const auto fund = ActivityManager::instance().Get<GrowthFundActivityData>(Activity_Type::GrowthFund);
    const auto state = [&](int32_t index) { return fund->GetActivityPrizeData(index)->prizeState(); };
    PlayerData& player = Helpers::playerData();
    player.SetVip(fund->vipLevel());
    // One ingot short must not bring the reminder, while the exact price must.
    player.m_gold = fund->price() - 1;
    Helpers::playerInfo().m_level = 70;
    fund->WillOpen(0, 100);
    fund->Look();
    EXPECT_EQ(state(1), Not);
    EXPECT_FALSE(fund->reminder());
    player.m_gold = fund->price();
    fund->Look();
    EXPECT_TRUE(fund->reminder());  // he can buy it

    fund->SetIsBuy(true);
    EXPECT_EQ(state(1), Can);
    EXPECT_EQ(state(2), Not);
    // The mask has bits for both prizes, yet the second stays Not, because its rebirth is checked
    // before its bit.
    fund->SetClaimed(0b110);
    EXPECT_EQ(state(1), Yet);
    EXPECT_EQ(state(2), Not);
    EXPECT_FALSE(fund->reminder());
    // The field is set directly here, so Look is called by hand to work the states out again.
    player.m_zsLevel = 1;
    fund->Look();
    EXPECT_EQ(state(2), Can);
}

TEST(GrowthFund, IsNotForSaleWithoutAPrice) {
    PracticeWorld world(PracticeWorld::Who::New);
    GlobalVariableDef settings = *Helpers::globalVariable();
    // Two terms where three are needed: Read gives up before using any of them, so the 1000 is not
    // taken for a price either.
    settings.m_vip_fund = "3,1000";
    const TestRows<GlobalVariableDefManager, GlobalVariableDef> rows({settings});
    const ActivityDef* row = ActivityDefManager::instance().GetDataByID(36);
    GrowthFundActivityData fund(*row);
    fund.Read();
    EXPECT_EQ(fund.price(), 0);
    fund.WillOpen(0, 2000000000);
    EXPECT_FALSE(fund.reminder());
}

TEST(GrowthFund, IsSoldToThoseWithVipAndIngots) {
    PracticeWorld world(PracticeWorld::Who::New);
    UIManager::instance().OpenAlone("UIRewardActivity", "36");
    world.Advance(0.5f);
    // Each click on Buy ends in a hint, and its text tells which check was reached.
    const auto buyAndHear = [&] {
        world.Click("GrowthFundPage/Buy");
        world.Advance(0.5f);
        return world.Text("UICommonHint/Text");
    };
    // The VIP level is the first hurdle, and the hint names the level needed, here 1.
    EXPECT_EQ(buyAndHear(), Helpers::Language(902153, 1));
    world.Click("UICommonHint/LeftButton");
    Helpers::playerData().SetVip(1);
    // All ingots are paid away, so that with the VIP level now met the next refusal can come only
    // from the money.
    EXPECT_TRUE(Pay(world.link, PriceType::Gold, Helpers::playerData().m_gold));
    world.Advance(0.5f);
    EXPECT_EQ(buyAndHear(), Helpers::Language(100016));
    world.Click("UICommonHint/LeftButton");
    // Exactly the price is given, so the balance of 0 at the end shows that it was taken in full.
    GiveCoins(world.link, 100, PriceType::Gold);
    world.Advance(0.5f);
    EXPECT_EQ(buyAndHear(), Helpers::Language(902154, 100));
    world.Click("UICommonHint/RightButton");
    world.Advance(0.5f);
    EXPECT_TRUE(world.IsShown("GrowthFundPage/YetBuy"));
    EXPECT_EQ(Helpers::playerData().m_gold, 0);
}

TEST(GrowthFund, IsNotSoldOnceItIsOver) {
    PracticeWorld world(PracticeWorld::Who::New);
    Helpers::playerData().SetVip(1);
    GiveCoins(world.link, 100, PriceType::Gold);
    UIManager::instance().OpenAlone("UIRewardActivity", "36");
    world.Advance(0.5f);
    world.Click("GrowthFundPage/Buy");
    world.Advance(0.5f);
    const int32_t gold = Helpers::playerData().m_gold;
    // The fund ends between the question and the answer. The yes that follows must then cost
    // nothing, which tests the second look at IsOffered in the page's callback.
    ActivityManager::instance().GetActivity(Activity_Type::GrowthFund)->Close();
    world.Click("UICommonHint/RightButton");
    world.Advance(0.5f);
    EXPECT_EQ(Helpers::playerData().m_gold, gold);
    EXPECT_FALSE(world.IsShown("GrowthFundPage/Buy"));
}
