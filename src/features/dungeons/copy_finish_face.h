#pragma once
#include "ui/ui_panel.h"

class Button;
class CopyMap;
class FightOutcome;
class Label;
class Prop;
class Sprite;

// How a dungeon or a fight in the arena ended, what it gave, and the ways on. Who does nothing is led out after a
// while.
class CopyMapFinishFace : public UIPanelControl {
public:
    void Show() override;
    void Frame() override;

    void Click();        // has seen it: stays on the map, or leaves the arena
    void Leave();        // once more
    void oneBtnClick();  // the reward, as it is or twice; both lead out
    void doubleBtnClick();

    Ref<SceneObject> m_spoils, m_againInfos;
    Ref<SceneObject> m_sureBtn, m_againBtn, m_leaveBtn, m_onebutton, m_doublebutton;
    Ref<Label> m_time, m_kills, m_entries, m_tips, m_countLabel, m_cost;
    Ref<Sprite> m_yuanbaoObj;
    std::vector<Ref<Prop>> m_item;
    Ref<FightOutcome> m_outcome;

private:
    enum class Again : int8_t { Unknown, Free, Bought, None };
    void ShowFacts();
    void SetTipsLabel(const CopyMap& dungeon);
    void AgainOnClick();
    void LeaveMap();

    Again againType{};
    int64_t m_leaves = 0;  // by itself, in Unix seconds; 0 when the player has chosen
    int64_t m_shown = -1;
};

class UICopyMapFinishFace : public UIWindowBase<CopyMapFinishFace> {};
