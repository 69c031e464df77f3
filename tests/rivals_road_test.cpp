/*
 * Plays an arena fight and a carriage escort from the window to the reward. Both go through Until,
 * which lets the world run until a condition holds and fails the test if it takes too long. The
 * conditions follow the order of the events, so each wait begins where the one before has ended.
 */
#include <gtest/gtest.h>

#include "combat/auto_realize.h"
#include "features/arena/arena_data.h"
#include "features/escort/carriage_manager.h"
#include "framework/helpers/helpers.h"
#include "player/player_data.h"
#include "scene/scene_helper.h"
#include "support/practice_world.h"
#include "ui/ui_manager.h"
#include "units/main_character.h"
#include "units/player_manager.h"

namespace {
struct RivalsRoad : testing::Test {
    static UArenaData& Arena() { return UArenaData::instance(); }
    static CarriageManager& Escort() { return CarriageManager::instance(); }
    // Looks before each half second of game time, so 60 seconds mean at most 120 steps, and a
    // condition that already holds costs no time. It asks once more at the end, so the condition
    // must bear being called again after it was true.
    template <class F>
    bool Until(const F& applies, int32_t seconds = 60) {
        for (int32_t i = 0; i < seconds * 2 && !applies(); ++i) world.Advance(0.5f);
        return applies();
    }
    // The map's type alone is not enough, as the scene may still be changing. Both together mean
    // that he has arrived.
    static bool IsInArena() {
        return SceneHelper::s_currentMapType() == Map_Type::FightLand && !SceneHelper::IsChanging();
    }
    PracticeWorld world;
};
}  // namespace

// Who wins finds the window open again, with his new rank.
TEST_F(RivalsRoad, LeadsThroughTheArenaAndBack) {
    UIManager::instance().OpenAlone("UIArena");
    world.Advance(0.5f);
    const int32_t rank = Arena().Rank, left = Arena().Degree, aim = Arena().Challenge_Players.front().m_rank;
    // A smaller number is the better rank. The test needs an opponent above the player, or winning
    // would not move him.
    ASSERT_LT(aim, rank);
    world.Click("UIArena/Opponents_1/Challenge");
    ASSERT_TRUE(Until(&IsInArena, 20));
    // He arrives before the fight begins, and the start must then come by itself within ten
    // seconds.
    EXPECT_FALSE(Helpers::instance().IsBeginFight);
    ASSERT_TRUE(Until([] { return Helpers::instance().IsBeginFight; }, 10));
    const Ref<PlayerBase> mirror = PlayerManager::instance().Find(Arena().m_curPlayerId);
    ASSERT_TRUE(mirror);
    EXPECT_TRUE(mirror->IsShown());
    // Taken once the fight is on, so a later drop must come from it.
    const int32_t full = Helpers::playerInfo().m_HP;
    ASSERT_TRUE(Until([&] { return Helpers::playerInfo().m_HP < full; }, 20)) << "the mirror fights back";
    ASSERT_TRUE(Until([&] { return world.IsShown("UICopyMapFinishFace/Won"); }, 150));
    ASSERT_TRUE(Until([&] { return !IsInArena() && world.IsShown("UIArena/Opponents_1/Challenge"); }, 40));
    // The winner takes the rank of the one he beat, and one try is used up: with 10 left before,
    // the window shows 9.
    EXPECT_EQ(Arena().Rank, aim);
    EXPECT_EQ(world.Text("UIArena/CuRewards/MineRank"), ToText(aim));
    EXPECT_EQ(world.Text("UIArena/DegreeValue"), ToText(left - 1));
    world.Click("UIArena/Record");
    // The record must contain the word for a win.
    EXPECT_NE(world.Text("UIArena/RecordItems").find("获胜"), std::string::npos);
}

// From the window to the reward without another touch, and then the next one is offered.
TEST_F(RivalsRoad, LeadsBesideACarriageToTheReward) {
    const int32_t coins = Helpers::playerData().m_bindCoin;
    UIManager::instance().OpenAlone("UICarriage");
    world.Advance(0.5f);
    world.Click("UICarriage/Btn");
    ASSERT_TRUE(Until([] { return Escort().m_CarriageState == CarriageState::EscortCarriage; }));
    EXPECT_FALSE(world.IsShown("UICarriage/Btn"));
    EXPECT_TRUE(CarriageManager::IsBeside());
    // The state may change before the carriage itself can be found, so this is waited for
    // separately.
    ASSERT_TRUE(Until([] { return Escort().Find(Escort().m_CarriageId); }, 10));
    float farthest = 0;
    // Measures the distance at each look while the escort lasts and ends when the state changes.
    // Moments without a carriage are passed over, and farthest keeps the largest distance seen.
    ASSERT_TRUE(Until([&] {
        if (Escort().m_CarriageState != CarriageState::EscortCarriage) return true;
        const auto carriage = Escort().Find(Escort().m_CarriageId);
        const Vector3 self = MainCharacter::instance()->m_control->Object().Position();
        if (carriage) farthest = std::max(farthest, Distance(carriage->Object().Position(), self));
        return false;
    }));
    EXPECT_LT(farthest, 20);
    ASSERT_TRUE(Until([&] { return world.IsShown("UINpcTalk"); }));
    // The talk has opened by itself. This call hands the carriage in, and the hint with the reward
    // must take the place of the talk.
    Escort().OpenEndCarriage();
    ASSERT_TRUE(Until([&] { return world.IsShown("UICommonHint/RightButton"); }, 5));
    EXPECT_FALSE(world.IsShown("UINpcTalk"));
    EXPECT_GT(Helpers::playerData().m_bindCoin, coins) << world.Text("UICommonHint/Text");
    EXPECT_EQ(Escort().m_CarriageState, CarriageState::None);
    world.Click("UICommonHint/RightButton");
    // The next escort may be offered by the window or by the talk, so either will do.
    EXPECT_TRUE(Until([&] { return world.IsShown("UICarriage/Btn") || world.IsShown("UINpcTalk"); }));
}
