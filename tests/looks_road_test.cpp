/*
 * Clicks through four windows that change how the player looks, and compares a snapshot from
 * before, one from after and one that follows a log-out. The snapshot is a tuple of look, title,
 * model name and fighting capacity, so one comparison at the end covers them all.
 */
#include <gtest/gtest.h>

#include "framework/helpers/helpers.h"
#include "support/practice_world.h"
#include "ui/ui_manager.h"
#include "units/main_character.h"
#include "units/player_mesh_control.h"
#include "units/player_model.h"
#include "units/unit_records.h"

// A costume, better wings with another look, a title and a medal: he wears them all, and still does the next time.
TEST(LooksRoad, LeadsToSomebodyWhomOneKnowsAgain) {
    PracticeWorld world;
    const auto open = [&](const char* window, const char* command = "") {
        UIManager::instance().OpenAlone(window, command);
        world.Advance(0.5f);
    };
    const auto click = [&](const char* path) {
        world.Click(path);
        world.Advance(0.5f);
    };
    // The places are read by number below: 0 is the look, 1 the title, 2 the model name. A new
    // entry belongs at the end.
    const auto look = [] {
        const GamePlayerInfo& self = Helpers::playerInfo();
        return std::tuple(PlayerLook::Of(self), self.m_titleID, self.m_modelName, self.m_fightingCapacity);
    };
    const auto before = look();
    open("UIShiZhuang");
    click("UIShiZhuang/WearBtn");
    click("UIShiZhuang/Kinds_2");
    click("UIShiZhuang/WearBtn");
    open("UIWing");
    click("UIWing/OneKeyLvUpBtn");
    click("UIWing/Looks");
    click("UIWing/Operation");
    open("UIEquipHandbook", "3");
    // Not the click from above: this button gets a wait of 3 instead of 0.5 before the next one is
    // pressed.
    world.Click("UIEquipHandbook/OneKey");
    world.Advance(3);
    click("UIEquipHandbook/Medals");
    click("UIEquipHandbook/GainBtn");
    open("UITitle");
    click("UITitle/DownBtn");

    const auto after = look();
    EXPECT_NE(std::get<0>(after), std::get<0>(before));
    EXPECT_EQ(std::get<1>(after), 0);
    EXPECT_TRUE(std::get<2>(after).starts_with("SZ01")) << std::get<2>(after);
    EXPECT_EQ(std::get<0>(after).m_wingViewId, 101);
    EXPECT_TRUE(MainCharacter::instance()->m_control->MeshController());
    world.LogOut();
    // A value that was lost or came back changed fails here.
    EXPECT_EQ(look(), after);
}
