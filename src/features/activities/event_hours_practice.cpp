/*
 * Gives the practice server its timetable of daily events. LayEvent works out one activity's hours
 * and stores them with the role, Tick tells the client once when an event's end has come, and
 * RepeatEvents moves the stored hours to a new day. The set of events already told as over must be
 * cleared whenever hours are laid again, or their next end would go untold.
 */
#include "config/activity_tables.h"
#include "features/activities/activities_practice.h"
#include "features/activities/activity_types.h"
#include "features/activities/timing_tasks.h"
#include "framework/time/date_time.h"
#include "proto/activity.pb.h"
#include "support/practice_server.h"

using namespace ProtoNetWorkMessage;

// The hours of the day's events lie around the moment at which the role comes, so that there is always something on.
// Only escorts bring more at fixed hours.
namespace {
using enum Activity_Type;

// Offsets may be negative: Feast with -10 and 45 has been on for ten minutes and lasts another 45.
struct Slot {
    Activity_Type kind;
    int32_t from, until;  // minutes from now
};
constexpr Slot kSlots[] = {{Feast, -10, 45},        {BraveTrials, -5, 40}, {FaBaoTrial, -8, 8},
                           {ExorciseDemons, 1, 31}, {KungFu, 20, 50},      {RuneStoneActivity, 40, 70},
                           {FamTreasure, -60, -30}, {NewBastion, 10, 40},  {SandCityWar, 15, 45}};

struct PracticeEvents {
    static constexpr Lasts kLasts = Lasts::ForTheRun;
    std::map<int32_t, PracticeHours> hours;  // by activity
    std::set<int32_t> over;
};

std::string TwoDigits(int64_t number) { return (number < 10 ? "0" : "") + std::to_string(number); }

// No event goes past midnight: one that would begin then is over for today.
PracticeHours Lay(const Slot& slot, const DateTime& now) {
    constexpr int64_t kDay = 24 * 60;
    const int64_t minute = now.Hour() * 60 + now.Minute();
    int64_t from = minute + slot.from, until = minute + slot.until;
    // At 23:50, minute 1430, KungFu would run from 1450 to 1480. It becomes 10 to 40 of the same
    // date, which is long past.
    if (from >= kDay) from -= kDay, until -= kDay;
    from = std::max<int64_t>(from, 0);
    // At 23:30 Feast runs from minute 1400 to 1455, cut to 1440, and its text is "23,20,24,0". The
    // lower bound keeps the end from falling before the start.
    until = std::clamp<int64_t>(until, from, kDay);
    const auto moment = [&](int64_t at) { return now.Date().AddSeconds(at * 60).ToUnixSeconds(); };
    return {
        moment(from), moment(until),
        TwoDigits(from / 60) + "," + TwoDigits(from % 60) + "," + TwoDigits(until / 60) + "," + TwoDigits(until % 60)};
}

void Tick(PracticeLink& link, float) {
    constexpr int32_t kCloses = 2;
    auto& events = link.role->Of<PracticeEvents>();
    gs2c_active_info over;
    over.set_type(kCloses);
    for (const auto& [id, hours] : events.hours) {
        // The insert runs only for events that have ended and succeeds only the first time, so
        // each end is sent once.
        if (hours.end <= PracticeServer::Now() / 1000 && events.over.insert(id).second) over.add_ids()->set_id(id);
    }
    if (over.ids_size() > 0) link.Send(over);
}
const PracticeTick kTick{&Tick};
}  // namespace

void LayEvent(PracticeLink& link, const ActivityDef& def) {
    const auto kind = static_cast<Activity_Type>(def.m_detailType);
    const DateTime now = DateTime::FromUnixMilliseconds(PracticeServer::Now());
    const auto slot = std::ranges::find(kSlots, kind, &Slot::kind);
    auto& events = link.role->Of<PracticeEvents>();
    if (slot != std::end(kSlots)) {
        events.hours[def.m_iD] = Lay(*slot, now);
    } else if (kind == CarriageDoubleReward) {
        // Only the first span of the table's hours is used, and at() throws if there is none.
        const TimingTask hours = TimingTasks::HoursOf(def, now.Date()).at(0);
        events.hours[def.m_iD] = {hours.m_StartTime.ToUnixSeconds(), hours.m_EndTime.ToUnixSeconds(), def.m_times};
    } else {
        // Other kinds get no hours, and HoursOfEvent gives null for them.
        return;
    }
    events.over.erase(def.m_iD);
}
void RepeatEvents(PracticeLink& link) {
    auto& events = link.role->Of<PracticeEvents>();
    const DateTime today = DateTime::FromUnixMilliseconds(PracticeServer::Now()).Date();
    for (auto& [id, hours] : events.hours) {
        // The stored text is read against today's date, so an event keeps its clock time and is
        // not laid around the present moment again.
        const TimingTask task = TimingTasks::HoursOf({.m_iD = id, .m_times = hours.text}, today).at(0);
        hours.start = task.m_StartTime.ToUnixSeconds();
        hours.end = task.m_EndTime.ToUnixSeconds();
    }
    events.over.clear();
}
void EndEvent(PracticeLink& link, int32_t activityId) {
    // Nothing is sent here: the next Tick finds the end reached and tells the client.
    link.role->Of<PracticeEvents>().hours[activityId].end = PracticeServer::Now() / 1000;
}
const PracticeHours* HoursOfEvent(PracticeLink& link, int32_t activityId) {
    const auto& all = link.role->Of<PracticeEvents>().hours;
    const auto found = all.find(activityId);
    return found == all.end() ? nullptr : &found->second;
}
