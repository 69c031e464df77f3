/*
 * Sends a new role to hunt by automatic battle and checks what comes of it: growth and loot, or a
 * fall and the ways back to life. GoHunting and Falls bring about the two situations that the
 * tests start from, both by way of Until, which moves the world on until a condition holds. Some
 * values are set directly in the server's or the scene's records, so that a fall or a contest
 * comes about without the long way there.
 */
#include <gtest/gtest.h>

#include "combat/auto_realize.h"
#include "config/map_config.h"
#include "features/function_bar/flight.h"
#include "framework/helpers/helpers.h"
#include "game/game_global_data.h"
#include "player/player_data.h"
#include "player/player_practice.h"
#include "scene/map_data.h"
#include "scene/map_practice.h"
#include "scene/scene_helper.h"
#include "support/practice_world.h"
#include "units/main_character.h"
#include "units/unit_records.h"

namespace {
constexpr int32_t kBamboo = 1004;

struct FightRoad : testing::Test {
    PracticeWorld world{PracticeWorld::Who::New};

    void GoHunting() {
        const XmlConfigMap* map = XmlConfigMapData::instance().GetMapXml(kBamboo);
        ASSERT_TRUE(map && map->Get<MonsterXmlConfig>());
        // The first monster's place in the map's data serves as the goal.
        const Vector3 place = map->Get<MonsterXmlConfig>()->m_data.front().position;
        AutoRealize::instance().BeginFindWayAndReachTargetAutoFight({kBamboo, place});
        Until([] { return AutoRealize::instance().AutoFightState(); });
    }
    template <class F>
    bool Until(const F& applies, int32_t seconds = 120) {
        // Half a second a step, so 120 seconds are 240 steps. The condition is asked once more
        // afterwards, and that answer is the result.
        for (int32_t i = 0; i < seconds * 2 && !applies(); ++i) world.Advance(0.5f);
        return applies();
    }
    // The next blow is his last, whatever he drinks.
    void Falls() {
        // A reference into the server's record, so writing to it changes the fighter himself.
        int32_t& hp = FighterOf(*world.link.role).hp;
        EXPECT_TRUE(Until([&] {
            // Set again at each step, which undoes any healing. At 0 it is left alone, or he would
            // be brought back to life here.
            if (hp > 0) hp = 1;
            return MainCharacter::IsDead();
        }));
    }
    int32_t Dead() {
        int32_t dead = 0;
        for (const PracticeUnit& unit : PracticeTravel::Units(world.link)) dead += unit.IsDead();
        return dead;
    }
};
}  // namespace

// By itself it finds the hunting ground, kills, takes what falls and grows.
TEST_F(FightRoad, AutomaticBattleKillsAndGrows) {
    GoHunting();
    ASSERT_EQ(GameGlobalData::instance().mapData().m_mapID, kBamboo);
    const int32_t level = Helpers::level();
    EXPECT_TRUE(Until([&] { return Helpers::level() > level; }));
    EXPECT_GT(Dead(), 0);
    // Either of the two items is enough, as their piles are added together.
    EXPECT_GT(Helpers::GetPileNumber(50000000) + Helpers::GetPileNumber(50010001), 0);
}

TEST_F(FightRoad, WhoFallsMayComeBack) {
    GoHunting();
    Falls();
    world.Advance(1);  // until he lies there
    EXPECT_FALSE(AutoRealize::instance().AutoFightState());
    ASSERT_TRUE(Until([&] { return world.IsShown("UIReviveHint/Home"); }, 10));
    // The dead can't fly off; this is asked while the revival window is up.
    EXPECT_FALSE(Flight::To({.place = {kBamboo, {}}}));
    world.Click("UIReviveHint/Home");
    world.Advance(1);
    EXPECT_FALSE(MainCharacter::IsDead());
    // More than the single point that he was held at before the fall.
    EXPECT_GT(Helpers::playerInfo().m_HP, 1);
    EXPECT_FALSE(world.IsShown("UIReviveHint/Home"));
    EXPECT_FALSE(AutoRealize::instance().AutoFightState());
}

TEST_F(FightRoad, WhoDidNotTopUpForItIsOnlyAskedAgain) {
    GoHunting();
    Falls();
    ASSERT_TRUE(Until([&] { return world.IsShown("UIReviveHint/Home"); }, 10));
    // Pressed in this order, each in the window that should have come up by then; at the end the
    // choice of revival must still stand.
    for (const char* button :
         {"UIReviveHint/StrongHere", "UICommonHint/RightButton", "UIFirstPay/Claim", "UIVipPrepaid/(Exit)Button"}) {
        world.Click(button);
        world.Advance(0.5f);
    }
    EXPECT_TRUE(world.IsShown("UIReviveHint/Home"));
    EXPECT_FALSE(world.IsShown("UIFirstPay"));
}

TEST_F(FightRoad, WhoRevivesOnTheSpotFightsOn) {
    GoHunting();
    Falls();
    ASSERT_TRUE(Until([&] { return world.IsShown("UIReviveHint/Home"); }, 10));
    MainCharacter::RequestRecoverLife(RecoverType::NormalGold);
    world.Advance(1);
    // Reviving where he fell takes the battle up again, while going home leaves it off.
    EXPECT_TRUE(AutoRealize::instance().AutoFightState());
}

// On the field of a contest nobody goes home.
TEST_F(FightRoad, WhoFallsInAContestRevivesThere) {
    GoHunting();
    // Set before the fall, so that the revival window is chosen for a contest.
    SceneHelper::Current().mapType = Map_Type::KungFu;
    const Vector3 place = PracticeTravel::Place(world.link);
    Falls();
    ASSERT_TRUE(Until([&] { return world.IsShown("UIReviveHint/Contest"); }, 10));
    EXPECT_FALSE(world.IsShown("UIReviveHint/Home"));
    world.Click("UIReviveHint/Contest");
    world.Advance(1);
    EXPECT_FALSE(MainCharacter::IsDead());
    // Near is enough, since he may have moved during the fight.
    EXPECT_LT(Distance(PracticeTravel::Place(world.link), place), 15);
}
