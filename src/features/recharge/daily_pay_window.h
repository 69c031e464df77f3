#pragma once
#include "ui/fresh_page.h"
#include "ui/ui_panel.h"

class GoalRow;
class Label;
class Slider;
class Sprite;

// One of today's tiers: a heap of gold over the bar.
class DailyPayStep : public Component {
public:
    void OnClick() { onClick(); }

    Callback<void()> onClick;
    Ref<Sprite> m_heap;
    Ref<Label> m_total;
    Ref<SceneObject> m_pick, m_dot, m_tick;
};

// What the recharges of today give, and those of several days.
class DailyPay : public FreshWindow {
public:
    void Created() override;
    void Show() override;

    Ref<Label> m_today;
    Ref<Slider> m_bar;
    std::vector<Ref<DailyPayStep>> m_steps;
    Ref<GoalRow> m_tier;  // the chosen step
    std::vector<Ref<GoalRow>> m_days;

private:
    void Refresh() override;
    void ShowTiers();
    void ShowDays();
    static void Recharge();

    int32_t m_chosen = 0;  // by the player; else what comes next
};

class UIDailyPay : public UIWindowBase<DailyPay> {};
