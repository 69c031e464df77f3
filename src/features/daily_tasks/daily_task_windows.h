#pragma once
#include "features/tasks/task.h"
#include "player/player_changes.h"
#include "ui/ui_panel.h"

class Button;
class Label;
class Prop;
class Speaker;
class Stars;

// The daily task on offer or under way: its stars, what it asks for and gives.
class DailyTaskAccept : public UIPanelControl {
public:
    void Created() override;
    void Show() override;
    void Frame() override {
        if (m_seen.IsOld()) OpenDailyTask();
    }

    void AcceptOnClick();  // takes it, goes on with it, or buys another one
    void RefreshStarOnClick();
    void OneKeyBtnFinish();

    Ref<Speaker> m_speaker;
    Ref<Label> m_name, m_description, m_leftTimes, m_refreshCost, m_oneKeyCost, m_note;
    Ref<Stars> m_stars;
    std::vector<Ref<Prop>> m_rewardList;
    Ref<Button> m_acceptBtn, m_refreshBtn, m_oneKeyFinishBtn;

private:
    void TaskListChange(int32_t);
    void OpenDailyTask();
    void ShowButtons();
    void Buy();

    SeenChanges m_seen;
};
class UIDailyTaskAccept : public UIWindowBase<DailyTaskAccept> {};

// The daily task is done: its reward, or two or three times that for a price.
class DailyTaskFinish : public UIPanelControl {
public:
    void Show() override;

    void NormalFinish() { Finish(1); }
    void DoubleFinish();
    void TripleFinish();

    Ref<Speaker> m_speaker;
    Ref<Label> m_name, m_description, m_doubleCost, m_tripleCost;
    std::vector<Ref<Prop>> m_rewardList;

private:
    struct Price {
        int32_t money = 0, amount = 0;
    };
    Price PriceOf(std::size_t times) const;
    void Pay(std::size_t times);
    void Finish(int32_t times);
};
class UIDailyTaskFinish : public UIWindowBase<DailyTaskFinish> {};
