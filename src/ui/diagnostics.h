#pragma once
#include "framework/time/timers.h"

class Ping;

// Developers' aids, in the screen's upper left corner. The test scene shows them, and the game does where the setting
// "showDiagnostics" asks for it.
void ShowDiagnostics();

// Frames in a second.
class ShowFPS : public Component {
public:
    void Created() override;
    void Started() override;
    void Frame() override;

private:
    void Show(float rate) const;

    double m_LastUpdateShowTime = 0;  // on the real clock, when the present sample began
    int32_t m_FrameUpdate = 0;        // its frames
    float m_sinceShown = 0;
};

// Milliseconds to the log-in server and back.
class PingTime : public Component {
public:
    void Started() override;
    void FixedStep() override;
    void Destroyed() override;

private:
    void Ask();
    void Show(int32_t milliseconds) const;

    std::shared_ptr<Ping> m_p;
    TimeCounter m_timeCounter;  // since it was sent
};

class SystemHardInfo {
public:
    // The machine's own IPv4 address, as it was when first asked for; of several the last. Empty where there is none.
    static const std::string& GetClientIP();
};
