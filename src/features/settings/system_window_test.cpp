#include "combat/setting_data.h"
#include "framework/helpers/helpers.h"
#include "game/game_global_data.h"
#include "game/local_save.h"
#include "gtest/gtest.h"
#include "items/items_practice.h"
#include "player/player_practice.h"
#include "support/practice_world.h"
#include "ui/ui_manager.h"
#include "units/unit_records.h"

// What is switched stays so, and the potion below the line is drunk.
TEST(SystemWindow, KeepsSwitchesAndLines) {
    PracticeWorld world;
    LocallySaveFile::instance().GetAcc("tester");
    UIManager::instance().OpenUI("UISystem");
    world.Advance(0.5f);
    const bool had = LocallySaveFile::instance().data().m_soundVolume > 0;
    world.Click("UISystem/Music");
    EXPECT_EQ(LocallySaveFile::instance().data().m_soundVolume > 0, !had);
    world.Click("UISystem/(Exit)Button");

    constexpr int32_t kPotion = 50000000;
    GiveItem(world.link, kPotion, 3, 0);
    world.Advance(0.1f);
    const int32_t before = Helpers::GetPileNumber(kPotion);
    FighterOf(*world.link.role).hp = 100;
    TellLife(world.link);
    world.Advance(3);
    EXPECT_EQ(Helpers::GetPileNumber(kPotion), before - 1);
    EXPECT_GT(Helpers::playerInfo().m_HP, 500);
}
