/*
 * Tests the shop from both ends. PracticeWorld runs the client against the practice server and
 * clicks through the real windows, while TestClient has messages put in by hand and looks at what
 * was sent. The cases cover selling once, late and lost answers, the countdown's single question
 * and the ban on buying while goods change. Time moves only through Advance, so each wait has to
 * be longer than the delay it covers.
 */
#include <gtest/gtest.h>

#include "features/discount_shop/discount_manager.h"
#include "framework/helpers/helpers.h"
#include "proto/shop.pb.h"
#include "support/practice_world.h"
#include "ui/ui_helper.h"
#include "ui/ui_manager.h"

using namespace ProtoNetWorkMessage;

namespace {
constexpr int32_t kScroll = 40000201;
const MallList& Goods() { return DiscountManager::instance().m_list; }
}  // namespace

TEST(DiscountShop, EachThingIsSoldOnceUntilTheGoodsChange) {
    PracticeWorld world;
    world.Click("TopRightButtons/Fold");
    world.Advance(0.5f);
    world.Click("TopRightButtons/Discount");
    world.Advance(0.5f);
    ASSERT_EQ(Goods().size(), 8U);
    // Read before the first touch, as the fixed point for both passes below.
    const int32_t gold = UIHelper::GetGold(), price = Goods()[0]->m_sellPrice;
    // The second touch falls on a thing already sold, and gold must still be down by one price,
    // not two.
    for (int32_t touch = 0; touch < 2; ++touch) {
        world.Click("UIDicsount/Buy");
        world.Advance(0.5f);
        EXPECT_TRUE(Goods()[0]->IsSoldOut());
        EXPECT_EQ(UIHelper::GetGold(), gold - price);
    }

    // A scroll pays for this refresh, and place 1 must then hold another thing that can be bought
    // again.
    const int32_t scrolls = UIHelper::GetItemNumber(kScroll), first = Goods()[0]->m_itemID;
    world.Click("UIDicsount/Refresh");
    world.Advance(0.5f);
    EXPECT_EQ(UIHelper::GetItemNumber(kScroll), scrolls - 1);
    EXPECT_NE(Goods()[0]->m_itemID, first);
    EXPECT_FALSE(Goods()[0]->IsSoldOut());

    const int32_t second = Goods()[0]->m_itemID, due = DiscountManager::instance().time;
    // Nobody clicks here: the window asks by itself when its countdown ends. The 3 seconds beyond
    // the due time leave room for its timer, which ticks once a second, and for the answer.
    world.Advance(static_cast<float>(due - Helpers::serverTime()) + 3);
    EXPECT_NE(Goods()[0]->m_itemID, second);
    EXPECT_GT(DiscountManager::instance().time, due);
}

TEST(DiscountShop, ALateAnswerOpensNothingOverAnotherWindow) {
    PracticeWorld world;
    world.server.Treat(GameCode::cmd_gs2c_discount_shop_op, {.delay = 1.5f});
    UIManager::instance().OpenUI("UIChat");
    // The answer takes 1.5 seconds and is still under way after the first half second. In the
    // first pass nothing more is opened and the shop must appear, even with UIChat opened before;
    // in the second UIForge comes up alone meanwhile and the shop must stay away.
    for (const bool opensAnother : {false, true}) {
        world.Click("TopRightButtons/Fold");
        world.Advance(0.5f);
        world.Click("TopRightButtons/Discount");
        world.Advance(0.5f);
        if (opensAnother) UIManager::instance().OpenAlone("UIForge");
        world.Advance(2);
        EXPECT_NE(world.IsShown("UIDicsount"), opensAnother);
        UIManager::instance().CloseAllUI();
    }
}

// Other goods were paid for, and what they are was told to the lost link.
TEST(DiscountShop, WhatLiesThereIsWhatIsSold) {
    PracticeWorld world;
    DiscountRequests::List();
    world.Advance(0.5f);
    // The refresh reaches the server and changes the goods there, but its answer is held back, so
    // the client still shows the old ones.
    world.server.Treat(GameCode::cmd_gs2c_discount_shop_op, {.times = 0});
    DiscountRequests::Refresh();
    world.Advance(0.5f);
    world.server.Treat(GameCode::cmd_gs2c_discount_shop_op, {.delay = 6});
    world.LoseLink();
    world.Advance(0.5f);
    UIManager::instance().CloseAllUI();
    // Longer than the 6 seconds by which the answer to the new question is delayed.
    world.Advance(7);
    EXPECT_FALSE(world.IsShown("UIDicsount"));  // by itself
    const MallData& first = *Goods()[0];
    const int32_t owned = UIHelper::GetItemNumber(first.m_itemID);
    DiscountRequests::Buy(first.m_id);
    world.Advance(0.5f);
    // The purchase goes by place, so the right item arrives only if the client's list has caught
    // up with the server's.
    EXPECT_EQ(UIHelper::GetItemNumber(first.m_itemID), owned + first.m_pieces);
}

// A server whose next goods are already due when it tells of them isn't asked again and again.
TEST(DiscountShop, AsksOnceWhenItsCountdownHasRunOut) {
    TestClient client;
    UIManager::instance().OpenUI("UIDicsount");
    gs2c_discount_shop_op goods;
    const auto tell = [&](int32_t due) {
        goods.set_refresh_time(static_cast<int32_t>(Helpers::serverTime()) + due);
        client.Receive(goods);
        client.Advance(3);
    };
    // Already due on arrival, so no countdown ever ran and nothing may be asked. With 2 seconds
    // left one does run and end within the 3 that pass, which calls for a question. The last step
    // shows that the earlier countdown isn't remembered.
    tell(-1);
    EXPECT_FALSE(client.Sent<c2gs_discount_shop_op>());
    tell(2);
    EXPECT_TRUE(client.Sent<c2gs_discount_shop_op>());
    tell(-1);
    EXPECT_FALSE(client.Sent<c2gs_discount_shop_op>());
}

TEST(DiscountShop, SellsNothingWhileItsGoodsChange) {
    TestClient client;
    DiscountRequests::Refresh();
    // Refused because the refresh is unanswered. Even an empty list ends the wait, and the true
    // below means only that the request went out.
    EXPECT_FALSE(DiscountRequests::Buy(1));
    client.Receive(gs2c_discount_shop_op());
    EXPECT_TRUE(DiscountRequests::Buy(1));
}
