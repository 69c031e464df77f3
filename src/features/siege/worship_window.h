#pragma once
#include "features/siege/citadel_worship_data_mgr.h"
#include "ui/ui_panel.h"

class Button;
class Label;
class Price;

// The castellan like a statue, and two ways to pay one's respects.
class UINewCitadelWorshipWnd : public UIPanelControl {
public:
    void Created() override;
    void Show() override;
    void SetCommand(const std::string& command) override;  // a CitadelType, for those who open it by a table

    void OnCoin() { ReqWorship(CitadelWorshipType::CoinWorship); }
    void OnGold() { ReqWorship(CitadelWorshipType::GoldWorship); }
    void LookHeroInfosOnClick();

    Ref<Label> m_nameLabel, m_ruleText, m_limitLevel, m_coinRewardsLabel, m_coinTipsLabel, m_goldRewardsLabel;
    Ref<Button> m_coinWorshipBtn, m_goldWorshipBtn;
    Ref<Price> m_coinPrice, m_goldPrice;
    Ref<SceneObject> m_noHero;
    Ref<PlayerModel> m_heroPos;

private:
    void InitData();
    void ReqWorship(CitadelWorshipType type);
};
class UINewCitadelWorship : public UIWindowBase<UINewCitadelWorshipWnd> {};
