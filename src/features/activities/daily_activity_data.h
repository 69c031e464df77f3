#pragma once
#include "features/activities/activity_data.h"
#include "framework/time/time_task.h"
#include "ui/prop_data.h"

// Played at set hours, on a map of its own or out in the world.
class DailyActivityDataBase : public ActivityDataBase {
public:
    using ActivityDataBase::ActivityDataBase;
    void Read() override;
    void Open() override;
    void Close() override;
    virtual void UpdateAwardNumber(int32_t /*itemId*/, int32_t /*number*/) {}  // what the player has won of it

    const PropList& props() const { return m_props; }  // what it may give

protected:
    PropList m_props;
};

// Opens by itself when its hour has come.
class DailyUsualActivityDataBase : public DailyActivityDataBase {
public:
    explicit DailyUsualActivityDataBase(const ActivityDef& def);
    ~DailyUsualActivityDataBase() override { TimeTaskManager::instance().RemoveTask(m_timer); }
    void WillOpen(int32_t startTime, int32_t endTime) override;
    void Open() override;
    void Close() override;

private:
    void Check();
    TimeTaskManager::Task m_timer;
};

// With what the server counts for the player while he takes part.
class FeastActivityData : public DailyUsualActivityDataBase {
public:
    using DailyUsualActivityDataBase::DailyUsualActivityDataBase;
    int32_t exp = 0, gold = 0, DoubleTimes = 0;
};
class KungFuActivityData : public DailyUsualActivityDataBase {
public:
    using DailyUsualActivityDataBase::DailyUsualActivityDataBase;
    int32_t score = 0, killNumber = 0, ranking = 0;
};
class ExorciseDemonsActivityData : public DailyUsualActivityDataBase {
public:
    using DailyUsualActivityDataBase::DailyUsualActivityDataBase;
    int32_t number = 0;
};
class BraveTrialsActivityData : public DailyUsualActivityDataBase {
public:
    using DailyUsualActivityDataBase::DailyUsualActivityDataBase;
    int32_t number = 0;
};
class FamTreasureActivityData : public DailyUsualActivityDataBase {
public:
    using DailyUsualActivityDataBase::DailyUsualActivityDataBase;
    void WillOpen(int32_t startTime, int32_t endTime) override;
    void UpdateAwardNumber(int32_t itemId, int32_t number) override;
};
