#pragma once
#include "ui/ui_panel.h"

class FightOutcome;
class Label;

// How the rebirth trial ended. After a few seconds, or a touch, the player leaves the place.
class TransResult : public UIPanelControl {
public:
    void Show() override;
    void Frame() override;
    void Leave();

    Ref<FightOutcome> m_outcome;
    Ref<Label> m_countdown;

private:
    float m_left = 0;
    int32_t m_shown = -1;
};

class UITransResult : public UIWindowBase<TransResult> {};
