/*
 * Checks that a step in each line of growth raises the player's fighting capacity at once and
 * outlasts a log-out. Reached() writes the present state of rings, cimelias, runes, gems and bones
 * into one text, so a step shows as a changed text and a lasting state as an equal one. The steps
 * run in one shared world, hence each is measured against values taken just before its clicks.
 */
#include <gtest/gtest.h>

#include "config/fabao_tables.h"
#include "features/character/rebirth_page.h"
#include "features/cimelia/cimelia_data_mgr.h"
#include "features/gems/gem_stone_manager.h"
#include "features/quenching_bone/quenching_bone_mgr.h"
#include "features/runes/rune_stone_manager.h"
#include "features/special_rings/special_ring_mgr.h"
#include "framework/helpers/helpers.h"
#include "player/player_data.h"
#include "player/player_practice.h"
#include "support/practice_world.h"
#include "ui/ui_manager.h"
#include "units/unit_records.h"

namespace {
// The text only has to be comparable: a missing purity, an empty gem slot or no bone yet is
// written as 0, so filling it changes the text.
std::string Reached() {
    std::string text;
    for (const auto& [id, ring] : SpecialRingMgr::instance().Rings()) text += Format("{0}:{1} ", id, ring.level);
    for (const auto& [type, def] : UICimeliaDataMgr::instance().CurCimeliaData()) {
        const auto* purity = UICimeliaDataMgr::instance().PurityOf(type);
        text += Format("{0}+{1} ", def->m_id, purity ? purity->def->m_id : 0);
    }
    for (const auto& [slot, runes] : RuneStoneManager::instance().MyRunes()) {
        for (const auto& [type, rune] : runes) text += Format("{0} ", rune);
    }
    for (const auto& slot : GemStoneManager::instance().Slots())
        text += Format("{0} ", slot.mItem ? slot.mItem->ItemID() : 0);
    const QuenchingboneDef* bone = QuenchingBoneMgr::instance().Now();
    return text + ToText(bone ? bone->m_id : 0);
}
}  // namespace

// One step in each line is felt at once, and is there after the next log-in.
TEST(GrowthRoad, EveryStepStrengthensForGood) {
    PracticeWorld world;
    const std::pair<const char*, const char*> kSteps[] = {
        {"UISpecialRing", "Activate"}, {"UICimelia", "LevelUp"},    {"UICimelia", "Pure_;Purify"},
        {"UIRuneStone", "Upgrade"},    {"UIGemStone", "List/Gems"}, {"UIQuenchingBone", "LevelUp"}};
    for (const auto& [window, button] : kSteps) {
        UIManager::instance().OpenAlone(window);
        world.Advance(0.5f);
        const int32_t power = Helpers::playerInfo().m_fightingCapacity;
        const std::string before = Reached();
        // A semicolon parts clicks that belong to one step: "Pure_;Purify" clicks UICimelia/Pure_,
        // then UICimelia/Purify, and only their joint effect is compared.
        for (const std::string& each : Split(button, ';')) {
            world.Click(Format("{0}/{1}", window, each));
            world.Advance(1);
        }
        EXPECT_GT(Helpers::playerInfo().m_fightingCapacity, power) << window;
        EXPECT_NE(Reached(), before) << window;
    }
    const int32_t power = Helpers::playerInfo().m_fightingCapacity;
    // Reached() does not cover rebirth, so it is checked by its own fields below: of the 1000
    // points given here 200 are left, so 800 were spent on the way to level 2.
    RebirthOf(*world.link.role).experience = 1000;
    RebirthRequests::LevelUp();
    world.Advance(0.5f);
    EXPECT_GT(Helpers::playerInfo().m_fightingCapacity, power);

    const std::string reached = Reached();
    world.LogOut();
    world.Advance(1);
    EXPECT_EQ(Reached(), reached);
    EXPECT_EQ(Helpers::playerData().m_zsLevel, 2);
    EXPECT_EQ(Helpers::playerData().m_zsExp, 200);
}
