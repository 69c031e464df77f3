/*
 * Plays through the forge's windows as a player would, by clicking named buttons in a
 * PracticeWorld, and then compares pieces, texts and now and then the server's records. Answers
 * and window changes need time, so the helpers let the world advance after each act; a test that
 * must act before an answer arrives clicks directly. A piece exists twice, as the player's Item
 * and as the server's record, and a test that prepares one by hand has to set both alike.
 */
#include <gmock/gmock.h>

#include "features/forge/forge_list.h"
#include "features/forge/forge_window.h"
#include "features/forge/intensify_effect.h"
#include "features/item_card/goods_tips_manager.h"
#include "framework/helpers/helpers.h"
#include "items/equip_ments.h"
#include "items/item_manager.h"
#include "items/item_requests.h"
#include "items/items_practice.h"
#include "platform/world/particles.h"
#include "player/player_changes.h"
#include "player/player_data.h"
#include "proto/common.pb.h"
#include "support/practice_world.h"
#include "ui/ui_manager.h"
#include "units/main_character.h"
#include "units/weapon.h"

namespace {
constexpr int32_t kFirstSword = 11012101, kSword = 11012410, kHelmet = 10042680;  // of levels 1, 10 and 80

struct ForgeTest : testing::Test {
    void Open(const char* page) {
        UIManager::instance().OpenAlone("UIForge", page);
        world.Advance(0.5f);
    }
    void Press(const char* what) {
        world.Click(std::string("UIForge/") + what);
        world.Advance(0.3f);
    }
    // Gives a piece of its own for the test; the bag's newest.
    std::shared_ptr<Item> Give(int32_t itemId, int32_t level = 0, int32_t limit = 3) {
        const ItemManager& bag = *Helpers::playerData().m_items;
        GiveItem(world.link, itemId, 1, 0);
        world.Advance(0.2f);
        std::shared_ptr<Item> newest;
        for (const auto& item : bag.GetPackageIDItem(itemId)) {
            if (!newest || item->ID() > newest->ID()) newest = item;
        }
        // The record is changed first and the Item is then filled from it, so both sides start
        // with the same level and limit without any forge request.
        auto& record = *FindPiece(*world.link.role, newest->ID());
        Strengthen(record, level);
        record.set_stars_limit(limit);
        newest->Init(record);
        return newest;
    }
    void Choose(const Item& piece, const char* page) {
        Ref<ForgeList> list = world.Find(std::string("UIForge/") + page)->GetBelow<ForgeList>();
        list->Choose(piece.ID());
        world.Advance(0.1f);
    }
    PracticeWorld world;
};
}  // namespace

TEST_F(ForgeTest, OpensWhatIsAskedFor) {
    const std::pair<const char*, const char*> kPages[] = {
        {"1", "IntensifyPage"},         {"2", "BaptizePanel"}, {"8", "SmritiPanel"},
        {"9", "RevertPanel"},           {"5", "MedalPage"},    {"x", "IntensifyPage"},
        {"13", "ConsolideRevertPanel"}, {"3", "GemInlayPage"}, {"4", "GemCompoundPage"}};
    // The commands run one after the other in the same world, so each page opens on what the last
    // one left. The command "x" is expected to end at the same page as "1".
    for (const auto& [command, page] : kPages) {
        Open(command);
        EXPECT_TRUE(world.IsShown(std::string("UIForge/") + page)) << command;
    }
}

