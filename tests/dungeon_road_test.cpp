/*
 * Starts two kinds of dungeon from their windows and lets the fights run by themselves, with world
 * time as the only help. The window shown at the end of a fight is the sign to go on, and the
 * layer, the remaining visits and the map tell whether it counted.
 */
#include <gtest/gtest.h>

#include "features/dungeons/copy_map_manager.h"
#include "features/tower/endless_purgatory_manager.h"
#include "game/game_global_data.h"
#include "scene/map_data.h"
#include "support/practice_world.h"
#include "ui/choice_list.h"
#include "ui/ui_manager.h"

// Two floors of the tower and a boss of one's own, fought to their end by automatic battle.
TEST(DungeonRoad, LeadsUpTheTowerAndIntoABossesLair) {
    PracticeWorld world;
    const auto map = [] { return GameGlobalData::instance().mapData().m_mapID; };
    // Waits in steps of one second, at most 290, and looks once more at the end, so a window that
    // comes with the last step still counts.
    const auto until = [&](const char* window) {
        for (int32_t i = 0; i < 290 && !world.IsShown(window); ++i) world.Advance(1);
        return world.IsShown(window);
    };
    const int32_t floor = EndlessPurgatoryManager::instance().m_currentLayer;
    UIManager::instance().OpenAlone("UIEndlessPurgatory");
    world.Advance(0.5f);
    world.Click("UIEndlessPurgatory/ChallengeButton");
    ASSERT_TRUE(until("UIPurgatorySuccess"));
    world.Click("UIPurgatorySuccess/Next");
    // Gives the first floor's success window time to go; otherwise the next wait could be met by
    // it at once.
    world.Advance(9);
    ASSERT_TRUE(until("UIPurgatorySuccess"));
    world.Click("UIPurgatorySuccess/Leave");
    ASSERT_TRUE(until("UIEndlessPurgatory"));
    EXPECT_EQ(EndlessPurgatoryManager::instance().m_currentLayer, floor + 2);

    UIManager::instance().OpenAlone("UIWorldBoss", "4");
    world.Advance(0.5f);
    const int32_t boss = 1213;
    world.Find("UIWorldBoss/PersonBoss")->GetBelow<ChoiceList>()->Choose(boss);
    // Read before entering, because the visit must lower it by exactly one.
    const int32_t left = CopyMapManager::instance().Get(boss)->m_remainCount;
    world.Click("UIWorldBoss/PersonBoss/GoPKButton");
    world.Advance(9);
    EXPECT_EQ(map(), 1120);
    ASSERT_TRUE(until("UICopyMapFinishFace"));
    EXPECT_EQ(CopyMapManager::instance().Get(boss)->m_remainCount, left - 1);
    world.Click("UICopyMapFinishFace/Onebutton");
    world.Advance(9);
    EXPECT_EQ(map(), 1003);
}
