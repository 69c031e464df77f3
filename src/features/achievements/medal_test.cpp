/*
 * Drives the medal page, which the forge window opens under "5", against the practice server: once
 * up to the last level, once with a slow answer.
 */
#include "features/achievements/medal_page.h"
#include "items/items_practice.h"
#include "proto/forging.pb.h"
#include "support/heard_events.h"
#include "support/items_fixture.h"
#include "support/practice_world.h"
#include "ui/ui_manager.h"

TEST(MedalPage, RisesUntilTheLastLevel) {
    PracticeWorld world;
    for (int i = 0; i < 2; ++i) GiveItem(world.link, 47000000, 50, 0);
    UIManager::instance().OpenAlone("UIForge", "5");
    world.Advance(0.5f);
    const std::string before = world.Text("UIForge/MedalPage/Fighting");
    world.Click("UIForge/MedalPage/LvUpBtn");
    // The label now reads "stop": one click starts a run of level-ups, and no further click
    // follows in the four seconds below.
    EXPECT_EQ(world.Text("UIForge/MedalPage/LvUpBtn/Label"), "停止");
    world.Advance(4);
    EXPECT_NE(world.Text("UIForge/MedalPage/Fighting"), before);
    EXPECT_TRUE(world.IsShown("UIForge/MedalPage/Full"));
    EXPECT_FALSE(world.IsShown("UIForge/MedalPage/LvUpBtn"));
}

TEST(MedalPage, WaitsForASlowLinkWithoutAWord) {
    PracticeWorld world;
    GiveItem(world.link, 47000000, 50, 0);
    UIManager::instance().OpenAlone("UIForge", "5");
    world.Advance(0.5f);
    HeardEvents heard;
    heard.On<UIEventEnum::NewMessage>();
    world.server.Treat(GameCode::cmd_gs2c_medal_level_up, {.delay = 0.8f});
    world.Click("UIForge/MedalPage/LvUpBtn");
    // Longer than the 0.8 s delay, so the second click doesn't compete with the first answer.
    world.Advance(1);
    world.Click("UIForge/MedalPage/LvUpBtn");
    world.Advance(1);
    EXPECT_EQ(heard.Take(), "");
}