// A new weapon becomes a glowing one; its strength then goes on to a better weapon, and is taken back from that.
TEST_F(ForgeTest, AWeaponsWay) {
    EquipMents& worn = *Helpers::playerData().m_equips;
    const std::shared_ptr<Item> sword = Give(kSword);
    ItemRequests::Equip(sword->PackagePos(), EquipPart::Weapon);
    world.Advance(0.5f);
    ASSERT_TRUE(worn.WearEquipContains(sword->ID()));
    Open("1");
    Choose(*sword, "IntensifyPage");
    const std::string before = world.Text("UIForge/IntensifyPage/Fight");
    // Give sets the limit to 3, so from there each level needs a raise first: five raises and
    // eight successful rolls, at least 13 presses. The bound of 60 leaves room for failed rolls
    // and ends the loop if the level is never reached.
    for (int32_t press = 0; press < 60 && sword->iStrongLevel() < 8; ++press) {
        Press(sword->iStrongLevel() < sword->CurrentStarsLimit() ? "IncreaseBtn" : "Raise/Button");
    }
    ASSERT_EQ(sword->iStrongLevel(), 8);
    EXPECT_EQ(sword->CurrentStarsLimit(), 8);
    EXPECT_NE(world.Text("UIForge/IntensifyPage/Fight"), before);
    EXPECT_THAT(world.Text("UIForge/IntensifyPage/Piece/Name"), testing::HasSubstr("+8"));

    EXPECT_EQ(MainCharacter::instance()->m_control->MeshController()->m_weapon->m_level, 8);

    // Given at level 0, because PassOn refuses a receiver that is already strengthened.
    const std::shared_ptr<Item> heir = Give(11012660);
    Open("8");
    Press("Before/Cell");
    Choose(*sword, "Picker");
    Press("Picker/MainButton");
    Press("After/Cell");
    Choose(*heir, "Picker");
    Press("Picker/MainButton");
    Press("SmritiPanel/SmritiBtn");
    EXPECT_EQ(sword->iStrongLevel(), 0);
    EXPECT_EQ(heir->iStrongLevel(), 8);

    Open("9");
    Choose(*heir, "RevertPanel");
    Press("RevertBtn");
    EXPECT_EQ(heir->iStrongLevel(), 0);
    EXPECT_TRUE(heir->BaseStrongAttribute().empty());
    // Revert sets the limit to the definition's m_starLimit, not back to the 3 that Give had set.
    EXPECT_EQ(heir->CurrentStarsLimit(), heir->info()->m_starLimit);
}

// The answers don't say which piece they are about, and the player has gone on to another one.
TEST_F(ForgeTest, AnAnswerBelongsToThePieceThatWasSent) {
    const std::shared_ptr<Item> first = Give(kHelmet), second = Give(kHelmet);
    // Holds the answer back until after both clicks and the change of piece: Choose advances by
    // only 0.1, and the later 1.5 goes past the delay.
    world.server.Treat(GameCode::cmd_gs2c_equip_intensify, {.delay = 1});
    Open("1");
    Choose(*first, "IntensifyPage");
    // Click and not Press, because Press would let time pass between the two.
    world.Click("UIForge/IncreaseBtn");
    world.Click("UIForge/IncreaseBtn");  // not twice
    Choose(*second, "IntensifyPage");
    world.Advance(1.5f);
    EXPECT_EQ(first->iStrongLevel(), 1);
    EXPECT_EQ(second->iStrongLevel(), 0);
    EXPECT_EQ(FindPiece(*world.link.role, first->ID())->strong_level(), 1);
}

// After its consolidation was taken back a piece leaves the list; a second press only asks about the next one.
TEST_F(ForgeTest, WhatNobodyHasTouchedIsNamedFirst) {
    const std::shared_ptr<Item> weapon = Helpers::playerData().m_equips->GetEquipMentItem(EquipPart::Weapon);
    weapon->ItemConsolidateChange(3);  // the first in every list
    // The server finds price and row by its own endure, so the record must agree with the Item.
    FindPiece(*world.link.role, weapon->ID())->set_endure(3);
    Open("13");
    Ref<ForgeList> list = world.Find("UIForge/ConsolideRevertPanel")->GetBelow<ForgeList>();
    std::shared_ptr<Item> piece;
    for (const auto& row : list->m_rows) {
        const std::shared_ptr<Item> each = ForgeList::Find(row->Object().Get<GridItem>()->ID());
        if (each && each != weapon && each->Consolidate() == 3) piece = each;
    }
    ASSERT_TRUE(piece);
    // This choice counts as the player's touch, so the first press below acts without a question.
    list->Choose(piece->ID());
    Press("ConsolideRevertPanel/ConsolidateBtn");
    EXPECT_EQ(piece->Consolidate(), 0);
    const std::shared_ptr<Item> next = list->Chosen();
    EXPECT_EQ(next, weapon);
    Press("ConsolideRevertPanel/ConsolidateBtn");
    // The weapon was chosen by the list and not by the player, so its level stays 3 until the
    // question's right button is clicked.
    EXPECT_EQ(weapon->Consolidate(), 3);
    world.Click("UICommonHint/RightButton");
    world.Advance(0.3f);
    EXPECT_EQ(weapon->Consolidate(), 0);
}

