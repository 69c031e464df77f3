/*
 * Follows one player through three windows in one world: he rests for pay, calls a companion and
 * travels by the world map. The steps build on each other, since the companion called in the
 * second must arrive with him in the third.
 */
#include <gtest/gtest.h>

#include "features/heroes/hero_manager.h"
#include "features/maps/map_window.h"
#include "framework/helpers/helpers.h"
#include "game/game_global_data.h"
#include "platform/widgets/button.h"
#include "player/player_data.h"
#include "scene/map_data.h"
#include "support/practice_world.h"
#include "ui/ui_manager.h"
#include "units/main_character.h"
#include "units/pet_manager.h"

// A rest in the town that pays, a companion, and the world map that carries both to the hunting ground.
TEST(RestRoad, LeadsFromARestToTheHuntingGroundWithACompanion) {
    constexpr int32_t kPriestess = 201, kHuntingGround = 1004;
    PracticeWorld world;
    UIManager::instance().OpenAlone("UIOnhookReward");
    world.Advance(0.5f);
    world.Click("UIOnhookReward/Button");
    world.Advance(62);
    // Read after the minute of rest and just before the second click, so that the gain checked
    // below comes from collecting and not from the wait.
    const int32_t coins = Helpers::playerData().m_bindCoin;
    world.Click("UIOnhookReward/Button");
    world.Advance(0.5f);
    EXPECT_GT(Helpers::playerData().m_bindCoin, coins);

    UIManager::instance().OpenAlone("UIHero");
    world.Advance(0.5f);
    world.Click("UIHero/Grid/Items");
    world.Click("UIHero/Operation");
    world.Advance(0.5f);

    const Ref<UIMap> map = UIManager::instance().OpenUI<UIMap>();
    world.Advance(0.5f);
    world.Click("UIMap/World");
    // Chooses the place by calling its map entry directly. The journey starts only after the
    // question that follows is answered.
    map->MeshController()->m_maps.at(1)->SendMapMsg();
    world.Advance(0.5f);
    world.Click("UICommonHint/RightButton");
    world.Advance(8);
    EXPECT_EQ(GameGlobalData::instance().mapData().m_mapID, kHuntingGround);
    const auto& companions = HeroManager::instance().CurrentHeroInCombat();
    // Maps the companion's ID to the unit that stands for it now, which is what PetManager looks
    // up. Without the entry at() would throw, so the test stops here first.
    ASSERT_TRUE(companions.contains(kPriestess));
    const Ref<PetBase> companion = PetManager::instance().Find(companions.at(kPriestess));
    ASSERT_TRUE(companion);
    const Vector3 self = MainCharacter::instance()->m_control->Object().Position();
    // Being on the list is not enough: the companion must stand within four units of the player on
    // the new map.
    EXPECT_LT(Distance(companion->Object().Position(), self), 4);
}
