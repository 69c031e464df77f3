#pragma once
#include "features/map_goals/target_manager.h"
#include "framework/time/time_task.h"

class MonsterBase;
class Slider;

// The rebirth trial: a goddess is guarded through five rounds. Ten seconds to get ready, then the fight begins.
class Transmigration : public TargetBase {
public:
    void Created() override;
    void Destroyed() override { Stop(); }

    Ref<Label> m_roundLabel, m_leftTimeLabel, m_processLabel, m_monsters;
    Ref<Slider> m_processSlider;

private:
    void StartUp();
    void ProgressUpdate();
    void UpdateCountdown();
    void ShowGuarded();
    void Stop();

    TimeTaskManager::Task m_countdown;
    int32_t leftTime = 0;
    bool startflg = false;  // the fight is on
};
