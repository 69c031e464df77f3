/*
 * Plays the practice world through its own clicks and then checks the role's state. The first test
 * carries one role from the end of a picture through a sublimation into the next picture, each
 * step resting on the one before. The second trades a piece of equipment for dust through the
 * refiner page. Advance gives requests, answers and movies the time they need, so the pauses
 * belong to the steps.
 */
#include <gtest/gtest.h>

#include "config/fabao_tables.h"
#include "features/quenching_bone/quenching_bone_mgr.h"
#include "features/quenching_bone/quenching_bone_window.h"
#include "features/selling/ticked_items.h"
#include "framework/helpers/helpers.h"
#include "items/items_practice.h"
#include "support/practice_world.h"
#include "ui/ui_manager.h"
#include "units/unit_records.h"

namespace {
// The item that refining has to bring; its pile is counted before and after.
constexpr int32_t kDust = 59200001;
QuenchingBoneMgr& Bones() { return QuenchingBoneMgr::instance(); }
}  // namespace

// The last point of a picture, a sublimation, and the way into the next picture.
TEST(QuenchingBone, LeadsThroughPicturesAndRanks) {
    PracticeWorld world;
    UIManager::instance().OpenAlone("UIQuenchingBone");
    world.Advance(0.5f);
    world.Click("UIQuenchingBone/SublimationTab");  // not yet
    world.Advance(0.3f);
    EXPECT_TRUE(world.IsShown("UIQuenchingBone/BonePage"));
    world.Click("UIQuenchingBone/LevelUp");
    world.Click("UIQuenchingBone/LevelUp");  // not twice
    world.Advance(2);
    EXPECT_EQ(Bones().Now()->m_id, 1012);

    world.Click("UIQuenchingBone/SublimationTab");
    world.Advance(0.3f);
    world.Click("UIQuenchingBone/RankUp");
    world.Click("UIQuenchingBone/RankUp");
    world.Advance(0.5f);
    EXPECT_EQ(Helpers::playerInfo().mSublimation, 1);
    EXPECT_EQ(Bones().GetSkillAddLv(), 4);
    EXPECT_EQ(QuenchingBoneMgr::GetSublimationName(1, "岳擎", "[FFFFFF]"), "[09E127][铜骨][-][FFFFFF]岳擎[-]");
    world.Click("UIQuenchingBone/RankUp");  // waits for the next picture
    world.Advance(0.5f);
    EXPECT_EQ(Helpers::playerInfo().mSublimation, 1);

    world.Click("UIQuenchingBone/BoneTab");
    world.Advance(0.3f);
    // Moving on takes one press for row 2000 and another for 2001. The wait outlasts the movie,
    // during which LevelUp ignores presses.
    for (const int32_t reached : {2000, 2001}) {
        world.Click("UIQuenchingBone/LevelUp");
        world.Advance(4);
        EXPECT_EQ(Bones().Now()->m_id, reached);
    }
    world.LogOut();
    world.Advance(1);
    EXPECT_EQ(Helpers::playerInfo().mSublimation, 1);
    EXPECT_EQ(Bones().GetSkillAddLv(), 4);
}

TEST(QuenchingBone, OldEquipmentBecomesWhatBonesAskFor) {
    PracticeWorld world;
    UIManager::instance().OpenAlone("UIQuenchingBone");
    world.Advance(0.5f);
    world.Click("UIQuenchingBone/RefinerTab");
    world.Advance(0.3f);
    auto& items = *world.Find("UIQuenchingBone/RefinerPage/Items")->Get<TickedItems>();
    items.m_cells.at(0)->ButtonOnClick();
    const int32_t dust = Helpers::GetPileNumber(kDust);
    // Exactly one tick also shows that opening the page ticked nothing by itself. Without a tick
    // Refine would return before asking, so the test stops here.
    ASSERT_EQ(items.Ticked().size(), 1u);
    world.Click("UIQuenchingBone/Refine");
    world.Advance(0.3f);
    world.Click("UICommonHint/RightButton");
    world.Advance(0.5f);
    EXPECT_GT(Helpers::GetPileNumber(kDust), dust);
    EXPECT_TRUE(items.Ticked().empty());
}
