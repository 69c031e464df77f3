#pragma once
#include "framework/time/time_task.h"
#include "platform/objects/component.h"

class Grid;
class Label;
class SceneObject;
class Sprite;
class UITweenControl;
class Widget;
enum class Activity_Type : int32_t;
enum class CarriageState : int32_t;

// The entries in the upper right corner. Five always stand there; the arrow beside them unfolds all the others. On maps
// with a goal of their own they make room for that map's buttons.
class TopRightButtons : public Component {
public:
    void Created() override;
    void Started() override;
    void Destroyed() override;
    void FixedStep() override;

    void OnButton(SceneObject* button);
    void OpenBtnCallBack() { SetFolded(!m_isFolded); }
    void HasFolded();

    Ref<SceneObject> m_row, m_back;
    Ref<UITweenControl> m_folding;
    Ref<Widget> m_ground;  // under what is unfolded
    Ref<Grid> m_grid;
    Ref<Sprite> m_currentActivi;
    Ref<Label> m_currentTip, m_worldBossTime, m_newBastionLab, m_count;
    Ref<SceneObject> m_running, m_breathTip, m_carriageBlack, m_timeOut;

private:
    // What is there.
    void ShowEntries();
    void ActivityChange(int32_t);
    void Escort();
    void CarriageBtnChange(CarriageState state);
    void CarriageStateBtn(bool black);
    void BigGiftChange(Activity_Type, bool /*isShown*/) { ShowEntries(); }
    void ExpRefineShow(bool /*isShown*/) { ShowEntries(); }
    void ShowNewBastionTime(std::string showTime);
    void FitGround();

    // Folding.
    void SetFolded(bool isFolded);
    void Unfold() { SetFolded(false); }
    void RightHideOrShowHandler(bool bShow) { SetFolded(!bShow); }
    void ArenaTopRightTimeOut(bool isShown, bool isFight);

    // What runs now.
    void StrTime();
    void ShowBreathTip();
    void HideBreathTip();
    void ShowBossTime();
    void BeginCountdown();
    void StopCountdown();
    void CountDown();
    void BeginFight();

    bool m_isFolded = true;
    bool m_canTip = false;  // of the running activity, which the player may not have seen
    int32_t m_told = 0;     // the activity of which he was told
    float m_delayTime = 0;  // until the next look at the bosses
    int32_t m_left = 0;     // seconds before a fight begins
    TimeTaskManager::Task m_countdown;
};
