#pragma once
#include "platform/objects/clock.h"
#include "ui/ui_panel.h"

class Button;
class Label;
class SpriteArray;
class Table;
class Toggle;
class Widget;

// The parts that the dialog shows.
enum class HintType : int32_t {
    TouchExit = 1,  // a touch anywhere closes it
    Exit = 2,       // the exit button
    Center = 4,
    Both = 8,       // left and right
    Remember = 16,  // a toggle
    Text = 32,
    Resurgence = 64,  // red buttons, and the countdown to the revival when one is pending
    LabelBtn = 128,

    Notice = Text | Center,  // 36
    TouchNotice = 37,        // closes at a touch too
    ExitNotice = 38,
    Question = Text | Both,  // 40
    ExitQuestion = 42,
    RememberQuestion = 56,
    DeathNotice = 100,
    DeathQuestion = 105
};
constexpr bool Has(HintType type, HintType part) {
    return (static_cast<int32_t>(type) & static_cast<int32_t>(part)) != 0;
}

enum class UICommonHintSprite : int32_t { ReviveRed, ReviveGreen };  // of the button that agrees

// The game's one dialog: a text and up to three answers. What SetHint says waits in line while another dialog is open,
// and a question also between two maps or while the player is dead, unless he has just touched what asks it: so nobody
// needs to look before he asks, and no press meets another question than it was meant for. What an answer says comes at
// once. An answer closes nothing by itself.
//     UIManager::instance().OpenUI<UICommonHint>()->SetHint(HintType::Question, text, no, {}, yes, Callback(…));
class UICommonHint : public UIPanelBase<> {
public:
    using Action = Callback<void()>;
    using ToggleAction = Callback<void(bool)>;

    void SetHint(HintType type, const std::string& text, const std::string& centerLabel, Action center);
    void SetHint(HintType type, const std::string& text, const std::string& centerLabel, Action center, bool state,
                 const std::string& toggleLabel, ToggleAction toggle);
    void SetHint(HintType type, const std::string& text, const std::string& leftLabel, Action left,
                 const std::string& rightLabel, Action right);
    void SetHint(HintType type, const std::string& text, const std::string& leftLabel, Action left,
                 const std::string& centerLabel, Action center, const std::string& rightLabel, Action right);
    void SetHint(HintType type, const std::string& text, const std::string& leftLabel, Action left,
                 const std::string& rightLabel, Action right, bool state, const std::string& toggleLabel,
                 ToggleAction toggle);
    void SetHint(HintType type, const std::string& leftLabel, Action left, const std::string& centerLabel,
                 Action center, const std::string& rightLabel, Action right, bool state, const std::string& toggleLabel,
                 ToggleAction toggle, const std::string& text);
    // With a line of text that can be touched.
    void SetHintLabBtn(HintType type, const std::string& leftLabel, Action left, const std::string& centerLabel,
                       Action center, const std::string& rightLabel, Action right, const std::string& btnlab,
                       Action labbtn, const std::string& text);

    static void Close();      // what has been answered; an open question stays. Who takes back his own knows its number
    static int32_t Number();  // of the dialog that was said last, by which it is found again while it is open or waits:
    static void SetText(int32_t number, const std::string& text);  // the rest stays as it was
    static bool TakeBack(int32_t number);                          // false when it is gone already
    static bool IsSaid(int32_t number);
    static bool IsAsking() { return s_isAsking; }

    bool IsIgnoreClose() const override { return true; }
    void Loaded(bool success, SceneObject* layout) override;
    void Hide() override;
    void Destroyed() override;

    static void Follow();  // in every frame: the next in line, a moment after the last was closed

private:
    friend class CommonHint;
    struct Answer {
        std::string label;
        Action action;
    };
    struct Dialog {
        HintType type = HintType::Exit;
        std::string text;
        Answer left, center, right, labelButton;
        bool toggle = false;
        std::string toggleLabel;
        ToggleAction toggleAction;
        int32_t number = 0;
        int32_t leftCount = 0;  // seconds until the left answer gives itself; 0 = never
        bool isUrgent = false;
        bool isForTheDead = false;  // one of them has touched what asks it
    };
    void Say(Dialog dialog);
    void Put(Dialog dialog);
    static bool MustWait(const Dialog& dialog);
    static Dialog* Find(int32_t number);
    static void HasEnded();
    static void Dismiss();    // whatever is shown
    static void StandBack();  // until the player can answer it
    static std::deque<Dialog> s_line;
    static inline bool s_isAsking = false;  // what is shown has no answer yet
    static inline double s_ended = 0;       // when the last had one or was closed
};

// Said right before a SetHint, for that dialog alone: with the frame it lapses.
template <class T>
class ForNextHint {
public:
    ForNextHint& operator=(T value) {
        m_value = value;
        m_frame = Clock::FrameCount();
        return *this;
    }
    T Take(T otherwise) { return std::exchange(m_frame, -1) == Clock::FrameCount() ? m_value : otherwise; }

private:
    T m_value{};
    int64_t m_frame = -1;
};

// On the dialog's layout: shows what was said last, also what was said before the layout was there.
class CommonHint : public Component {
public:
    static inline ForNextHint<bool> m_autoCloseLeft;     // the left answer counts down and gives itself
    static inline ForNextHint<int32_t> m_autoCloseTime;  // its seconds, 10 where nothing is said
    static inline ForNextHint<bool> m_isUrgent;          // a lost link: what is open stands back

    void ExitButtonOnClick();
    void TouchExitOnClick();
    void LeftButtonOnClick();
    void CenterButtonOnClick();
    void RightButtonOnClick();
    void LabBtnOnClick();
    void ToggleChange();

    void Created() override;
    void Frame() override;

    Ref<Widget> m_window;
    Ref<SceneObject> m_exitButton, m_buttons;
    Ref<Button> m_leftButton, m_centerButton, m_rightButton, m_labelButton;
    Ref<Toggle> m_toggle;
    Ref<Label> m_text;
    Ref<Table> m_texts;
    Ref<SpriteArray> m_array;  // by UICommonHintSprite

private:
    friend class UICommonHint;
    using Answer = UICommonHint::Answer;
    static UICommonHint::Dialog s_said;

    void Refresh();
    void ShowText();
    void JudgeClose(std::string text);
    void Choose(const Answer& answer);
    static void Give(const Answer& answer);
    void ShowAnswers();
    void Fit();
    void ShowCountdowns();
    void Tick();

    float m_sinceTick = 0;
};
