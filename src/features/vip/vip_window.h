#pragma once
#include "ui/fresh_page.h"
#include "ui/ui_panel.h"

class ChoiceList;
class ClaimButton;
class Label;
class Price;
class Prop;
class Slider;
struct VIP;

class VipInfoItem : public Component {
public:
    Ref<Label> m_name;
    Ref<SceneObject> m_dot;
};
class VipContentItem : public Component {
public:
    Ref<Label> m_text;
};

// How far the player is on the way to the next VIP level, and what each level brings: privileges, a gift once and one
// for each day.
class VipPrepaidPanel : public FreshWindow {
public:
    void Created() override;
    void Show() override;
    void CloseBtnCallBack();

    Ref<Label> m_level, m_progressText, m_need, m_chosenTitle, m_condition, m_dailyNote;
    Ref<Slider> m_progress;
    Ref<ChoiceList> m_levels;
    std::vector<Ref<VipContentItem>> m_privileges;
    std::vector<Ref<Prop>> m_gift, m_daily;
    Ref<SceneObject> m_gifts;
    Ref<ClaimButton> m_claimGift, m_claimDaily;
    Ref<Price> m_giftPrice;

private:
    void Refresh() override;
    void ShowProgress();
    void ShowLevel();
    void ClaimGift();
    void ClaimDaily();
    int32_t Chosen() const;

    int32_t m_reached = -1;  // when the list was last turned to the player's own level
};

class UIVipPrepaid : public UIWindowBase<VipPrepaidPanel> {};
