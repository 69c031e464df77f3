/*
 * Works the settings window in a practice world and checks what lasts: a switch in the local save,
 * a potion line in the game data, and potions that are drunk or bought without a press. Life is
 * changed on the server's role and then told to the client, which has to react by itself while
 * time advances.
 */
#include "combat/setting_data.h"
#include "framework/helpers/helpers.h"
#include "game/game_global_data.h"
#include "game/local_save.h"
#include "gtest/gtest.h"
#include "items/items_practice.h"
#include "player/player_practice.h"
#include "support/heard_events.h"
#include "support/practice_world.h"
#include "ui/ui_manager.h"
#include "units/unit_records.h"

// What is switched stays so, and the potion below the line is drunk.
TEST(SystemWindow, KeepsSwitchesAndLines) {
    PracticeWorld world;
    LocallySaveFile::instance().GetAcc("tester");
    UIManager::instance().OpenUI("UISystem");
    world.Advance(0.5f);
    // Either state may be found at the start, so the test expects the opposite of it and not a
    // fixed value.
    const bool had = LocallySaveFile::instance().data().m_soundVolume > 0;
    world.Click("UISystem/Music");
    EXPECT_EQ(LocallySaveFile::instance().data().m_soundVolume > 0, !had);
    world.Click("UISystem/(Exit)Button");

    constexpr int32_t kPotion = 50000000;
    GiveItem(world.link, kPotion, 3, 0);
    world.Advance(0.1f);
    // The role may own some of these already, so one less than this count is expected, not two.
    const int32_t before = Helpers::GetPileNumber(kPotion);
    FighterOf(*world.link.role).hp = 100;
    TellLife(world.link);
    world.Advance(3);
    EXPECT_EQ(Helpers::GetPileNumber(kPotion), before - 1);
    EXPECT_GT(Helpers::playerInfo().m_HP, 500);
}

TEST(SystemWindow, ALineStaysWhileAnotherPotionIsChosen) {
    PracticeWorld world;
    const SettingData& kept = GameGlobalData::instance().settingData();
    UIManager::instance().OpenUI("UISystem")->SetCommand("2");
    world.Advance(0.5f);
    world.Click("UISystem/Life/Line");  // its middle
    world.Click("UISystem/Mana/Cell");
    world.Advance(0.5f);
    world.Click("UIQuickItem/List");
    world.Advance(0.5f);
    // Closing disables the part, and that is when the line is kept. Until then the 50 percent
    // existed only on the slider, and choosing the mana potion must not have reset it.
    world.Click("UISystem/(Exit)Button");
    EXPECT_NEAR(kept.HpLine, 50, 1);
}

// He hasn't pressed anything.
TEST(SystemWindow, PotionsAreOrderedOnceAndWithoutAWord) {
    PracticeWorld world;
    PracticeRole& role = *world.link.role;
    const int32_t potion = GameGlobalData::instance().settingData().DrinkHpId;
    // With none left the client has to buy before it can drink.
    TakeItems(world.link, potion, CountItems(role, potion));
    world.Advance(1);
    HeardEvents heard;
    heard.On<UIEventEnum::NewMessage>();
    // The three rounds below take 3 seconds, so the low life is told again and again while the
    // answer to the first order is still on its way.
    for (const GameCode answer : {GameCode::cmd_gs2c_bag_add_item, GameCode::cmd_gs2c_money_changed})
        world.server.Treat(answer, {.delay = 3.5f});
    for (int32_t i = 0; i < 3; ++i) {
        FighterOf(role).hp = FighterOf(role).mostHp / 2;
        TellLife(world.link);
        world.Advance(1);
    }
    EXPECT_EQ(heard.Take(), "");
    // Counts what the server's role owns, which doesn't wait for the delayed answer to the client.
    EXPECT_GT(CountItems(role, potion), 0);
}
