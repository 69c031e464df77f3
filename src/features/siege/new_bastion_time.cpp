/*
 * Works out when the next siege is fought and tells the client how long is left. SetData has to
 * come first: it fills the days and hours from which SetStateAndTime picks one start and one end,
 * and it starts the timer behind UpdateTime. GetState only compares those two moments, and the
 * early end noted by Decide, with the server's clock. When UpdateTime finds the siege finished, it
 * has the next one picked.
 */
#include "features/siege/new_bastion_time.h"

#include "config/cells.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"

namespace {
constexpr int32_t kWeek = 7;
// Sunday comes as 0 and turns into 7, so days compare from Monday to Sunday.
int32_t WeekDay(const DateTime& date) { return date.DayOfWeek() == 0 ? kWeek : date.DayOfWeek(); }
}  // namespace

void NewBastionTime::SetData(std::vector<int32_t> days, const std::string& times) {
    // Read before any member changes, so a bad text throws and leaves the old schedule standing.
    const std::vector<int32_t> hours = Cells::Strict("m_times", Replace(times, ";", ","), 4);
    if (days.empty()) throw CellError("m_days", "");
    m_days = std::move(days);
    m_hours = hours;
    SetStateAndTime();
    // Without this a second SetData would leave two timers running.
    TimeTaskManager::instance().RemoveTask(timetask);
    timetask = TimeTaskManager::instance().AddTask({this, &NewBastionTime::UpdateTime}, 0, 1);
}

// The first that isn't over.
void NewBastionTime::SetStateAndTime() {
    const DateTime now = Helpers::DTServerTime(), today = now.Date();
    mstartTime = {};
    for (const int32_t day : m_days) {
        // Index 0 gives the start, index 2 the end.
        const auto at = [&](int32_t ahead, std::size_t i) {
            return today.AddDays(ahead).AddSeconds(m_hours[i] * 3600 + m_hours[i + 1] * 60);
        };
        // From 0 to 6: Wednesday seen from Sunday is (3 - 7 + 7) % 7 = 3.
        int32_t ahead = (day - WeekDay(now) + kWeek) % kWeek;
        // A siege that is past, or was decided early, moves to next week. m_decided holds that
        // siege's own end, so equality must count as over.
        if (at(ahead, 2) <= std::max(now, m_decided)) ahead += kWeek;
        if (mstartTime != DateTime() && mstartTime <= at(ahead, 0)) continue;
        mstartTime = at(ahead, 0);
        mendTime = at(ahead, 2);
    }
}

int32_t NewBastionTime::activityWeekDay() const { return WeekDay(mstartTime); }

NewBastionTime::NewBastionState NewBastionTime::GetState() const {
    const DateTime now = Helpers::DTServerTime();
    return now < mstartTime                         ? NewBastionState::Prepared
           : now < mendTime && m_decided < mendTime ? NewBastionState::Running
                                                    : NewBastionState::Finished;
}

void NewBastionTime::Decide() {
    // The next UpdateTime then finds it finished and moves on.
    if (GetState() == NewBastionState::Running) m_decided = mendTime;
}

void NewBastionTime::UpdateTime() {
    constexpr int32_t kInvitation = 303000008, kDays = 303000007, kHours = 100501000, kMinutes = 100501001,
                      kSeconds = 100501025, kRuns = 100501003, kOver = 100501004;
    const auto tell = [](const std::string& text) { Raise(UIEventEnum::NewBastionWarTime, text); };
    const NewBastionState state = GetState();
    if (state == NewBastionState::Running) return tell(Helpers::Language(kRuns));
    if (state == NewBastionState::Finished) {
        Raise(UIEventEnum::Judge_Close_Hint, Helpers::Language(kInvitation));
        tell(Helpers::Language(kOver));
        return SetStateAndTime();
    }
    const auto left = std::chrono::duration_cast<std::chrono::seconds>(mstartTime - Helpers::DTServerTime()).count();
    constexpr std::pair<int64_t, int32_t> kUnits[] = {{86400, kDays}, {3600, kHours}, {60, kMinutes}, {1, kSeconds}};
    // The largest unit that fits, rounded down: 56 hours are told as 2 days. Seconds take whatever
    // remains, even 0, so something is told in any case.
    for (const auto& [unit, text] : kUnits) {
        if (left >= unit || unit == 1) return tell(Helpers::Language(text, left / unit));
    }
}
