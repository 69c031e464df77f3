/*
 * Checks how the client counts a rest in the town, what it expects to earn, and how it claims the
 * pay for time away. The fixture's tests play the server by hand with a TestClient; the last one
 * uses a PracticeWorld and loses the link at the worst moments. Much of it turns on answers that
 * never arrive: the client must then find out where it stands, and neither rest nor pay twice.
 */
#include <gtest/gtest.h>

#include "combat/buffs.h"
#include "config/skill_tables.h"
#include "features/idle_farming/offline_reward.h"
#include "features/idle_farming/onhook_data.h"
#include "framework/helpers/helpers.h"
#include "game/game_global_data.h"
#include "game/session_order.h"
#include "player/player_data.h"
#include "proto/onhook.pb.h"
#include "support/practice_world.h"
#include "ui/ui_manager.h"
#include "units/unit_records.h"

using namespace ProtoNetWorkMessage;

namespace {
struct IdleFarmingTest : testing::Test {
    IdleFarmingTest() { GameGlobalData::instance().Init(); }
    ~IdleFarmingTest() override { GameGlobalData::instance().Init(); }

    void Resting(int32_t time, int32_t level) {
        gs2c_onhook_exp message;
        message.set_onhook_time(time);
        message.set_onhook_level(level);
        client.Receive(message);
    }
    TestClient client;
    UIOnhookRewardDataMgr& farming = UIOnhookRewardDataMgr::instance();
};

TEST_F(IdleFarmingTest, EarnsByTheMinuteUntilItsLimit) {
    // Level 0 is no rest, however long the time. With a level, 59 s are too short and 60 s are
    // enough, so the interval is 60.
    Resting(60, 0);
    EXPECT_FALSE(farming.IsOnhook());
    Resting(59, 2);
    EXPECT_FALSE(farming.IsOnhook());
    Resting(60, 2);
    EXPECT_TRUE(farming.IsWorthCollecting());
    // 60 s told by the server and 60 counted by the client make 120.
    client.Advance(60);
    const auto gains = farming.Earnings();
    ASSERT_EQ(gains.size(), 2u);
    EXPECT_EQ(gains[0].number, 50);  // 120 s at 0.03 × 14
    EXPECT_EQ(gains[1].number, 10);
    MainCharacterBuffs::instance().Add(500701, 3600, 3600);
    // Doubled before the fraction is dropped: 50.4 × 2 = 100.8 gives 100.
    EXPECT_EQ(farming.Earnings()[0].number, 100);

    // Ten seconds short of the limit, then 60 more: the count stops at 12 hours instead of running
    // 50 s over.
    Resting(12 * 3600 - 10, 2);
    client.Advance(60);
    EXPECT_EQ(farming.OnhookTime(), 12 * 3600);
    EXPECT_TRUE(farming.IsWorthCollecting());
}

TEST_F(IdleFarmingTest, WhoIsRefusedHisEarningsRestsOnAsTheServerSays) {
    const auto refuse = [&] {
        gs2c_get_onhook_exp refusal;
        refusal.set_ret_code(1);
        client.Receive(refusal);
        EXPECT_TRUE(client.Sent<c2gs_onhook_exp>());
    };
    Resting(600, 2);
    WhenLinkIsBack::Run();
    EXPECT_FALSE(client.Sent<c2gs_onhook_exp>());  // nothing was under way
    refuse();
    // The client has asked, so 30 s are believed though they are less than an interval. Told
    // unasked, they wouldn't start a rest.
    Resting(30, 2);
    EXPECT_TRUE(farming.IsOnhook());
    EXPECT_EQ(farming.OnhookTime(), 30);
    refuse();
    Resting(0, 0);
    EXPECT_FALSE(farming.IsOnhook());
}

TEST_F(IdleFarmingTest, TheTimeAwayIsPaidOnce) {
    Helpers::playerData().m_vipLevel = 1;
    gs2c_offline_exp earned;
    earned.set_offline_time(7384);
    earned.set_offline_exp(1000);
    client.Receive(earned);
    UIManager::instance().OpenUI<UIOfflineReward>();
    client.Advance(0.3f);
    // 7384 / 60 = 123 full minutes, which are 2 hours and 3 minutes; the 4 s left are dropped.
    EXPECT_EQ(client.Text("UIOfflineReward/OfflineTime"), "离线时长：2小时3分");
    EXPECT_EQ(client.Text("UIOfflineReward/Vip3Exp"), "100");
    // Only what the higher level adds: shares of 10 and 30 percent of 1000 give 100 and then 300 -
    // 100 = 200.
    EXPECT_EQ(client.Text("UIOfflineReward/Vip6Exp"), "200");
    // One short of the price, so the press leads to the hint and no claim is sent.
    Helpers::playerData().m_gold = 99;
    client.Click("UIOfflineReward/Double");
    client.Advance(0.3f);
    EXPECT_FALSE(client.Sent<c2gs_get_offline_exp>());
    client.Click("UICommonHint/RightButton");  // to recharge
    client.Advance(0.5f);
    // The window steps aside for the recharge and is back, still unpaid, once everything else is
    // closed.
    EXPECT_FALSE(client.IsShown("UIOfflineReward/Title"));
    UIManager::instance().CloseAllUI();
    client.Advance(0.5f);
    Helpers::playerData().m_gold = 100;
    client.Click("UIOfflineReward/Double");
    const auto claim = client.Sent<c2gs_get_offline_exp>();
    ASSERT_TRUE(claim);
    EXPECT_EQ(claim->type(), 2);
    // The claim for double pay is still open, so this press sends nothing.
    client.Click("UIOfflineReward/Free");
    EXPECT_FALSE(client.Sent<c2gs_get_offline_exp>());
    client.Receive(gs2c_get_offline_exp());
    EXPECT_FALSE(client.IsShown("UIOfflineReward/Title"));

    // Paid before, and the link was lost with the answer.
    UIManager::instance().OpenUI<UIOfflineReward>();
    client.Advance(0.5f);
    client.Click("UIOfflineReward/Double");
    // A paid claim sets no time limit, so the window outlasts these 11 s. The free one gives up
    // after 10: it is still there at 8 and gone at 11.
    client.Advance(11);
    client.Click("UIOfflineReward/Free");
    client.Advance(8);
    EXPECT_TRUE(client.IsShown("UIOfflineReward/Title"));
    client.Advance(3);
    EXPECT_FALSE(client.IsShown("UIOfflineReward/Title"));
}

// In the town, with the practice server.
TEST(IdleFarmingRoad, ARestInTheTownPays) {
    PracticeWorld world;
    UIManager::instance().OpenAlone("UIOnhookReward");
    world.Advance(0.5f);
    // The server begins the rest, but its answer never gets through. Only asking again after the
    // lost link can tell the client.
    world.server.Treat(GameCode::cmd_gs2c_onhook_req, {.times = 0});
    world.Click("UIOnhookReward/Button");
    world.Advance(3);
    world.LoseLink();  // with the answer
    world.Advance(0.5f);
    EXPECT_TRUE(UIOnhookRewardDataMgr::instance().IsOnhook());
    // It rests, but for less than an interval, so there is nothing to show yet.
    EXPECT_FALSE(world.IsShown("UIOnhookReward/Earnings/Number"));
    world.Advance(185);
    EXPECT_TRUE(world.IsShown("UIOnhookReward/Earnings/Number"));
    const int32_t coins = Helpers::playerData().m_bindCoin;
    world.server.Treat(GameCode::cmd_gs2c_get_onhook_exp, {.times = 0});
    world.Click("UIOnhookReward/Button");
    world.Advance(0.5f);
    // The coins come by a message of their own, so they arrive although the answer to the request
    // is held back.
    EXPECT_GT(Helpers::playerData().m_bindCoin, coins);
    world.LoseLink();  // with the answer
    world.server.Untreat(GameCode::cmd_gs2c_get_onhook_exp);
    world.Advance(1);
    world.Click("UIOnhookReward/Button");
    world.Advance(0.5f);
    EXPECT_FALSE(UIOnhookRewardDataMgr::instance().IsOnhook());
    world.Click("UIOnhookReward/(Exit)Button");
    world.Advance(0.5f);
    EXPECT_FALSE(world.IsShown("UIOnhookReward/Button"));
}
}  // namespace
