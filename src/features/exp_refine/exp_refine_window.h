/*
 * Shows the experience purchases and what can be claimed back: ExpRefine draws the page and sends
 * purchases, and each RefineClaim row sends its own day when clicked.
 */
#pragma once
#include "features/exp_refine/exp_refine_manager.h"
#include "ui/fresh_page.h"
#include "ui/ui_panel.h"

class Button;
class Change;
class Countdown;
class Label;

// A share of the ingots, back on some day.
class RefineClaim : public Component {
public:
    void Show(const ExpRefineManager::Claim& claim);
    void OnClick() { ExpRefineManager::GetReward(m_day); }

    Ref<Label> m_dayLabel, m_share, m_ingots;
    Ref<Button> m_take;

private:
    // Set by Show; a click before that would ask for day 0.
    int32_t m_day = 0;
};

class ExpRefine : public UIPanelControl {
public:
    void Created() override;
    void Show() override;
    void Enabled() override;
    void Frame() override;
    void RefineBuy() { ExpRefineManager::instance().Buy(); }

    Ref<Countdown> m_leftTime;
    Ref<Label> m_leftBuyTime, m_spent, m_today, m_exp, m_cost;
    Ref<Change> m_level;
    Ref<Button> m_buy;
    // Filled from the manager's claims in their order, of which there are at most two.
    std::vector<Ref<RefineClaim>> m_claims;

private:
    void Refresh();

    SeenChanges m_seen;
};
class UIExpRefine : public UIWindowBase<ExpRefine> {};
