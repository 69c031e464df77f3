#pragma once
#include <optional>
#include <vector>

#include "framework/time/date_time.h"

enum class Activity_Type : int32_t;
struct ActivityDef;

// The hours of one activity on one day.
struct TimingTask {
    int32_t m_Id = 0;
    DateTime m_StartTime, m_EndTime;
};

// Which activity of the day runs now, or begins within the hour. Told once a second by ActivityTimingTaskWillOpenLabel
// while there is one, and once more when there is none any longer.
namespace TimingTasks {
const std::optional<TimingTask>& Current();
std::optional<TimingTask> Latest();  // of those that run now, the one that began last
std::vector<TimingTask> HoursOf(const ActivityDef& def, const DateTime& day);
void Look();
void TellNotice();  // ActivityChangeTime: how long until the announced activity begins, or that it runs
const char* PictureOf(Activity_Type type);
}  // namespace TimingTasks
