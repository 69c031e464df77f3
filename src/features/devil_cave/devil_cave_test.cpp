/*
 * Plays the devil cave as a player would, against the practice server. The fixture walks to the
 * keeper and enters, so each test begins inside, in the time to get ready. The tests cover a fight
 * that is won, one without kills, refused requests, and answers that come late or not at all.
 * DevilcaveMgr holds what the client believes, and it is compared with the windows, the bag and
 * the map.
 */
#include <gmock/gmock.h>

#include "features/devil_cave/devilcave_mgr.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "game/game_global_data.h"
#include "proto/devilcave.pb.h"
#include "scene/map_data.h"
#include "support/heard_events.h"
#include "support/practice_world.h"
#include "ui/ui_helper.h"
#include "units/npc_manager.h"

using namespace ProtoNetWorkMessage;

namespace {
constexpr int32_t kCave = 1125, kReward = 43000007;
DevilcaveMgr& Cave() { return DevilcaveMgr::instance(); }

struct DevilCaveTest : testing::Test {
    static int32_t Map() { return GameGlobalData::instance().mapData().m_mapID; }
    // The world is a member and therefore ready before this body runs. The waits leave time for
    // the walk to the keeper, for his window and for the way into the cave.
    DevilCaveTest() {
        constexpr int32_t kKeeper = 100364;
        Helpers::GotoNPC(kKeeper);
        world.Advance(3);
        NpcManager::instance().Find(kKeeper)->OnClick();
        world.Advance(3);
        world.Click("UIDevilcaveNpc/Enter");
        world.Advance(9);
    }
    void PutTower(const char* button) {
        world.Click(std::string("UIDevilcave/") + button);
        world.Advance(6);  // he walks there
    }
    PracticeWorld world;
};

TEST_F(DevilCaveTest, TowersHoldTheDemonsAndEachKillPays) {
    ASSERT_EQ(Map(), kCave);
    const int32_t before = UIHelper::GetItemNumber(kReward);
    // The last two use the same button: the tower goes to a free place, so one kind can be put
    // more than once.
    for (const char* button : {"Towers_1", "Towers_2", "Towers_2"}) PutTower(button);
    EXPECT_EQ(Cave().mPutTowerCount, 3);
    world.Click("UIDevilcave/BtnStart");
    world.Advance(1);
    EXPECT_EQ(Cave().mState, DevilcaveMgr::DevilcaveActState::Start);
    EXPECT_FALSE(world.IsShown("UIDevilcave/BtnStart"));
    // Goes on for at most 150 seconds and stops as soon as the result is shown.
    for (int32_t i = 0; i < 150 && !world.IsShown("UIChallengeResult"); ++i) world.Advance(1);
    EXPECT_GT(Cave().mKillMonster, 10);
    EXPECT_THAT(world.Text("UIChallengeResult/Countdown"), testing::HasSubstr(Format("x{0}", Cave().mKillMonster)));
    // One piece of the reward for each kill, the same number that the result window names.
    EXPECT_EQ(UIHelper::GetItemNumber(kReward), before + Cave().mKillMonster);
    world.Advance(15);  // leads out by itself
    EXPECT_EQ(Map(), 1003);
}

TEST_F(DevilCaveTest, WhoHoldsNoDemonHasLost) {
    // Ends the fight from the server's side before a single demon was killed, which must show as
    // lost.
    world.link.Send(gs2c_devilcave_finish());
    world.Advance(0.5f);
    EXPECT_TRUE(world.IsShown("UIChallengeResult/Lost"));
}

TEST_F(DevilCaveTest, WhatIsRefusedCanBeTriedAgain) {
    gs2c_devilcave_start refused;
    refused.set_errcode(1);
    world.link.Send(refused);
    world.Advance(0.2f);
    // A refused start has to leave the button there to be pressed again.
    EXPECT_TRUE(world.IsShown("UIDevilcave/BtnStart"));

    // The place under the player's feet is free until a tower stands there.
    const DevilcaveMgr::TowerPos place = *Cave().NearestFree({17, 0, 15});
    Cave().ReveiceDevilcavePutTower(2, 0);
    // That answer put no tower, so the place must still be offered.
    EXPECT_EQ(Cave().NearestFree(place.place)->id, place.id);
    PutTower("Towers_1");
    EXPECT_NE(Cave().NearestFree(place.place)->id, place.id);

    HeardEvents heard;
    heard.On<UIEventEnum::NewMessage>();
    // Pretends that the towers are used up: the request must then end in a message to the player.
    Cave().mPutTowerCount = Cave().mTotalCount;
    Cave().RequestDevilcavePutTower(2181);
    EXPECT_NE(heard.Take(), "");
    world.Advance(35);  // nobody pressed: the fight begins by itself
    EXPECT_EQ(Cave().mState, DevilcaveMgr::DevilcaveActState::Start);
}

TEST_F(DevilCaveTest, WhatIsToldLateOrNeverCountsAllTheSame) {
    // The answer comes as late as PutTower waits, so it takes the further wait below to arrive.
    world.server.Treat(GameCode::cmd_gs2c_devilcave_put_tower, {.delay = 6});
    PutTower("Towers_1");
    world.Advance(6);
    world.server.Untreat(GameCode::cmd_gs2c_devilcave_put_tower);
    PutTower("Towers_1");  // on another place
    // The late answer and the prompt one must both count, and the second tower must not be sent to
    // the first one's place.
    EXPECT_EQ(Cave().mPutTowerCount, 2);
    // The answer to the start is not delivered, so the client has to learn from what follows that
    // the fight is on, and hide the button.
    world.server.Treat(GameCode::cmd_gs2c_devilcave_start, {.times = 0});
    world.Advance(35);
    EXPECT_FALSE(world.IsShown("UIDevilcave/BtnStart"));
    EXPECT_GT(Cave().TimeLeft(), 60);
    const auto through = [] { return Cave().mKillMonster + Cave().mPassMonster; };
    const int32_t before = through();
    world.LoseLink();
    world.Advance(28);  // less than it takes to get ready anew
    // The counts go on from where they were, which shows that the cave outlived the lost link and
    // did not begin again.
    EXPECT_GT(through(), before);
}
}  // namespace
