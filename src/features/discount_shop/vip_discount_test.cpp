/*
 * Plays through the VIP bundles in a practice world, by clicks on the real panels. One test
 * follows a new player from refusal through recharge to purchase, the other lets the list change
 * under an open question. World time has to be advanced after clicks and messages, because answers
 * arrive with it.
 */
#include <gtest/gtest.h>

#include "features/activities/activity_manager.h"
#include "features/discount_shop/vip_discount.h"
#include "features/recharge/recharge_practice.h"
#include "items/items_practice.h"
#include "net/servers.h"
#include "proto/chat.pb.h"
#include "support/practice_world.h"
#include "ui/ui_helper.h"
#include "ui/ui_manager.h"

TEST(VipDiscount, EachBundleIsSoldOnceFromItsLevelOn) {
    PracticeWorld world(PracticeWorld::Who::New);
    const auto click = [&](const char* path) {
        world.Click(path);
        world.Advance(0.5f);
    };
    UIManager::instance().OpenAlone("UIRewardActivity", "35");
    world.Advance(0.5f);
    click("VipDiscountPage/Prizes/Buy");
    EXPECT_NE(world.Text("UICommonHint/Text").find("VIP1"), std::string::npos);
    click("UICommonHint/LeftButton");

    // A chat line makes the practice server credit the recharge, which raises the VIP level enough
    // for the first bundle.
    ProtoNetWorkMessage::c2gs_chat line;
    line.set_channel_id(1);
    line.set_msg("充值 80");
    MapServer::instance().Send(line);
    world.Advance(0.5f);
    // Counted before the purchase, so that the check below measures just what the bundle adds.
    const int32_t sand = UIHelper::GetItemNumber(40000001);
    click("VipDiscountPage/Prizes/Buy");
    click("UICommonHint/RightButton");
    EXPECT_EQ(UIHelper::GetGold(), 50);
    EXPECT_EQ(UIHelper::GetItemNumber(40000001), sand + 20);
    EXPECT_NE(world.Text("VipDiscountPage/Prizes/Condition").find("VIP3"), std::string::npos);  // what is left
}

// The first purchase is answered while he reads the question about the second, and sinks to the end of the list.
TEST(VipDiscount, WhatTheQuestionNamesIsBought) {
    PracticeWorld world;
    UIManager::instance().OpenAlone("UIRewardActivity", "35");
    world.Advance(0.5f);
    const auto offers = ActivityManager::instance().Get<VipDiscountActivityData>(Activity_Type::VipDiscount);
    // Noted by number now, because positions in the list change once the first bundle is sold.
    const int32_t first = offers->prize()[0]->prizeIndex(), second = offers->prize()[1]->prizeIndex();
    // The three clicks take 0.6 seconds. The first purchase is confirmed at 0.2, so its answer,
    // 1.5 seconds later, finds the second question already open.
    world.server.Treat(GameCode::cmd_gs2c_get_active_award, {.delay = 1.5f});
    for (const char* path :
         {"VipDiscountPage/Prizes/Buy", "UICommonHint/RightButton", "VipDiscountPage/Prizes(Clone)/Buy"}) {
        world.Click(path);
        world.Advance(0.2f);
    }
    world.Advance(2);
    // Without this reordering the test would prove nothing: a purchase by row position would pick
    // the right bundle too.
    ASSERT_NE(offers->prize()[0]->prizeIndex(), first);
    world.Click("UICommonHint/RightButton");
    world.Advance(2);
    EXPECT_EQ(offers->GetActivityPrizeData(second)->prizeState(), ActivityPrizeState_Type::Yet);
}
