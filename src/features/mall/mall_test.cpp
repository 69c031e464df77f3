/*
 * Checks the mall in two ways. Tests with a TestClient feed it handmade messages and look at the
 * requests and the stored pages; tests with a PracticeWorld run the windows against the practice
 * server and read what the player would see. There, each click on Buy is followed by Advance,
 * which gives the answers time to arrive. The ids and prices in those tests depend on the practice
 * tables and on what the role has at the start.
 */
#include <gtest/gtest.h>

#include "features/mall/mall_manager.h"
#include "features/mall/mall_window.h"
#include "features/mall/offers.h"
#include "framework/helpers/helpers.h"
#include "items/items_practice.h"
#include "net/servers.h"
#include "platform/widgets/input_field.h"
#include "player/player_data.h"
#include "proto/chat.pb.h"
#include "proto/role.pb.h"
#include "proto/shop.pb.h"
#include "support/practice_world.h"
#include "ui/ui_helper.h"
#include "ui/ui_manager.h"

using namespace ProtoNetWorkMessage;

namespace {
MallManager& Mall() { return MallManager::instance(); }

shop_item Offer(int32_t id, MallType page, int32_t order, int32_t limit = 0, int32_t bought = 0) {
    shop_item item;
    item.set_shop_id(id);
    item.set_item_data_id(50000000);
    item.set_item_type(static_cast<int32_t>(page));
    item.set_price_type(static_cast<int32_t>(PriceType::Gold));
    item.set_price(10);
    item.set_sell_price(10);
    item.set_order(order);
    item.set_limit(limit);
    item.set_buy_times(bought);
    // 4 and 2 are kEveryClass and kBothSexes, so the offer suits any player.
    item.set_career(4);
    item.set_sex(2);
    return item;
}
gs2c_get_shop_items Page(MallType page, std::initializer_list<shop_item> items) {
    gs2c_get_shop_items message;
    message.set_shop_type(static_cast<int32_t>(page));
    for (const shop_item& item : items) *message.add_shop_items() = item;
    return message;
}
std::string Ids(MallType page) {
    std::string ids;
    for (const auto& data : Mall().GetMallItem(page)) ids += ToText(data->m_id) + " ";
    return ids;
}

struct MallInPlay : testing::Test {
    void Open(MallType page) {
        UIManager::instance().OpenUI<UIMall>()->SetCommand(ToText(static_cast<int32_t>(page)));
        world.Advance(0.5f);
    }
    const UIGoldNode& Goods() { return *UIManager::instance().GetUI<UIMall>()->MeshController()->m_goods; }
    void Choose(int32_t id) {
        for (const auto& node : Goods().m_goods) {
            if (node->Data()->m_id == id) const_cast<UIGoldNode&>(Goods()).OnSelete(&node->Object());
        }
        // Fails if no node has the id. ASSERT leaves just this function, so the calling test goes
        // on after it.
        ASSERT_EQ(Goods().m_info->Data()->m_id, id);
    }
    PracticeWorld world;
};
}  // namespace

TEST(MallPages, ComeInOrderAndAreAskedForOnce) {
    TestClient client;
    Mall().CheckMallByType(MallType::Drinks);
    EXPECT_TRUE(client.Sent<c2gs_get_shop_items>());
    // An empty page isn't stored while it is unknown, so the next check asks again.
    client.Receive(Page(MallType::Drinks, {}));
    Mall().CheckMallByType(MallType::Drinks);
    EXPECT_TRUE(client.Sent<c2gs_get_shop_items>());
    client.Receive(Page(MallType::Drinks, {Offer(9, MallType::Drinks, 1)}));
    // Now the page is known, so it is emptied but kept, and no request follows.
    client.Receive(Page(MallType::Drinks, {}));
    Mall().CheckMallByType(MallType::Drinks);
    EXPECT_FALSE(client.Sent<c2gs_get_shop_items>());  // sold out

    // Orders 5, 1, 5 give 2 1 4: the two with 5 keep their sequence. Offer 3 names the guild's
    // page and lands there, though the message is for Gold.
    client.Receive(Page(MallType::Gold, {Offer(1, MallType::Gold, 5), Offer(2, MallType::Gold, 1),
                                         Offer(3, MallType::Guild, 1), Offer(4, MallType::Gold, 5)}));
    EXPECT_EQ(Ids(MallType::Gold), "2 1 4 ");
    EXPECT_EQ(Ids(MallType::Guild), "3 ");
    // An answer for None replaces what was held, so Gold is empty and Drinks has just offer 5.
    client.Receive(Page(MallType::None, {Offer(5, MallType::Drinks, 1)}));
    EXPECT_EQ(Ids(MallType::Gold) + Ids(MallType::Drinks), "5 ");
}

