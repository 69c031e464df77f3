#pragma once
#include "features/gilding/turn_into_gold_manager.h"
#include "ui/fresh_page.h"
#include "ui/ui_panel.h"

class Button;
class Change;
class Cost;
class Label;
class PlayerModel;
class Sprite;
class Toggle;

// A part of the body in its place around the figure.
class TurnGoldObj : public Component {
public:
    void SetData(const TURN_INTO_GOLD& entry);

    int32_t part = 0;
    Ref<Sprite> splock, good;  // the quality, the picture
    Ref<Label> m_level;
    Ref<Toggle> m_select;
};

// Gilding: the parts of the body, and what the chosen one costs and gains.
class characterTurnIntoGold : public FreshPage {
public:
    void Created() override;
    void Enabled() override;
    void OnClickTurnGold(SceneObject* cell);
    void Gild();
    void ShowRules();

    std::vector<Ref<TurnGoldObj>> mTurnGoldObjList;
    Ref<PlayerModel> m_hero;
    Ref<Sprite> m_good;
    Ref<Label> m_name, m_level, m_attrib, m_nextAttrib, mFightAddLab;
    Ref<Cost> mUseItem;
    Ref<SceneObject> m_result, m_price, mObjMax;
    Ref<Button> mTurnIntoGoldBtn;

private:
    void TurnIntoGoldBack(std::shared_ptr<TURN_INTO_GOLD> entry, bool showEffect);
    void Refresh() override;

    int32_t m_selectPart = 0;
};

class UITurnIntoGold : public UIWindowBase<> {};
