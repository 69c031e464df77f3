#pragma once
#include "platform/objects/component.h"

class Label;
class Slider;

// A bar that fills in a given time, then acts, and hides. While it runs it can't be started anew, not even by what it
// does at its end.
//     <TimedBar name="Progress" script="Progress" text="采集中"/>
class TimedBar : public Component {
public:
    using Action = Callback<void()>;

    // An empty text is the layout's own. When the interrupt test says so the bar ends without its action.
    void Play(Action done, std::function<bool()> interrupt, float seconds, const std::string& text);
    void Close();
    bool IsRunning() const { return m_isRunning; }

    void Created() override;
    void FixedStep() override;
    void Disabled() override { m_isRunning = false; }

    Ref<Slider> m_progress;
    Ref<Label> info;

private:
    std::string m_text;
    Action m_action;
    std::function<bool()> m_interrupt;
    float m_time = 3, m_passed = 0;
    bool m_isRunning = false;
};
