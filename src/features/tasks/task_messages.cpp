#include "config/task_tables.h"
#include "features/tasks/task_manager.h"
#include "features/tasks/task_requests.h"
#include "game/session_order.h"
#include "items/item.h"
#include "net/processers.h"
#include "net/servers.h"
#include "proto/task.pb.h"

using namespace ProtoNetWorkMessage;

namespace {
const Step kLeave{LeaveRole::TaskManager, [] { TaskManager::instance().m_completed.clear(); }};

template <class Message>
void SetCompleted(const Message& message) {
    const auto& list = message.completed_list();
    TaskManager::instance().m_completed = {list.begin(), list.end()};
}

const Processers kTasks{
    {GameCode::cmd_gs2c_init_task_list, SetCompleted<gs2c_init_task_list>},
    {GameCode::cmd_gs2c_reset_task_list, SetCompleted<gs2c_reset_task_list>},
};
}  // namespace

void TaskMsg::SendAcceptTaskMsg(int32_t task, int64_t npcUid, int32_t npcId, bool isBound) {
    c2gs_accept_task request;
    request.set_task_data_id(task);
    request.set_npc_id(npcUid);
    request.set_npc_data_id(npcId);
    request.set_is_bind(isBound);
    MapServer::instance().Send(request);
}

void TaskManager::UseItemGetTask(const Item& item) {
    const TaskDef* task = TaskDefManager::instance().GetDataByID(item.Param1());
    if (task && task->m_useItemId > 0) TaskMsg::SendAcceptTaskMsg(task->m_id, 0, 0, item.Bind() == 1);
}
