#pragma once
#include "features/handbook/equip_handbook_data.h"
#include "ui/fresh_page.h"
#include "ui/ui_panel.h"

class Button;
class ChoiceList;
class Label;
class PlayerModel;
class Prop;
class Stats;
class Toggle;

class EquipSuitItem : public Component {
public:
    void InitData(const EquipSuit& suit);

    Ref<Prop> m_cell;
    Ref<Label> m_name, m_note;
    Ref<SceneObject> m_red;
};

// The suits: the chosen one on the player, its pieces at his feet, what it adds and what all add together.
class EquipSuitPage : public FreshPage {
public:
    void Created() override;
    void Enabled() override;
    void Activate();

    Ref<ChoiceList> m_suits;
    Ref<PlayerModel> m_hero;
    std::vector<Ref<Prop>> m_pieces;
    Ref<Label> m_name, m_count;
    Ref<Stats> m_bonus, m_sum;
    Ref<SceneObject> m_detail, m_none, m_active;
    Ref<Button> m_activateBtn;

private:
    void Refresh() override;
};

class UIEquipHandbookWindow : public UIPanelControl {
public:
    void SetCommand(const std::string& command) override;  // a tab, from 1

    std::vector<Ref<Toggle>> m_tabs;  // suits, medals, achievements
};

// The collections: suits, medals and achievements.
class UIEquipHandbook : public UIWindowBase<UIEquipHandbookWindow> {};
