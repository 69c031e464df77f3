/*
 * Keeps the activity records by id and answers what the windows list and where a click leads.
 * SetOpenServerTime fills the map: it has a record built for each row, hands over the earlier ones
 * so that their states survive, and puts back those that came through Add. Server messages then
 * reach single records through GetActivity and ChangeState, and the window functions read the same
 * map. An id without a record gives null, which the callers here treat as nothing to do or as not
 * open.
 */
#include "features/activities/activity_manager.h"

#include "config/activity_tables.h"
#include "features/city_war/sand_city_manager.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "game/red_dots.h"
#include "game/session_order.h"
#include "game/system_control.h"
#include "net/variants.h"
#include "player/player_changes.h"
#include "scene/scene_helper.h"
#include "ui/ui_manager.h"

static const Step s_leaveRole{LeaveRole::ActivityManager, &ActivityManager::Empty};
static const Variants s_openTime{Variants::OfServer,
                                 {{10, [](int32_t time) { ActivityManager::instance().SetOpenServerTime(time); }}}};

// ---- All there are

void ActivityManager::SetOpenServerTime(int32_t time) {
    // The exchange stands first so that the flag is cleared in either case. Behind the comparison
    // it would be skipped whenever the time differs, and the next call would rebuild everything
    // once more.
    const bool isNews = std::exchange(m_hasNewRows, false) || time != m_openServerTime;
    if (!isNews) return;
    auto before = std::exchange(m_activity, {});
    for (const ActivityDef& def : ActivityDefManager::instance().data()) {
        // The index operator yields null for an id that was not there, which Build takes as no
        // earlier record. A row for which Build returns null gets no entry at all.
        if (auto activity = ActivityDataBase::Build(def, before[def.m_iD])) m_activity[def.m_iD] = std::move(activity);
    }
    // No row makes these again, so they would vanish with the old map. Where a row has taken the
    // id by now, the row's record stands.
    for (const int32_t id : m_added) {
        if (!GetActivity(id)) m_activity[id] = before[id];
    }
    m_openServerTime = time;
    const auto isNotice = [this](const auto& each) { return each.second == notice; };
    // The notice shares ownership, so without this a record that was replaced would live on and
    // still be announced.
    if (std::ranges::none_of(m_activity, isNotice)) notice.reset();
    Raise(UIEventEnum::ActivityWillOpenNotice);
    PlayerChanges::Note();
    XRedDotMgr::instance().UpdateRedDot(XRedDotEnum::RewardActivityReminder);
}
void ActivityManager::Add(const std::shared_ptr<ActivityDataBase>& activity) {
    if (GetActivity(activity->id())) return;
    // Build does this for the records of rows; here it has to be done by hand. It comes before the
    // entry, so a record whose reading throws is not left in the map.
    activity->Read();
    m_activity[activity->id()] = activity;
    m_added.push_back(activity->id());
}

std::shared_ptr<ActivityDataBase> ActivityManager::GetActivity(int32_t id) const {
    const auto found = m_activity.find(id);
    return found == m_activity.end() ? nullptr : found->second;
}
std::shared_ptr<ActivityDataBase> ActivityManager::GetActivity(Activity_Type type) const {
    for (const auto& [id, activity] : m_activity) {
        if (activity->type() == type) return activity;
    }
    return nullptr;
}
bool ActivityManager::IsOpenActivity(int32_t id) const {
    const auto activity = GetActivity(id);
    return id == 0 || (activity && activity->state() == ActivityState_Type::Open);
}

// Keeps the moment at which the count would have begun, so onlineTime grows without further
// messages. Told 600 seconds at server time 10000, it stores 9400, and at 10060 onlineTime gives
// 660.
void ActivityManager::SetOnlineTime(int32_t seconds) { m_cameOnline = Helpers::serverTime() - seconds; }
int32_t ActivityManager::onlineTime() const {
    return m_cameOnline ? static_cast<int32_t>(Helpers::serverTime() - *m_cameOnline) : 0;
}

void ActivityManager::ChangeState(int32_t activityId, int32_t prizeIndex, ActivityPrizeState_Type state) {
    // The cast gives null both for an unknown id and for an activity without prizes, and the
    // change is then dropped.
    const auto activity = std::dynamic_pointer_cast<RewardActivityDataBase>(GetActivity(activityId));
    if (activity) activity->RewardStateChange(prizeIndex, state, true);
}

// ---- In the windows

bool ActivityManager::IsSwitchedOn(Activity_Type type) {
    switch (type) {
        case Activity_Type::CDKey: return SystemControlManager::IsOpen(SystemSwitch::LiBaoDuiHuan);
        case Activity_Type::Online: return SystemControlManager::IsOpen(SystemSwitch::ZaiXianLingJiang);
        case Activity_Type::SignInActivity: return SystemControlManager::IsOpen(SystemSwitch::MeiRiQianDao);
        case Activity_Type::HighAward: return SystemControlManager::IsOpen(SystemSwitch::QiRiLiBao);
        case Activity_Type::Exchange: return SystemControlManager::IsOpen(SystemSwitch::JingCaiDuiHuan);
        default: return true;
    }
}

std::vector<std::shared_ptr<ActivityDataBase>> ActivityManager::GetTabActivity(ActivityTab_Type tab) const {
    std::vector<std::shared_ptr<ActivityDataBase>> list;
    for (const auto& [id, activity] : m_activity) {
        // SetState can mark an activity as open without touching m_isShow, so both are asked.
        const bool isThere = activity->isShow() || activity->state() == ActivityState_Type::Open;
        // The exchange stays in sight; its button says that it is off. The goals of merged servers are shown elsewhere.
        const Activity_Type type = activity->type();
        const bool isListed =
            (IsSwitchedOn(type) || type == Activity_Type::Exchange) && type != Activity_Type::MergeGoal;
        if (activity->tabType() == tab && isThere && isListed) list.push_back(activity);
    }
    // Stable, so activities with an equal m_order keep the order they have in the map.
    std::ranges::stable_sort(list, {}, [](const auto& activity) { return activity->def()->m_order; });
    return list;
}

namespace {
void OpenAt(const char* window, const std::shared_ptr<ActivityDataBase>& activity) {
    if (!activity) return;
    if (const Ref<IUIPanel> panel = UIManager::instance().OpenUI(window)) panel->SetCommand(ToText(activity->id()));
}
}  // namespace
void ActivityManager::SkipToDailyActivity(const std::shared_ptr<ActivityDataBase>& data) {
    OpenAt("UIDailyActivity", data);
}
void ActivityManager::GoToEvent(const std::shared_ptr<ActivityDataBase>& event) {
    constexpr int32_t kLeaveFirst = 10067, kNotYet = 900246;
    // The map is checked before the event, so a player elsewhere is told to leave first even when
    // the event is not running.
    if (SceneHelper::s_currentMapType() != Map_Type::World_Map) return Helpers::Say(kLeaveFirst);
    if (!event || event->state() != ActivityState_Type::Open) return Helpers::Say(kNotYet);
    if (event->type() == Activity_Type::NewBastion) {
        UIManager::instance().OpenAlone("UINewBastion");
        return;
    }
    if (event->type() != Activity_Type::SandCityWar) return SkipToDailyActivity(event);
    SandCityManager::OnClickMainUI();
}
void ActivityManager::SkipToRewardActivity(const std::shared_ptr<ActivityDataBase>& data) {
    OpenAt("UIRewardActivity", data);
}
