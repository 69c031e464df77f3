/*
 * Plays the rune window against the practice server to check that an answer raises the rune it was
 * asked for, and that the reminder and the button agree on what can be paid.
 */
#include <gtest/gtest.h>

#include "config/codes.h"
#include "config/gem_tables.h"
#include "features/runes/rune_stone_manager.h"
#include "features/runes/rune_window.h"
#include "framework/helpers/helpers.h"
#include "game/red_dots.h"
#include "items/items_practice.h"
#include "support/practice_world.h"
#include "ui/choice_list.h"
#include "ui/ui_manager.h"

namespace {
RuneStoneManager& Runes() { return RuneStoneManager::instance(); }
constexpr auto kWeapon = rune_slot_type::slot_Weapon;
// Follows the pointer without a test, so the runes must have arrived first.
int32_t LevelOf(int32_t type) { return Runes().Find(kWeapon, type)->m_level; }
}  // namespace

// The answer doesn't say which rune has risen, and the player has gone on to another one.
TEST(Runes, AnAnswerBelongsToTheRuneThatWasSent) {
    PracticeWorld world;
    // The delay keeps the answer back while the second click and the change of rune take place.
    world.server.Treat(GameCode::cmd_gs2c_upgrade_rune, {.delay = 1});
    UIManager::instance().OpenAlone("UIRuneStone");
    world.Advance(0.5f);
    const int32_t first = LevelOf(1), second = LevelOf(2);
    world.Click("UIRuneStone/Upgrade");
    world.Click("UIRuneStone/Upgrade");  // not twice
    world.Find("UIRuneStone/Runes")->Get<ChoiceList>()->Choose(2);
    world.Advance(2);
    // Exactly one more, so the second click has raised nothing.
    EXPECT_EQ(LevelOf(1), first + 1);
    EXPECT_EQ(LevelOf(2), second);
}

// What the dot promises the button keeps.
TEST(Runes, ADotShowsExactlyWhileTheLowestRuneCanBePaid) {
    PracticeWorld world;
    EXPECT_TRUE(XRedDotMgr::instance().IsShown(XRedDotEnum::RuneStone));
    // Spends all normal essence, so no step that needs some can be paid.
    Pay(world.link, Currency_Type::NormalEssence, MoneyOf(*world.link.role, Currency_Type::NormalEssence));
    world.Advance(0.5f);
    EXPECT_FALSE(Runes().HasReminder());
    UIManager::instance().OpenAlone("UIRuneStone");
    world.Advance(0.5f);
    const int32_t level = LevelOf(1);
    world.Click("UIRuneStone/Upgrade");
    world.Advance(0.5f);
    // The click ends in a hint, and the level stays as it was.
    EXPECT_TRUE(world.IsShown("UICommonHint"));
    EXPECT_EQ(LevelOf(1), level);
}
