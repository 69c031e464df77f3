#pragma once
#include "framework/helpers/helpers.h"
#include "ui/ui_panel.h"

class characterAttributePanel;
class characterEquipPanel;
class characterLeft;
class characterReBirth;
class characterWHousePanel;
class characterWingPanel;
class Label;
class Toggle;

// What stands right of the figure: the bag, or one page about the player.
class characterRight : public Component {
public:
    void EquipBtnChangeCallBack();  // the bag
    void AttributeBtnChangeCallBack();
    void RebirthBtnChangeCallBack();  // refused while it is locked
    void WingBtnChangeCallBack();
    void SkillBtnClick();

    Ref<characterEquipPanel> m_equipPanel;
    Ref<characterAttributePanel> m_attributePanel;
    Ref<characterReBirth> m_birthPanel;
    Ref<characterWingPanel> m_wingPanel;
    Ref<characterWHousePanel> m_warehouse;  // may take the figure's place beside the bag
    Ref<Toggle> m_attributeBtn, m_birthBtn, m_wingBtn;
    Ref<Label> m_titleValue, m_sealValue;
    Ref<SceneObject> m_bagFoot, m_tabs;

private:
    void ShowPage(Component* page, Toggle* tab);
};

// The bag's count, and what leads from the bag to other windows.
class characterTop : public Component {
public:
    void ShopBtnCallBack();
    void WHouseBtn();
    void ResolveBtn();
    void ComposeBtn();
    void Introduce();  // the bag's rules

    void Frame() override;

    Ref<Label> m_BagNum;

private:
    int32_t m_numberNow = -1, m_numberAll = -1;
};

class MainCharacterControl : public UIPanelControl {
public:
    void Show() override;
    void SetCommand(const std::string& command) override;

    Ref<characterLeft> m_left;
    Ref<characterRight> m_right;
};

// The player: his figure with what he wears, beside his bag or what there is to know about him. Opens on the bag; the
// command "1" shows his values, "4" his rebirths.
class UIMainCharacter : public UIWindowBase<MainCharacterControl> {};
