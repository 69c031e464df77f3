#pragma once
#include "features/login/choice_role_data.h"
#include "features/login/login_road_panel.h"

class Button;
class InputField;
class Label;
class SpinByDrag;
class Sprite;
class Toggle;

// One place for a role; an empty one leads to a new role.
class RoleItem : public Component {
public:
    Ref<Toggle> m_button;
    Ref<SceneObject> m_role, m_new;
    Ref<Sprite> m_RoleChoseSP;
    Ref<Label> m_name, m_level;
    Ref<Button> m_deleteBtn;

    void Init(const RoleData* role);
    const std::optional<RoleData>& data() const { return m_data; }
    void SetChosen(bool chosen);
    void ButtonOnClick();
    void DeleteOnClick();

private:
    std::optional<RoleData> m_data;
};

// The account's roles beside the figure of the chosen one.
class ChoiceRole : public UIPanelControl {
public:
    std::vector<Ref<RoleItem>> m_items;
    Ref<SpinByDrag> m_playerDragArea;
    Ref<Label> m_Lv, m_RoleName;

    void Created() override;
    void Destroyed() override;
    void IntoOnClick();
    void BackOnClick();

private:
    void Init();
    void ChoieRole(Ref<RoleItem> slot);
    void HideFigure();
    void SendIntoGame();

    Ref<RoleItem> m_item;
    std::optional<int32_t> m_figure;  // that stands beside the list
};
class UIChoiceRole : public LoginRoadPanel<ChoiceRole> {
public:
    UIChoiceRole() : LoginRoadPanel(LoginBroadcast::Choie_Init, &LoginBroadcast::Choie_Hide) {}
};

class CareerItem : public Component {
public:
    int32_t m_career = 1;
    void ButtonOnClick();
    void SetChosen(bool chosen);
};
class SexSelection : public Component {
public:
    int32_t m_sex = 1;
    void ButtonOnClick();
    void SetChosen(bool chosen);
};

// A new role: class, sex and name.
class CreateRole : public UIPanelControl {
public:
    Ref<InputField> m_input;
    Ref<SceneObject> m_warrior, m_master, m_taoist;  // what is told of each class
    Ref<SpinByDrag> m_playerDragArea;
    std::vector<Ref<CareerItem>> m_items;
    std::vector<Ref<SexSelection>> m_selections;

    void Created() override;
    void Destroyed() override;
    void RandomNameOnClick();
    void NameChange();
    void CreateOnClick();
    void BackOnClick();

private:
    void Init();
    void ChoieCareer(Ref<CareerItem> item);
    void ChooseSex(Ref<SexSelection> selection);
    void ShowFigure();
    void HideFigure();
    void ProposeName();
    int32_t Key() const { return m_career + 10 * m_sex; }

    int32_t m_career = 1, m_sex = 1;
    std::string m_proposal;
};
class UICreateRole : public LoginRoadPanel<CreateRole> {
public:
    UICreateRole() : LoginRoadPanel(LoginBroadcast::Create_Init, &LoginBroadcast::Create_Hide) {}
};

// Proposes and checks another name. The servers know no renaming yet, so nothing is sent.
class ChangeName : public UIPanelControl {
public:
    Ref<Label> m_currentName;
    Ref<InputField> m_input;

    void Enabled() override;
    void NameChange();
    void RandomNameOnClick();
    void SureOnClick();
};
class UIChangeName : public UIPanelBase<ChangeName> {};
