/*
 * Plays the quick-buy window through a TestClient, from the offer to the purchase. One test lets
 * the server's offer be bought from the mall, the other sells through a feature's callback. Both
 * change global player data, so each calls Init at its start and end.
 */
#include "features/mall/quick_buy.h"

#include <gtest/gtest.h>

#include "config/item_tables.h"
#include "framework/helpers/helpers.h"
#include "game/game_global_data.h"
#include "player/player_data.h"
#include "proto/shop.pb.h"
#include "support/sample_world.h"
#include "support/test_client.h"

using namespace ProtoNetWorkMessage;

TEST(QuickBuyTest, TheShopsOfferIsBoughtWithTheMoneyThatItAsksFor) {
    TestClient client;
    GameGlobalData::instance().Init();
    const TestRows<ItemDefManager, ItemDef> rows({{.m_id = 1, .m_type = 1, .m_name = "ore", .m_quality = 1}});
    const auto offer = [&](int32_t itemId, PriceType money) {
        gs2c_get_single_shop_item message;
        message.mutable_single_item()->set_shop_id(70);
        message.mutable_single_item()->set_item_data_id(itemId);
        message.mutable_single_item()->set_price_type(static_cast<int32_t>(money));
        message.mutable_single_item()->set_sell_price(20);
        client.Receive(message);
        client.Advance(0.3f);
    };
    Helpers::playerData().m_bindGold = 50;
    Helpers::playerData().m_bindCoin = 1000;
    QuickBuyController::Request(1, 3);
    client.Advance(6);  // a late answer counts as well
    offer(1, PriceType::BindGold);
    // Three pieces at 20 cost 60, more than the 50 held, so the total is marked.
    EXPECT_EQ(client.Text("UIQuickBuy/Total"), "[#worse]60[-]");
    client.Click("UIQuickBuy/Buy");
    // Too little money stops the purchase before a message goes out, and the player gets a hint
    // instead.
    EXPECT_FALSE(client.Sent<c2gs_shop_buy>());
    client.Advance(0.3f);
    EXPECT_EQ(client.Text("UICommonHint/Text"), "绑定元宝不足");
    client.Click("UICommonHint/CenterButton");

    client.Click("UIQuickBuy/MaxBtn");
    // 50 held at 20 each pays for 2 pieces.
    EXPECT_EQ(client.Text("UIQuickBuy/Total"), "40");
    client.Click("UIQuickBuy/Buy");
    auto bought = client.Sent<c2gs_shop_buy>();
    ASSERT_TRUE(bought);
    EXPECT_EQ(bought->shop_id(), 70);
    EXPECT_EQ(bought->num(), 2);
    EXPECT_TRUE(client.IsShown("UIQuickBuy"));  // one is still missing

    // The new request needs only 1, so a single purchase closes the window.
    QuickBuyController::Request(1, 1);
    offer(1, PriceType::BindCoin);
    client.Click("UIQuickBuy/Buy");
    bought = client.Sent<c2gs_shop_buy>();
    EXPECT_EQ(bought ? bought->num() : 0, 1);
    client.Advance(0.3f);
    EXPECT_FALSE(client.IsShown("UIQuickBuy"));

    // Only item 1 has a row, so this offer has no definition and opens nothing.
    offer(2, PriceType::BindCoin);  // unknown
    EXPECT_FALSE(client.IsShown("UIQuickBuy"));
    GameGlobalData::instance().Init();
}

TEST(QuickBuyTest, AFeatureSellsItsOwnThings) {
    TestClient client;
    GameGlobalData::instance().Init();
    Helpers::playerData().m_credit = 90;
    int32_t sold = 0;
    BuyManager::Buy(50000000, 5, 20, PriceType::Credit, [&](int32_t number) { sold = number; });
    client.Advance(0.3f);
    client.Click("UIQuickBuy/MaxBtn");
    // The limit is 5, but 90 credits at 20 each pay for 4, which makes 80.
    EXPECT_EQ(client.Text("UIQuickBuy/Total"), "80");
    client.Click("UIQuickBuy/Buy");
    EXPECT_EQ(sold, 4);
    // The callback took the sale, so the mall was sent nothing.
    EXPECT_FALSE(client.Sent<c2gs_shop_buy>());
    GameGlobalData::instance().Init();
}
