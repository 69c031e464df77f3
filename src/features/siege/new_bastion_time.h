#pragma once
#include "framework/core/singletons.h"
#include "framework/time/date_time.h"
#include "framework/time/time_task.h"

// When the siege is fought: on some days of the week, from one hour until another. The main screen's button counts down
// to it.
class NewBastionTime : public SingleInstance<NewBastionTime> {
public:
    enum class NewBastionState : int32_t { Applying, Prepared, Running, Finished };

    void SetData(std::vector<int32_t> days, const std::string& times);  // 1 is Monday; "20,0,21,30"
    NewBastionState GetState() const;
    void Decide();                                     // the one that goes on is over before its hour
    int32_t activityWeekDay() const;                   // of the next siege, or the one that goes on
    DateTime StartTime() const { return mstartTime; }  // on the server's clock
    DateTime EndTime() const { return mendTime; }

    ~NewBastionTime() override { TimeTaskManager::instance().RemoveTask(timetask); }

private:
    void SetStateAndTime();
    void UpdateTime();

    std::vector<int32_t> m_days, m_hours;
    DateTime mstartTime, mendTime, m_decided;
    TimeTaskManager::Task timetask;
};
