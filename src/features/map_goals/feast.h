#pragma once
#include "features/activities/daily_activity_data.h"
#include "features/map_goals/target_manager.h"

class Countdown;
class ScaleButton;

// The feast pays for staying. Between the server's reports the panel counts on by itself.
class Feast : public TargetBase {
public:
    void Created() override;
    void Enabled() override;
    void Disabled() override { StopTasks(); }
    void Destroyed() override { StopTasks(); }
    void Open() override;
    void Close() override;
    void BuyOnClick();

    Ref<Label> m_expContent, m_goldContent;
    Ref<Countdown> m_countdown;
    Ref<ScaleButton> m_button;
    float m_maxTime = 3;  // seconds between two steps

private:
    void FeastOpen(std::shared_ptr<FeastActivityData> data);
    void ShowExp();
    void ShowGold();
    void FeastBuy();
    void SetLabelRef();
    void StopTasks();
    int64_t SecondsLeft() const;

    std::shared_ptr<FeastActivityData> m_data;
    TimeTaskManager::Task m_step;
};
