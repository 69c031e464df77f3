/*
 * Tests magic treasures on two levels. TreasuresTest hands the client single messages and looks at
 * the manager, the bag and the skill slot, which suits answers that are refused, foreign or out of
 * place. TreasuresRoad runs the window against the practice server, where a press leads through
 * request, answer and event, so time has to advance before a result can be seen. Both work on the
 * same singletons as the game, and delays or dropped messages stand for a bad link.
 */
#include "combat/main_character_skills.h"
#include "config/fabao_tables.h"
#include "config/skill_tables.h"
#include "features/magic_treasures/fabao_control.h"
#include "features/magic_treasures/fabao_panel.h"
#include "game/red_dots.h"
#include "platform/objects/scene_object.h"
#include "proto/fabao.pb.h"
#include "support/items_fixture.h"
#include "support/practice_world.h"
#include "ui/ui_manager.h"

namespace {
// The first two share the attacker's place, so one replaces the other; the third has a place of
// its own and can be worn beside them.
constexpr int32_t kCase = 49000011, kSeal = 49000012, kGourd = 49000041;
using enum Attribute_Type;

FaBaoManager& Treasures() { return FaBaoManager::instance(); }

// A treasure as the server would list it. The slot counts only for the bag, so worn ones are given
// 0.
item_info Treasure(int64_t id, int32_t itemId, int32_t slot, int32_t level, int32_t quality = 2) {
    item_info info = Info(id, itemId, slot);
    info.set_type(14);
    info.set_strong_level(level);
    info.set_rise_star(quality);
    return info;
}

struct TreasuresTest : ItemsTest {
    // Replaces everything worn, as the full list does; an empty one would take all off.
    void TellWorn(std::initializer_list<item_info> treasures) {
        gs2c_get_fabao_info message;
        for (const item_info& each : treasures) *message.add_fabaos() = each;
        client.Receive(message);
    }
    // The default player is the client's own. The slot is the one left when putting on and the one
    // to be filled when taking off.
    void Move(bool isWorn, int32_t part, int32_t slot, int64_t player = 7) {
        gs2c_sync_fabao_event message;
        message.set_player_id(player);
        message.set_is_equip(isWorn);
        message.set_part(part);
        message.set_index(slot);
        client.Receive(message);
    }
    template <class Message>
    void Answer(int32_t errcode, int32_t level = 0) {
        // Serves answers with and without a level: the check at compile time leaves the call out
        // where the message has no such field.
        Message message;
        message.set_errcode(errcode);
        if constexpr (requires { message.set_level(level); }) message.set_level(level);
        client.Receive(message);
    }
};

TEST_F(TreasuresTest, AreWorthWhatTheViewersCareerMakesOfThem) {
    const TestRows<ItemDefManager, ItemDef> items(
        {{.m_id = 1, .m_type = 14, .m_detailtype = 1, .m_param1 = 1}, {.m_id = 2, .m_type = 14, .m_detailtype = 2}});
    // Values are in hundredths, and the growth is added once per level. At level 4 the warrior's
    // life is 2000 + 4 * 500 = 4000, shown as 40, and the lower attack 1000 + 4 * 100 = 1400,
    // shown as 14. Dodge has growth but no base, and so does not appear in the expected values.
    const TestRows<FaBao_attributeDefManager, FaBao_attributeDef> attributes({{.m_id = 1,
                                                                               .m_hp_warrior = 2000,
                                                                               .m_hp_taoist = 99,
                                                                               .m_phy_attack_bottom = 1000,
                                                                               .m_phy_attack_top = 1500,
                                                                               .m_dow_attack_top = 500,
                                                                               .m_phy_defence = 500,
                                                                               .m_hit = 100,
                                                                               .m_hp_warrior_growth = 500,
                                                                               .m_phy_attack_bottom_growth = 100,
                                                                               .m_phy_attack_top_growth = 200,
                                                                               .m_dodge_growth = 900}});
    // The id is quality 2 times 1000 plus the item's parameter 1. The row gives each career its
    // own skill, whose fight is added: 50 for the warrior, 7 for the taoist.
    const TestRows<FaBao_qualityDefManager, FaBao_qualityDef> qualities(
        {{.m_id = 2001, .m_next_id = 3001, .m_skill_warrior = 101, .m_skill_taoist = 102}});
    const TestRows<SkillDefManager, SkillDef> skills({{.m_id = 101, .m_fight = 50}, {.m_id = 102, .m_fight = 7}});
    const FaBaoItem ofWarrior(Treasure(9, 1, 0, 4));
    const AttributeValues expected{
        {Min_PhyAttack, 14}, {Max_PhyAttack, 23}, {Max_HP, 40}, {Phy_Defen, 5}, {Hit_Rate, 1}};
    // Compares the whole map, so an attribute too many fails as well as a wrong value.
    EXPECT_EQ(ofWarrior.GetFaBaoAttributeDic(), expected);
    EXPECT_EQ(ofWarrior.Fight(), 1610 + 50);
    // One level more: 2000 + 5 * 500 = 4500, shown as 45.
    EXPECT_EQ(ofWarrior.GetNextLevelAttribute().at(Max_HP), 45);

    BeOfCareer(3);
    const FaBaoItem ofTaoist(Treasure(9, 1, 0, 4));
    EXPECT_FALSE(ofTaoist.GetFaBaoAttributeDic().contains(Max_TasAttack));  // no bottom, no attack
    // 99 hundredths round down to 0, yet the entry is there.
    EXPECT_EQ(ofTaoist.GetFaBaoAttributeDic().at(Max_HP), 0);
    // This life has no growth, but the next level is still expected to show one more than the
    // present 0.
    EXPECT_EQ(ofTaoist.GetNextLevelAttribute().at(Max_HP), 1);
    // Only defence 5 and hit 1 count here, since the life is 0 and the attack is absent: 10 * 40 +
    // 7 = 407.
    EXPECT_EQ(ofTaoist.Fight(), 10 * (6 * 5 + 10 * 1) + 7);
    EXPECT_EQ(FaBaoItem(Treasure(9, 2, 0, 4)).Fight(), 0);  // nobody knows it
}

TEST_F(TreasuresTest, MoveBetweenTheirPlaceAndTheBag) {
    TellWorn({Treasure(1, kCase, 0, 5)});
    List(kBag, {Treasure(2, kSeal, 3, 8), Info(3, 50000000, 4)});
    const int32_t former = MainCharacterSkills::instance().FaBaoSlotID();
    EXPECT_NE(former, 0);
    Move(true, 1, 3, 99);  // somebody else
    EXPECT_EQ(Treasures().GetWearFaBaoByType(FaBaoType::Attack)->ID(), 1);
    Move(true, 1, 3);
    EXPECT_EQ(Treasures().GetWearFaBaoByType(FaBaoType::Attack)->ID(), 2);
    // Each pair is slot and id, in the order in which they came into the bag. The seal has left
    // slot 3 and the case has taken it, behind the item in slot 4.
    EXPECT_EQ(Slots(), "4:3 3:1 ");
    EXPECT_NE(MainCharacterSkills::instance().FaBaoSlotID(), former);
    BeOfCareer(1);  // a lost link is back
    EXPECT_NE(MainCharacterSkills::instance().FaBaoSlotID(), 0);
    // The slot comes from the event, so the seal lands in 6 and not in the 3 it came from.
    Move(false, 1, 6);
    EXPECT_EQ(Slots(), "4:3 3:1 6:2 ");
    EXPECT_EQ(MainCharacterSkills::instance().FaBaoSlotID(), 0);
    // Nothing is worn any more, so this must leave the bag as it is.
    Move(false, 1, 7);
    Move(true, 1, 4);  // no treasure
    EXPECT_EQ(Slots(), "4:3 3:1 6:2 ");
    EXPECT_TRUE(Treasures().GetWearFaBaoDic().empty());
}

TEST_F(TreasuresTest, AnAnswerBelongsToTheOneThatWasSent) {
    TellWorn({Treasure(1, kCase, 0, 5)});
    List(kBag, {Treasure(2, kSeal, 3, 8), Treasure(4, kGourd, 5, 1)});
    FaBaoManager::RequestFaBaoUpGrade(1, *Treasures().Find(2));
    // Dropped, because this id is still waiting for its answer. The next request is for another
    // treasure and goes out.
    FaBaoManager::RequestFaBaoUpGrade(1, *Treasures().Find(2));  // not twice
    FaBaoManager::RequestFaBaoUpGrade(2, *Treasures().Find(1));
    const auto first = client.Sent<c2gs_fabao_upgrade>(), second = client.Sent<c2gs_fabao_upgrade>();
    // Position 1 is the bag with slot 3; position 2 is the worn place with kind 1.
    EXPECT_EQ(std::pair(first->target_pos(), first->target_index()), std::pair(1, 3));
    EXPECT_EQ(std::pair(second->target_pos(), second->target_index()), std::pair(2, 1));
    EXPECT_FALSE(client.Sent<c2gs_fabao_upgrade>());
    // Answers are matched in the order of asking: the first raises treasure 2 to level 9, and the
    // refusal belongs to treasure 1, which stays at 5.
    Answer<gs2c_fabao_upgrade>(0, 9);
    Answer<gs2c_fabao_upgrade>(3);
    EXPECT_EQ(Treasures().Find(2)->Level(), 9);
    EXPECT_EQ(Treasures().Find(1)->Level(), 5);

    // A better quality changes the skill on the button, too.
    const int32_t former = MainCharacterSkills::instance().FaBaoSlotID();
    FaBaoManager::RequestFaBaoAdvanced(*Treasures().Find(1));
    // Carries no quality; the client takes the step from 2 to Blue by itself.
    Answer<gs2c_fabao_advanced>(0);
    EXPECT_EQ(Treasures().Find(1)->Quality(), Item_Quality::Blue);
    EXPECT_EQ(MainCharacterSkills::instance().FaBaoSlotID(), former + 1);
}

TEST_F(TreasuresTest, ReachTheirTargetsTogether) {
    // Asked anew at each use, so that every check sees what is worn at that moment.
    const auto target = [] { return Treasures().GetActivationFaBaoTargetDef(); };
    EXPECT_FALSE(target().reached);
    EXPECT_EQ(target().next->m_id, 1);
    EXPECT_EQ(target().fight, 0);
    TellWorn({Treasure(1, kCase, 0, 12), Treasure(2, kGourd, 0, 7)});
    EXPECT_EQ(target().reached->m_id, 1);
    EXPECT_EQ(target().next->m_id, 2);
    // Of the two worn, at levels 12 and 7, one already counts towards the second target.
    EXPECT_EQ(target().nextCount, 1);
    // The total is the reached target's own fight plus that of each worn treasure.
    int32_t fight = target().reached->m_fight;
    for (const auto& [type, worn] : Treasures().GetWearFaBaoDic()) fight += worn->Fight();
    EXPECT_EQ(target().fight, fight);
    const auto lines = FaBaoManager::GetFaBaoTargetAttByDef(*target().reached, "FFFABC", "#better");
    // The first colour goes before the name and the second before the value.
    EXPECT_EQ(lines.front(), "[FFFABC]生    命:[#better]+200");
}

// With the practice server.
struct TreasuresRoad : testing::Test {
    // The page is the number of a FaBaoPanelType: "3" is UpGrade and "4" is Advanced. The half
    // second lets the window appear and the list arrive.
    void Open(const std::string& page) {
        UIManager::instance().OpenAlone("UIFaBao", page);
        world.Advance(0.5f);
    }
    void Press(const std::string& button) {
        world.Click("UIFaBao/" + button);
        world.Advance(0.5f);
    }
    // Takes the choice list found below the page, so each page is expected to have one.
    ChoiceList& List(const std::string& page) { return *world.Find("UIFaBao/" + page)->GetBelow<ChoiceList>(); }
    FaBaoManager::Treasure Chosen(const std::string& page) { return Treasures().Find(List(page).Chosen()); }
    PracticeWorld world;
};

TEST_F(TreasuresRoad, TheAttackersSkillHasItsButton) {
    EXPECT_TRUE(world.IsShown("SkillButtons/Skills_10"));
    FaBaoManager::RequestFaBaoDown(FaBaoType::Attack);
    world.Advance(0.5f);
    EXPECT_FALSE(world.IsShown("SkillButtons/Skills_10"));
}
TEST_F(TreasuresRoad, TheSkillGoesWhereALostLinkHidTheEnd) {
    // The server takes the treasure off, but its event never arrives, and the client goes on
    // believing it is worn. Only the full list after the link returns can tell it, and
    // ReceiveFaBaoInfo must then put the former attacker down.
    world.server.Treat(GameCode::cmd_gs2c_sync_fabao_event, {.times = 0});
    FaBaoManager::RequestFaBaoDown(FaBaoType::Attack);
    world.Advance(0.2f);
    world.LoseLink();
    world.Advance(2);
    EXPECT_FALSE(world.IsShown("SkillButtons/Skills_10"));
}

TEST_F(TreasuresRoad, GrowHoweverLateTheAnswerComes) {
    // Six seconds late, and read after seven: the pending lists must still know which treasure was
    // meant.
    for (const GameCode answer : {GameCode::cmd_gs2c_fabao_upgrade, GameCode::cmd_gs2c_fabao_advanced})
        world.server.Treat(answer, {.delay = 6});
    const FaBaoList carried = Treasures().GetFaBaoBagList();
    // One at its best quality could not be advanced, so the search is for one with a next quality.
    const auto found = std::ranges::find_if(carried, [](const auto& each) { return each->NextQuality(); });
    ASSERT_NE(found, carried.end());
    // A copy, because the answers change the manager's own object and the old level and quality
    // are needed for comparison.
    const FaBaoItem former = **found;
    FaBaoManager::RequestFaBaoUpGrade(1, former);
    FaBaoManager::RequestFaBaoAdvanced(former);
    world.Advance(7);
    EXPECT_EQ(Treasures().Find(former.ID())->Level(), former.Level() + 1);
    EXPECT_GT(Treasures().Find(former.ID())->Quality(), former.Quality());
}

TEST_F(TreasuresRoad, ASecondPressDoesNotUndoTheFirst) {
    // Both the answer and the event are late, so for 1.5 seconds the treasure still seems to lie
    // in the bag.
    for (const GameCode answer : {GameCode::cmd_gs2c_fabao_wear, GameCode::cmd_gs2c_sync_fabao_event})
        world.server.Treat(answer, {.delay = 1.5f});
    Open("");
    Press("Slots_4");
    // The second card is opened half a second after the first click, while the treasure still
    // looks unworn, and clicked at 2.5 seconds, when it is worn. That click must not take it off
    // again.
    for (const float wait : {0.0f, 2.0f}) {
        Press("WearPage/Rows");
        world.Advance(wait);
        world.Click("UIFaBaoTips/BtnWearPutOrChange");
    }
    world.Advance(3);
    EXPECT_TRUE(Treasures().GetWearFaBaoByType(FaBaoType::Recovery));
}

TEST_F(TreasuresRoad, OneIsPutOnAndTakenOffFromItsCard) {
    Open("");
    EXPECT_FALSE(Treasures().GetWearFaBaoByType(FaBaoType::Recovery));
    // The dot shows while the empty place could be filled from the bag, and has to go once it is.
    EXPECT_TRUE(XRedDotMgr::instance().IsShown(XRedDotEnum::FaBaoWear));
    Press("Slots_4");
    Press("WearPage/Rows");
    world.Click("UIFaBaoTips/BtnWearPutOrChange");
    world.Advance(0.5f);
    const auto worn = Treasures().GetWearFaBaoByType(FaBaoType::Recovery);
    ASSERT_TRUE(worn);
    EXPECT_FALSE(XRedDotMgr::instance().IsShown(XRedDotEnum::FaBaoWear));
    EXPECT_EQ(world.Text("UIFaBao/WearPage/Piece/Name"), worn->Name());
    // The same row and the same button now take the treasure off, because it is worn.
    Press("WearPage/Rows");
    world.Click("UIFaBaoTips/BtnWearPutOrChange");
    world.Advance(0.5f);
    EXPECT_FALSE(Treasures().GetWearFaBaoByType(FaBaoType::Recovery));
}

TEST_F(TreasuresRoad, TheWindowOpensWhereThePlayerWasOrWasLed) {
    const auto shown = [this] { return world.IsShown("UIFaBao/AdvancedPage"); };
    const auto reopen = [this] {
        Press("(Exit)Button");
        UIManager::instance().OpenUI("UIFaBao");
        world.Advance(0.5f);
    };
    // On this first opening the panel keeps no wish for later, so reopening stays on the page
    // chosen last.
    Open("4");
    EXPECT_TRUE(shown());
    Press("Compose");
    reopen();
    EXPECT_FALSE(shown());
    Open("4");  // now that it is there, the next opening leads here once more
    Press("Compose");
    reopen();
    EXPECT_TRUE(shown());
    // Show has used up the kept wish, so this reopening stays on Compose again.
    Press("Compose");
    reopen();
    EXPECT_FALSE(shown());
}

// At the end of their growth the buttons only say so.
TEST_F(TreasuresRoad, TheBestOneIsShownToOthersInTheChat) {
    Open("3");
    const auto best = Treasures().GetWearFaBaoByType(FaBaoType::Defense);
    // Set in the client only; the practice server keeps its own level. The text must therefore
    // come from the client's own check at the button.
    best->UpgradeSetLevel(50);
    List("UpGradePage").Choose(best->ID());
    // Listens only from here, so that messages from opening the window are not counted.
    HeardEvents heard;
    heard.On<UIEventEnum::NewMessage>();
    Press("BtnUpGrade");
    EXPECT_EQ(heard.Take(), "NewMessage(" + Helpers::Language(606800012) + ")");
    Press("Advanced");
    List("AdvancedPage").Choose(best->ID());
    Press("BtnAdvanced");
    EXPECT_EQ(heard.Take(), "NewMessage(" + Helpers::Language(606800013) + ")");

    Press("AdvancedPage/Piece/Cell");
    world.Click("UIFaBaoTips/BtnShare");
    world.Advance(0.5f);
    // Sharing hides the window in favour of the chat; closing the chat has to bring it back.
    EXPECT_FALSE(world.IsShown("UIFaBao"));
    EXPECT_EQ(world.Text("UIChat/InputInfos/Input/Label"), "<神品·半声钟>");
    world.Click("UIChat/(Exit)Button");
    world.Advance(0.5f);
    EXPECT_TRUE(world.IsShown("UIFaBao"));
}

TEST_F(TreasuresRoad, TheyGrowAndAreGivenBack) {
    Open("3");
    // Points to the manager's own object, so its level can be read again after each press.
    const auto raised = Chosen("UpGradePage");
    const int32_t level = raised->Level();
    Press("BtnUpGrade");
    EXPECT_EQ(raised->Level(), level + 1);
    Press("BtnOneKeyUpGrade");
    // One press rises to the next multiple of ten if the materials last, so the remainder is
    // checked and not a fixed level.
    EXPECT_EQ(raised->Level() % 10, 0);
    Press("Advanced");
    const Item_Quality quality = Chosen("AdvancedPage")->Quality();
    Press("BtnAdvanced");
    EXPECT_GT(Chosen("AdvancedPage")->Quality(), quality);

    Press("Compose");
    // Counted before one is made, and used again at the end.
    const std::size_t before = Treasures().GetFaBaoBagList().size();
    Press("BtnCompose");
    EXPECT_EQ(Treasures().GetFaBaoBagList().size(), before + 1);
    Press("Recovery");
    const int64_t given = Chosen("RecoveryPage")->ID();
    Press("BtnRecovery");
    // The press only asks; nothing may be given back before the hint is confirmed.
    EXPECT_TRUE(Treasures().Find(given)) << "nobody has agreed";
    world.Click("UICommonHint/RightButton");
    world.Advance(0.5f);
    EXPECT_FALSE(Treasures().Find(given));
    Press("BtnRecovery");  // a second press
    // One made and one given back leave the count where it began: the second press has not been
    // confirmed and takes nothing.
    EXPECT_EQ(Treasures().GetFaBaoBagList().size(), before);
}
}  // namespace
