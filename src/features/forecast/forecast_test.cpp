/*
 * Plays the forecasts through in a practice world, from the button on the main screen through the
 * window to the states in ForecastDataMgr. The first test claims while another row is selected and
 * then starts again with an empty manager; the second takes a hero and follows the frame to the
 * button that it surrounds.
 */
#include <gtest/gtest.h>

#include "config/task_tables.h"
#include "features/forecast/forecast_window.h"
#include "framework/core/ui_events.h"
#include "player/player_practice.h"
#include "support/practice_world.h"
#include "ui/ui_manager.h"

using State = ForecastData::EForecastState;

TEST(Forecasts, WhatIsNextIsTakenWhateverThePlayerLooksAt) {
    PracticeWorld world;
    ForecastDataMgr& ahead = ForecastDataMgr::instance();
    // Ids count from 1 and the vector from 0, so id 4 is read at index 3; this needs a table
    // without gaps in its ids.
    const auto stateOf = [&](int32_t id) { return ahead.Data()[static_cast<std::size_t>(id - 1)].state; };
    ASSERT_TRUE(ahead.GetCurrentData());
    EXPECT_EQ(ahead.GetCurrentData()->def->m_id, 1);
    EXPECT_EQ(stateOf(2), State::e_fs_complete);  // a feature that opened by itself
    world.Click("Forecast/ForecastBtn");
    world.Advance(0.5f);
    // The fourth row gets a name of its own, by which the next click addresses it.
    UIManager::instance().GetUI<UIForecastRewardPanel>()->MeshController()->m_items[3]->Object().SetName("Fourth");
    world.Click("UIForecastRewardPanel/Fourth");
    world.Click("UIForecastRewardPanel/ReciveBtn");
    world.Advance(0.5f);
    EXPECT_EQ(stateOf(1), State::e_fs_complete);
    // The selected row stays claimable, because Receive drops the selection and the claim goes to
    // the current entry, id 1.
    EXPECT_EQ(stateOf(4), State::e_fs_can_reach);
    EXPECT_EQ(ahead.GetCurrentData()->def->m_id, 3);

    // Before the server's list came there is nothing to show, afterwards there is.
    ForecastDataMgr::Renew();
    // A renewed manager has no current entry, so this refresh hides the button.
    Raise(UIEventEnum::OnForceRefreshForecastSys);
    EXPECT_FALSE(world.IsShown("Forecast/ForecastBtn"));
    ForecastDataMgr::instance().InitWithMsg({1, 2, 3});
    EXPECT_TRUE(world.IsShown("Forecast/ForecastBtn"));
}

TEST(Forecasts, AHeroIsWokenAndTheButtonThatSendsHimOutIsFramed) {
    constexpr int32_t kHero = 7;
    PracticeWorld world(PracticeWorld::Who::New);
    GiveExperience(world.link, 100'000'000);
    // With 1 to 6 marked as taken, the hero is the next entry to claim.
    ForecastDataMgr::instance().InitWithMsg({1, 2, 3, 4, 5, 6});
    world.Advance(0.5f);
    UIManager::instance().CloseAllUI();  // what recharging gives is offered at such levels
    world.Advance(0.5f);
    ASSERT_EQ(ForecastDataMgr::instance().GetCurrentData()->def->m_id, kHero);
    UIManager::instance().CloseUI(*UIManager::instance().GetUI("UITitle"));  // so high a level brings one
    world.Advance(0.5f);
    world.Click("Forecast/ForecastBtn");
    world.Advance(0.5f);
    world.Click("UIForecastRewardPanel/ReciveBtn");
    world.Advance(1);
    EXPECT_NE(ForecastDataMgr::instance().GetCurrentData()->def->m_id, kHero);
    EXPECT_TRUE(world.IsShown("UIForecastGuide/Box"));
    EXPECT_EQ(world.Text("UIHero/Operation"), "出战");
    world.Click("UIHero/Operation");
    world.Advance(0.2f);
    EXPECT_FALSE(world.IsShown("UIForecastGuide/Box"));
}
