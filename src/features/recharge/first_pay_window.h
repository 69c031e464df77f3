#pragma once
#include "features/recharge/first_pay_manager.h"
#include "ui/fresh_page.h"
#include "ui/ui_panel.h"

class ClaimButton;
class Figure;
class Label;
class Prop;

// The gift for a first recharge: of all, or of the day. It closes once that is claimed.
class FirstPay : public FreshWindow {
public:
    void Created() override;
    void Show() override;

    bool m_daily = false;
    std::vector<Ref<Prop>> m_rewards;
    Ref<Label> m_price, m_fighting;
    Ref<Figure> m_weapon;  // or a chest
    Ref<ClaimButton> m_claim;

private:
    const FirstPayManager::Gift& Gift() const;
    void Refresh() override;
    void ButtonOnClick();
};

class UIFirstPay : public UIWindowBase<FirstPay> {};
class UIDailyFirstPay : public UIWindowBase<FirstPay> {};
