#pragma once
#include "ui/fresh_page.h"
#include "ui/ui_panel.h"

class Button;
class Label;
class PlayerModel;
class Sprite;
class Stats;
class Toggle;
struct TitleDef;

// A line of the list: the head of a group, which folds it away, or a title.
class TitleItemInfos : public Component {
public:
    void ShowHead(bool isOwned, std::size_t count, bool isOpen);
    void SetTitleInfos(const TitleDef& def, bool isOwned);

    int32_t m_id = 0;  // 0: a head
    bool m_isOwned = false;
    Ref<SceneObject> m_head, m_title, m_equipped;
    Ref<Label> m_groupName, m_count, m_titleName, m_gain;
    Ref<Sprite> m_arrow, m_titleTypeSpr;
    Ref<Toggle> m_select;
};

// All titles by group, and the player with the chosen one over his head.
class CurrentTitle : public Fresh<Component> {
public:
    void Created() override;
    void Enabled() override;
    void OnShow();

    void OnRow(SceneObject* row);
    void UpBtnCallBack();
    void DownBtnCallBack();
    void Leave();

    std::vector<Ref<TitleItemInfos>> m_items;
    Ref<Stats> m_setAttribute;
    Ref<PlayerModel> m_hero;
    Ref<SceneObject> m_detail;
    Ref<Sprite> m_curIcon;
    Ref<SceneObject> m_steps;
    Ref<Button> m_upBtn, m_downBtn;
    Ref<Label> m_curLabel, m_curName, m_curGain, m_fightNum, m_fightDiffer, m_pName;

private:
    void Refresh() override;
    void ShowModel();
    void SeleceTitleItem(int32_t id);

    int32_t m_SelectID = 0;
    bool m_isFolded[2] = {};  // the others, the owned ones
};

// The title just gained.
class TipsTitle : public Component {
public:
    void OnShow();
    void UseBtnCallBack();
    void Close();

    Ref<Sprite> m_titleIcon;
    Ref<Label> m_gain;
};

class TitleControl : public UIPanelControl {
public:
    void Show() override;
    void Hide() override;
    void SetCommand(const std::string& command) override;
    void ShowType(int32_t type);  // 1: all titles, 2: the new one

    Ref<CurrentTitle> m_currentTitle;
    Ref<TipsTitle> m_tipTitle;
};

class UITitle : public UIWindowBase<TitleControl> {
public:
    void ShowType(int32_t type) { Tell(&TitleControl::ShowType, type); }
    void Leave();  // to the next new one, if there is any
};
