/*
 * Drives the buttons listed in kPresses and compares what the player owns before and after. Open
 * brings up the window, PathOf names the button, and Owned and ChangesSince turn the effect into a
 * text that two runs can compare. The later tests disturb the way between client and server
 * instead: answers are held back or delayed through world.server, or the link is lost, and the
 * client must still end with the server's state.
 */
#include <gtest/gtest.h>

#include "config/codes.h"
#include "config/gem_tables.h"
#include "features/cimelia/cimelia_data_mgr.h"
#include "features/runes/rune_stone_manager.h"
#include "framework/helpers/helpers.h"
#include "items/equip_ments.h"
#include "items/item_manager.h"
#include "items/items_practice.h"
#include "platform/device/input.h"
#include "platform/objects/scene_object.h"
#include "platform/world/camera.h"
#include "player/player_data.h"
#include "player/player_practice.h"
#include "support/practice_world.h"
#include "ui/ui_manager.h"
#include "units/looks_practice.h"
#include "units/main_character.h"
#include "units/npc_manager.h"
#include "units/unit_records.h"

// Whatever pays, makes, raises or gives away: a double tap does what one tap does, and after a lost answer the button
// can be pressed again.
namespace {
// One button and the way to it. The window is opened with the command, then the tab is clicked if
// there is one, and the button's path is taken from the window. A row without an answer code is
// left out of the test of lost answers.
struct Press {
    const char* window;
    const char* command;
    const char* tab;  // that leads there, or null
    const char* button;
    GameCode answer{};        // after which it can be pressed again
    bool isRepeated = false;  // a second tap is a second wish
};
// The rows are pressed in this order within one world, so each finds what the earlier ones have
// spent or gained. A new row that uses up gold or items can leave a later one without effect.
const Press kPresses[] = {
    {"UIGemStone", "", nullptr, "AperturePage/Gems", GameCode::cmd_gs2c_jingpo_action},
    {"UIRuneStone", "", nullptr, "Upgrade"},
    {"UIGemStone", "", "ComposeTab", "ComposePage/Compose", GameCode::cmd_gs2c_jingpo_compose, true},
    {"UIForge", "4", nullptr, "GemCompoundPage/Compose", GameCode::cmd_gs2c_stone_compose},
    {"UIQuenchingBone", "", nullptr, "LevelUp", GameCode::cmd_gs2c_quenchingbone_levelup},
    {"UIQuenchingBone", "", "SublimationTab", "RankUp"},
    {"UIWing", "", nullptr, "OneKeyLvUpBtn", GameCode::cmd_gs2c_wing_train},
    {"UIWing", "", "Looks", "Operation"},
    {"UIFaBao", "2", nullptr, "BtnCompose", GameCode::cmd_gs2c_fabao_synthesis, true},
    {"UIFaBao", "4", nullptr, "BtnAdvanced"},
    {"UIExpRefine", "", nullptr, "Buy", GameCode::cmd_gs2c_exp_refine_buy},
    {"UIShiZhuang", "", nullptr, "WearBtn"},
    {"UIDicsount", "", nullptr, "Refresh", GameCode::cmd_gs2c_discount_shop_op},
    {"UITitle", "", nullptr, "DownBtn"},
};

// What the player has and wears, by things.
using Things = std::map<int32_t, int64_t>;
// Currencies and looks share one map with the items, under the keys 1 to 8, so no item's ID may be
// that small. Items are added up over the slots: stacks of 20 and 5 of one item count as 25.
Things Owned() {
    const PlayerData& player = Helpers::playerData();
    const GamePlayerInfo& look = Helpers::playerInfo();
    Things things{{1, player.m_gold},  {2, player.m_bindGold}, {3, player.m_coin},         {4, player.m_bindCoin},
                  {5, look.m_titleID}, {6, look.m_wingview},   {7, look.m_fashionEquipId}, {8, player.m_normalEssence}};
    for (const auto& [slot, item] : player.m_items->PackageItems()) things[item->ItemID()] += item->number();
    return things;
}
// Works on its own copy of the old amounts and subtracts the present ones, so the sign is turned
// round when printing. With {3: 100, 500: 2} before and {3: 40, 500: 3} now it gives "3: -60  500:
// 1  ". A thing that is new starts from zero, and one that is gone keeps its old number and shows
// as a loss. Nothing changed gives an empty text.
std::string ChangesSince(Things before) {
    for (const auto& [id, number] : Owned()) before[id] -= number;
    std::string text;
    for (const auto& [id, number] : before) text += number == 0 ? "" : Format("{0}: {1}  ", id, -number);
    return text;
}

// The first wait lets the window come up before its tab is clicked, the second lets the page
// settle. Both pass without a tab too, so opening takes one second of game time.
void Open(PracticeWorld& world, const Press& press) {
    UIManager::instance().OpenAlone(press.window, press.command);
    world.Advance(0.5f);
    if (press.tab) world.Click(std::string(press.window) + "/" + press.tab);
    world.Advance(0.5f);
}
std::string PathOf(const Press& press) { return std::string(press.window) + "/" + press.button; }
}  // namespace

