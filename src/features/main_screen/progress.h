#pragma once
#include "platform/objects/component.h"

class Label;
class Slider;

// What takes a few seconds and can be broken off: gathering, digging, a transport. One at a time.
class Progress : public Component {
public:
    static bool progress();  // something is on its way

    void Created() override;
    void FixedStep() override;
    void Disabled() override { m_processing = false; }

    Ref<Slider> m_progress;
    Ref<Label> info;

private:
    void Play(Callback<void()> done, std::function<bool()> interrupt, float seconds, std::string text);
    void Close();

    static inline Ref<Progress> g_progress;
    Callback<void()> m_action;
    std::function<bool()> m_interruptAction;
    float m_time = 3, m_passed = 0;
    bool m_processing = false;
};