TEST(MallPages, AGiftBecomesDearerAndIsSoldPieceByPiece) {
    TestClient client;
    gs2c_get_gift_shop_items gifts;
    gift_shop_item& item = *gifts.add_shop_items();
    item.set_shop_id(7);
    item.set_price(30);
    item.set_sell_price("1,10;2,20;3,30");
    item.set_limit(5);
    client.Receive(gifts);
    const auto gift = Mall().GetMallItem(MallType::Gift).at(0);
    EXPECT_TRUE(Mall().SendBuyGift(7));
    EXPECT_FALSE(Mall().SendBuyGift(7));  // a second touch would pay the next price
    const auto after = [&](int32_t bought) {
        gs2c_gift_shop_buy reply;
        reply.set_ret_code(0);
        reply.set_shop_id(7);
        reply.set_buy_times(bought);
        client.Receive(reply);
        return Format("{0}/{1}/{2}", gift->m_sellPrice, gift->mLeftBuyTimes, gift->GetCanBuyCount());
    };
    EXPECT_EQ(after(0), "10/1/1");
    EXPECT_TRUE(Mall().SendBuyGift(7));
    EXPECT_EQ(after(1), "20/1/1");
    // After two purchases the price stays at 30, so the real remainder shows: 5 - 2 = 3, yet still
    // one at a time.
    EXPECT_EQ(after(2), "30/3/1");
    EXPECT_EQ(after(5), "30/0/0");

    EXPECT_TRUE(Mall().SendBuyGift(7));
    client.Advance(6);
    client.Receive(gs2c_servertime());
    EXPECT_FALSE(Mall().SendBuyGift(7));  // without an answer its price isn't known
    // A new list calls WasTold, which frees the gift without an answer to the purchase.
    client.Receive(gifts);
    EXPECT_TRUE(Mall().SendBuyGift(7));
}

TEST_F(MallInPlay, WhatIsBoughtIsPaidAndLimited) {
    constexpr int32_t kPearls = 107, kSoldOut = 111;  // five of them at most
    Open(MallType::Gold);
    Choose(kPearls);
    world.Click("UIMall/MaxBtn");
    EXPECT_EQ(world.Text("UIMall/Total"), "400");
    const int32_t before = Helpers::playerData().m_gold;
    world.Click("UIMall/Buy");
    world.Advance(0.5f);
    EXPECT_EQ(Helpers::playerData().m_gold, before - 400);
    // The purchase has the page sent again, with new objects; the choice must stay on the same
    // offer.
    EXPECT_EQ(Goods().m_info->Data()->m_id, kPearls);
    EXPECT_TRUE(Goods().m_info->Data()->IsSoldOut());
    world.Click("UIMall/Buy");  // greyed
    world.Advance(0.5f);
    EXPECT_EQ(Helpers::playerData().m_gold, before - 400);
    // BoughtBy gives the rich role two of it from the start, which uses up its limit.
    Choose(kSoldOut);
    EXPECT_EQ(Goods().m_info->m_count->Value(), 0);
}

TEST_F(MallInPlay, PagesThatWereLostWithTheLinkAreAskedForAgain) {
    MallManager::Empty();
    world.LoseLink();
    world.Advance(2);
    // One page for each of the three requests sent on entering: Drinks comes with the one for
    // None, the others have their own. The test opens no window that would ask for them.
    for (const MallType page : {MallType::Drinks, MallType::Gift, MallType::Guild})
        EXPECT_FALSE(Mall().GetMallItem(page).empty()) << static_cast<int>(page);
}

