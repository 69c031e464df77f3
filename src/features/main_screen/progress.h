#pragma once
#include "ui/timed_bar.h"

// What takes a few seconds and can be broken off: gathering, digging, a transport. One at a time.
class Progress : public TimedBar {
public:
    static bool progress();  // something is on its way

    void Created() override;
    void Disabled() override {}  // under a window it waits

private:
    static inline Ref<Progress> g_progress;
};
