/*
 * Builds the day's list of events from the activity tables and the server's clock, and invites the
 * player to the one that has just begun. Look works out for each event whether it is on today,
 * which of its hours count now and how it stands; the list is sorted by these. The reminder picks
 * its event from the same list and hands the question to Invitations, while the text of the last
 * question stays in a static so that it can be taken back.
 */
#include "features/activity_lobby/lobby_activity_manager.h"

#include "config/activity_tables.h"
#include "config/boss_tables.h"
#include "config/map_config.h"
#include "features/activities/activity_manager.h"
#include "features/activity_lobby/invitations.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"

using LobbyActivityManager::DailyActInfo;
using LobbyActivityManager::State;

// ---- When

namespace {
DailyActInfo Look(std::shared_ptr<DailyActivityDataBase> activity, const DateTime& now) {
    const ActivityDef& def = *activity->def();
    DailyActInfo info{.activity = std::move(activity), .hours = TimingTasks::HoursOf(def, now.Date())};
    // An event without hours gets one stretch from midnight to midnight, so the list of hours is
    // not empty and front() below has something to give.
    if (info.hours.empty()) info.hours = {{def.m_iD, now.Date(), now.Date().AddDays(1)}};
    // The table counts the days from 1 to 7, so a weekday of 0 is looked up as 7.
    const int32_t weekday = now.DayOfWeek() == 0 ? 7 : now.DayOfWeek();
    info.isToday = std::ranges::find(def.DaysNum, weekday) != def.DaysNum.end();
    // The first hours that have not ended yet; this counts on their standing in order of time.
    // With 10:00-12:00 and 19:30-21:00 it finds the second at 13:00, and also at 12:00 sharp, as
    // an end no longer belongs to its hours. At 22:00 it finds none, and the first are shown.
    const auto next = std::ranges::find_if(info.hours, [&](const TimingTask& hours) { return hours.m_EndTime > now; });
    info.shown = next == info.hours.end() ? info.hours.front() : *next;
    // The day is asked before the hours: an event of another day is Later even when its hours have
    // passed by the clock.
    info.state = !info.isToday              ? State::Later
                 : next == info.hours.end() ? State::Over
                 : next->m_StartTime <= now ? State::Running
                                            : State::Later;
    return info;
}
std::string ClockText(const DateTime& time) {
    const auto two = [](int32_t number) { return (number < 10 ? "0" : "") + ToText(number); };
    return two(time.Hour()) + ":" + two(time.Minute());
}
}  // namespace

std::string DailyActInfo::HoursText() const {
    std::vector<std::string> texts;
    for (const TimingTask& each : hours) {
        const std::string end = ClockText(each.m_EndTime);
        // An end at midnight belongs to the next day and reads "00:00", which would look like an
        // end before the start.
        texts.push_back(ClockText(each.m_StartTime) + "-" + (end == "00:00" ? "24:00" : end));
    }
    return Join(texts, " / ");
}

// What is on today comes first: what runs, the earliest before the others, then what begins next, then what is over.
std::vector<DailyActInfo> LobbyActivityManager::PlayActInfoList() {
    const DateTime now = Helpers::DTServerTime();
    auto all = ActivityManager::instance().GetTabActivity(ActivityTab_Type::DailyActivity);
    const auto war = ActivityManager::instance().GetActivity(Activity_Type::SandCityWar);
    // The war is added by hand if its tab does not list it, and the search keeps it from standing
    // there twice.
    if (war && std::ranges::find(all, war) == all.end()) all.push_back(war);
    std::vector<DailyActInfo> list;
    for (const auto& each : all) {
        auto event = std::dynamic_pointer_cast<DailyActivityDataBase>(each);
        if (event && event->type() != Activity_Type::Dreamland) list.push_back(Look(std::move(event), now));
    }
    // False sorts before true, so today comes before other days and what is not over before what
    // is. Running needs no key of its own: what runs has already started, so its start is earlier
    // than one still to come. Events with equal keys keep the order of the tab.
    std::ranges::stable_sort(list, {}, [](const DailyActInfo& event) {
        return std::tuple(!event.isToday, event.state == State::Over, event.shown.m_StartTime);
    });
    return list;
}

// ---- Invitations

// Said a second after an event has begun, or the one that began last is over: what nobody has answered goes.
void LobbyActivityManager::ShowDailyActivityOpenReminder(bool show) {
    static std::string s_invitation;
    // The text goes along with the event to name the question meant, and is emptied in the same
    // step, so one question is taken back once. This stands before all the returns, as an ending
    // event has to clear it too.
    if (!s_invitation.empty()) Raise(UIEventEnum::Judge_Close_Hint, std::exchange(s_invitation, ""));
    const std::optional<TimingTask> task = TimingTasks::Latest();
    if (!show || !firstShow || !task) return;
    const auto list = PlayActInfoList();
    const auto found =
        std::ranges::find(list, task->m_Id, [](const DailyActInfo& info) { return info.activity->id(); });
    if (found == list.end() || found->activity->type() == Activity_Type::NewBastion) return;
    if (Helpers::level() < found->activity->level()) return;
    s_invitation = Format("{0}活动已开启\n是否前往？", found->activity->name());
    // The answer may come much later, so the event is held by its shared pointer until then. The
    // task's id is the name under which the call is noted for the day.
    Invitations::Call(ToText(task->m_Id), s_invitation, [event = found->activity] { GoTo(*event); });
}

// ---- Where

std::string LobbyActivityManager::ViewOf(int32_t map) {
    static const std::map<std::string, const char*> kViews{
        {"guild_hall", "guild"},  {"arena", "arena"},         {"dungeon_cave", "crystals"}, {"castle_town", "castle"},
        {"tower_floor", "tower"}, {"field_autumn", "autumn"}, {"field_bamboo", "bamboo"}};
    const Copy_infoDef* dungeon = Copy_infoDefManager::instance().GetDataByID(map);  // where some events take place
    const std::string scene = SceneGroup::instance().Get(map);
    // A map without a scene of its own may be a dungeon; then the scene of the map on which the
    // dungeon is built decides. What is in neither table looks like the town.
    const auto view = kViews.find(scene.empty() && dungeon ? SceneGroup::instance().Get(dungeon->m_mapID) : scene);
    return view == kViews.end() ? "town" : view->second;
}
