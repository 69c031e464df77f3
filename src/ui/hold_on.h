#pragma once
#include "ui/ui_panel.h"

// The spinner of the waiting panel: out of sight for a moment, so that short waits show nothing, and after a while the
// connection counts as lost.
class HoldOn : public UIPanelControl {
public:
    void Reset();
    void FixedStep() override;

    Ref<SceneObject> m_tf;    // turns
    Ref<SceneObject> m_tfbg;  // behind it

private:
    void SetVisible(bool visible);

    double m_resetTime = 0, m_time = 0,
           m_latestTime = 0;    // real seconds: of the reset, of its showing, of the last step
    bool m_isDelayEnd = false;  // it is visible
};

// Shown while the game waits for a server.
class UIHoldOn : public UIPanelBase<HoldOn> {
public:
    std::string ResourceName() const override { return "HoldOn"; }
    bool IsIgnoreClose() const override { return true; }
    void Show() override;
    void Loaded(bool success, SceneObject* layout) override;
};
