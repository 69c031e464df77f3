#include "features/activities/activity_manager.h"

#include "config/activity_tables.h"
#include "features/activities/activity_requests.h"
#include "game/session_order.h"
#include "net/processers.h"
#include "net/servers.h"
#include "net/variants.h"
#include "proto/activity.pb.h"
#include "proto/activity_map.pb.h"

using namespace ProtoNetWorkMessage;

static const Step s_leaveRole{LeaveRole::ActivityManager, &ActivityManager::Empty};
static const Variants s_openTime{Variants::OfServer,
                                 {{10, [](int32_t time) { ActivityManager::instance().SetOpenServerTime(time); }}}};
static const Processers s_messages{
    {GameCode::cmd_gs2c_active_info,
     [](const gs2c_active_info& message) { ActivityManager::instance().SetActivity(message); }},
};

void ActivityManager::SetOpenServerTime(int32_t time) {
    m_activity.clear();
    for (const ActivityDef& def : ActivityDefManager::instance().data()) {
        m_activity[def.m_iD] = ActivityDataBase::Build(def);
    }
    m_openServerTime = time;
}

std::shared_ptr<ActivityDataBase> ActivityManager::GetActivity(int32_t id) const {
    const auto found = m_activity.find(id);
    return found == m_activity.end() ? nullptr : found->second;
}

std::shared_ptr<ActivityDataBase> ActivityManager::GetActivity(Activity_Type type) const {
    for (const auto& [id, activity] : m_activity) {
        if (activity->def()->m_detailType == static_cast<int32_t>(type)) return activity;
    }
    return nullptr;
}

bool ActivityManager::IsOpenActivity(int32_t id) const {
    const auto activity = GetActivity(id);
    return id == 0 || (activity && activity->state() == ActivityState_Type::Open);
}

void ActivityManager::SetActivity(const gs2c_active_info& message) {
    enum : int32_t { kOpens = 1, kCloses };
    for (const active_info& info : message.ids()) {
        const auto activity = GetActivity(info.id());
        if (!activity) continue;
        if (message.type() == kOpens) activity->WillOpen(info.start_time(), info.end_time());
        if (message.type() == kCloses) activity->Close();
    }
}

void ActivityManager::ReqPreEnterActivityMap(int32_t id) {
    c2gs_pre_enter_map_activity request;
    request.set_activity_id(id);
    MapServer::instance().Send(request);
}

void ActivityRequests::GetAward(int32_t activityId, int32_t prizeIndex) {
    c2gs_get_active_award request;
    request.set_id(activityId);
    request.set_order(prizeIndex);
    MapServer::instance().Send(request);
}
