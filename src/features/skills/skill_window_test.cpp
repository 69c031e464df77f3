/*
 * Plays the skill window the way a finger would in a practice world and checks what became of it.
 * Clicks, drags and sent commands change the window, time is advanced so it can follow, and then
 * the slots in MainCharacterSkills, the shown texts or the heard messages are compared. Places
 * count from 0 in the book but from 1 in the names of the window's parts, so Slots_2 shows
 * book.Slots()[1].
 */
#include "features/skills/skill_window.h"
#include "config/skill_tables.h"
#include "features/item_card/goods_tips_manager.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "gtest/gtest.h"
#include "items/item_manager.h"
#include "items/items_practice.h"
#include "platform/widgets/sprite.h"
#include "player/player_data.h"
#include "support/heard_events.h"
#include "support/practice_world.h"
#include "ui/ui_manager.h"
#include "units/unit_records.h"

// A skill is raised, and moves from one button to another and off them.
TEST(SkillWindow, RaisesAndPlacesSkills) {
    PracticeWorld world;
    const MainCharacterSkills& book = MainCharacterSkills::instance();
    UIManager::instance().OpenUI<UISkill>();
    world.Advance(0.5f);
    // Copies of the numbers, as both places change below.
    const int32_t first = book.Slots()[0], second = book.Slots()[1];
    world.Click("UISkill/LearnButton");
    world.Advance(0.3f);
    // The next level of a skill is a skill of its own with the next id, and it takes over the
    // place of the one it replaces.
    EXPECT_EQ(book.Slots()[0], first + 1);
    EXPECT_EQ(world.Text("UISkill/SkillPage/Level"), "Lv.2");

    world.Click("UISkill/Pages_3");
    world.Advance(0.3f);
    const auto at = [&](const char* slot) { return world.Find(std::string("UISkill/") + slot)->LocalPosition(); };
    // Drag takes a distance and not a target, so the way from button 2 to button 7 is measured
    // from their positions.
    const Vector3 way = at("Slots_7") - at("Slots_2");
    world.Drag("UISkill/Slots_2/Item", {way.x, way.y});
    world.Advance(0.2f);
    // An empty place reads as 0. The skill has moved and was not copied, so its old button is left
    // without one.
    EXPECT_EQ(book.Slots()[1], 0);
    EXPECT_EQ(book.Slots()[6], second);
    // 700 to the side ends on no button, which takes the skill off and puts it among the unplaced
    // ones.
    world.Drag("UISkill/Slots_7/Item", {700, 0});
    world.Advance(0.2f);
    EXPECT_EQ(book.Slots()[6], 0);
    EXPECT_TRUE(world.IsShown("UISkill/Unplaced"));
}

// Offers beside the window place skills too, and so does the server's word after a lost link.
TEST(SkillWindow, ShowsWhatIsPlacedMeanwhile) {
    PracticeWorld world(PracticeWorld::Who::New);
    MainCharacterSkills& book = MainCharacterSkills::instance();
    const int32_t skill = book.Slots()[0];
    UIManager::instance().OpenUI<UISkill>()->SetCommand("2");
    world.Advance(0.5f);
    book.SetSlot(7, skill);
    // No time passes between SetSlot and this look, so the window has to follow the change at once
    // and not in its next frame.
    EXPECT_NE(world.Text("UISkill/Slots_8/Item/Name"), "");
    // The server's list replaces the whole arrangement: the skill now lies in place 3, which is
    // Slots_4, and Slots_8 has to become empty.
    book.InitSkill(1, {{skill, 3}});
    EXPECT_NE(world.Text("UISkill/Slots_4/Item/Name"), "");
    EXPECT_EQ(world.Text("UISkill/Slots_8/Item/Name"), "");
}

TEST(SkillWindow, FillsTheButtonsThatAreAtHandAfterwards) {
    PracticeWorld world;
    // The w of a rotation is the cosine of half its angle: 1 when unturned, 0 after half a turn.
    // Its sign doesn't matter, since both signs mean the same rotation, hence the abs.
    const auto isInFront = [&] { return std::abs(world.Find("SkillButtons/Rota")->LocalRotation().w) > 0.9f; };
    world.Click("SkillButtons/Change");
    world.Advance(1);
    EXPECT_FALSE(isInFront());
    UIManager::instance().OpenAlone("UISkill", "2");
    world.Advance(0.5f);
    // The dial was left turned away. Once the window has closed it must have come back by itself,
    // without another click on Change.
    UIManager::instance().CloseAllUI();
    world.Advance(1);
    EXPECT_TRUE(isInFront());
}

// The list that they lie in shows them all, so nothing there has to scroll.
TEST(SkillWindow, ASkillIsDraggedSteeplyDownOntoAButton) {
    PracticeWorld world;
    MainCharacterSkills& book = MainCharacterSkills::instance();
    const int32_t skill = book.Slots()[1];
    // Place 1 is emptied first, so that its skill lies in the list of unplaced ones when the
    // window opens.
    book.SetSlot(1, -1);
    UIManager::instance().OpenUI<UISkill>()->SetCommand("2");
    world.Advance(0.5f);
    world.Drag("UISkill/Free/Unplaced", {-380, -385});
    world.Advance(0.5f);
    // Place 4 is the fifth button. The way there leads down about as far as it leads left, which a
    // scrolling list could have taken for itself.
    EXPECT_EQ(book.Slots()[4], skill);
}

