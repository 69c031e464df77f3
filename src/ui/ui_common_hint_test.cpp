/*
 * Drives the common dialog through a test client: the tests ask with SetHint or the UIHelper
 * shortcuts, let time pass with Advance, touch controls by their path, and check the shown text
 * and the collected answers. The fixture opens the dialog before each test body, and its answers
 * grow by one word per call, so order and repeats both show. Flags such as CommonHint::m_isUrgent
 * are static and are set just before the SetHint they are meant for.
 */
#include "ui/ui_common_hint.h"

#include <gtest/gtest.h>

#include "framework/core/ui_events.h"
#include "platform/device/input.h"
#include "proto/character.pb.h"
#include "support/test_client.h"
#include "ui/ui_helper.h"
#include "ui/ui_manager.h"
#include "units/main_character.h"

namespace {
struct HintTest : testing::Test {
    TestClient client;
    // Initialised after client, as members follow their order of declaration, so the client exists
    // when the dialog is opened.
    UICommonHint& hint = *UIManager::instance().OpenUI<UICommonHint>();
    std::string answers;
    UICommonHint::Action Say(const char* word) {
        return [this, word] { answers += word; };
    }
    bool IsUp() const { return hint.Object().IsActive(); }
};
}  // namespace

TEST_F(HintTest, ShowsWhatWasSaidWhileItsLayoutLoadedAndLeavesClosingToTheAnswers) {
    // The text is set before any time has passed, so it must be kept until the layout arrives.
    // "/nor" is read as "/n", which becomes a line break, followed by "or".
    hint.SetHint(HintType::Question, "buy/nor not?", "no", Say("no "), "yes", Say("yes "));
    client.Advance(0.3f);
    EXPECT_EQ(client.Text("UICommonHint/Text"), "buy\nor not?");
    EXPECT_FALSE(client.IsShown("UICommonHint/CenterButton"));
    client.Click("UICommonHint/LeftButton");
    // The first answer merely recorded its word, so the dialog is still up for a second one.
    client.Click("UICommonHint/RightButton");
    EXPECT_EQ(answers, "no yes ");
    EXPECT_TRUE(IsUp());
    // Only the text changes here. The actions stay, which the next click shows by adding another
    // "yes ".
    UICommonHint::SetText(UICommonHint::Number(), "another text");
    EXPECT_EQ(client.Text("UICommonHint/Text"), "another text");
    client.Click("UICommonHint/RightButton");
    EXPECT_EQ(answers, "no yes yes ");
}

TEST_F(HintTest, WhatIsSaidMeanwhileWaitsForTheAnswer) {
    SceneObject* self = SceneObject::Create("self");
    bool& isDead = self->Add<MainCharacterController>()->m_dead;
    self->Add<MainCharacter>();
    const auto shown = [&] { return client.IsShown("UICommonHint") ? client.Text("UICommonHint/Text") : ""; };
    // Returns what is shown directly after the touch, before time moves on. The 0.6 seconds
    // afterwards let the next waiting question appear.
    const auto answer = [&] {
        client.Click("UICommonHint/RightButton");
        const std::string atOnce = shown();
        client.Advance(0.6f);
        return atOnce;
    };
    UIHelper::Ask("sell?", [] { UIHelper::Ask("all?", {}); });
    // "join?" is asked twice but comes up once, in its later place: the order below is "fly?",
    // "join?", "fight?".
    for (const char* text : {"join?", "fly?", "join?", "fight?"}) UIHelper::Ask(text, {});
    const int32_t fight = UICommonHint::Number();
    client.Advance(0.3f);
    EXPECT_EQ(shown(), "sell?");
    EXPECT_EQ(answer(), "all?");  // belongs to the answer
    EXPECT_EQ(answer(), "");      // a double touch meets nothing
    EXPECT_EQ(shown(), "fly?");

    CommonHint::m_isUrgent = true;
    // An urgent notice takes the place of "fly?" at once instead of queuing, and "fly?" returns
    // when the notice has been closed.
    hint.SetHint(HintType::Notice, "the link is lost", "ok", &UICommonHint::Close);
    EXPECT_EQ(shown(), "the link is lost");
    client.Click("UICommonHint/CenterButton");
    client.Advance(0.6f);
    EXPECT_EQ(shown(), "fly?");

    isDead = true;  // who can't answer now is asked again
    client.Advance(1);
    EXPECT_EQ(shown(), "");
    Input::Press(Key::Escape, true);
    UIHelper::Ask("quit?", {});  // he has touched that himself
    client.Advance(1);
    EXPECT_EQ(shown(), "quit?");
    // Queued behind "quit?" while three older questions wait, yet it is the next to appear,
    // because the character is still dead.
    hint.SetHint(HintType::Notice, "no gold", "ok", &UICommonHint::Close);
    answer();
    EXPECT_EQ(shown(), "no gold");  // before what he can't answer
    client.Click("UICommonHint/CenterButton");
    isDead = false;
    client.Advance(0.6f);
    EXPECT_EQ(shown(), "fly?");
    answer();
    EXPECT_EQ(shown(), "join?");
    // Takes back a question that is still waiting, so nothing follows the answer to "join?".
    EXPECT_TRUE(UICommonHint::TakeBack(fight));
    answer();
    EXPECT_EQ(shown(), "");
}

