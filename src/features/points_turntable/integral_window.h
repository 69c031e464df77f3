#pragma once
#include "features/points_turntable/integral_data_mgr.h"
#include "ui/fresh_page.h"
#include "ui/ui_panel.h"

class Button;
class Countdown;
class Label;
class Toggle;
class UIGoldNode;
class Wheel;
struct MallData;

// One wheel, with what it measures and its button.
class TruntableItem : public Component {
public:
    void Show(const IntegralData& data);
    void Press();
    void TurnTo(int32_t sector);
    bool IsTurning() const;

    Callback<void()> onOver;
    int32_t m_kind = 1;  // an IntegralType
    Ref<Wheel> m_wheel;
    Ref<Label> m_value, m_score;
    Ref<Button> m_turn;

private:
    void Turn(int32_t price);
    void TurnIsOver();

    IntegralData m_data;
    int32_t m_sector = -1;  // where the wheel rests, or will
};

// The four wheels, and what they come to.
class Truntable : public FreshPage {
public:
    void Created() override;
    void Enabled() override;
    void ShowRules();

    std::vector<Ref<TruntableItem>> m_wheels;
    Ref<Label> m_allScore, m_rule, m_hint;
    Ref<Countdown> m_time;

private:
    void Refresh() override;
    bool IsTurning() const;
    void BeginRotate(float sector, IntegralType type);
};

// Its shop, which stays a day longer.
class Shoping : public Component {
public:
    void Created() override;
    void Enabled() override;

    Ref<UIGoldNode> m_goods;
    Ref<Label> m_score, m_rule;
    Ref<Countdown> m_time;

private:
    void UpdateShoping(bool isNew);
    static void Buy(MallData data, int32_t number);
};

class CurrentIntegral : public UIPanelControl {
public:
    void Show() override;
    Ref<Toggle> m_wheelTab;
};
class UIIntegralturntable : public UIWindowBase<CurrentIntegral> {
public:
    bool IsIgnoreClose() const override { return true; }  // it stays when all are closed
};
