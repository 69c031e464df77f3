#pragma once
#include "ui/ui_panel.h"

class Countdown;
class Label;
class Wheel;
class Winners;

// The wheel of riches: one turn for each step, dearer each time.
class GamblingTurnTable : public UIPanelControl {
public:
    void Created() override;
    void Show() override;
    void Enabled() override;
    void Press();  // turns, or leads to where money is charged

    Ref<Wheel> m_wheel;
    Ref<SceneObject> m_turn;
    Ref<Countdown> m_time;
    Ref<Label> m_haveRecharge, m_needMoney, m_verb, m_price;
    Ref<Winners> m_records;

private:
    void Refresh();
    void ShowRecord();
    void StartTurntable(int32_t key, int32_t value, bool isSuccess);
    void TurnIsOver();
};
class UIGamblingTurnTable : public UIWindowBase<GamblingTurnTable> {};
