/*
 * Plays the road against the practice server: rewards taken through the window, deeds and worn
 * pieces that count, and an answer that comes late. Each test acts, advances the world so that the
 * answers arrive, and then looks at the manager's chapters. Two of them hold references into that
 * list throughout, so it must not be rebuilt meanwhile.
 */
#include <gtest/gtest.h>

#include "features/legend_road/legend_load_window.h"
#include "items/bag_practice.h"
#include "items/equip_ments.h"
#include "player/player_practice.h"
#include "proto/common.pb.h"
#include "support/practice_world.h"
#include "ui/ui_manager.h"

using State = LegendLoadManager::LegendLoadState;

TEST(LegendRoad, RewardsGoToTheGoalAndTheChapterThatWereAskedFor) {
    PracticeWorld world;
    const auto& chapters = LegendLoadManager::instance().GetChapterInfos();
    ASSERT_EQ(chapters.size(), 4U);  // one is another career's
    // The practice road has all goals of chapter 1 taken but not the chapter itself, so its reward
    // waits.
    EXPECT_EQ(chapters[0].mState, State::Can);
    UIManager::instance().OpenUI("UILegendLoad");
    world.Advance(0.5f);
    world.Click("UILegendLoad/Button");
    world.Advance(0.5f);
    EXPECT_EQ(chapters[0].mState, State::Have);
    EXPECT_TRUE(world.IsShown("UILegendLoad/Finish"));

    UIManager::instance().GetUI<UILegendLoad>()->MeshController()->m_chapters[1]->Object().SetName("Second");
    world.Click("UILegendLoad/Second");
    const auto waiting = [&] {
        return std::ranges::count(chapters[1].targets, State::Can, [](auto& t) { return t.mState; });
    };
    const auto before = waiting();
    // The click on Take relies on this: goals that wait are listed first, so the first row asks
    // for a reward instead of leading away.
    ASSERT_GT(before, 0);
    world.Click("UILegendLoad/Goals/Take");
    world.Advance(0.5f);
    EXPECT_EQ(waiting(), before - 1);

    // Told again, as after a lost link: the chapters are the same ones.
    LegendLoadManager::instance().ReceiveLegendLoadInfo({1}, {{1, 9, false}});
    EXPECT_EQ(chapters.size(), 4U);
    // The told 9 is cut to the 3 the goal needs, and without the taken flag the goal waits again.
    EXPECT_EQ(chapters[0].targets[0].mCount, 3);
    EXPECT_EQ(chapters[0].targets[0].mState, State::Can);
}

TEST(LegendRoad, DeedsAndWornPiecesCount) {
    PracticeWorld world(PracticeWorld::Who::New);
    const auto& goals = LegendLoadManager::instance().GetChapterInfos().at(0).targets;
    EXPECT_EQ(goals[0].mCount, 0);
    // The subscript alone creates an entry for each part. The worn goal looks at their number, and
    // three are enough for it.
    for (const EquipPart part : {EquipPart::Head, EquipPart::Belt, EquipPart::Boot})
        BagOf(*world.link.role).worn[static_cast<int32_t>(part)];
    PracticeDeed::Tell(PracticeDeed::DailyTask, world.link, 0, 1);
    world.Advance(0.5f);
    EXPECT_EQ(goals[0].mState, State::Can);
    EXPECT_EQ(goals[1].mCount, 1);
}

TEST(LegendRoad, ALateAnswerCountsToo) {
    PracticeWorld world;
    // The answer is held back by 6 and the test waits 7. It brings just a result, so the manager
    // must still know by then what was asked.
    world.server.Treat(GameCode::cmd_gs2c_request_legendload, {.delay = 6});
    UIManager::instance().OpenUI("UILegendLoad");
    world.Advance(0.5f);
    world.Click("UILegendLoad/Button");
    world.Advance(7);
    EXPECT_EQ(LegendLoadManager::instance().GetChapterInfos()[0].mState, State::Have);
}
