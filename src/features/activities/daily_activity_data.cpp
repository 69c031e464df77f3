#include "features/activities/daily_activity_data.h"

#include "config/activity_tables.h"
#include "features/activities/activity_manager.h"
#include "features/tasks/task_award.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "game/red_dots.h"

DailyActivityDataBase::DailyActivityDataBase(const ActivityDef* def) : ActivityDataBase(def) {
    if (!def) return;
    std::vector<std::string> hours;  // "19,30,20,0;21,0,21,30"
    for (const std::string& run : Split(def->m_times, ';')) {
        for (const std::string& piece : Split(run, ',')) hours.push_back(piece);
    }
    if (hours.size() == 4) m_activityTime = Format(m_activityTime, hours[0], hours[1], hours[2], hours[3]);
    if (hours.size() == 8) {
        m_activityTime =
            Format(m_activityTime, hours[0], hours[1], hours[2], hours[3], hours[4], hours[5], hours[6], hours[7]);
    }
    for (const int32_t id : Helpers::NormalDecodeToInt(def->m_reward)) {
        const ActivityPrizeDef* prize = ActivityPrizeDefManager::instance().GetDataByID(id);
        if (!prize) continue;
        const PropList rewards = TaskAwards::Of(prize->m_awardItems, prize->m_zhanShiAwardItems,
                                                prize->m_faShiAwardItems, prize->m_daoShiAwardItems);
        m_props.insert(m_props.end(), rewards.begin(), rewards.end());
    }
}

void DailyActivityDataBase::WillOpen(int32_t startTime, int32_t endTime) {
    m_startTime = startTime;
    m_endTime = endTime;
}
void DailyActivityDataBase::Open() {
    m_state = ActivityState_Type::Open;
    Raise(UIEventEnum::ActivityDailyOpen, m_id);
    XRedDotMgr::instance().UpdateRedDot(XRedDotEnum::AllPlayActivity);
}
void DailyActivityDataBase::Close() {
    m_state = ActivityState_Type::Close;
    Raise(UIEventEnum::ActivityDailyClose, m_id);
    XRedDotMgr::instance().UpdateRedDot(XRedDotEnum::AllPlayActivity);
}

void DailyUsualActivityDataBase::WillOpen(int32_t startTime, int32_t endTime) {
    DailyActivityDataBase::WillOpen(startTime, endTime);
    Check();
}
void DailyUsualActivityDataBase::Check() {
    TimeTaskManager::instance().RemoveTask(std::exchange(m_timer, nullptr));
    const int64_t wait = m_startTime - Helpers::serverTime();
    if (wait <= 0) return Open();
    m_timer = TimeTaskManager::instance().AddTask({this, &DailyUsualActivityDataBase::Check}, static_cast<float>(wait));
    ActivityManager::instance().notice = shared_from_this();
    Raise(UIEventEnum::ActivityWillOpenNotice);
}
void DailyUsualActivityDataBase::Open() {
    DailyActivityDataBase::Open();
    ActivityManager::instance().notice = shared_from_this();
    Raise(UIEventEnum::ActivityOpenNotice, true);
}

void FamTreasureActivityData::WillOpen(int32_t startTime, int32_t endTime) {
    DailyUsualActivityDataBase::WillOpen(startTime, endTime);
    for (const auto& prop : m_props) prop->UpdateNumber(0);
}
void FamTreasureActivityData::UpdateAwardNumber(int32_t itemId, int32_t number) {
    const auto found =
        std::find_if(m_props.begin(), m_props.end(), [&](const auto& prop) { return prop->id() == itemId; });
    if (found != m_props.end()) (*found)->UpdateNumber(number);
}
