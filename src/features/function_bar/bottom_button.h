#pragma once
#include "framework/time/time_task.h"
#include "platform/objects/component.h"

class SceneObject;
class Slide;
class UIButtonExtend;
enum class FunctionState : int32_t { ButtonList, MiniChat };  // what stands in the lower right corner

// The buttons of the game's features. They come out of the lower right corner, in the place of chat and skills, and go
// by themselves after a while.
class BottomButton : public Component {
public:
    static void PrepareWindows();  // those that the buttons open: read before they are asked for

    void Created() override;
    void Started() override;
    void Destroyed() override;

    void OnButton(SceneObject* button);

    Ref<Slide> m_list;

private:
    void BottomBtnsCallBack(bool isShow, Callback<void()> action);
    void ForGuideWork();
    void ShowWingReminder();
    void HideBottomButton();

    TimeTaskManager::Task m_HideBottomButtonTimeTask;
};

// What always stands in the lower left corner: the bag, and the button that brings the others.
class MinHpMp : public Component {
public:
    void Created() override;
    void OpenBag();
    void TurnButtons();

    Ref<SceneObject> m_SuperAddHp, m_SuperAddMp;  // a strong potion works
    Ref<UIButtonExtend> m_menu;

private:
    void ShowMenu(FunctionState state);
    void ShowPotions();
};

// Stands where the buttons come out: slides away for them, and back.
class GivesWay : public Component {
public:
    void Created() override;

private:
    void Turn(FunctionState state);
};
