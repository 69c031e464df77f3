#include <gtest/gtest.h>

#include <random>

#include "combat/auto_realize.h"
#include "framework/helpers/helpers.h"
#include "game/game_global_data.h"
#include "player/player_practice.h"
#include "scene/map_data.h"
#include "scene/scene_helper.h"
#include "support/practice_world.h"
#include "support/story_player.h"
#include "units/main_character.h"

namespace {
// What gets in the way of a player, every now and then.
class Trouble {
public:
    Trouble(PracticeWorld& world, uint32_t seed) : m_world(world), m_random(seed) {}

    void Second() {
        constexpr int32_t kEvery = 20;
        if (Below(kEvery) != 0 || !m_world.link.role || SceneHelper::IsChanging()) return;
        switch (Below(7)) {
            case 0: return m_world.LoseLink();
            case 1: return m_world.LogOut();
            case 2: return WalkOff(1003 + Below(2));
            case 3: FighterOf(*m_world.link.role).hp = 1; return;
            default: return TreatAnswers();
        }
    }

private:
    int32_t Below(int32_t end) { return std::uniform_int_distribution<int32_t>(0, end - 1)(m_random); }
    static void WalkOff(int32_t map) { AutoRealize::instance().BeginFindWay({map, {38, 0, 22}}); }
    // Each of these comes late, twice, never or as it should; only the word that opens a map is never lost by itself,
    // as the way on from there is another log-in.
    void TreatAnswers() {
        using enum GameCode;
        for (const GameCode answer : {cmd_gs2c_change_map, cmd_gs2c_pre_changemap_at_transport, cmd_gs2c_accept_task,
                                      cmd_gs2c_complete_task, cmd_gs2c_player_task_progress_changed}) {
            switch (Below(answer == cmd_gs2c_change_map ? 4 : 5)) {
                case 0: m_world.server.Treat(answer, {.delay = 4}); break;
                case 1: m_world.server.Treat(answer, {.times = 2, .apart = 1}); break;
                case 4: m_world.server.Treat(answer, {.times = 0}); break;
                default: m_world.server.Untreat(answer); break;
            }
        }
    }

    PracticeWorld& m_world;
    std::mt19937 m_random;
};
}  // namespace

// A minute without one kind of answer, on a link that stands: the player only has to ask again.
TEST(StoryRoad, WhatWasNotAnsweredIsAskedAgain) {
    using enum GameCode;
    for (const GameCode answer :
         {cmd_gs2c_accept_task, cmd_gs2c_complete_task, cmd_gs2c_player_task_progress_changed}) {
        PracticeWorld world(PracticeWorld::Who::FirstTimer);
        world.server.Treat(answer, {.times = 0});
        StoryPlayer player(world);
        int32_t seconds = 0;
        player.eachSecond = [&] {
            if (++seconds == 60) world.server.Untreat(answer);
        };
        ASSERT_TRUE(player.PlayUntilDone(10002)) << ToText(answer) << ": " << player.Standing();
    }
}

// As far as the horned king, in automatic battle and in what the story gives him.
struct StoryOfACareer : testing::TestWithParam<int32_t> {};
INSTANTIATE_TEST_SUITE_P(Careers, StoryOfACareer, testing::Values(1, 2, 3));
TEST_P(StoryOfACareer, NobodyFallsWhoFollowsIt) {
    PracticeWorld world(PracticeWorld::Who::FirstTimer, GetParam());
    StoryPlayer player(world);
    player.eachSecond = [&] { ASSERT_FALSE(MainCharacter::IsDead()) << player.Standing(); };
    ASSERT_TRUE(player.PlayUntilDone(10009)) << player.Standing();
}

// Lost links, log-outs, deaths, detours, and answers that come late, twice or never: the story goes on all the same.
TEST(StoryRoad, NothingHoldsUpTheStory) {
    for (uint32_t seed = 1; seed <= 3; ++seed) {
        PracticeWorld world(PracticeWorld::Who::FirstTimer);
        StoryPlayer player(world);
        Trouble trouble(world, seed);
        player.eachSecond = [&] { trouble.Second(); };
        ASSERT_TRUE(player.PlayUntilDone(10003)) << "game " << seed << ": " << player.Standing();
    }
}