TEST(MallPages, ShowWhatANewVipLevelBrings) {
    constexpr int32_t kForVip = 108;
    PracticeWorld world(PracticeWorld::Who::New);
    const auto isOffered = [&] {
        // "2" is MallType::Gold. Opening the mall again matters: the new level just marks the Gold
        // page as old, and the request for it waits until the page is looked at.
        UIManager::instance().OpenAlone("UIMall", "2");
        world.Advance(0.5f);
        return std::ranges::count(Mall().GetMallItem(MallType::Gold), kForVip, &MallData::m_id) > 0;
    };
    EXPECT_FALSE(isOffered());
    c2gs_chat line;
    line.set_channel_id(1);
    // The practice server takes this chat line as a recharge, which raises the role's VIP level.
    line.set_msg("充值 5000");
    MapServer::instance().Send(line);
    world.Advance(0.5f);
    EXPECT_TRUE(isOffered());
}

TEST_F(MallInPlay, OffersInOtherWindowsCostWhatTheyAreToldFor) {
    constexpr int32_t kFeathers = 805;  // the first one of a day is cheaper
    UIManager::instance().OpenAlone("UIWing");
    world.Advance(0.5f);
    const auto price = [this] { return world.Text("UIWing/BtnBuy/Price"); };
    EXPECT_EQ(price(), "12");
    // The answer is held back beyond the loss of the link, so the price of 20 has to come from
    // asking for the list again.
    world.server.Treat(GameCode::cmd_gs2c_gift_shop_buy, {.delay = 9});
    Mall().SendBuyGift(kFeathers);
    world.Advance(0.5f);
    world.LoseLink();
    world.Advance(0.5f);
    EXPECT_EQ(price(), "20");
    // Purchases are kept for the day, so the count starts at zero again and the first price is
    // back.
    world.PassDays(1);
    EXPECT_EQ(price(), "12");
}

TEST_F(MallInPlay, AFullBagHasRoomOnItsStacks) {
    constexpr int32_t kSalve = 50000000, kRobe = 11012101;
    // The salve comes first, since its stack has to exist before robes take the remaining cells.
    // HasRoom must count the space on that stack.
    GiveItem(world.link, kSalve, 1, 1);
    while (FreeCells(*world.link.role) > 0) GiveItem(world.link, kRobe, 1, 1);
    Open(MallType::Drinks);
    const int32_t salves = UIHelper::GetItemNumber(kSalve);
    world.Click("UIMall/Buy");
    world.Advance(0.5f);
    EXPECT_EQ(UIHelper::GetItemNumber(kSalve), salves + 1);
}

TEST_F(MallInPlay, ComesBackAfterARecharge) {
    Open(MallType::Gold);
    world.Click("UIMall/Recharge");
    world.Advance(0.5f);
    EXPECT_FALSE(world.IsShown("UIMall"));
    world.Click("UIVipPrepaid/(Exit)Button");
    world.Advance(0.5f);
    EXPECT_TRUE(world.IsShown("UIMall"));
}

TEST_F(MallInPlay, EachPageTakesItsMoneyAndSaysWhatIsMissing) {
    constexpr int32_t kRing = 703;  // 6000 points
    Open(MallType::Credit);
    EXPECT_EQ(world.Text("UIMall/CreditNum"), "5200");
    world.Click("UIMall/Buy");
    world.Advance(0.5f);
    EXPECT_EQ(world.Text("UIMall/CreditNum"), "5150");
    // Nothing is chosen again: the selection has to survive the first purchase. 5150 - 50 = 5100.
    world.Click("UIMall/Buy");  // the same once more
    world.Advance(0.5f);
    EXPECT_EQ(world.Text("UIMall/CreditNum"), "5100");
    Choose(kRing);
    // 5100 points are too few for 6000, so the total is marked, and a click on Buy brings the
    // hint.
    EXPECT_EQ(world.Text("UIMall/Total"), "[#worse]6000[-]");
    world.Click("UIMall/Buy");
    world.Advance(0.5f);
    EXPECT_EQ(world.Text("UICommonHint/Text"), "积分不足，不能购买。");
}
