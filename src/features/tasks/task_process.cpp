#include "combat/auto_realize.h"
#include "config/codes.h"
#include "features/guide/guide_data.h"
#include "features/mining/mine_manager.h"
#include "features/tasks/task.h"
#include "features/tasks/task_auto_process.h"
#include "features/tasks/task_auto_route.h"
#include "features/tasks/task_manager.h"
#include "features/tasks/task_npc.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "game/game_global_data.h"
#include "game/session_order.h"
#include "scene/map_data.h"
#include "scene/scene_helper.h"
#include "ui/ui_manager.h"
#include "units/npc_manager.h"

// A touch on a task: to whom it begins or ends with, or to where it is done.
static const Step s_keep{LeaveRole::TaskKeepTime, [] {
                             TimeTaskManager::instance().RemoveTask(std::exchange(Task::m_taskKeepTime(), nullptr));
                             Task::g_data() = nullptr;
                         }};

namespace {
using Kind = Task_Detai_Type;
constexpr int32_t kMineMap = 5000;

void TalkTo(int32_t npcId, bool closesWindows = true) {
    const Ref<NPCBase> npc = NpcManager::instance().Find(npcId);
    if (!npc) return;
    NpcManager::instance().CurrentNpc = npc;
    if (closesWindows) UIManager::instance().CloseAllUI();
    Raise(UIEventEnum::BottomBtns, false, {});
    npc->OnClick();
}

// At the place of the task: what its kind needs.
void Begin(const std::shared_ptr<Task>& task) {
    const bool isElsewhere = SceneHelper::s_currentMapType() != Map_Type::Demonstration;
    if (task->taskType() == Kind::MultiKillTask && isElsewhere) {
        NpcManager::instance().CurrentNpc = NpcManager::instance().Find(task->startNpc());
        UIManager::instance().OpenUI("UINpcTalk");
    }
    UGuideData::instance().TriggerGuide(GuideTriggerType::TaskEndPoint, task->taskId());
    if (!UGuideData::instance().IsGuideIng) TaskAutoProcess::Start(task);
}
}  // namespace

std::shared_ptr<Task>& Task::g_data() {
    static std::shared_ptr<Task> task;
    return task;
}
TimeTaskManager::Task& Task::m_taskKeepTime() {
    static TimeTaskManager::Task task;
    return task;
}

void Task::Process() {
    const auto self = shared_from_this();
    const bool isEscort = m_taskMainType == Task_Type::Carriage;
    AutoRealize& walker = AutoRealize::instance();
    g_data() = self;
    if (isEscort && (m_taskState == TaskState::TaskGoing || m_taskState == TaskState::TaskCanComplete)) {
        return Raise(UIEventEnum::EscortCarriage);
    }
    if (m_taskState == TaskState::TaskCanGet) return RunToNPC();
    if (m_taskState == TaskState::TaskCanComplete) {
        TaskNpc::g_data() = self;
        if (m_taskType == Kind::Mining) MineManager::instance().SetStop(true);
        if (!m_complete) return;
        TaskAutoRoute::AutoRoute(
            *m_complete, [] { TaskNpc::g_data() = nullptr; }, [self] { TalkTo(self->endNpc()); });
    } else if (m_taskState == TaskState::TaskGoing) {
        if (!m_target) return;
        if (m_taskType == Kind::Upgrade || m_taskType == Kind::EquipCollection)
            UIManager::instance().OpenUI("UITaskEquipButtonList");
        if (m_taskType == Kind::Mining) {
            if (GameGlobalData::instance().mapData().m_mapID != kMineMap) return RunToNPC();
            if (TaskManager::GatherBlackIronOreTask()) return TaskAutoProcess::Start(self);
        }
        const bool isDemonstration = SceneHelper::s_currentMapType() == Map_Type::Demonstration;
        const std::optional<TaskPath> place = isDemonstration ? Continuation() : m_target;
        if (!place) return;
        if (place->position() == Vector3{}) return Begin(self);
        TaskAutoRoute::AutoRoute(
            *place, [] { TaskNpc::g_data() = nullptr; }, [self] { Begin(self); });
    }
    walker.m_useType = ShoesUse_Type::Task;  // whoever flies there goes on with it
    walker.m_useId = taskId();
}

void Task::RunToNPC() {
    const auto self = shared_from_this();
    TaskNpc::g_data() = self;
    if (!m_receive) return;
    TaskAutoRoute::AutoRoute(
        *m_receive, [] { TaskNpc::g_data() = nullptr; }, [self] { TalkTo(self->startNpc()); });
    AutoRealize::instance().m_useType = ShoesUse_Type::Task;
    AutoRealize::instance().m_useId = taskId();
}

// Along its line as far as it is done.
std::optional<TaskPath> Task::Continuation() const {
    if (!m_continuePath1 || !m_continuePath2 || !m_taskTarget) return m_continuePath1;
    const float share =
        static_cast<float>(m_taskTarget->Number()) / static_cast<float>(std::max(m_taskTarget->Count(), 1));
    const Vector3 from = m_continuePath1->position(), to = m_continuePath2->position();
    return TaskPath(m_continuePath1->transferId(), from + (to - from) * share);
}

void Task::Keep() {
    const std::shared_ptr<Task> task = g_data();
    if (!task) return;
    TaskNpc::g_data() = task;
    switch (task->taskState()) {
        case TaskState::TaskCanGet: g_data() = nullptr; return TalkTo(task->startNpc(), false);
        case TaskState::TaskCanComplete: g_data() = nullptr; return TalkTo(task->endNpc(), false);
        case TaskState::TaskGoing: {
            if (SceneHelper::s_currentMapType() == Map_Type::Demonstration) {
                if (const auto place = task->Continuation())
                    TaskAutoRoute::AutoRouteBreak(*place, [task] { Begin(task); });
                return;
            }
            if (task->taskType() != Kind::MultiKillTask) g_data() = nullptr;
            return Begin(task);
        }
        default: return;
    }
}
