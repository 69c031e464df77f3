/*
 * Works out from the activity table which timed event runs or comes next, and tells the windows
 * about it. Once a second Look rebuilds the list through Near, keeps its first entry for Current,
 * and then lets Invite compare the newest running event with the one last told. Latest goes
 * through the same list but leaves out what has yet to begin. TellNotice works apart from all
 * this, from the notice that ActivityManager holds.
 */
#include "features/activities/timing_tasks.h"

#include "config/activity_tables.h"
#include "features/activities/activity_manager.h"
#include "features/activity_lobby/lobby_activity_manager.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "framework/time/time_task.h"
#include "game/session_order.h"

static const Step s_eachSecond{EachSecond::ActivityManager, [] {
                                   TimingTasks::Look();
                                   TimingTasks::TellNotice();
                               }};

namespace {
std::optional<TimingTask> s_current;

// Dreamland is left out although it is daily, and SandCityWar counts under whichever tab its row
// puts it.
bool HasHours(const ActivityDef& def) {
    const auto kind = static_cast<Activity_Type>(def.m_detailType);
    const bool isDaily = static_cast<ActivityTab_Type>(def.m_type) == ActivityTab_Type::DailyActivity;
    return (isDaily && kind != Activity_Type::Dreamland) || kind == Activity_Type::SandCityWar;
}

// What runs, then what begins within the hour, each by its start.
std::vector<TimingTask> Near(const DateTime& now) {
    constexpr int32_t kAhead = 3600;
    std::vector<TimingTask> all;
    // While openServerTime is 0 nothing is listed, so Look drops the current task.
    if (ActivityManager::instance().openServerTime() == 0) return all;
    // The table's days count Sunday as 7, DayOfWeek gives 0 for it.
    const int32_t weekday = now.DayOfWeek() == 0 ? 7 : now.DayOfWeek();
    for (const ActivityDef& def : ActivityDefManager::instance().data()) {
        if (!HasHours(def) || std::find(def.DaysNum.begin(), def.DaysNum.end(), weekday) == def.DaysNum.end()) continue;
        for (const TimingTask& task : TimingTasks::HoursOf(def, now.Date())) {
            // An event from 12:00 to 12:30 is listed from 11:00 on and gone at 12:30 sharp, since
            // the end itself no longer counts.
            if (task.m_StartTime.AddSeconds(-kAhead) <= now && task.m_EndTime > now) all.push_back(task);
        }
    }
    // false sorts before true, so a running event goes ahead of a coming one. At 12:10 one that
    // began at 12:00 precedes one due at 12:30. On equal starts the earlier end goes first.
    std::ranges::stable_sort(all, {}, [&](const TimingTask& task) {
        return std::tuple(task.m_StartTime > now, task.m_StartTime, task.m_EndTime);
    });
    return all;
}

// Whoever plays hears of an event a second after it has begun, and when that is over.
void Invite() {
    constexpr float kAfter = 1;
    static TimingTask s_told;
    const TimingTask latest = TimingTasks::Latest().value_or(TimingTask());
    // s_told takes the new value before the test, so a change is told once. With nothing running,
    // a default task with id 0 takes the place: going from it to event 7 is a beginning, going
    // back an end. This rests on a default start lying before the real ones.
    const TimingTask before = std::exchange(s_told, latest);
    if (latest.m_Id == before.m_Id) return;
    const bool hasBegun = latest.m_StartTime > before.m_StartTime;  // else a later one is over
    TimeTaskManager::instance().AddTask([=] { LobbyActivityManager::ShowDailyActivityOpenReminder(hasBegun); }, kAfter);
}
}  // namespace

const std::optional<TimingTask>& TimingTasks::Current() { return s_current; }
std::optional<TimingTask> TimingTasks::Latest() {
    const DateTime now = Helpers::DTServerTime();
    std::vector<TimingTask> all = Near(now);
    // The list is sorted by start, so the last one left is the one that began last.
    std::erase_if(all, [&](const TimingTask& task) { return task.m_StartTime > now; });
    return all.empty() ? std::nullopt : std::optional(all.back());
}

// "12,0,12,30;20,0,24,0": from and until, in hours and minutes.
std::vector<TimingTask> TimingTasks::HoursOf(const ActivityDef& def, const DateTime& day) {
    std::vector<TimingTask> all;
    for (const std::string& hours : Split(def.m_times, ';')) {
        const std::vector<int32_t> parts = Helpers::NormalDecodeToInt(hours, ',');
        // A span with fewer than four numbers is skipped. "20,0,24,0" gives 72000 and 86400
        // seconds after the day's start, so 24,0 is the first moment of the next day.
        if (parts.size() < 4) continue;
        const auto at = [&](std::size_t i) { return day.AddSeconds(parts[i] * 3600 + parts[i + 1] * 60); };
        all.push_back({def.m_iD, at(0), at(2)});
    }
    return all;
}

void TimingTasks::Look() {
    const bool wasThere = s_current.has_value();
    const std::vector<TimingTask> all = Near(Helpers::DTServerTime());
    // Set before the event is raised, so that listeners who ask Current get the new value.
    s_current = all.empty() ? std::nullopt : std::optional(all.front());
    if (wasThere || s_current) Raise(UIEventEnum::ActivityTimingTaskWillOpenLabel);
    Invite();
}

void TimingTasks::TellNotice() {
    constexpr int32_t kOpensIn = 900238, kRuns = 10066;
    const auto& notice = ActivityManager::instance().notice;
    if (!notice) return;
    // Never below zero, as the start may have passed before the state turns to Open. 125 seconds
    // are told as 2 and 5.
    const int64_t left = std::max<int64_t>(notice->startTime() - Helpers::serverTime(), 0);
    Raise(UIEventEnum::ActivityChangeTime,
          notice->state() == ActivityState_Type::Open
              ? Helpers::Language(kRuns)
              : Replace(Helpers::Language(kOpensIn, left / 60, left % 60), "/n", "\n"));
}

// Kinds without a case, such as Dreamland, get the default picture. SandCityWar and NewBastion
// share the name castle and differ only after the #.
const char* TimingTasks::PictureOf(Activity_Type type) {
    using enum Activity_Type;
    switch (type) {
        case Feast: return "meal#DCC08A";
        case MonsterSiege: return "siege-tower#FF6A5A";
        case Fam: return "tattered-banner#DCC08A";
        case KungFu: return "high-kick#F0A045";
        case SandCityWar: return "castle#DCC08A";
        case ExorciseDemons: return "evil-minion#B87BE8";
        case BraveTrials: return "swords-emblem#FF6A5A";
        case FamTreasure: return "open-treasure-chest#DCC08A";
        case CarriageDoubleReward: return "cartwheel#DCC08A";
        case EatChicken: return "roast-chicken#F0A045";
        case NewBastion: return "castle#FF6A5A";
        case RuneStoneActivity: return "rune-stone#62BEFF";
        case FaBaoTrial: return "magic-lamp#DCC08A";
        case BossHome: return "daemon-skull#FF6A5A";
        default: return "Mv_Main_Btn_hddt";
    }
}