TEST_F(ForgeTest, BoundMaterialsBindAPieceOnlyAfterAQuestion) {
    const std::shared_ptr<Item> helmet = Give(kHelmet);
    Open("1");
    Press("Stars");
    Choose(*helmet, "StarPage");
    Press("UpStartButton");
    // Still 0, because the request waits for the question to be confirmed; AddStar then binds the
    // piece along with giving the star.
    EXPECT_EQ(helmet->EquipStart(), 0);
    world.Click("UICommonHint/RightButton");
    world.Advance(0.3f);
    EXPECT_EQ(helmet->EquipStart(), 1);
    EXPECT_EQ(helmet->Bind(), 1);
}

// The piece on whose card the player asked for it; from there he came, and returns. It stays chosen when he has looked
// at another window.
TEST_F(ForgeTest, ComesFromACardAndLeadsBack) {
    const std::shared_ptr<Item> shield = Helpers::playerData().m_equips->GetEquipMentItem(EquipPart::Shield);
    UIManager::instance().OpenAlone("UIMainCharacter");
    world.Advance(0.3f);
    GoodsTipsManager::instance().OnClickGoToForge(Give(kFirstSword));
    // With this sword the call must leave the forge closed; with the shield the same call opens
    // it.
    EXPECT_FALSE(world.IsShown("UIForge"));
    GoodsTipsManager::instance().OnClickGoToForge(shield);
    world.Advance(0.5f);
    const ForgeList& list = *world.Find("UIForge/IntensifyPage")->GetBelow<ForgeList>();
    EXPECT_EQ(list.Chosen(), shield);
    world.Click("UIForge/EquipComposeBtn");
    world.Advance(0.5f);
    // Each round checks the choice before leaving a window, first with UIEquipCompose open and
    // then back in UIForge. Leaving the forge must lead to UIMainCharacter, where he started.
    for (const char* window : {"UIEquipCompose", "UIForge"}) {
        EXPECT_EQ(list.Chosen(), shield);
        world.Click(std::string(window) + "/(Exit)Button");
        world.Advance(0.5f);
    }
    EXPECT_TRUE(world.IsShown("UIMainCharacter/TitleValue"));
    EXPECT_FALSE(world.IsShown("UIForge"));
}

// The page looks again whenever something of his changes, as his life does in a fight.
TEST_F(ForgeTest, TheJoyOverAStarEnds) {
    const std::shared_ptr<Item> sword = Give(kSword);
    ItemRequests::Equip(sword->PackagePos(), EquipPart::Weapon);
    world.Advance(0.5f);
    Open("1");
    Choose(*sword, "IntensifyPage");
    const auto sparks = [&] { return world.Find("UIForge")->AllBelow<ParticleSystem>().size(); };
    Press("IncreaseBtn");
    ASSERT_EQ(sword->iStrongLevel(), 1);
    EXPECT_GT(sparks(), 0U);
    // Ten notes are spread over 3 seconds. An effect that began anew at each look would not run
    // out, and the count would stay above 0.
    for (int32_t i = 0; i < 10; ++i) {
        PlayerChanges::Note();
        world.Advance(0.3f);
    }
    EXPECT_EQ(sparks(), 0U);
}

TEST_F(ForgeTest, AStrongPieceGlowsOnce) {
    EquipIntensifyEffect& glow = EquipIntensifyEffect::instance();
    SceneObject* icon = SceneObject::Create("icon");
    // Level 2 gives no light and level 3 does. While key 1 has its light, a further call returns
    // null even for level 7, until RemoveEffect frees the key.
    EXPECT_FALSE(glow.CheakAndAddEffect(2, icon, 1));
    const SceneObject* light = glow.CheakAndAddEffect(3, icon, 1);
    ASSERT_TRUE(light);
    EXPECT_EQ(light->Parent(), icon);
    EXPECT_FALSE(glow.CheakAndAddEffect(7, icon, 1));
    glow.RemoveEffect(1);
    EXPECT_EQ(icon->ChildCount(), 0);
    EXPECT_TRUE(glow.CheakAndAddEffect(7, icon, 1));
}

// Whoever has nothing to forge yet sees what could be had, and what that is worth.
TEST(ForgeNewcomer, SeesWhatCouldBeHad) {
    PracticeWorld world(PracticeWorld::Who::New);
    UIManager::instance().OpenAlone("UIForge", "1");
    world.Advance(0.5f);
    // Within ForgePiece only Propose switches on the sample and the source, so seeing both means
    // that no piece was chosen and ToBeHad found one.
    EXPECT_TRUE(world.IsShown("UIForge/IntensifyPage/Sample/Fight"));
    EXPECT_TRUE(world.IsShown("UIForge/IntensifyPage/Source"));
}
