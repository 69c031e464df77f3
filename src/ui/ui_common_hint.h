#pragma once
#include "ui/ui_panel.h"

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

// The game's one dialog: a text and up to three answers. What SetHint says replaces what is shown; nothing is queued.
// An answer closes nothing by itself.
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
    void SetHint(const std::string& text);  // the rest stays as it was

    static void Close();  // through the manager

    bool IsIgnoreClose() const override { return true; }
    void SetLayer() override;
    void Loaded(bool success, SceneObject* layout) override;
    void Hide() override;
};
