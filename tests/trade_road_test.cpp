/*
 * Follows a new role through two trades, by pressing the game's own buttons in a practice world: a
 * thing is sold at the auction and paid for by mail, and a recharge made in the chat earns the
 * first gift. The fixture's Open and Click let time pass after each step, so that answers and
 * windows are there before the next one. Each test has a world of its own.
 */
#include <gtest/gtest.h>

#include "features/mail/mail_manager.h"
#include "features/mail/mail_requests.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "items/item_manager.h"
#include "items/items_practice.h"
#include "player/player_data.h"
#include "support/practice_world.h"
#include "ui/ui_helper.h"
#include "ui/ui_manager.h"

// Things become money, and money becomes things.
namespace {
struct TradeRoad : testing::Test {
    void Open(const char* window, const char* command = "") {
        UIManager::instance().OpenAlone(window, command);
        world.Advance(0.7f);
    }
    void Click(const char* path) {
        world.Click(path);
        world.Advance(0.7f);
    }
    PracticeWorld world{PracticeWorld::Who::New};
};
}  // namespace

TEST_F(TradeRoad, WhatIsPutUpIsSoldAndItsMoneyComesByMail) {
    constexpr int32_t kPowder = 40000034;
    GiveItem(world.link, kPowder, 5, 0);
    GiveCoins(world.link, 1000);
    GiveCoins(world.link, 100, PriceType::Gold);
    Open("UIActionHouse");
    Click("UIActionHouse/ConsignmentBtn");
    // Stands for choosing the powder in the bag: the page learns of its item through this event.
    Raise(UIEventEnum::Auction_ConsignmentItemChange, Helpers::playerData().m_items->GetPackageItemByConID(kPowder));
    Click("UIActionHouse/ConsignPage/Form/Button");  // all of it
    Click("UIActionHouse/Up");
    Click("UICommonHint/RightButton");
    EXPECT_EQ(UIHelper::GetItemNumber(kPowder), 0);
    Click("UIActionHouse/ShelfBtn");
    EXPECT_TRUE(world.IsShown("UIActionHouse/ShelfPage/Goods"));
    // A little over a minute is enough for the goods to find a buyer and leave the shelf.
    world.Advance(61);
    EXPECT_FALSE(world.IsShown("UIActionHouse/ShelfPage/Goods"));

    // Read only now, so that what the sale cost beforehand doesn't count and the difference is the
    // mail's 45 alone.
    const int32_t gold = UIHelper::GetGold();
    MailRequests::TakeGoods({MailManager::instance().data().at(0).mailId});
    world.Advance(1);
    EXPECT_EQ(UIHelper::GetGold(), gold + 45);
}

TEST_F(TradeRoad, WhoRechargesClaimsHisFirstGift) {
    Open("UIChat");
    Click("UIChat/Channels_4");
    world.Type("UIChat/Input", "充值 300");
    world.Advance(0.5f);
    Click("UIChat/Send");
    // The new role began without gold, so the sum is exact. Without it the gift can't be claimed,
    // hence the stop here.
    ASSERT_EQ(UIHelper::GetGold(), 300);
    EXPECT_EQ(world.Text("HeadInfo/Vip"), "VIP2");
    UIManager::instance().CloseUI(*UIManager::instance().GetUI("UIChat"));  // it stays when all are closed
    world.Advance(0.5f);
    Click("TopRightButtons/Fold");
    Click("TopRightButtons/FirstPay");
    Click("UIFirstPay/Take");
    EXPECT_EQ(UIHelper::GetItemNumber(11012301), 1);
    EXPECT_FALSE(world.IsShown("TopRightButtons/FirstPay"));
}
