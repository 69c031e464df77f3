/*
 * Checks the texts that UIHelper writes and follows its dialogs and purchases through a test
 * client. Player data and item rows are set up first, then a helper is called, and the result is
 * read from the returned text, the shown controls or the request sent to the server. The player
 * data is shared by the whole process, so some tests put it back at their end.
 */
#include "ui/ui_helper.h"

#include <gtest/gtest.h>

#include "config/item_tables.h"
#include "config/shop_tables.h"
#include "features/mall/quick_buy.h"
#include "framework/helpers/helpers.h"
#include "game/game_global_data.h"
#include "items/item.h"
#include "items/item_manager.h"
#include "player/player_data.h"
#include "proto/shop.pb.h"
#include "support/sample_world.h"
#include "support/test_client.h"
#include "ui/ui_manager.h"

TEST(UIHelperTest, WritesAmountsTimesAndStatesAsPlayersReadThem) {
    const TestClient client;
    // The pairs sit on the borders: 300 of 300 is already enough, and 9999 is still written out in
    // full.
    const std::pair<std::string, const char*> cases[] = {
        {UIHelper::MoneyTransform(9999, true), "9999"},
        {UIHelper::MoneyTransform(234567, true), "23.45万"},
        {UIHelper::MoneyTransform(234567, false), "234567"},
        {UIHelper::GetEnoughMoney(500, 300), "[#worse]500/300[-]"},
        {UIHelper::GetEnoughMoney(300, 300), "[#better]300/300[-]"},
        {UIHelper::GetCost(3, 5), "[#worse]3/5[-]"},
        {UIHelper::GetCost(20000, 5), "[#better]20000/5[-]"},
        {UIHelper::ChangeTime(90061, false), "1天1小时1分1秒"},
        {UIHelper::ChangeTime(59999, true), "0小时0分59秒"},
        {UIHelper::GetServerState(100, true), "[cccccc]维护[-]"},
        {UIHelper::GetServerState(10, true), "[#better]新服[-]"},
        {UIHelper::GetServerState(10, false), "[#worse]火爆[-]"},
        {UIHelper::GetServerState(1, false), ""},
    };
    for (const auto& [text, expected] : cases) EXPECT_EQ(text, expected);
}

TEST(UIHelperTest, TheUsualDialogsAskAndClose) {
    TestClient client;
    UIHelper::ShowNoCoin();
    // Gives the layout time to load. The dialogs after this reuse the loaded panel and are clicked
    // without a wait.
    client.Advance(0.3f);
    EXPECT_EQ(client.Text("UICommonHint/Text"), "金币不足");
    EXPECT_EQ(client.Text("UICommonHint/CenterButton"), "确定");
    client.Click("UICommonHint/CenterButton");
    EXPECT_FALSE(client.IsShown("UICommonHint"));

    std::string answer;
    UIHelper::ShowHintOkCancal(
        "really?", [&] { answer = "no"; }, [&] { answer = "yes"; });
    client.Click("UICommonHint/RightButton");
    EXPECT_EQ(answer, "yes");
    // The question above is still up, as ShowHintOkCancal leaves closing to its actions and these
    // only store a word. This call puts its own question in its place.
    UIHelper::ShowNoGold();
    client.Click("UICommonHint/LeftButton");
    EXPECT_FALSE(client.IsShown("UICommonHint"));
}

TEST(UIHelperTest, ComparesWithWhatThePlayerHas) {
    const TestClient client;
    const TestRows<ItemDefManager, ItemDef> rows({{.m_id = 1, .m_name = "ore"}});
    GameGlobalData::instance().Init();
    PlayerData& player = Helpers::playerData();
    // One coin against 20000 bound ones: GetEnoughCoin(20000) is green only if it compares with
    // the bound coins.
    player.m_coin = 1;
    player.m_bindCoin = 20000;
    player.m_gold = 30;
    player.m_bindGold = 40;
    // Two stacks of 2 and 3 make 5 pieces, so 5 are just enough and 6 are too many. The number
    // doubles as the position, which keeps the stacks apart.
    for (const int32_t number : {2, 3}) {
        const auto stack = std::make_shared<Item>(1, number);
        stack->SetPackagePos(number);
        player.m_items->AddItem(stack);
    }
    const std::pair<std::string, const char*> cases[] = {
        {UIHelper::GetBindCoin(true), "2万"},
        {UIHelper::GetCoin(true), "1"},
        {UIHelper::GetEnoughCoin(20000), "[#better]2万/2万[-]"},
        {UIHelper::GetEnoughGold(31), "[#worse]31/30[-]"},
        {UIHelper::GetEnoughBindGold(31), "[#better]31/40[-]"},
        {UIHelper::GetItem(1, 5), "oreX[#better]5/5[-]"},
        {UIHelper::GetItem(1, 6), "oreX[#worse]6/5[-]"},
        {UIHelper::GetItem(2, 1), ""},
    };
    for (const auto& [text, expected] : cases) EXPECT_EQ(text, expected);
    // Clears the amounts and stacks given above, so they don't reach other tests.
    GameGlobalData::instance().Init();
}

