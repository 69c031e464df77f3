/*
 * Plays through the arena window from the first click to the result of a fight, in a practice
 * world whose server can hold back or drop its answers. The fixture opens the window and lets half
 * a second pass before a test body starts. Time moves when a test calls world.Advance, so a click
 * is followed by an Advance or by Until before its effect is checked. Some tests write to
 * UArenaData or to the fighter's hp directly, to reach a state quickly or to prove that a later
 * value came from the server.
 */
#include <gtest/gtest.h>

#include "features/arena/arena_data.h"
#include "framework/helpers/helpers.h"
#include "items/items_practice.h"
#include "net/servers.h"
#include "player/player_data.h"
#include "player/player_practice.h"
#include "proto/arena.pb.h"
#include "scene/map_practice.h"
#include "scene/scene_helper.h"
#include "support/practice_world.h"
#include "ui/ui_manager.h"
#include "units/main_character.h"

using namespace ProtoNetWorkMessage;

namespace {
struct ArenaTest : testing::Test {
    ArenaTest() {
        UIManager::instance().OpenUI("UIArena");
        world.Advance(0.5f);
    }
    static UArenaData& Arena() { return UArenaData::instance(); }
    // Looks twice per simulated second: 20 seconds make at most 40 steps. The last call after the
    // loop lets a condition count that comes true on the final step. It also means that a
    // condition with side effects runs once more after it has succeeded.
    template <class F>
    bool Until(const F& applies, int32_t seconds = 150) {
        for (int32_t i = 0; i < seconds * 2 && !applies(); ++i) world.Advance(0.5f);
        return applies();
    }
    // While the map is changing this is false, so its negation doesn't yet mean that the player is
    // back home.
    static bool IsInArena() {
        return SceneHelper::s_currentMapType() == Map_Type::FightLand && !SceneHelper::IsChanging();
    }
    // ASSERT_TRUE needs a function that returns void, and a failure here leaves GoIn, not the test
    // that called it.
    void GoIn() {
        world.Click("UIArena/Opponents_1/Challenge");
        ASSERT_TRUE(Until(&IsInArena, 20));
    }
    PracticeWorld world;
};

TEST_F(ArenaTest, WhoLosesComesBackAlive) {
    GoIn();
    ASSERT_TRUE(Until([&] {
        int32_t& hp = FighterOf(*world.link.role).hp;
        // Held at 1, the role falls to the next hit. An hp that has reached 0 is left alone, or
        // the wait would undo the very death it waits for.
        if (hp > 0) hp = 1;
        return MainCharacter::IsDead();
    }));
    ASSERT_TRUE(Until([&] { return world.IsShown("UICopyMapFinishFace"); }, 10));
    EXPECT_FALSE(world.IsShown("UIReviveHint/Home"));
    // Being out of the arena is also true during the map change, so the button of the reopened
    // window has to show as well.
    ASSERT_TRUE(Until([&] { return !IsInArena() && world.IsShown("UIArena/Opponents_1/Challenge"); }, 40));
    EXPECT_FALSE(MainCharacter::IsDead());
    // The fight held him at 1, so more than that shows that he was healed and not merely set on
    // his feet.
    EXPECT_GT(Helpers::playerInfo().m_HP, 1);
}

TEST_F(ArenaTest, AnEndThatWasLostWithTheLinkIsToldAgain) {
    GoIn();
    ASSERT_TRUE(Until([] { return Helpers::instance().IsBeginFight; }, 10));
    // With .times = 0 the end of the fight doesn't arrive. The treatment is lifted before the link
    // is lost, so that the message can get through after the reconnect.
    world.server.Treat(GameCode::cmd_gs2c_end_arena, {.times = 0});
    FighterOf(*world.link.role).hp = 0;
    world.Advance(1);
    world.server.Untreat(GameCode::cmd_gs2c_end_arena);
    world.LoseLink();
    EXPECT_TRUE(Until([&] { return world.IsShown("UICopyMapFinishFace/Lost"); }, 5));
    // Exactly one record: the fight is neither missing nor entered twice.
    EXPECT_EQ(Arena().Challenge_Msgs.size(), 1U);
}

TEST_F(ArenaTest, TwoOpponentsInTurnCostOneChallenge) {
    const int32_t before = Arena().Degree;
    // The answer takes 1.5 seconds and the second click comes after 0.7, while the first challenge
    // is still open.
    world.server.Treat(GameCode::cmd_gs2c_begin_start_arena, {.delay = 1.5f});
    world.Click("UIArena/Opponents_1/Challenge");
    world.Advance(0.7f);
    world.Click("UIArena/Opponents_2/Challenge");
    ASSERT_TRUE(Until(&IsInArena, 20));
    // Leaves time for a second charge to arrive before the challenges are counted.
    world.Advance(2);
    EXPECT_EQ(Arena().Degree, before - 1);
}

TEST_F(ArenaTest, AnEndWithoutItsEntryIsToldByTheNewestOne) {
    gs2c_end_arena end;
    end.set_exp(0);
    end.set_coin(0);
    end.set_exp_id(0);
    end.set_coin_id(0);
    // Goes out before mutable_msg is called, so this end carries no entry at all. The next one has
    // an entry that was won, and the last has none again.
    world.link.Send(end);
    challenge_msg& fight = *end.mutable_msg();
    fight.set_name("");
    fight.set_mirror_name("燕归");
    fight.set_win(1);
    fight.set_rank(2);
    world.link.Send(end);
    world.Advance(0.3f);
    const std::size_t fights = Arena().Challenge_Msgs.size();
    end.clear_msg();
    world.link.Send(end);
    world.Advance(0.3f);
    // The last end adds no record, and the result is still the victory of the entry before it.
    EXPECT_EQ(Arena().Challenge_Msgs.size(), fights);
    EXPECT_TRUE(Arena().m_currentValue);
}

TEST_F(ArenaTest, WhoWantsToGrowStrongerIsLedToNothingElse) {
    GoIn();
    ASSERT_TRUE(Until([] { return Helpers::instance().IsBeginFight; }, 10));
    FighterOf(*world.link.role).hp = 0;
    ASSERT_TRUE(Until([&] { return world.IsShown("UICopyMapFinishFace/Lost"); }, 20));
    world.Click("UICopyMapFinishFace/Ways_1");
    ASSERT_TRUE(Until([&] { return world.IsShown("UIForge"); }, 20));
    // Coming home from a fight otherwise reopens the arena, as the first test expects. Here it
    // would cover the forge.
    EXPECT_FALSE(world.IsShown("UIArena"));
}

TEST_F(ArenaTest, WhoLeavesDuringTheCountdownFightsNobody) {
    GoIn();
    world.Advance(1);
    world.Click("Leave/Way");
    world.Advance(0.3f);
    world.Click("UICommonHint/RightButton");
    world.Advance(6);
    ASSERT_FALSE(IsInArena());
    // A countdown that outlived the arena would give itself away by a begun fight or by its number
    // on the screen.
    EXPECT_FALSE(Helpers::instance().IsBeginFight);
    EXPECT_FALSE(world.IsShown("TopRightButtons/Count"));
}

TEST_F(ArenaTest, OthersComeOnceInThreeSeconds) {
    // Two names joined, so that a change in either of them counts.
    const auto names = [&] { return world.Text("UIArena/Opponents_1/Name") + world.Text("UIArena/Opponents_3/Name"); };
    const std::string before = names();
    world.Click("UIArena/ChangeBtn");
    world.Advance(0.3f);
    const std::string after = names();
    EXPECT_NE(after, before);
    world.Click("UIArena/ChangeBtn");
    world.Advance(0.3f);
    // The second click comes 0.3 seconds after the first, within the rest of three seconds, and
    // changes nothing. The label still says 3 because its first tick is due after a full second.
    EXPECT_EQ(names(), after);
    EXPECT_EQ(world.Text("UIArena/ChangeValue"), "[#worse]3[-]");
    world.Advance(3);
    EXPECT_EQ(world.Text("UIArena/ChangeValue"), "换一批");
}

// A ticket first, then gold, and then the way to a higher VIP level.
TEST_F(ArenaTest, MoreChallengesAreOfferedWhileThePlayerMayBuySome) {
    // Sets the client to no challenges left and so many bought, then presses Buy, so that the
    // offer is worked out from just these numbers.
    const auto open = [&](int32_t bought) {
        gs2c_open_arena state;
        state.set_challenges(0);
        state.set_my_rank(7);
        state.set_buy_challenges(bought);
        world.link.Send(state);
        world.Advance(0.2f);
        world.Click("UIArena/Buy");
        world.Advance(0.3f);
    };
    open(0);
    EXPECT_EQ(world.Text("UICommonHint/Text"), Helpers::Language(40046));
    world.Click("UICommonHint/RightButton");
    world.Advance(0.5f);
    // Agreeing has used up the ticket, so the rounds below get past the ticket question to the VIP
    // limit.
    EXPECT_EQ(Arena().Degree, 1);
    const int32_t limit = Arena().VipCanBuyNum().at(static_cast<std::size_t>(Helpers::playerData().m_vipLevel));
    EXPECT_GT(limit, 0);
    // What is left to buy is 0 in the first round and -1 in the second, and both must lead to the
    // VIP hint.
    for (const int32_t bought : {limit, limit + 1}) {
        open(bought);
        EXPECT_EQ(world.Text("UICommonHint/Text"), Helpers::Language(300001003)) << bought;
        world.Click("UICommonHint/LeftButton");
        world.Advance(0.3f);
    }
}

// The server gives five at midnight, and has had the money where its answer is lost.
TEST_F(ArenaTest, NobodyPaysForAChallengeThatHeHas) {
    // This changes the client's number alone, so the 5 below can only have come from the server.
    Arena().Degree = 0;
    world.PassDays(1);
    EXPECT_EQ(Arena().Degree, 5);
    Arena().Degree = 0;
    world.LoseLink();
    world.Advance(0.5f);
    EXPECT_EQ(Arena().Degree, 5);
    // Buying is refused while a challenge is left, so the client has to believe that it has none.
    Arena().Degree = 0;
    world.server.Treat(GameCode::cmd_gs2c_buy_challenge_arena, {.times = 0});
    world.Click("UIArena/Buy");
    world.Advance(0.3f);
    world.Click("UICommonHint/RightButton");
    world.Advance(6);
    // The 5 that the server still counts and the one bought, although the answer to the purchase
    // was dropped.
    EXPECT_EQ(Arena().Degree, 6);
}

// It was the last one, and has been used since he was asked.
TEST_F(ArenaTest, WhoAgreesToUseATicketPaysNoGold) {
    constexpr int32_t kTicket = 20000201;
    Arena().Degree = 0;
    world.Click("UIArena/Buy");
    // The question about the ticket is already open when the ticket goes, so the answer below
    // agrees to something that no longer holds.
    TakeItems(world.link, kTicket, 1);
    world.Advance(0.3f);
    const int32_t gold = Helpers::playerData().m_gold;
    world.Click("UICommonHint/RightButton");
    world.Advance(0.5f);
    EXPECT_EQ(Helpers::playerData().m_gold, gold);
    EXPECT_NE(world.Text("UICommonHint/Text"), Helpers::Language(40046));  // another question
}
}  // namespace
