/*
 * Decides which dialog the player sees and runs the answer he picks. Each SetHint form builds a
 * Dialog, and Say either puts it on show or leaves it in line, from where Follow fetches it frame
 * by frame. The panel and the component on its layout share one static dialog, the one on show; a
 * refresh event makes the component draw it. An answer first ends the asking and then runs its
 * action, so that the action can say the next dialog at once.
 */
#include "ui/ui_common_hint.h"

#include "framework/core/text_ids.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "framework/resources/audio_play_helper.h"
#include "platform/device/input.h"
#include "platform/objects/loop.h"
#include "platform/widgets/arrange.h"
#include "platform/widgets/button.h"
#include "platform/widgets/label.h"
#include "platform/widgets/look.h"
#include "platform/widgets/reach.h"
#include "scene/scene_helper.h"
#include "ui/sprite_looks.h"
#include "ui/ui_manager.h"
#include "units/main_character.h"

namespace {
constexpr int32_t kOpenSound = 4004, kPressSound = 4014;
// Say counts this up before use, so real numbers start at 1 and 0 can mean no dialog.
int32_t g_number = 0;
constexpr int32_t kLeftCount = 10;

// In UI units.
constexpr int32_t kHeight = 400, kButtonsHeight = 148, kAroundTexts = kButtonsHeight + 112;

const FrameHook s_next{FrameMoment::Animation, &UICommonHint::Follow};
}  // namespace

// Keeps its contents after an answer, so s_isAsking, not this, tells whether a question is open.
UICommonHint::Dialog CommonHint::s_said;
std::deque<UICommonHint::Dialog> UICommonHint::s_line;

// ---- What callers say

void UICommonHint::SetHint(HintType type, const std::string& text, const std::string& centerLabel, Action center) {
    // The full form takes the text last. Empty labels and actions fill the unused parts; the type
    // alone decides what is shown.
    SetHint(type, "", {}, centerLabel, std::move(center), "", {}, false, "", {}, text);
}

void UICommonHint::SetHint(HintType type, const std::string& text, const std::string& centerLabel, Action center,
                           bool state, const std::string& toggleLabel, ToggleAction toggle) {
    SetHint(type, "", {}, centerLabel, std::move(center), "", {}, state, toggleLabel, std::move(toggle), text);
}

void UICommonHint::SetHint(HintType type, const std::string& text, const std::string& leftLabel, Action left,
                           const std::string& rightLabel, Action right) {
    SetHint(type, leftLabel, std::move(left), "", {}, rightLabel, std::move(right), false, "", {}, text);
}

void UICommonHint::SetHint(HintType type, const std::string& text, const std::string& leftLabel, Action left,
                           const std::string& centerLabel, Action center, const std::string& rightLabel, Action right) {
    SetHint(type, leftLabel, std::move(left), centerLabel, std::move(center), rightLabel, std::move(right), false, "",
            {}, text);
}

void UICommonHint::SetHint(HintType type, const std::string& text, const std::string& leftLabel, Action left,
                           const std::string& rightLabel, Action right, bool state, const std::string& toggleLabel,
                           ToggleAction toggle) {
    SetHint(type, leftLabel, std::move(left), "", {}, rightLabel, std::move(right), state, toggleLabel,
            std::move(toggle), text);
}

void UICommonHint::SetHint(HintType type, const std::string& leftLabel, Action left, const std::string& centerLabel,
                           Action center, const std::string& rightLabel, Action right, bool state,
                           const std::string& toggleLabel, ToggleAction toggle, const std::string& text) {
    // Number, countdown, urgency and the mark for the dead are left to Say.
    Say({.type = type,
         .text = text,
         .left = {leftLabel, std::move(left)},
         .center = {centerLabel, std::move(center)},
         .right = {rightLabel, std::move(right)},
         .toggle = state,
         .toggleLabel = toggleLabel,
         .toggleAction = std::move(toggle)});
}

void UICommonHint::SetHintLabBtn(HintType type, const std::string& leftLabel, Action left,
                                 const std::string& centerLabel, Action center, const std::string& rightLabel,
                                 Action right, const std::string& btnlab, Action labbtn, const std::string& text) {
    Say({.type = type,
         .text = text,
         .left = {leftLabel, std::move(left)},
         .center = {centerLabel, std::move(center)},
         .right = {rightLabel, std::move(right)},
         .labelButton = {btnlab, std::move(labbtn)}});
}

