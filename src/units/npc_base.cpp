/*
 * Gives an NPC its looks and the mark above its head, and decides what a click on it opens.
 * OnClick talks at once or sends the hero there first; both ways end in _OnClick, as does
 * AutoOpenNpcUI. There the order of the tests decides: transport and gathering leave early, then
 * come the daily task, the entry for this single NPC, and last the window of its service or the
 * talk panel.
 */
#include "units/npc_base.h"

#include "combat/auto_realize.h"
#include "config/map_tables.h"
#include "features/ring_tasks/round_task_manager.h"
#include "features/tasks/task_manager.h"
#include "features/tasks/task_requests.h"
#include "framework/core/broadcast_events.h"
#include "framework/core/debug_helper.h"
#include "framework/core/scene_events.h"
#include "framework/core/ui_events.h"
#include "game/game_global_data.h"
#include "game/unlock_functions.h"
#include "ui/ui_manager.h"
#include "units/head_binders.h"
#include "units/main_character.h"
#include "units/npc_manager.h"
#include "units/npc_service.h"

namespace {
constexpr float kTalksFrom = 4, kOpensFrom = 5;

// Without a player's figure the way is the largest float, so each test for nearness fails.
float WayToPlayer(const SceneObject& npc) {
    const MainCharacter* self = MainCharacter::instance();
    return self && self->m_control ? Distance(self->m_control->Object().Position(), npc.Position())
                                   : std::numeric_limits<float>::max();
}
}  // namespace

void NPCBase::Started() {
    m_def = NpcDefManager::instance().GetDataByID(m_info->m_configID);
    // Without a row there is no model and no listener, and _OnClick returns at once as well.
    if (!m_def) {
        return DebugHelper::LogError(DebugTypeEnum::RunningLog,
                                     Format("Npc def load error, Id : {0} not find in exl", m_info->m_configID));
    }
    npcfunc = m_def->m_customProp;
    Listen(TaskBroadcast::TaskListChange, this, &NPCBase::TasksChanged);
    SetClothes(m_def->m_body_id);
}

void NPCBase::SetClothesOver(bool complete, SceneObject* model) {
    MessageCharacterController::SetClothesOver(complete, model);
    Object().SetLocalEuler({0, 90 - GameDefaultSet::s_cameraAngle, 0});
    if (!complete) return;
    CreateBind<UINPCBind>("NPCBind");
    SetState();
}

void NPCBase::SetState() {
    // The state is stored even while there is no head display yet; SetClothesOver calls this again
    // once it has made one.
    m_state = TaskManager::instance().GetNpcState(m_info->m_configID);
    if (m_bind) m_bind->SetState(m_state);
}

void NPCBase::OnClick() {
    AutoRealize& hero = AutoRealize::instance();
    if (WayToPlayer(Object()) > kTalksFrom) {
        // Keeps the id instead of a pointer, because this figure may be gone on arrival. If nobody
        // is found under the id, nothing happens.
        const auto talk = [id = m_info->m_ID] {  // a lost link brings another one of him
            if (const auto npc = NpcManager::instance().Find(id)) npc->_OnClick();
        };
        return hero.Send({.place = {0, Object().Position()}, .then = talk, .isPatient = true});
    }
    hero.StandDown();
    _OnClick();
}

void NPCBase::AutoOpenNpcUI() {
    // The limit is wider than for a click: at a distance of 4.5 a click walks first, while this
    // opens at once.
    if (WayToPlayer(Object()) <= kOpensFrom) _OnClick();
}

namespace {
using S = NpcServices_Type;

void StopBeside(NPCBase& npc) {
    NpcManager::instance().CurrentNpc = &npc;
    AutoRealize::instance().StopFindWay();
    const MainCharacter* self = MainCharacter::instance();
    if (self && self->m_control) self->m_control->Stop();
}

}  // namespace

void NPCBase::_OnClick() {
    if (!m_def) return;
    const auto service = static_cast<S>(npcfunc);
    if (service == S::Npc_Transport) return;  // acts by itself
    if (service == S::Npc_Gather) return Gather();
    Raise(SceneEventEnum::SeleteCharacterChange, GameGlobalData::instance().m_seleteChatacter);
    StopBeside(*this);
    UIManager& panels = UIManager::instance();
    // Must come before the calls that open something, or it would close the new panel again.
    panels.CloseAllUI();
    if (service == S::Npc_DailyTask) return OfferDailyTask();
    // An entry for this very NPC wins over its tasks and its service.
    if (NpcService::OpenOwn(m_def->m_id)) return;
    const bool hasTask = !TaskManager::instance().GetTaskListByNpc(m_def->m_id).empty();
    // With a task waiting, the service's window is not even tried.
    if (hasTask || !NpcService::OpenWindow(service)) panels.OpenUI("UINpcTalk");
}

// Takes a moment, in which the player stands still.
void NPCBase::Gather() {
    constexpr float kReach = 6, kTakes = 1.5f;
    const auto task = TaskManager::instance().IsExistYetTaskWithPick(m_info->m_configID);
    // A picking task for this NPC comes first, the round task is the fallback, and 0 means that
    // there is nothing to gather.
    const int32_t taskId = task ? task->taskId() : RoundTaskManager::instance().GetAutoPickTaskID();
    if (taskId == 0 || WayToPlayer(Object()) >= kReach) return;
    Raise(SceneEventEnum::SeleteCharacterChange, GameGlobalData::instance().m_seleteChatacter);
    StopBeside(*this);
    // The first callback drops the selection and sends the gathering; the second is true once the
    // player's figure is missing or no longer idle. Neither holds this NPC, so they do not depend
    // on its staying alive.
    Raise(
        UIEventEnum::ProgressPlay,
        [taskId] {
            Raise(SceneEventEnum::SeleteCharacterChange, nullptr);
            TaskMsg::Gather(taskId);
        },
        [] {
            const MainCharacter* self = MainCharacter::instance();
            return !self || !self->m_control || !self->m_control->Machine().Is(CharacterStateType::IDLE_STATE);
        },
        kTakes, "采集中");
}

void NPCBase::OfferDailyTask() const {
    constexpr float kFightRange = 15;
    AutoRealize::instance().BeginAutoFight(false, kFightRange);
    TaskManager& tasks = TaskManager::instance();
    // A main task with this NPC goes before the daily one and ends the method.
    for (const auto& task : tasks.GetTaskListByNpc(m_def->m_id)) {
        if (task->taskMainType() == Task_Type::Main) {
            UIManager::instance().OpenUI("UINpcTalk");
            return;
        }
    }
    const auto& daily = tasks.m_currentDailyTask;
    if (!UnlockFunctionManager::IsUnlockByFunctionType(Function_Type::Day_Fun, true) || !daily) return;
    tasks.Choose(Task_Type::Daily);
    const bool isDone = daily->taskState() == TaskState::TaskCanComplete;
    // A task that can be completed opens the finishing panel, one that can be taken or is under
    // way the accepting panel, and another state opens nothing.
    if (isDone || daily->taskState() == TaskState::TaskCanGet || daily->taskState() == TaskState::TaskGoing) {
        UIManager::instance().OpenAlone(isDone ? "UIDailyTaskFinish" : "UIDailyTaskAccept");
    }
}
