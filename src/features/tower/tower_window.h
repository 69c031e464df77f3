#pragma once
#include "ui/fresh_page.h"
#include "ui/ui_panel.h"

class Button;
class ChoiceList;
class Condition;
class Figure;
class Label;
class Prop;
class TextureWidget;
struct Kilo_towerDef;

// The tower, five floors above the last one that was reached. Beside the chosen floor stands what the one below it
// gives: its reward, and each day a gift for whoever has come so far.
class EndlessPurgatory : public FreshWindow {
public:
    void Created() override;
    void Show() override;
    void dailyBtnClick();
    void ChallengeOnClick();
    void ShowRules();

    Ref<ChoiceList> m_list;
    Ref<TextureWidget> m_bossBgTex;
    Ref<Figure> m_bossTex;
    Ref<Label> m_bossName, m_floor, m_layerNumber;
    std::vector<Ref<Prop>> m_props;
    Ref<Prop> m_dailyProp;
    Ref<SceneObject> m_daily, m_dailyButton, m_none;
    Ref<Button> m_challengeButton;
    Ref<Condition> m_fight;

private:
    void Refresh() override;
    void ShowRewards(const Kilo_towerDef* floor);
};
class UIEndlessPurgatory : public UIWindowBase<EndlessPurgatory> {};