// ---- Who is heard when

bool UICommonHint::MustWait(const Dialog& dialog) {
    // Only types with left and right answers ever wait: Question, 40, contains Both, 8, while
    // Notice, 36, doesn't and is shown even to the dead.
    const bool canAnswer = !SceneHelper::IsChanging() && (dialog.isForTheDead || !MainCharacter::IsDead());
    return Has(dialog.type, HintType::Both) && !canAnswer;
}

void UICommonHint::Say(Dialog next) {
    next.number = ++g_number;
    // A countdown belongs to one dialog: without a word it ends with the last.
    const int32_t seconds = CommonHint::m_autoCloseTime.Take(kLeftCount);
    // Take comes before the type test, so the flag is used up even by a dialog without a left
    // answer and can't pass to another one said in the same frame.
    next.leftCount = CommonHint::m_autoCloseLeft.Take(false) && Has(next.type, HintType::Both) ? seconds : 0;
    next.isUrgent = CommonHint::m_isUrgent.Take(false);
    next.isForTheDead = MainCharacter::IsDead() && Input::HasActed();

    Dialog& said = CommonHint::s_said;
    // The same text again is no other dialog: it replaces the open one in place, with its new
    // answers.
    const bool isAnother = s_isAsking && said.text != next.text;
    if (next.isUrgent) {
        // An ordinary question goes to the front of the line and comes back first; an urgent one
        // that is open is simply replaced.
        if (isAnother && !said.isUrgent) s_line.push_front(std::move(said));
    } else if (isAnother || MustWait(next)) {
        // A text waits only once: saying it again moves it to the end with the latest answers.
        std::erase_if(s_line, [&](const Dialog& each) { return each.text == next.text; });
        s_line.push_back(std::move(next));
        if (!s_isAsking) Dismiss();  // whoever says something has opened the panel
        return;
    }
    Put(std::move(next));
}

void UICommonHint::Put(Dialog dialog) {
    CommonHint::s_said = std::move(dialog);
    s_isAsking = true;
    Reach::HasOpened(Object());
    // Before the layout is there nobody could draw it; Loaded raises the same event then.
    if (IsLoaded()) Raise(UIEventEnum::BLL_UI_HintRefresh);
}

// A touch that was meant for the last one, which has just gone by itself, meets nothing new.
void UICommonHint::Follow() {
    constexpr double kBreath = 0.4;
    // The player may have died, or a map change begun, since the question was opened.
    if (s_isAsking && !CommonHint::s_said.isUrgent && MustWait(CommonHint::s_said)) StandBack();
    // Dialogs that must wait are passed over without losing their place: a notice behind a blocked
    // question is shown first.
    const auto found = std::ranges::find_if_not(s_line, &UICommonHint::MustWait);
    if (s_isAsking || found == s_line.end() || Clock::Time() - s_ended < kBreath) return;
    Dialog next = std::move(*found);
    // Moved out before the erase, which destroys the element and makes the iterator invalid.
    s_line.erase(found);
    UIManager::instance().OpenUI<UICommonHint>()->Put(std::move(next));
}

void UICommonHint::StandBack() {
    // Saved before the panel closes, since Hide clears the number and the countdown; so it returns
    // with both as they were.
    s_line.push_front(std::move(CommonHint::s_said));
    Dismiss();
}

void UICommonHint::HasEnded() {
    // Only the first call sets the time: after an answer, the later Hide doesn't start the pause
    // anew.
    if (std::exchange(s_isAsking, false)) s_ended = Clock::Time();
}

int32_t UICommonHint::Number() { return g_number; }

UICommonHint::Dialog* UICommonHint::Find(int32_t number) {
    // Hide sets the number to 0, so without this test a search for 0 would find the closed dialog.
    // The pointer returned holds only until the line changes.
    if (number != 0 && CommonHint::s_said.number == number) return &CommonHint::s_said;
    const auto found = std::ranges::find(s_line, number, &Dialog::number);
    return found == s_line.end() ? nullptr : &*found;
}
bool UICommonHint::IsSaid(int32_t number) { return Find(number) != nullptr; }

