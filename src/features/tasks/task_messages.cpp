#include "features/tasks/task_manager.h"
#include "game/session_order.h"
#include "net/processers.h"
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
