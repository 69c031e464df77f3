#include "features/activities/timing_tasks.h"

#include "config/activity_tables.h"
#include "features/activities/activity_manager.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "game/session_order.h"

static const Step s_eachSecond{EachSecond::ActivityManager, [] {
                                   TimingTasks::Look();
                                   TimingTasks::TellNotice();
                               }};

namespace {
std::optional<TimingTask> s_current;

bool HasHours(const ActivityDef& def) {
    const auto kind = static_cast<Activity_Type>(def.m_detailType);
    const bool isDaily = static_cast<ActivityTab_Type>(def.m_type) == ActivityTab_Type::DailyActivity;
    return (isDaily && kind != Activity_Type::Dreamland) || kind == Activity_Type::SandCityWar;
}

// "12,0,12,30;20,0,24,0": from and until, in hours and minutes.
std::vector<TimingTask> HoursOf(const ActivityDef& def, const DateTime& today) {
    std::vector<TimingTask> all;
    for (const std::string& hours : Split(def.m_times, ';')) {
        const std::vector<int32_t> parts = Helpers::NormalDecodeToInt(hours, ',');
        if (parts.size() < 4) continue;
        const auto at = [&](std::size_t i) { return today.AddSeconds(parts[i] * 3600 + parts[i + 1] * 60); };
        all.push_back({def.m_iD, at(0), at(2)});
    }
    return all;
}

// What runs comes before what will, then the earlier.
std::optional<TimingTask> Next(const DateTime& now) {
    constexpr int32_t kAhead = 3600;
    const int32_t weekday = now.DayOfWeek() == 0 ? 7 : now.DayOfWeek();
    std::optional<TimingTask> next;
    const auto order = [&](const TimingTask& task) {
        return std::tuple(task.m_StartTime > now, task.m_StartTime, task.m_EndTime);
    };
    for (const ActivityDef& def : ActivityDefManager::instance().data()) {
        if (!HasHours(def) || std::find(def.DaysNum.begin(), def.DaysNum.end(), weekday) == def.DaysNum.end()) continue;
        for (const TimingTask& task : HoursOf(def, now.Date())) {
            const bool isNear = task.m_StartTime.AddSeconds(-kAhead) <= now && task.m_EndTime > now;
            if (isNear && (!next || order(task) < order(*next))) next = task;
        }
    }
    return next;
}
}  // namespace

const std::optional<TimingTask>& TimingTasks::Current() { return s_current; }

void TimingTasks::Look() {
    const bool isKnown = ActivityManager::instance().openServerTime() != 0;
    const DateTime now = Helpers::DTServerTime();
    const bool wasThere = s_current.has_value();
    if (auto next = isKnown ? Next(now) : std::nullopt) {
        s_current = next;
    } else if (s_current && (!isKnown || s_current->m_EndTime < now)) {
        s_current.reset();
    }
    if (wasThere || s_current) Raise(UIEventEnum::ActivityTimingTaskWillOpenLabel);
}

void TimingTasks::TellNotice() {
    constexpr int32_t kOpensIn = 900238, kRuns = 10066;
    const auto& notice = ActivityManager::instance().notice;
    if (!notice) return;
    const int64_t left = std::max<int64_t>(notice->startTime() - Helpers::serverTime(), 0);
    Raise(UIEventEnum::ActivityChangeTime,
          notice->state() == ActivityState_Type::Open
              ? Helpers::Language(kRuns)
              : Replace(Helpers::Language(kOpensIn, left / 60, left % 60), "/n", "\n"));
}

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
        default: return "Mv_Main_Btn_hddt";
    }
}