void UICommonHint::SetText(int32_t number, const std::string& text) {
    Dialog* dialog = Find(number);
    if (!dialog) return;
    dialog->text = text;
    const auto panel = UIManager::instance().GetUI<UICommonHint>();
    // A waiting dialog only stores the text; it is drawn when its turn comes.
    auto* shown = panel && dialog == &CommonHint::s_said ? panel->Object().GetBelow<CommonHint>() : nullptr;
    if (shown) shown->ShowText();
}

bool UICommonHint::TakeBack(int32_t number) {
    const Dialog* dialog = Find(number);
    if (!dialog) return false;
    if (dialog == &CommonHint::s_said) {
        Dismiss();
    } else {
        std::erase_if(s_line, [=](const Dialog& each) { return each.number == number; });
    }
    return true;
}

void UICommonHint::Close() {
    // An answer's action may call this to shut its own window; if it has said another dialog
    // before, that one is open by now and stays.
    if (!s_isAsking) Dismiss();
}
void UICommonHint::Dismiss() {
    if (const auto panel = UIManager::instance().GetUI<UICommonHint>()) UIManager::instance().CloseUI(*panel);
}

void UICommonHint::Loaded(bool success, SceneObject*) {
    if (success) Raise(UIEventEnum::BLL_UI_HintRefresh);
}

void UICommonHint::Hide() {
    UIPanelBase::Hide();
    // Without this the countdown could still give the left answer of a closed dialog.
    CommonHint::s_said.leftCount = 0;
    CommonHint::s_said.number = 0;
    HasEnded();
}

void UICommonHint::Destroyed() {
    UIPanelBase::Destroyed();
    // These are static and outlive the panel, so they are emptied by hand; what still waits is
    // dropped unanswered.
    CommonHint::s_said = {};
    s_isAsking = false;
    s_line.clear();
}

SCRIPT(UICommonHint, (), ())

// ---- What the player sees

void CommonHint::Created() {
    Listen(UIEventEnum::BLL_UI_HintRefresh, this, &CommonHint::Refresh);
    Listen(UIEventEnum::Judge_Close_Hint, this, &CommonHint::JudgeClose);
}

void CommonHint::Refresh() {
    AudioPlayHelper::PlaySFX(kOpenSound);
    const auto shows = [](HintType part) { return Has(s_said.type, part); };
    m_exitButton->SetActive(shows(HintType::Exit));
    m_text->Object().SetActive(shows(HintType::Text));
    m_toggle->Object().SetActive(shows(HintType::Remember));
    m_toggle->m_label->SetText(s_said.toggleLabel);
    m_toggle->SetQuietly(s_said.toggle);
    m_labelButton->Object().SetActive(shows(HintType::LabelBtn));
    m_labelButton->m_label->SetText(s_said.labelButton.label);
    ShowAnswers();
    m_sinceTick = 0;
    // After ShowAnswers, which writes the bare left label that this replaces by one with the
    // seconds.
    ShowCountdowns();
    ShowText();
}

void CommonHint::ShowText() {
    // Texts carry a line break as a slash and an n.
    m_text->SetText(Replace(s_said.text, "/n", "\n"));
    Fit();
}

// Refusing stands left, agreeing right or alone in the middle.
void CommonHint::ShowAnswers() {
    const bool both = Has(s_said.type, HintType::Both), center = Has(s_said.type, HintType::Center);
    const bool three = both && center;
    const std::string plain = "btn_plain";
    const bool isGrave = Has(s_said.type, HintType::Resurgence);
    const std::string& agreeing = (*m_array)[isGrave ? UICommonHintSprite::ReviveRed : UICommonHintSprite::ReviveGreen];
    const auto show = [&](Button& button, bool isShown, const Answer& answer, const std::string& picture, float x) {
        button.Object().SetActive(isShown);
        button.SetNormalSprite(picture);
        button.m_label->SetText(answer.label);
        // DeathNotice, 100, contains Resurgence, 64, so even its agreeing button gets the light
        // lettering.
        button.m_label->SetColor(Look::Named(picture == plain || isGrave ? "paper" : "jadeInk"));
        auto* widget = button.Object().Get<Widget>();
        widget->SetSize(three ? 220 : 320, widget->Height());
        button.Object().SetLocalPosition({x, 0, 0});
    };
    // Three buttons of 220 stand 240 apart and leave gaps of 20; two of 320 stand 360 apart and
    // leave 40.
    const float side = three ? 240 : 180;
    show(*m_leftButton, both, s_said.left, plain, -side);
    show(*m_centerButton, center, s_said.center, three ? plain : agreeing, 0);
    show(*m_rightButton, both, s_said.right, agreeing, side);
}

