#pragma once
#include "ui/fresh_page.h"
#include "ui/ui_panel.h"

class Button;
class Label;
class Sprite;
class UIGoldNode;
struct MallData;

class Discount : public FreshWindow {
public:
    void Created() override;
    void Show() override;

    void UpdateBtnCallBack();  // other goods, for a scroll or for gold
    void ShowRules();

    Ref<UIGoldNode> m_nodes;
    Ref<Label> m_timeLab, m_titackLab, m_timeOut, m_refreshPrice;
    Ref<Sprite> m_priceIcon;
    Ref<Button> m_refresh;

private:
    void Refresh() override;
    void ShowPrice();  // of other goods
    void ShowTime();
    void Buy(const MallData& data, int32_t number);

    bool m_runs = false;  // the countdown to other goods, which asks for them once at its end
};

// The travelling merchant.
class UIDicsount : public UIWindowBase<Discount> {};
