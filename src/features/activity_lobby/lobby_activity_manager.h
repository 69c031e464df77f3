#pragma once
#include "features/activities/daily_activity_data.h"
#include "features/activities/timing_tasks.h"

// The day's events in the order in which they matter to the player, and the ways to take part.
namespace LobbyActivityManager {
enum class State : int8_t { Later, Running, Over };

struct DailyActInfo {
    std::shared_ptr<DailyActivityDataBase> activity;
    std::vector<TimingTask> hours;  // of today; all day long where the table names none
    TimingTask shown;               // the hours that run or come next
    State state = State::Later;     // also while its day is another one
    bool isToday = false;
    std::string HoursText() const;  // "10:00-12:00 / 19:30-21:00"
};
std::vector<DailyActInfo> PlayActInfoList();

int32_t HostOf(const ActivityDataBase& event);  // the person who lets the player in; 0 for none
// Leads to that person, or to the event's own window. False where he can't go: he is told why.
bool GoTo(const DailyActivityDataBase& event);
// The event's page: right into it.
bool Enter(const DailyActivityDataBase& event);

inline bool firstShow = true;                   // nobody is invited without it
void ShowDailyActivityOpenReminder(bool show);  // an event has just begun, or is over
std::string ViewOf(int32_t map);  // "Texture/boss_" or "Texture/banner_" and this: what its scene looks like
}  // namespace LobbyActivityManager
