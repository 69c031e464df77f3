#include <gtest/gtest.h>

#include "features/arena/arena_data.h"
#include "framework/helpers/helpers.h"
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
    template <class F>
    bool Until(const F& applies, int32_t seconds = 150) {
        for (int32_t i = 0; i < seconds * 2 && !applies(); ++i) world.Advance(0.5f);
        return applies();
    }
    static bool IsInArena() {
        return SceneHelper::s_currentMapType() == Map_Type::FightLand && !SceneHelper::IsChanging();
    }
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
        if (hp > 0) hp = 1;
        return MainCharacter::IsDead();
    }));
    ASSERT_TRUE(Until([&] { return world.IsShown("UICopyMapFinishFace"); }, 10));
    EXPECT_FALSE(world.IsShown("UIReviveHint/Home"));
    ASSERT_TRUE(Until([&] { return !IsInArena() && world.IsShown("UIArena/Opponents_1/Challenge"); }, 40));
    EXPECT_FALSE(MainCharacter::IsDead());
    EXPECT_GT(Helpers::playerInfo().m_HP, 1);
}

TEST_F(ArenaTest, WhoLeavesDuringTheCountdownFightsNobody) {
    GoIn();
    world.Advance(1);
    world.Click("Leave/Way");
    world.Advance(0.3f);
    world.Click("UICommonHint/RightButton");
    world.Advance(6);
    ASSERT_FALSE(IsInArena());
    EXPECT_FALSE(Helpers::instance().IsBeginFight);
    EXPECT_FALSE(world.IsShown("TopRightButtons/Count"));
}

TEST_F(ArenaTest, OthersComeOnceInThreeSeconds) {
    const auto names = [&] { return world.Text("UIArena/Opponents_1/Name") + world.Text("UIArena/Opponents_3/Name"); };
    const std::string before = names();
    world.Click("UIArena/ChangeBtn");
    world.Advance(0.3f);
    const std::string after = names();
    EXPECT_NE(after, before);
    world.Click("UIArena/ChangeBtn");
    world.Advance(0.3f);
    EXPECT_EQ(names(), after);
    EXPECT_EQ(world.Text("UIArena/ChangeValue"), "[FF6A5A]3[-]");
    world.Advance(3);
    EXPECT_EQ(world.Text("UIArena/ChangeValue"), "换一批");
}

// A ticket first, then gold, and then the way to a higher VIP level.
TEST_F(ArenaTest, MoreChallengesAreOfferedWhileThePlayerMayBuySome) {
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
    EXPECT_EQ(Arena().Degree, 1);
    const int32_t limit = Arena().VipCanBuyNum().at(static_cast<std::size_t>(Helpers::playerData().m_vipLevel));
    EXPECT_GT(limit, 0);
    for (const int32_t bought : {limit, limit + 1}) {
        open(bought);
        EXPECT_EQ(world.Text("UICommonHint/Text"), Helpers::Language(300001003)) << bought;
        world.Click("UICommonHint/LeftButton");
        world.Advance(0.3f);
    }
}
}  // namespace
