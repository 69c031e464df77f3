/*
 * Sends invitations and other unasked questions into a running world and watches the one hint
 * window in which they appear. They must queue behind an open question, stay away from players who
 * cannot enter, and wait out a change of map. The last test uses the same item twice in a row and
 * follows the map changes.
 */
#include <gtest/gtest.h>

#include "features/bosses/blood_boss.h"
#include "features/city_war/sand_city_manager.h"
#include "framework/helpers/helpers.h"
#include "proto/activity.pb.h"
#include "proto/character.pb.h"
#include "proto/siege.pb.h"
#include "proto/team.pb.h"
#include "scene/scene_helper.h"
#include "scene/scene_requests.h"
#include "support/practice_world.h"
#include "ui/ui_helper.h"

using namespace ProtoNetWorkMessage;

// What the game asks unasked, and what the player asks for twice.
namespace {
// Gives each test its own world. Shown() yields an empty text while the hint is closed, so one
// comparison covers both whether it is open and what it asks.
struct Questions : testing::Test {
    std::string Shown() { return world.IsShown("UICommonHint") ? world.Text("UICommonHint/Text") : ""; }
    PracticeWorld world;
};

TEST_F(Questions, InvitationsWaitUntilThePlayerHasAnswered) {
    gs2c_team_invite team;
    team.set_inviter_id(902);
    gs2c_active_info war;
    war.set_type(1);
    war.add_ids()->set_id(SandCityManager::m_Data()->id());
    // Started a second ago and ending in fifteen minutes, so the war is under way when the message
    // arrives.
    war.mutable_ids(0)->set_start_time(static_cast<int32_t>(Helpers::serverTime()) - 1);
    war.mutable_ids(0)->set_end_time(static_cast<int32_t>(Helpers::serverTime()) + 900);
    BloodBossMgr::instance().ReceiveBloodBossOpenInfo(0, false);

    bool isSold = false;
    UIHelper::Ask("sell?", [&] { isSold = true; });
    // Five invitations arrive while the first question is still open: team, war, citadel, full
    // experience and blood boss.
    world.link.Send(team);
    world.link.Send(war);
    world.link.Send(gs2c_newcitadel_has_open());
    world.link.Send(gs2c_notice_full_exp());
    BloodBossMgr::instance().ReceiveBloodBossOpenInfo(600, true);
    world.Advance(0.5f);
    EXPECT_EQ(Shown(), "sell?");
    world.Click("UICommonHint/RightButton");
    EXPECT_TRUE(isSold);
    // A set, so an invitation shown twice counts once and the size falls below five.
    std::set<std::string> asked;
    for (int32_t i = 0; i < 5; ++i) {
        world.Advance(0.6f);
        asked.insert(Shown());
        world.Click("UICommonHint/LeftButton");
    }
    EXPECT_EQ(asked.size(), 5U);
    world.Advance(0.6f);
    EXPECT_EQ(Shown(), "");
}

// Needs a new player, while the fixture builds the default one. It has a suite name of its own
// because googletest does not allow TEST and TEST_F in one suite.
TEST(Invitations, ReachNobodyWhoCannotEnter) {
    PracticeWorld world(PracticeWorld::Who::New);
    world.link.Send(gs2c_newcitadel_has_open());
    BloodBossMgr::instance().ReceiveBloodBossOpenInfo(600, true);
    world.Advance(0.5f);
    EXPECT_FALSE(world.IsShown("UICommonHint"));
}

TEST_F(Questions, AnInvitationOutlastsAChangeOfMap) {
    SceneRequests::TransferShoes(1005, {42, 0, 16}, ShoesUse_Type::MapPos, 0);
    // Goes frame by frame to catch the moment when the change begins, for at most 200 frames or
    // just under seven seconds. The invitation must arrive while the map is changing.
    for (int32_t i = 0; i < 200 && !SceneHelper::IsChanging(); ++i) world.Step(1 / 30.f);
    world.link.Send(gs2c_newcitadel_has_open());
    world.Advance(0.2f);
    EXPECT_EQ(Shown(), "");
    world.Advance(10);
    EXPECT_EQ(Shown(), Helpers::Language(303000008));
}

// The second right after the first has brought him there.
TEST_F(Questions, TwoScrollsInTurnBothLeadThere) {
    for (int32_t i = 0; i < 2; ++i) {
        world.Click("RightButtons/Quick_1");
        world.Advance(0.5f);
        for (int32_t n = 0; n < 100 && SceneHelper::IsChanging(); ++n) world.Advance(0.1f);
        ASSERT_FALSE(SceneHelper::IsChanging()) << i;
    }
}
}  // namespace
