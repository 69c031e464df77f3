/*
 * Plays the hunt through its page in a practice world, and once with a bare client that is fed a
 * message by hand. The first two tests open the page, press its buttons and let time pass before
 * they look at the outcome. The third needs no page, as it only asks the manager for its state.
 */
#include <gtest/gtest.h>

#include "features/people_boss/people_boss.h"
#include "framework/helpers/helpers.h"
#include "player/player_practice.h"
#include "proto/open_server.pb.h"
#include "support/practice_world.h"
#include "ui/ui_helper.h"
#include "ui/ui_manager.h"

using namespace ProtoNetWorkMessage;

namespace {
const std::string kPage = "UIOpenServerActivity/PeopleBossPage/";

// Lets half a second pass, so that the page has its content before a test reads or presses
// anything.
void Open(PracticeWorld& world) {
    UIManager::instance().OpenAlone("UIOpenServerActivity", "10");
    world.Advance(0.5f);
}
}  // namespace

TEST(PeopleBoss, AGroupIsRewardedOnceAllItsBossesHaveFallen) {
    PracticeWorld world;
    Open(world);
    world.Click(kPage + "NextButton");
    const std::string group = world.Text(kPage + "TitleName");
    EXPECT_FALSE(PeopleBossPkMgr::instance().GetPeopleBossPkState());
    // This one kill has to complete a group, since the state must turn from false to true by it.
    PracticeDeed::Tell(PracticeDeed::Kill, world.link, 2132, 1);
    world.Advance(0.5f);
    EXPECT_TRUE(PeopleBossPkMgr::instance().GetPeopleBossPkState());
    const int32_t gold = UIHelper::GetBindGold();
    // Two presses in a row, yet the gold may grow by 100 only once.
    for (int32_t press = 0; press < 2; ++press) world.Click(kPage + "PKBtn");
    world.Advance(0.5f);
    EXPECT_EQ(UIHelper::GetBindGold(), gold + 100);
    EXPECT_NE(world.Text(kPage + "TitleName"), group);  // on to what isn't claimed
    EXPECT_FALSE(PeopleBossPkMgr::instance().GetPeopleBossPkState());
}

TEST(PeopleBoss, LeadsToTheBossOrToWhoKnowsTheWay) {
    PracticeWorld world;
    Open(world);
    world.Click(kPage + "PKBtn");  // his dungeon has a keeper
    world.Advance(0.3f);
    world.Click("UICommonHint/RightButton");
    // Leaves time for what the hint's button sets going, which has to end in a talk.
    world.Advance(20);
    EXPECT_TRUE(world.IsShown("UINpcTalk"));
    Open(world);
    world.Click(kPage + "NextButton");
    world.Click(kPage + "PKBtn");
    world.Advance(0.5f);
    EXPECT_TRUE(world.IsShown("UIWorldBoss"));
}

TEST(PeopleBoss, ItsReminderEndsWithTheHunt) {
    TestClient client;
    gs2c_people_boss hunt;
    people_boss_team_data& group = *hunt.add_data();
    group.set_id(4);
    group.set_isgetrewards(PeopleBossGroup::Earned);
    // The hunt began 10 seconds ago and ends in 10, so advancing by 11 goes just past its end. The
    // group stays earned; time alone must end the reminder.
    hunt.set_start_time(static_cast<int32_t>(Helpers::serverTime()) - 10);
    hunt.set_end_time(static_cast<int32_t>(Helpers::serverTime()) + 10);
    client.Receive(hunt);
    EXPECT_TRUE(PeopleBossPkMgr::instance().GetPeopleBossPkState());
    client.Advance(11);
    EXPECT_FALSE(PeopleBossPkMgr::instance().GetPeopleBossPkState());
}
