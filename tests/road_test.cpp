/*
 * Plays the stages of Road::kStages in order against a practice server in the same process and
 * stops at the first that fails. What the arrival must have left behind is then read from the
 * client's own data: game state, place, health, attack, coins and skills. The later checks rest on
 * the road having been walked to its end.
 */
#include <gtest/gtest.h>

#include "combat/buffs.h"
#include "combat/main_character_skills.h"
#include "config/skill_tables.h"
#include "framework/helpers/helpers.h"
#include "game/game_main.h"
#include "game/game_state.h"
#include "player/player_data.h"
#include "support/look_over.h"
#include "support/practice_server.h"
#include "support/road.h"
#include "support/test_client.h"
#include "units/unit_records.h"

constexpr int32_t kSalve = 230201;

// From the first frame into the game, over real links, as a player goes.
TEST(Road, LeadsFromTheStartIntoTheGame) {
    TestClient client;
    PracticeServer server;
    Road road(server);
    // Each open panel is put after a space, to follow "open are" in the message of a stage that
    // fails.
    const auto open = [] {
        std::string names;
        for (const std::string& panel : AllPanels()) names += Road::IsOpen(panel.c_str()) ? " " + panel : "";
        return names;
    };
    for (const Road::Stage& stage : Road::kStages) ASSERT_TRUE(road.Go(stage)) << stage.name << "; open are" << open();
    EXPECT_TRUE(GSM::instance().IsIn(GameStateEnum::Game_Play));
    EXPECT_TRUE(client.IsShown("UIMessage"));

    const PlayerData& player = Helpers::playerData();
    const GamePlayerInfo& info = *player.m_info;
    // A career's first row: career 2 gives 2001.
    const auto* level = PlayerPropertyDefManager::instance().GetDataByID(info.m_career * 1000 + 1);
    EXPECT_TRUE(info.m_name.ends_with("青舟")) << info.m_name;
    EXPECT_LT(Distance(info.m_pos, {34, 0, 31}), 2);  // back from the hunting ground
    EXPECT_EQ(info.m_HP, Need(level).m_hp);
    EXPECT_GT(player.m_maxPhyAttack, level->m_phy_attack_top);  // with his first weapon
    EXPECT_GT(info.m_fightingCapacity, 0);
    EXPECT_GT(player.m_bindCoin, 0);
    // Now() counts milliseconds, so the two times may lie up to a minute apart.
    EXPECT_NEAR(static_cast<double>(player.RoleCreateTime), static_cast<double>(PracticeServer::Now()), 60'000);
    const MainCharacterSkills& book = player.m_skill;
    EXPECT_EQ(book.Slots()[0], Need(book.GetSlotSkill(0)).m_info->m_id);
    EXPECT_FALSE(MainCharacterBuffs::instance().HaveBuff(kSalve));  // it eased the arrival
}