TEST(SkillWindow, ADragTakesNoOtherSkillAwayAndNoneOnceTheWindowHasClosed) {
    PracticeWorld world;
    MainCharacterSkills& book = MainCharacterSkills::instance();
    const std::vector<int32_t> before = book.Slots();
    // Holding, moving and lifting are separate steps here, so that something can happen while the
    // skill is still under the finger.
    const auto drag = [&](const auto& meanwhile) {
        UIManager::instance().OpenUI<UISkill>()->SetCommand("2");
        world.Advance(0.5f);
        world.Hold("UISkill/Slots_2/Item");
        world.Move({700, 0});
        meanwhile();
        world.Lift();
        world.Advance(0.2f);
    };
    drag([] { UIManager::instance().CloseAllUI(); });  // as when the hero falls
    // The window closed before the finger was lifted, so the release must change nothing.
    EXPECT_EQ(book.Slots(), before);
    drag([&] { book.SetSlot(0, before[1]); });  // they change places
    // The dragged skill began in place 1 but lies in place 0 by the time it is let go. It is taken
    // off where it is now, and the skill that came to place 1 meanwhile stays.
    EXPECT_EQ(book.Slots()[0], 0);
    EXPECT_EQ(book.Slots()[1], before[0]);
}

TEST(SkillWindow, SaysWhyASkillCannotBeRaisedYet) {
    PracticeWorld world;
    HeardEvents heard;
    heard.On<UIEventEnum::NewMessage>();
    UIManager::instance().OpenUI<UISkill>();
    world.Advance(0.5f);
    const auto& skill = MainCharacterSkills::instance().m_currentSelect;
    // One point short of what is needed is the closest case that must still be refused.
    skill->exp = skill->m_info->m_proficiency - 1;
    world.Click("UISkill/LearnButton");
    EXPECT_NE(heard.Take().find("熟练度"), std::string::npos);
}

TEST(SkillWindow, NotesReplacePractice) {
    constexpr int32_t kNotes = 41000011;
    PracticeWorld world(PracticeWorld::Who::New);
    GiveItem(world.link, kNotes, 3, 1);
    UIManager::instance().OpenUI<UISkill>();
    world.Advance(0.5f);
    const auto& skill = MainCharacterSkills::instance().m_currentSelect;
    // Gives what one use has added to the skill's practice, so 0 means that the note did nothing.
    const auto use = [&] {
        const int32_t before = skill->exp;
        GoodsTipsManager::UseCallBack(Helpers::playerData().m_items->GetPackageItemByConID(kNotes));
        world.Advance(0.5f);
        return skill->exp - before;
    };
    EXPECT_EQ(use(), 50);
    EXPECT_EQ(use(), 50);
    // Two notes of 50 each fill it exactly, so the third has nothing to add and is not used up: 3
    // - 2 leaves 1.
    EXPECT_EQ(skill->exp, skill->m_info->m_proficiency);
    EXPECT_EQ(use(), 0);
    EXPECT_EQ(CountItems(*world.link.role, kNotes), 1);  // nothing is left to practise
}

TEST(SkillWindow, WhoIsTooYoungToLearnSeesAndHearsIt) {
    PracticeWorld world(PracticeWorld::Who::New);
    HeardEvents heard;
    heard.On<UIEventEnum::NewMessage>();
    UIManager::instance().OpenUI<UISkill>();
    world.Advance(0.5f);
    const auto picture = [&] { return world.Find("UISkill/LearnButton")->Get<Sprite>()->SpriteName(); };
    auto& window = *world.Find("UISkill")->GetBelow<UISkillControl>();
    // The second skill of the list is one that this new player's level doesn't allow yet.
    window.OnSelete(&window.m_skills[1]->Object());
    EXPECT_EQ(picture(), "btn_off");
    world.Click("UISkill/LearnButton");
    EXPECT_NE(heard.Take().find("级可学习"), std::string::npos);
    // Exactly the level that the chosen skill asks for is enough. Choosing the skill again makes
    // the window judge the button anew.
    Helpers::playerInfo().m_level = MainCharacterSkills::instance().m_currentSelect->m_info->m_study_level;
    window.OnSelete(&window.m_skills[1]->Object());
    EXPECT_EQ(picture(), "btn_main");
}

TEST(SkillWindow, MarksThePlacesThatTheDialHides) {
    PracticeWorld world;
    UIManager::instance().OpenUI<UISkill>()->SetCommand("2");
    world.Advance(0.5f);
    for (int32_t i = 1; i <= 9; ++i) {
        // A button whose up direction points downwards has been turned away by the dial. The
        // window must mark exactly these, so both answers are compared for each of the nine.
        const bool isUpsideDown = world.Find(Format("SkillButtons/Skills_{0}", i))->Up().y < 0;
        EXPECT_EQ(world.Find(Format("UISkill/Slots_{0}", i))->Find("Behind") != nullptr, isUpsideDown) << i;
    }
}
