/*
 * Turns a touch on a task into a trip and what follows on arrival. Process picks the goal by the
 * task's state: the NPC who gives it, the one who takes it back, or the place where it is done.
 * SendTo hands the trip to AutoRealize with a callback, which is TalkAbout at an NPC and Begin at
 * a place. The touched task stays in Task::g_data for others to read until the leave step empties
 * it.
 */
#include "combat/auto_realize.h"
#include "config/codes.h"
#include "features/guide/guide_data.h"
#include "features/tasks/task.h"
#include "features/tasks/task_auto_process.h"
#include "features/tasks/task_manager.h"
#include "features/tasks/task_npc.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "game/game_global_data.h"
#include "game/session_order.h"
#include "scene/map_data.h"
#include "scene/scene_helper.h"
#include "ui/ui_manager.h"
#include "units/main_character.h"
#include "units/npc_manager.h"

// A touch on a task: to whom it begins or ends with, or to where it is done.
static const Step s_leave{LeaveRole::Task, [] { Task::g_data() = nullptr; }};

namespace {
using Kind = Task_Detai_Type;
constexpr int32_t kMineMap = 5000;

void TalkAbout(const std::shared_ptr<Task>& task, int32_t npcId) {
    const Ref<NPCBase> npc = NpcManager::instance().Find(npcId);
    if (!npc) return;
    // Both are set before OnClick, because the dialogue that it opens starts from them.
    TaskNpc::g_data() = task;
    NpcManager::instance().CurrentNpc = npc;
    Raise(UIEventEnum::BottomBtns, false, {});
    npc->OnClick();
}

// At the place of the task: what its kind needs.
void Begin(const std::shared_ptr<Task>& task) {
    const bool isElsewhere = SceneHelper::s_currentMapType() != Map_Type::Demonstration;
    // Opening the talk window doesn't end the work here: the guide and TaskAutoProcess start as
    // well.
    if (task->taskType() == Kind::MultiKillTask && isElsewhere) {
        NpcManager::instance().CurrentNpc = NpcManager::instance().Find(task->startNpc());
        UIManager::instance().OpenUI("UINpcTalk");
    }
    UGuideData::instance().TriggerGuide(GuideTriggerType::TaskEndPoint, task->taskId());
    TaskAutoProcess::Start(task);
}
}  // namespace

std::shared_ptr<Task>& Task::g_data() {
    static std::shared_ptr<Task> task;
    return task;
}

void Task::Process() {
    // The callbacks hold this pointer, so the task outlives the trip even if the manager drops it
    // meanwhile. It needs a task that is owned by a shared_ptr.
    const auto self = shared_from_this();
    const bool isEscort = m_taskMainType == Task_Type::Carriage;
    // Set before the branches, since the list of shortcuts opened below reads it.
    g_data() = self;
    if (isEscort && (m_taskState == TaskState::TaskGoing || m_taskState == TaskState::TaskCanComplete)) {
        return Raise(UIEventEnum::EscortCarriage);
    }
    if (m_taskState == TaskState::TaskCanGet) return RunToNPC();
    if (m_taskState == TaskState::TaskCanComplete) {
        if (m_complete && !TaskAutoProcess::TakesSpoils(*this))
            SendTo(*m_complete, [self] { TalkAbout(self, self->endNpc()); });
    } else if (m_taskState == TaskState::TaskGoing) {
        if (!m_target) return;
        if (m_taskType == Kind::Upgrade || m_taskType == Kind::EquipCollection)
            UIManager::instance().OpenUI("UITaskEquipButtonList");
        if (m_taskType == Kind::Mining) {
            // Off the mining map the way leads to the NPC who gave the task. On it the nearest
            // mine is tried, and without one the task's own place serves.
            if (GameGlobalData::instance().mapData().m_mapID != kMineMap) return RunToNPC();
            if (TaskManager::GatherBlackIronOreTask()) return TaskAutoProcess::Start(self);
        }
        const bool isDemonstration = SceneHelper::s_currentMapType() == Map_Type::Demonstration;
        const std::optional<TaskPath> place = isDemonstration ? Continuation() : m_target;
        if (!place) return;
        // No place means that the work starts where the player stands. SendTo would drop such a
        // trip without calling back.
        if (place->position() == Vector3{}) return Begin(self);
        SendTo(*place, [self] { Begin(self); });
    }
}

void Task::RunToNPC() {
    const auto self = shared_from_this();
    if (m_receive) SendTo(*m_receive, [self] { TalkAbout(self, self->startNpc()); });
}

// What is handed in nowhere sends nobody.
void Task::SendTo(const TaskPath& place, Callback<void()> then) const {
    if (place.position() == Vector3{}) return;
    // Patient trips are those that end in a talk: tasks to fetch or hand in, and a multi-kill task
    // outside the demonstration map.
    const bool isForTalk =
        m_taskState != TaskState::TaskGoing ||
        (m_taskType == Kind::MultiKillTask && SceneHelper::s_currentMapType() != Map_Type::Demonstration);
    AutoRealize::instance().Send({.place = {place.transferId(), place.position()},
                                  .then = std::move(then),
                                  .use = ShoesUse_Type::Task,
                                  .useId = taskId(),
                                  .isPatient = isForTalk});
}
void Task::LeaveOff() const {
    AutoRealize& hero = AutoRealize::instance();
    const auto& errand = hero.CurrentErrand();
    // Only a trip made for this very task is called off; one for another task or purpose goes on.
    if (!errand || errand->use != ShoesUse_Type::Task || errand->useId != taskId()) return;
    hero.ChangeMind();
    MainCharacter::instance()->m_control->Stop();
}

// Along its line as far as it is done.
std::optional<TaskPath> Task::Continuation() const {
    // Without both ends or a target there is no line to follow, and the first point serves, if
    // there is one.
    if (!m_continuePath1 || !m_continuePath2 || !m_taskTarget) return m_continuePath1;
    // With 3 of 10 done the share is 0.3, so a line from x 0 to x 100 gives x 30. The lower bound
    // of 1 keeps a goal of 0 from dividing by zero.
    const float share =
        static_cast<float>(m_taskTarget->Number()) / static_cast<float>(std::max(m_taskTarget->Count(), 1));
    const Vector3 from = m_continuePath1->position(), to = m_continuePath2->position();
    return TaskPath(m_continuePath1->transferId(), from + (to - from) * share);
}
