/*
 * Plays the gift window against the practice server, from the click to the items in the bag.
 * Windows are opened by the number of their activity, 52 for recharges and 53 for levels, and the
 * checks compare what is shown with what the manager answers.
 */
#include "features/vip/big_gift.h"

#include <gtest/gtest.h>

#include "items/items_practice.h"
#include "net/servers.h"
#include "player/player_practice.h"
#include "proto/chat.pb.h"
#include "support/practice_world.h"
#include "ui/ui_helper.h"
#include "ui/ui_manager.h"

namespace {
struct BigGifts : testing::Test {
    void Open(const char* type) {
        UIManager::instance().OpenAlone("UIBigGift", type);
        // The time lets the requests, their replies and the refresh of the window run before
        // anything is checked.
        world.Advance(0.5f);
    }
    void Click(const char* path) {
        world.Click(path);
        world.Advance(0.5f);
    }
    PracticeWorld world{PracticeWorld::Who::New};
};
}  // namespace

TEST_F(BigGifts, OneForTodaysRechargeAndOneForTomorrow) {
    Open("52");
    EXPECT_EQ(world.Text("UIBigGift/Claim/Go"), "前往充值");
    // The practice server takes this chat line as a recharge of 500, which is enough for today's
    // gift.
    ProtoNetWorkMessage::c2gs_chat line;
    line.set_channel_id(1);
    line.set_msg("充值 500");
    MapServer::instance().Send(line);
    world.Advance(0.5f);
    const int32_t sand = UIHelper::GetItemNumber(40000001);
    Click("UIBigGift/Claim/Take");
    EXPECT_EQ(UIHelper::GetItemNumber(40000001), sand + 50);
    EXPECT_FALSE(world.IsShown("UIBigGift/Claim/Take"));
    Open("52");  // begins with the one that is still to come
    EXPECT_EQ(world.Text("UIBigGift/Claim/Go"), "明日可领");
    EXPECT_TRUE(BigGiftMgr::instance().IsOffered(Activity_Type::OnceRechargeGift));
    EXPECT_FALSE(BigGiftMgr::instance().Waits(Activity_Type::OnceRechargeGift));
    world.PassDays(1);
    EXPECT_TRUE(BigGiftMgr::instance().Waits(Activity_Type::OnceRechargeGift));
}

TEST_F(BigGifts, WhoseAnswerWasLostIsSeenToBeTaken) {
    GiveExperience(world.link, 100'000'000);
    world.Advance(0.5f);
    Open("53");
    // The server books this claim, but its reply doesn't arrive. The second click is therefore
    // refused as taken before, and the states asked for after that refusal hide the button.
    world.ClickUnheard("UIBigGift/Claim/Take", GameCode::cmd_gs2c_special_gift_reward);
    Click("UIBigGift/Claim/Take");
    EXPECT_FALSE(world.IsShown("UIBigGift/Claim/Take"));
}

TEST_F(BigGifts, ALevelBringsItsGiftAtOnce) {
    EXPECT_FALSE(BigGiftMgr::instance().Waits(Activity_Type::LevelBigGift));
    GiveExperience(world.link, 100'000'000);
    world.Advance(0.5f);
    EXPECT_TRUE(BigGiftMgr::instance().Waits(Activity_Type::LevelBigGift));
    Open("53");
    Click("UIBigGift/Claim/Take");
    // A refresh keeps the chosen tab, so the second gift has to be opened by hand. IsOffered turns
    // false only once both are taken.
    Click("UIBigGift/Tabs_2");
    Click("UIBigGift/Claim/Take");
    EXPECT_FALSE(BigGiftMgr::instance().IsOffered(Activity_Type::LevelBigGift));
}
