#include <gtest/gtest.h>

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

    ProtoNetWorkMessage::c2gs_chat line;
    line.set_channel_id(1);
    line.set_msg("充值 80");
    MapServer::instance().Send(line);
    world.Advance(0.5f);
    const int32_t sand = UIHelper::GetItemNumber(40000001);
    click("VipDiscountPage/Prizes/Buy");
    click("UICommonHint/RightButton");
    EXPECT_EQ(UIHelper::GetGold(), 50);
    EXPECT_EQ(UIHelper::GetItemNumber(40000001), sand + 20);
    EXPECT_NE(world.Text("VipDiscountPage/Prizes/Condition").find("VIP3"), std::string::npos);  // what is left
}
