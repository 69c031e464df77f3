/*
 * Plays one visit from end to end in a practice world: a click on the officer, the dialog, the
 * entry, then a fight while the ranking is watched. The steps build on one another, and each
 * Advance gives the world time to answer before the next check.
 */
#include <gtest/gtest.h>

#include "combat/auto_realize.h"
#include "game/game_global_data.h"
#include "scene/map_data.h"
#include "support/practice_world.h"
#include "units/npc_manager.h"

TEST(BraveTrial, TheOfficerLetsThePlayerIn) {
    constexpr int32_t kOfficer = 100126, kField = 1113;
    PracticeWorld world;
    const Ref<NPCBase> officer = NpcManager::instance().Find(kOfficer);
    ASSERT_TRUE(officer);
    officer->_OnClick();
    world.Advance(0.5f);
    EXPECT_EQ(world.Text("UIBraveTrailNPC/UiTitle"), "勇者试炼");
    world.Click("UIBraveTrailNPC/Enter");
    world.Advance(8);
    EXPECT_EQ(GameGlobalData::instance().mapData().m_mapID, kField);
    EXPECT_FALSE(world.IsShown("UIBraveTrailNPC"));

    // Whoever strikes there finds his place among the others.
    EXPECT_EQ(world.Text("UIBraveTrails/Own/Score"), "--");
    EXPECT_NE(world.Text("UIBraveTrails/Ranking_1/Name"), "");
    AutoRealize::instance().BeginAutoFight(true, 30);
    world.Advance(12);
    // A text that holds no number counts as 0.
    const auto best = [&] { return ReadInt(world.Text("UIBraveTrails/Ranking_1/Score")).value_or(0); };
    // Read before the link is lost, so the rise checked below must reach the panel after that.
    const int32_t before = best();
    world.LoseLink();
    world.Advance(4);
    EXPECT_GT(best(), before);
}
