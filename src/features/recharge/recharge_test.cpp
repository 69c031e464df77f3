/*
 * Plays recharging through its windows in a practice world, and checks the rules of the pay tiers
 * directly on DailyPayData. The fixture pays with a chat line, opens windows and clicks, and lets
 * the world run on after each, so that the outcome is there for the next check. The window tests
 * are chains: one payment feeds the later claims, so their steps can't change places. The last
 * test fills the data by hand instead of paying.
 */
#include <gtest/gtest.h>

#include "features/recharge/daily_pay_data.h"
#include "features/vip/vip_helper.h"
#include "framework/helpers/helpers.h"
#include "items/items_practice.h"
#include "net/servers.h"
#include "player/player_data.h"
#include "proto/chat.pb.h"
#include "proto/recharge.pb.h"
#include "support/practice_world.h"
#include "ui/ui_helper.h"
#include "ui/ui_manager.h"

using namespace ProtoNetWorkMessage;

namespace {
constexpr int32_t kSword = 11012301, kSand = 40000001;

struct RechargeTest : testing::Test {
    // A payment is a chat line on channel 1: Recharge(300) sends "充值 300", and the first test then
    // finds 300 gold.
    void Recharge(int32_t amount) {
        c2gs_chat line;
        line.set_channel_id(1);
        line.set_msg(Format("充值 {0}", amount));
        MapServer::instance().Send(line);
        world.Advance(0.5f);
    }
    void Open(const char* window) {
        UIManager::instance().OpenAlone(window);
        world.Advance(0.5f);
    }
    void Click(const char* path) {
        world.Click(path);
        world.Advance(0.5f);
    }
    bool IsOpen(const char* window) { return world.IsShown(window); }

    PracticeWorld world{PracticeWorld::Who::New};
};
}  // namespace

TEST_F(RechargeTest, TheFirstOneBringsAWeaponAndLeadsToTheDaysTiers) {
    Open("UIFirstPay");
    EXPECT_EQ(world.Text("UIFirstPay/Go"), "充点小钱");
    Recharge(300);
    EXPECT_EQ(UIHelper::GetGold(), 300);
    EXPECT_TRUE(IsOpen("UIFirstPay"));  // only a claimed gift closes it
    Click("UIFirstPay/Take");
    EXPECT_EQ(UIHelper::GetItemNumber(kSword), 1);
    EXPECT_FALSE(IsOpen("UIFirstPay"));
    ASSERT_TRUE(IsOpen("UIDailyPay"));

    // The checks count from what the role holds now. The tiers add 5 and 15, the reward for days
    // 10 and the daily gift 5, which makes 5, 20, 30 and 35.
    const int32_t sand = UIHelper::GetItemNumber(kSand);
    Click("UIDailyPay/Tier/Take");
    EXPECT_EQ(UIHelper::GetItemNumber(kSand), sand + 5);
    Click("UIDailyPay/Tier/Take");
    EXPECT_EQ(UIHelper::GetItemNumber(kSand), sand + 20);
    EXPECT_FALSE(world.IsShown("UIDailyPay/Tier/Take"));
    Click("UIDailyPay/Days/Take");
    EXPECT_EQ(UIHelper::GetItemNumber(kSand), sand + 30);
    EXPECT_FALSE(DailyPayData::instance().GetCanGetReward());

    Open("UIDailyFirstPay");
    Click("UIDailyFirstPay/Take");
    EXPECT_EQ(UIHelper::GetItemNumber(kSand), sand + 35);
    EXPECT_STREQ(FirstPayManager::WindowToOffer(false), "UIDailyPay");
}

TEST_F(RechargeTest, EachLevelGivesOnceAndTheOwnOneEveryDay) {
    Recharge(1000);
    // The rest of the test reads this level's texts and gifts, so it stops here if the level is
    // wrong.
    ASSERT_EQ(Helpers::playerData().m_vipLevel, 3);
    EXPECT_TRUE(VIPHelper::instance().PerVipGet());
    Open("UIVipPrepaid");
    EXPECT_EQ(world.Text("UIVipPrepaid/ChosenTitle"), "VIP3特权 (当前)");
    EXPECT_EQ(world.Text("UIVipPrepaid/ProgressText"), "1000/2000");
    const int32_t salves = UIHelper::GetItemNumber(50000001);
    Click("UIVipPrepaid/ClaimDaily/Take");
    EXPECT_EQ(UIHelper::GetItemNumber(50000001), salves + 15);
    EXPECT_FALSE(world.IsShown("UIVipPrepaid/ClaimDaily/Take"));

    // The third level's gift has a price, which is asked for.
    const int32_t sand = UIHelper::GetItemNumber(kSand);
    // This click only brings up the question, so the sand stays the same until the right button is
    // pressed; then 19 gold go and 15 sand come.
    Click("UIVipPrepaid/ClaimGift/Take");
    EXPECT_EQ(UIHelper::GetItemNumber(kSand), sand);
    Click("UICommonHint/RightButton");
    EXPECT_EQ(UIHelper::GetItemNumber(kSand), sand + 15);
    EXPECT_EQ(UIHelper::GetGold(), 1000 - 19);
}

TEST(DailyRecharge, TiersComeOneByOneAndDaysWaitForThemselves) {
    using State = PayPrizeState_Type;
    TestClient client;
    DailyPayData& data = DailyPayData::instance();
    data.m_dailyData = {{1, 10, {}}, {2, 20, {}}, {3, 30, {}}};
    const auto states = [&](int32_t paid, int32_t claimed) {
        data.CurrentPayTotal = paid;
        data.CurrentLevel = claimed;
        std::string text;
        for (const auto& tier : data.m_dailyData) text += ToText(static_cast<int32_t>(data.StateOf(tier)));
        return text + (data.MyTurn() ? " more" : "");
    };
    // The digits are the tiers' states: 2 is claimed, 1 can be taken, 0 can't yet. With 25 paid
    // the second tier (20) is reached too, but stays 0 until the first is claimed.
    EXPECT_EQ(states(25, 0), "100 more");
    EXPECT_EQ(states(25, 1), "210 more");
    // The third tier needs 30 and 25 are paid, yet MyTurn still holds because a tier is left to
    // claim.
    EXPECT_EQ(states(25, 2), "220 more");
    EXPECT_EQ(states(45, 3), "222");
    data.mDailyTotalRechargeList = {{.id = 1, .day = 1, .isClaimed = true}, {.id = 2, .day = 3}, {.id = 3, .day = 2}};
    data.mTotalRechargeDay = 2;
    EXPECT_EQ(states(45, 3), "222 more");  // a reward for some days waits
    std::string order;
    for (const auto& days : data.GetDailyTotalRechargeList()) order += ToText(days.id);
    // After two days, id 3 (day 2) can be taken and comes first, id 2 (day 3) must wait, and the
    // claimed id 1 goes last.
    EXPECT_EQ(order, "321");
    EXPECT_EQ(data.StateOf(data.mDailyTotalRechargeList[1]), State::Cant);
    DailyPayData::Empty();
}
