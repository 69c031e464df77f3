#pragma once
#include "ui/ui_panel.h"

class FightOutcome;
class Label;
struct Kilo_towerDef;

// How a floor of the tower ended. By itself it leads on to the next one, or out.
class FloorResult : public UIPanelControl {
public:
    void Show() override;
    void Frame() override;
    void NextOnClick();
    void LeaveOnClick();

    bool m_isWon = false;
    Ref<FightOutcome> m_outcome;
    Ref<SceneObject> m_next;
    Ref<Label> m_tips;

private:
    const Kilo_towerDef* NextFloor() const;  // null after the last one and after a defeat

    int64_t m_ends = 0;  // in Unix seconds; 0 when the player has chosen
    int64_t m_shown = -1;
};

// Just before they open, all panels are closed: they stay.
class FloorResultPanel : public UIPanelBase<FloorResult> {
public:
    bool IsShield() const override { return true; }
    bool misJoinDepthManage() const override { return true; }
    bool IsIgnoreClose() const override { return true; }
};
class UIPurgatorySuccess : public FloorResultPanel {};
class UIPurgatoryFail : public FloorResultPanel {};