// The texts stand in the middle of what the buttons leave; long ones make the window higher.
void CommonHint::Fit() {
    m_texts->LayOut();
    const SceneObject& texts = m_texts->Object();
    // Measured after LayOut, so that it counts the new text. Texts 200 high need 200 + 260 = 460;
    // at 100 the sum of 360 gives way to the least height, 400.
    const auto needed = static_cast<int32_t>(WidgetBounds(texts, texts).Size().y) + kAroundTexts;
    m_window->SetSize(m_window->Width(), std::max(needed, kHeight));
    const float bottom = static_cast<float>(m_window->Height()) / -2;
    m_texts->Object().SetLocalPosition({0, 62, 0});
    // At a height of 460 the bottom is at -230 and the buttons' middle at -156.
    m_buttons->SetLocalPosition({0, bottom + kButtonsHeight / 2.0f, 0});
}

void CommonHint::ShowCountdowns() {
    if (s_said.leftCount > 0) m_leftButton->m_label->SetText(Format("{0}({1})", s_said.left.label, s_said.leftCount));
}

void CommonHint::Frame() {
    m_sinceTick += Clock::Delta();
    if (m_sinceTick <= 1) return;
    // Starts from zero instead of keeping the rest, so a long frame counts as one tick.
    m_sinceTick = 0;
    Tick();
}

void CommonHint::Tick() {
    // Read before the count goes down: 1 means that this tick answers, while 0 means no countdown
    // and stays 0.
    const bool answers = s_said.leftCount == 1;
    s_said.leftCount = std::max(s_said.leftCount - 1, 0);
    ShowCountdowns();
    if (answers) {
        // ShowCountdowns writes nothing at 0, so the last figure is written here.
        m_leftButton->m_label->SetText(Format("{0}({1})", s_said.left.label, 0));
        Give(s_said.left);
    }
}

void CommonHint::Choose(const Answer& answer) {
    AudioPlayHelper::PlaySFX(kPressSound);
    Give(answer);
}
void CommonHint::Give(const Answer& answer) {
    s_said.leftCount = 0;
    // Ended before the action runs; otherwise a dialog said by the action would count as another
    // one and go in line.
    UICommonHint::HasEnded();
    // The answer passed in is part of the dialog on show, which a new one overwrites while the
    // action still runs, hence the copy.
    const auto action = answer.action;  // it may say the next thing
    action();
}
void CommonHint::LeftButtonOnClick() { Choose(s_said.left); }
void CommonHint::CenterButtonOnClick() { Choose(s_said.center); }
void CommonHint::RightButtonOnClick() { Choose(s_said.right); }
void CommonHint::LabBtnOnClick() { Choose(s_said.labelButton); }

void CommonHint::ToggleChange() {
    AudioPlayHelper::PlaySFX(kPressSound);
    s_said.toggle = m_toggle->Value();  // also when it comes back after a more urgent one
    // A toggle is no answer: the question stays open and its countdown goes on.
    const auto action = s_said.toggleAction;
    action(s_said.toggle);
}

void CommonHint::ExitButtonOnClick() { UICommonHint::Dismiss(); }

void CommonHint::TouchExitOnClick() {
    // TouchNotice, 37, contains the bit 1 and closes; Question, 40, doesn't and stays.
    if (Has(s_said.type, HintType::TouchExit)) UICommonHint::Dismiss();
}

void CommonHint::JudgeClose(std::string text) {
    // Goes by text, not number, so every waiting dialog with these words leaves the line, and no
    // answer is run.
    std::erase_if(UICommonHint::s_line, [&](const auto& each) { return each.text == text; });
    if (text == s_said.text) UICommonHint::Dismiss();
}

SCRIPT(CommonHint,
       (m_window, m_exitButton, m_buttons, m_leftButton, m_centerButton, m_rightButton, m_labelButton, m_toggle, m_text,
        m_texts, m_array),
       (ExitButtonOnClick, TouchExitOnClick, LeftButtonOnClick, CenterButtonOnClick, RightButtonOnClick, LabBtnOnClick,
        ToggleChange))
