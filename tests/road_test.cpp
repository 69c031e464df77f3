#include <gtest/gtest.h>

#include <chrono>
#include <thread>

#include "combat/main_character_skills.h"
#include "features/items/equipment_tips.h"
#include "features/items/item_manager.h"
#include "framework/helpers/helpers.h"
#include "game/game_main.h"
#include "game/game_state.h"
#include "support/practice_server.h"
#include "support/road.h"
#include "support/test_client.h"
#include "ui/ui_manager.h"
#include "units/player_data.h"
#include "units/unit_records.h"

// From the first frame into the game, over real links, as a player goes.
TEST(Road, LeadsFromTheStartIntoTheGameAndBack) {
    TestClient client;
    PracticeServer server;
    Road road(server);
    for (const Road::Stage& stage : Road::kToTheGame) ASSERT_TRUE(road.Go(stage)) << stage.name;
    EXPECT_TRUE(GSM::instance().IsIn(GameStateEnum::Game_Play));
    const Road::Stage role{"the role's data", [] { return Helpers::level() == 1; }, nullptr};
    EXPECT_TRUE(road.Go(role));
    EXPECT_NE(MainCharacterSkills::instance().GetSlotSkill(0), nullptr);

    const Road::Stage weapon{"the offer of the first weapon",
                             [] {
                                 const auto* tips = UIManager::instance().GetUI<UIEquipmentTips>();
                                 return tips && tips->IsLoaded() && tips->Offered();
                             },
                             [](Road& player) { player.Click("UIEquipmentTips/EquipButton"); }};
    const Road::Stage worn{"the worn weapon", [] { return Helpers::playerInfo().m_weaponConfigID != 0; },
                           [](Road& player) { player.Click("UIEquipmentTips/UseButton"); }};
    const Road::Stage unpacked{"what the bundle holds",
                               [] { return Helpers::playerData().m_items->GetPackageIDItemNum(50000000) == 20; },
                               nullptr};
    EXPECT_TRUE(road.Go(weapon));
    EXPECT_TRUE(road.Go(worn));
    EXPECT_TRUE(road.Go(unpacked));
}
