/*
 * Checks the gallery twice: the manager alone against small handmade tables, where the level
 * decides medal and entry, and the page within its window in a practice world.
 */
#include <gmock/gmock.h>

#include "config/appearance_tables.h"
#include "config/item_tables.h"
#include "features/gallery/fashion_manager.h"
#include "framework/helpers/helpers.h"
#include "support/practice_world.h"
#include "support/sample_world.h"
#include "ui/ui_manager.h"
#include "units/unit_records.h"

namespace {
// The player's level chooses the medal, and the entry that is shown first.
TEST(Gallery, BandsOfLevelsChoose) {
    TestClient client;
    Helpers::playerInfo().m_career = 1;
    Helpers::playerInfo().m_sex = 1;
    // The two qualities differ from the ids, so the test notices if an id is kept where a quality
    // belongs.
    const TestRows<ItemDefManager, ItemDef> items({{.m_id = 7, .m_quality = 2}, {.m_id = 8, .m_quality = 4}});
    // The first row is for the other sex, so the second one becomes the only entry, at place 0.
    // The rows of type 2 hold strengthenings, the one of type 3 medals.
    const TestRows<FashionDefManager, FashionDef> rows(
        {{.m_id = 1,
          .m_minlv = 1,
          .m_maxlv = 60,
          .m_type = 1,
          .m_sex = 0,
          .m_warrior = "7",
          .m_master = "7",
          .m_taoist = "7"},
         {.m_id = 2,
          .m_minlv = 1,
          .m_maxlv = 60,
          .m_type = 1,
          .m_sex = 1,
          .m_warrior = "7,8",
          .m_master = "7",
          .m_taoist = "7"},
         {.m_id = 3, .m_type = 2, .m_warrior = "3,6,9"},
         {.m_id = 4, .m_type = 2, .m_warrior = "12"},
         {.m_id = 5, .m_type = 3, .m_warrior = "7,1,40;8,40,60", .m_master = "8,1,99"}});
    FashionManager& gallery = FashionManager::instance();
    // Level 39 lies in the band of medal 7, quality 2, and level 45 in that of medal 8, quality 4.
    // Level 60 is the upper bound of both medal and outfit and belongs to neither, hence 0 and -1.
    for (const auto& [level, medal, proposed] : {std::tuple{39, 2, 0}, {45, 4, 0}, {60, 0, -1}}) {
        Helpers::playerInfo().m_level = level;
        gallery.InitFashion();
        EXPECT_EQ(gallery.m_selectMedal, medal) << level;
        EXPECT_EQ(gallery.Proposed(), proposed) << level;
    }
    EXPECT_EQ(gallery.Fashion().size(), 1u);
    // The last level of the last row of type 2.
    EXPECT_EQ(gallery.m_selectStrongLevel, 12);
}

TEST(Gallery, WhoLacksSomethingSeesTheWaysToIt) {
    PracticeWorld world;
    UIManager::instance().OpenUI("UIStrong");
    world.Advance(0.5f);
    world.Click("UIStrong/Gallery");
    world.Advance(0.5f);
    EXPECT_TRUE(world.IsShown("UIStrong/GalleryPage/Player"));
    // The command leads the open window away from the gallery, so the figure must be gone.
    UIManager::instance().OpenUI("UIStrong")->SetCommand("5");
    world.Advance(0.3f);
    EXPECT_FALSE(world.IsShown("UIStrong/GalleryPage/Player"));
}
}  // namespace