TEST(UIHelperTest, AsksTheShopForAsManyAsAreMissing) {
    constexpr int32_t kPurse = 80000006;
    TestClient client;
    // Plays the shop's part: takes the request for the item, replies with an offer and returns the
    // total that the purchase window shows.
    const auto asked = [&](int32_t itemId, int32_t sellPrice) {
        const TestRows<ItemDefManager, ItemDef> rows({{.m_id = itemId, .m_sellprice = sellPrice}});
        UIHelper::QuickToBuy(itemId, 90, 20);
        const auto request = client.Sent<ProtoNetWorkMessage::c2gs_get_single_shop_item>();
        if (!request || request->item_id() != itemId) return std::string("not asked");
        ProtoNetWorkMessage::gs2c_get_single_shop_item offer;
        offer.mutable_single_item()->set_item_data_id(itemId);
        offer.mutable_single_item()->set_price_type(static_cast<int32_t>(PriceType::Gold));
        // At a price of 1 the total equals the number asked for.
        offer.mutable_single_item()->set_sell_price(1);
        client.Receive(offer);
        client.Advance(0.3f);
        return client.Text("UIQuickBuy/Total");
    };
    Helpers::playerData().m_gold = 1000;
    // 90 needed less 20 there leaves 70. The sell price of 30 matters only for the purse, where 70
    // / 30 + 1 = 3; a sell price of 0 leaves the 70 as they are.
    EXPECT_EQ(asked(1, 30), "70");
    EXPECT_EQ(asked(kPurse, 30), "3");
    EXPECT_EQ(asked(kPurse, 0), "70");

    const TestRows<ItemDefManager, ItemDef> rows({{.m_id = 1, .m_type = 1, .m_name = "ore"}});
    UIHelper::QuickToBuy(1, "buy it?", 3, 1, true);
    client.Advance(0.3f);
    // With tips nothing may be sent until the player has agreed with the right button.
    EXPECT_FALSE(client.Sent<ProtoNetWorkMessage::c2gs_get_single_shop_item>());
    client.Click("UICommonHint/RightButton");
    EXPECT_TRUE(client.Sent<ProtoNetWorkMessage::c2gs_get_single_shop_item>());
    UIHelper::QuickToBuy(1, "buy it?", 3, 1, true);
    // The left button shows the item instead of buying it, and the question closes on the way.
    client.Click("UICommonHint/LeftButton");
    client.Advance(0.3f);
    EXPECT_FALSE(client.IsShown("UICommonHint"));
    EXPECT_TRUE(client.IsShown("UIGoodsTips/motherGoodsTip"));
}

TEST(UIHelperTest, NobodyIsSentForAHigherLevelThanTheHighest) {
    TestClient client;
    // Two rows make level 1 the highest: a player at 0 is asked, while one at 1 gets a notice,
    // which has no right button.
    const TestRows<VipDefManager, VipDef> levels({{.m_money = 0}, {.m_money = 60, .m_viplevel = 1}});
    for (const auto& [level, isAsked] : {std::pair(0, true), {1, false}}) {
        Helpers::playerData().m_vipLevel = level;
        UIHelper::ShowGoVip();
        client.Advance(0.3f);
        EXPECT_EQ(client.IsShown("UICommonHint/RightButton"), isAsked) << level;
        // Removes the dialog, so the next round doesn't find that of this one.
        UICommonHint::TakeBack(UICommonHint::Number());
    }
    Helpers::playerData().m_vipLevel = 0;
}