TEST_F(HintTest, AFingerOnItsWayToSomethingElseAnswersNothing) {
    const auto ask = [&] {
        UIManager::instance().OpenUI<UICommonHint>()->SetHint(HintType::Question, "come?", "no", {}, "yes",
                                                              Say("yes "));
        client.Advance(0.1f);
    };
    ask();
    client.Click("UICommonHint/RightButton");
    UICommonHint::Close();
    client.Advance(5);
    ask();  // nobody has touched for it
    // Repeats the last click 0.1 seconds after the second question was asked, and the answers stay
    // at "yes ". Half a second later the same click counts.
    client.ClickAgain();
    EXPECT_EQ(answers, "yes ");
    client.Advance(0.5f);
    client.ClickAgain();
    EXPECT_EQ(answers, "yes yes ");
}

TEST_F(HintTest, ATickOutlastsAMoreUrgentDialog) {
    bool isTicked = false;
    hint.SetHint(HintType::RememberQuestion, "go?", "no", {}, "yes", {}, isTicked, "never again",
                 [&](bool value) { isTicked = value; });
    client.Advance(0.3f);
    client.Click("UICommonHint/Toggle");
    CommonHint::m_isUrgent = true;
    hint.SetHint(HintType::Notice, "the link is lost", "ok", &UICommonHint::Close);
    client.Click("UICommonHint/CenterButton");
    client.Advance(0.6f);
    ASSERT_EQ(client.Text("UICommonHint/Text"), "go?");
    // The first click ticked the box, so this one must clear it. Had the tick been lost behind the
    // urgent notice, the box would be ticked now and isTicked would be true.
    client.Click("UICommonHint/Toggle");
    EXPECT_FALSE(isTicked);
}

TEST_F(HintTest, ClosesOnlyInTheWaysThatItsTypeOffers) {
    client.Advance(0.3f);
    const std::tuple<HintType, const char*, bool> cases[] = {{HintType::Notice, "UICommonHint/Veil", true},
                                                             {HintType::TouchNotice, "UICommonHint/Veil", false},
                                                             {HintType::ExitNotice, "UICommonHint/ExitButton", false}};
    for (const auto& [type, touched, staysUp] : cases) {
        // Opened anew for each row, since the row before may have closed the dialog.
        UIManager::instance().OpenUI<UICommonHint>()->SetHint(type, "text", "ok", {});
        client.Click(touched);
        EXPECT_EQ(IsUp(), staysUp) << touched;
    }
    UIManager::instance().OpenUI<UICommonHint>()->SetHint(HintType::Notice, "mine", "ok", {});
    // The event names the text of the dialog it means, so one that carries a different text leaves
    // this dialog up.
    Raise(UIEventEnum::Judge_Close_Hint, "another's");
    EXPECT_TRUE(IsUp());
    Raise(UIEventEnum::Judge_Close_Hint, "mine");
    EXPECT_FALSE(IsUp());
}

TEST_F(HintTest, TheLeftAnswerGivesItselfForOneDialogOnly) {
    client.Advance(0.3f);
    const auto ask = [&](bool counts) {
        if (counts) {
            // Set anew for each question that is to count down, because the setting holds for a
            // single dialog.
            CommonHint::m_autoCloseTime = 5;
            CommonHint::m_autoCloseLeft = true;
        }
        hint.SetHint(HintType::Question, "go?", "no", Say("no "), "yes", Say("yes "));
    };
    ask(true);
    EXPECT_EQ(client.Text("UICommonHint/LeftButton"), "no(5)");
    client.Advance(2.2f);
    // After 2.2 of 5 seconds 2.8 are left, shown rounded up as 3.
    EXPECT_EQ(client.Text("UICommonHint/LeftButton"), "no(3)");
    client.Advance(20);
    EXPECT_EQ(answers, "no ");

    // Another question, a closed dialog and a word too early end or never begin a countdown.
    ask(true);
    ask(false);
    client.Advance(20);
    ask(true);
    UICommonHint::TakeBack(UICommonHint::Number());
    UIManager::instance().OpenUI<UICommonHint>();
    client.Advance(20);
    CommonHint::m_autoCloseLeft = true;
    client.Advance(1);
    ask(false);
    client.Advance(20);
    ask(true);
    // This destroys the dialog that the fixture's hint refers to, so nothing after it may use
    // hint.
    UIManager::instance().DelUI<UICommonHint>();
    UIManager::instance().OpenUI<UICommonHint>();
    client.Advance(20);
    EXPECT_EQ(answers, "no ");
}