TEST(Presses, ADoubleTapDoesWhatOneDoes) {
    // Indexed by isDouble: the first list comes from single taps, the second from double ones.
    std::vector<std::string> changes[2];
    for (const bool isDouble : {false, true}) {
        // A new world for each of the two runs, so that both begin with the same possessions and
        // row i means the same in both.
        PracticeWorld world;
        for (const Press& press : kPresses) {
            Open(world, press);
            const Things before = Owned();
            world.Click(PathOf(press));
            world.Advance(0.25f);
            // Where a second tap is a second wish it is left out, and that row compares two single
            // taps.
            if (isDouble && !press.isRepeated) world.ClickAgain();
            world.Advance(3);
            changes[isDouble].push_back(ChangesSince(before));
        }
    }
    for (std::size_t i = 0; i < std::size(kPresses); ++i) {
        // A button that did nothing would change nothing in either run and pass the comparison
        // below, so some effect is required first.
        EXPECT_NE(changes[0][i], "") << PathOf(kPresses[i]);
        EXPECT_EQ(changes[0][i], changes[1][i]) << PathOf(kPresses[i]);
    }
}

// What opens or goes under the finger takes no second tap, nor does the ground behind it.
TEST(Presses, ADoubleTapOnSomebodyOpensHisTalk) {
    PracticeWorld world;
    constexpr int32_t kMayor = 100101;
    const SceneObject& mayor = NpcManager::instance().Find(kMayor)->Object();
    MainCharacter::instance()->m_control->Teleport(mayor.Position() + Vector3{2, 0, -2});
    world.Advance(1);
    // Aims one unit above the spot where he stands, so that the finger meets his body and not the
    // ground at his feet.
    const Vector3 pixel = Camera::Main()->WorldToScreen(mayor.Position() + Vector3{0, 1, 0});
    // Two taps within about a third of a second, put in as raw finger input. That way the touch
    // has to find its own target, which a Click on a named button would skip.
    for (const bool isDown : {true, false, true, false}) {
        Input::Put(0, {pixel.x, pixel.y}, isDown);
        world.Step(0.08f);
    }
    world.Advance(1);
    EXPECT_TRUE(world.IsShown("UINpcTalk"));
}

TEST(Presses, EachTapTurnsAPage) {
    PracticeWorld world;
    UIManager::instance().OpenUI("UIWing");
    world.Advance(0.5f);
    world.Click("UIWing/Steps");
    const std::string own = world.Text("UIWing/StepsPage/Fight");
    // Two pages back and then two forward must end on the page where it began. If the quick second
    // tap were swallowed here as it is for paying buttons, the text would be one page off.
    for (int32_t i = 0; i < 2; ++i) world.Click("UIWing/Last");
    EXPECT_NE(world.Text("UIWing/StepsPage/Fight"), own);
    world.Click("UIWing/Next");
    world.ClickAgain();
    EXPECT_EQ(world.Text("UIWing/StepsPage/Fight"), own);
}

