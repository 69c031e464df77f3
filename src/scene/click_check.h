#pragma once
#include "framework/core/singletons.h"

// Touches on the 3D world.
class ClickCheck : public SceneSingleInstance<ClickCheck> {
public:
    static constexpr const char* kName = "ClickCheck";

    // Whether they count. The guide's own word holds over that of the windows.
    bool NeedCheck() const { return m_bNeedCheck; }
    void SetNeedCheck(bool on) { m_bNeedCheck = on && !IsGuideOpen; }
    void SetCheck(bool on) { m_bNeedCheck = on; }

    bool IsGuideOpen = false;

private:
    bool m_bNeedCheck = true;
};
