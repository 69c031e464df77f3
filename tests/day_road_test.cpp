#include <gtest/gtest.h>

#include "config/task_tables.h"
#include "features/activity_lobby/lobby_window.h"
#include "features/daily_goals/daily_manager.h"
#include "features/fetch_back/fetch_back_mgr.h"
#include "framework/helpers/helpers.h"
#include "game/game_global_data.h"
#include "items/items_practice.h"
#include "player/player_data.h"
#include "scene/map_data.h"
#include "support/practice_world.h"
#include "ui/choice_list.h"
#include "ui/ui_manager.h"

// A day's pleasures: from the lobby through its host to the feast's table, richer out of it, the goal that this
// reaches, the chest that its points open, and what was missed yesterday.
TEST(DayRoad, LeadsToTheFeastAndItsChest) {
    constexpr int32_t kTown = 1003, kHall = 1108, kChest = 70000043;
    if (Helpers::DTServerTime().Hour() == 23) GTEST_SKIP();  // the feast ends with the day
    PracticeWorld world;
    const auto map = [] { return GameGlobalData::instance().mapData().m_mapID; };
    const PlayerData& player = Helpers::playerData();
    const int32_t coins = player.m_bindCoin;

    constexpr int32_t kFeast = 8;
    const auto lobby = UIManager::instance().OpenUI<UILobbyActivity>();
    world.Advance(0.5f);
    lobby->MeshController()->m_events->Choose(kFeast);
    world.Click("UILobbyActivity/Go");
    world.Advance(8);
    world.Click("UINpcFunc/EnterBtn");
    world.Advance(8);
    ASSERT_EQ(map(), kHall);
    world.Click("MapGoals/Feast/Button");
    world.Advance(0.5f);
    world.Click("UIFeastRewardChoose/Button");
    world.Advance(7);
    EXPECT_FALSE(world.IsShown("UIFeastRewardChoose"));
    world.Click("Leave/Way");
    world.Advance(0.3f);
    world.Click("UICommonHint/RightButton");
    world.Advance(8);
    ASSERT_EQ(map(), kTown);
    EXPECT_GT(player.m_bindCoin, coins);

    EXPECT_TRUE(DailyManager::instance().Goals().at(6).IsDone());
    const int32_t chests = CountItems(*world.link.role, kChest);
    UIManager::instance().OpenAlone("UIDaily");
    world.Advance(0.5f);
    world.Click("UIDaily/Boxes(Clone)");  // reached before
    world.Advance(0.5f);
    DailyManager::Claim(*Liveness_awardDefManager::instance().GetDataByID(3));
    world.Advance(0.5f);
    EXPECT_EQ(CountItems(*world.link.role, kChest), chests + 1);

    UIManager::instance().OpenAlone("UIAllPlayActivity", "2");
    world.Advance(0.5f);
    world.Click("FetchBack/TakeAll");
    world.Advance(0.5f);
    EXPECT_EQ(FetchBackMgr::instance().GetFullCost(), 0);
}
