#pragma once
#include "features/activities/daily_activity_data.h"
#include "features/map_goals/target_manager.h"

class Countdown;
class Prop;

// Of an event with an end: how long it still goes on.
class EventTarget : public TargetBase {
public:
    void Open() override;

    Ref<Countdown> m_countdown;

protected:
    virtual void ShowEvent() = 0;  // whoever enters the game there was told of it before there was a main screen
    void CountDown(const DailyActivityDataBase* data);
};

// Demons to drive out; what they leave is counted.
class ExorciseDemons : public EventTarget {
public:
    void Created() override;

    Ref<Prop> m_prop;

private:
    void ShowEvent() override;
    void ExorciseDemonsUpdate(std::shared_ptr<ExorciseDemonsActivityData> data);
};

// A hunt for treasure: what the player has found of each kind.
class FamTreasure : public EventTarget {
public:
    void Created() override;

    std::vector<Ref<Prop>> m_prop;

private:
    void ShowEvent() override;
    void FamTreasureUpdate(std::shared_ptr<DailyActivityDataBase> data);
};

// Everybody against everybody.
class KungFu : public EventTarget {
public:
    void Created() override;

    Ref<Label> m_score, m_killNumber, m_ranking;

private:
    void ShowEvent() override;
    void KungFuOpen(std::shared_ptr<KungFuActivityData> data);
};
