#pragma once
#include "features/wings/wing_info.h"
#include "ui/fresh_page.h"
#include "ui/ui_panel.h"

class Button;
class Change;
class ChoiceList;
class Cost;
class Price;
class Prop;
class Slider;
class Stats;
class Toggle;

// A quality of the player's line of wings.
class WingRow : public Component {
public:
    void Show(const WingDef& first, const WingDef& own);

    Ref<Prop> m_cell;
    Ref<Label> m_name, m_note;
};

// Training: each one fills the step's progress a little. The list shows what the wing will look like.
class UIWingLeft : public FreshPage {
public:
    void Created() override;
    void Enabled() override;
    void StartBtnCallback();  // once
    void AutoBtnCallback();   // until it rises or something is missing

    Ref<ChoiceList> m_line;
    Ref<UIWingInfo> m_wing;
    Ref<SceneObject> m_content, m_none, m_price, m_effect;
    Ref<Label> m_fight, m_more, m_next, m_per;
    std::vector<Ref<Change>> m_changes;
    std::vector<Ref<Cost>> m_costs;
    Ref<Price> m_coin;
    Ref<Slider> m_bar;
    Ref<Button> m_OneKeyLvUpBtn, m_StartLvUpBtn;

private:
    void Refresh() override;
    void ShowGain(const WingDef& now, const WingDef* next);
    void LevelUp();
};

// Every step of the player's line, one after the other, beginning with his own.
class WingViewItem : public FreshPage {
public:
    void Enabled() override;
    void OnClickLast() { Turn(-1); }
    void OnClickNext() { Turn(1); }

    Ref<UIWingInfo> m_wing;
    Ref<Stats> m_values;
    Ref<Label> m_fight;
    Ref<SceneObject> m_last, m_next;

private:
    void Refresh() override;
    void Turn(int32_t by);

    std::size_t m_index = 0;
};

class UIWingInterFaceControl : public UIPanelControl {
public:
    void Show() override;
    void OnTab(SceneObject* tab);
    void ShowRules();

    std::vector<Ref<Toggle>> m_tabs;  // training, looks, all steps
    Ref<Label> m_title;
};

// The player's wings: training, other looks for them, and what is still to come.
class UIWing : public UIWindowBase<UIWingInterFaceControl> {};
