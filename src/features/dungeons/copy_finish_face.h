#pragma once
#include "ui/ui_panel.h"

class Button;
class CopyMap;
class FightOutcome;
class Label;
class Sprite;

// How a dungeon or a fight in the arena ended, what it gave, and the ways on. Who does nothing is led out after a
// while.
class CopyMapFinishFace : public UIPanelControl {
public:
    void Created() override;
    void Show() override;
    void Hide() override;
    void Frame() override;

    void Click();        // has seen it: stays on the map, or leaves the arena
    void Leave();        // once more
    void oneBtnClick();  // the reward, as it is or twice; both lead out
    void doubleBtnClick();

    Ref<SceneObject> m_againInfos;
    Ref<SceneObject> m_sureBtn, m_againBtn, m_leaveBtn, m_onebutton, m_doublebutton;
    Ref<Label> m_tips, m_countLabel, m_cost;
    Ref<Sprite> m_yuanbaoObj;
    Ref<FightOutcome> m_outcome;

private:
    enum class Again : int8_t { Free, Bought, None };
    void SetTipsLabel();
    void AgainOnClick();
    void LeaveMap();

    Again againType{};
    int64_t m_leaves = 0;  // by itself, in Unix seconds; 0 when the player has chosen
    int64_t m_shown = -1;
    int32_t m_question = 0;  // about what still lies there
};

class UICopyMapFinishFace : public UIWindowBase<CopyMapFinishFace> {};
