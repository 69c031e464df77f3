#pragma once
#include "features/tasks/task.h"
#include "ui/ui_panel.h"

class Button;
class TweenAlpha;
class Widget;

// One of the ways to get on with a task that has no place of its own.
class TaskEquipBtnItem : public Component {
public:
    void Init(int32_t kind, bool blinks, int32_t npc);
    void Go();

    Ref<Button> m_btn;
    Ref<TweenAlpha> m_tweenalpha;

private:
    int32_t m_kind = 0, m_npc = 0;
};

// Where to grow, or to find better equipment: a few ways beside the tracker, gone at a touch elsewhere. A single one is
// taken at once.
class TaskEquipButtonList : public UIPanelControl {
public:
    void Created() override;
    void Show() override;
    void Hide() override;

    Ref<Widget> m_backGround;
    std::vector<Ref<TaskEquipBtnItem>> m_buttonList;

private:
    void OnClickAnywhere(SceneObject* clicked);
    void Finish();
};
class UITaskEquipButtonList : public UIPanelBase<TaskEquipButtonList> {
public:
    bool misJoinDepthManage() const override { return true; }
};
