/*
 * Plays the sand city war from the client's side against the practice server. PracticeWorld
 * advances the time and clicks the widgets, and Until waits in simulated seconds for a state to
 * come about. Three tests go through a war: one touches the statues in turn, one leaves them to
 * the automatic fight, and one does nothing and loses. The other two check late or repeated
 * answers on the city's page and the news of score thresholds, the latter by handing messages
 * straight to SandCityManager.
 */
#include <gtest/gtest.h>

#include "combat/auto_realize.h"
#include "features/city_war/sand_city_manager.h"
#include "features/city_war/sandcastle_page.h"
#include "features/guild/guild_info.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "proto/siege.pb.h"
#include "scene/scene_helper.h"
#include "support/heard_events.h"
#include "support/practice_world.h"
#include "ui/ui_manager.h"

using namespace ProtoNetWorkMessage;

namespace {
struct CityWarTest : testing::Test {
    // Advances half a second at a time, so 60 seconds are at most 120 steps. The condition is
    // asked once more at the end, which makes the last step count.
    template <class F>
    bool Until(const F& applies, int32_t seconds = 60) {
        for (int32_t i = 0; i < seconds * 2 && !applies(); ++i) world.Advance(0.5f);
        return applies();
    }
    static bool IsThere() {
        // The map type alone isn't enough, as the scene may still be changing.
        return SceneHelper::s_currentMapType() == Map_Type::SandCityWar && !SceneHelper::IsChanging();
    }
    PracticeWorld world;
};

// Whoever is online when it begins is invited; three statues later the city has another lord, who claims his reward.
TEST_F(CityWarTest, TheThreeStatuesWinTheCity) {
    ASSERT_TRUE(Until(
        [&] {
            if (!world.IsShown("UICommonHint/Text")) return false;
            const bool isIt = world.Text("UICommonHint/Text") == Helpers::Language(100501005);
            if (!isIt) world.Click("UICommonHint/LeftButton");  // the siege's, which was asked before
            // A foreign question was answered just now and the wait goes on; it ends with the
            // war's own question still open for the click below.
            return isIt;
        },
        1000));
    world.Click("UICommonHint/RightButton");
    ASSERT_TRUE(Until(&IsThere));
    ASSERT_TRUE(Until([&] { return world.Text("SandCityWar/Honour_1/Name").find("半山堂") != std::string::npos; }, 5));
    for (const char* statue : {"SandCityWar/Honour_1", "SandCityWar/Honour_2", "SandCityWar/Honour_3"}) {
        // The automatic fight is switched off first and on again once the walk to the touched
        // statue has ended.
        AutoRealize::instance().BeginAutoFight(false, 15);
        world.Click(statue);
        ASSERT_TRUE(Until([] { return !AutoRealize::instance().AutoMoveState(); })) << statue;
        AutoRealize::instance().BeginAutoFight(true, 15);
        const std::string name = std::string(statue) + "/Name";
        ASSERT_TRUE(Until([&] { return world.Text(name).find("听雪楼") != std::string::npos; }, 120)) << statue;
    }
    // Three statues bring 30 points every 6 seconds, so 400 seconds leave room for about 1980 more
    // points.
    ASSERT_TRUE(Until([&] { return world.IsShown("UIChallengeResult/ScoreLabel"); }, 400));
    EXPECT_TRUE(SandCityManager::instance().isWinner(GuildInfo::instance().Leagueid()));
    UIManager::instance().CloseAllUI();
    SandCityManager::OpenGuildSand();
    world.Advance(1);
    EXPECT_EQ(world.Text("SandcastlePage/Nowguild"), "听雪楼");
    EXPECT_FALSE(world.IsShown("SandcastlePage/AppluJoinBtn"));
    const SandcastleItem& ofWinners = *world.Find("SandcastlePage")->Get<UISandcastle>()->m_items.at(1);
    EXPECT_FALSE(ofWinners.m_getOver->IsActive());
    world.Click("SandcastlePage/DrawBtn");
    world.Advance(0.5f);
}

TEST_F(CityWarTest, WhoFightsByHimselfFindsTheStatues) {
    // The war begins after 15 minutes, so at 16 it is running.
    world.Advance(16 * 60);
    UIManager::instance().CloseAllUI();
    SandCityManager::RequestEnterSandCity();
    ASSERT_TRUE(Until(&IsThere));
    AutoRealize::instance().BeginAutoFight(true, 15);
    EXPECT_TRUE(
        Until([&] { return world.Text("SandCityWar/Honour_2/Name").find("听雪楼") != std::string::npos; }, 120));
}

TEST_F(CityWarTest, WhoeverReachesTheGoalFirstWins) {
    world.Advance(16 * 60);
    UIManager::instance().CloseAllUI();
    SandCityManager::RequestEnterSandCity();
    ASSERT_TRUE(Until(&IsThere));
    // Nobody attacks the statues here, so the guild that holds them from the beginning reaches the
    // goal.
    ASSERT_TRUE(Until([&] { return world.IsShown("UIChallengeResult/ScoreLabel"); }, 600));
    EXPECT_FALSE(SandCityManager::instance().isWinner(GuildInfo::instance().Leagueid()));
}

TEST_F(CityWarTest, ThePageShowsWhatWasAnsweredLateOrNever) {
    using enum GameCode;
    // The answer takes 1.5 seconds and the page is looked at 1 second after the click: until the
    // list is there, it must not claim that nobody applied.
    world.server.Treat(cmd_gs2c_bastion_war_apply_list, {.delay = 1.5f});
    SandCityManager::OpenGuildSand();
    world.Advance(1);
    world.Click("SandcastlePage/Applied");
    world.Advance(1);
    EXPECT_FALSE(world.IsShown("SandcastlePage/Nobody"));
    world.Find("SandcastlePage")->Get<UISandcastle>()->CloseShowGuild();
    world.ClickUnheard("SandcastlePage/DrawBtn", cmd_gs2c_get_bastion_war_award);
    world.Click("SandcastlePage/DrawBtn");
    world.Advance(0.5f);
    EXPECT_FALSE(world.IsShown("SandcastlePage/DrawBtn"));
}

TEST_F(CityWarTest, EachMarkOnTheWayIsNewsOnce) {
    HeardEvents heard;
    const auto tell = [&](int32_t score) {
        gs2c_update_bastion_score message;
        bastion_score& guild = *message.add_info();
        guild.set_league_id(5);
        guild.set_rank(1);
        // The brackets look like markup, as a guild's name may.
        guild.set_rankname("[b]山外");
        guild.set_score(score);
        SandCityManager::instance().UpdateScore(message);
    };
    heard.On<UIEventEnum::BLL_UI_MarqueeFlush>();
    tell(190);
    EXPECT_EQ(heard.Take(), "");  // nothing is known to compare with
    // From 190 to 500 at least one configured threshold must lie, and from 500 to 510 none.
    tell(500);
    EXPECT_NE(heard.Take(), "");
    tell(510);
    EXPECT_EQ(heard.Take(), "");
}
}  // namespace