TEST(Presses, AfterALostAnswerTheButtonWorksAgain) {
    PracticeWorld world;
    for (const Press& press : kPresses) {
        if (press.answer == GameCode{}) continue;
        // With zero times the answer does not get through until Untreat, so the first press stays
        // unanswered.
        world.server.Treat(press.answer, {.times = 0});
        Open(world, press);
        world.Click(PathOf(press));
        // Has to outlast the time for which the button waits for its answer.
        world.Advance(7);
        world.server.Untreat(press.answer);
        // Taken only now, because the server may have carried out the first press although its
        // answer was lost. Only what the second press brings may count.
        const Things before = Owned();
        world.Click(PathOf(press));
        world.Advance(3);
        EXPECT_NE(ChangesSince(before), "") << PathOf(press);
    }
}

TEST(Presses, AfterALostLinkBagPurseAndWingsAreTheServers) {
    constexpr int32_t kFeather = 41000021, kWings = 105;
    PracticeWorld world;
    PracticeRole& role = *world.link.role;
    // These three changes are made on the server's side. With the replies thrown away the client
    // still shows the old state, and only the new link can correct it.
    TakeItems(world.link, kFeather, 9);
    GiveCoins(world.link, 5, PriceType::Gold);
    role.Of<PracticeLooks>().wing = kWings;
    world.link.TakeReplies();  // nobody hears of it
    world.LoseLink();
    world.Advance(10);
    EXPECT_EQ(Helpers::GetPileNumber(kFeather), CountItems(role, kFeather));
    EXPECT_EQ(Helpers::playerData().m_gold, MoneyOf(role, PriceType::Gold));
    EXPECT_EQ(Helpers::playerInfo().m_wings, kWings);
}

// By then the client has given the request up, and the link may have been lost with the answer.
TEST(Presses, WhatWasRaisedIsShownHoweverLateItIsTold) {
    PracticeWorld world;
    constexpr auto kWeapon = static_cast<rune_slot_type>(1);
    const auto relic = [] { return UICimeliaDataMgr::instance().Find(CimeliaType::Aegis)->m_level; };
    const auto rune = [] { return RuneStoneManager::instance().Find(kWeapon, 1)->m_level; };
    const auto weapon = [] {
        return Helpers::playerData().m_equips->GetEquipMentItem(EquipPart::Weapon)->iStrongLevel();
    };
    // The levels before any press. The expectations count up from these, so the test does not
    // depend on what level the role starts with.
    const int32_t relicBefore = relic(), runeBefore = rune(), weaponBefore = weapon();
    const auto press = [&](const Press& press) {
        Open(world, press);
        world.Click(PathOf(press));
    };
    world.server.Treat(GameCode::cmd_gs2c_cimelia_level_up, {.delay = 6});
    world.server.Treat(GameCode::cmd_gs2c_upgrade_rune, {.delay = 6});
    world.server.Treat(GameCode::cmd_gs2c_equip_intensify, {.delay = 6});
    press({"UICimelia", "2", nullptr, "LevelUp"});
    press({"UIRuneStone", "", nullptr, "Upgrade"});
    press({"UIForge", "1", nullptr, "IncreaseBtn"});
    // Each press spends a second in Open, so the third request leaves about three seconds in and
    // its answer is due at about nine. This wait runs to about eleven.
    world.Advance(8);
    EXPECT_EQ(relic(), relicBefore + 1);
    EXPECT_EQ(rune(), runeBefore + 1);
    EXPECT_EQ(weapon(), weaponBefore + 1);

    // The delay still applies, so the link is lost half a second after the press, long before the
    // answer is due. The second level can then be learned only after the link is back.
    press({"UICimelia", "2", nullptr, "LevelUp"});
    world.Advance(0.5f);
    world.LoseLink();
    world.Advance(6);
    // Only opens the window again. The button stays empty because nothing is pressed.
    Open(world, {"UICimelia", "2", nullptr, ""});
    EXPECT_EQ(relic(), relicBefore + 2);
}
