/*
 * Keeps the player's tasks in three lists, accepted, open to him and not yet open, together with
 * the set of completed ids. The server's messages fill the lists and move tasks between them,
 * while changes of level, camp and items feed the same ProgressUpdate that the server's counts go
 * through. Task objects are reused between lists, so whoever holds one sees its current state.
 * After most changes a broadcast tells the panels to read the lists again. A finished guild task
 * additionally starts a timer that waits for a quiet moment to open the guild window.
 */
#include "features/tasks/task_manager.h"

#include "combat/auto_realize.h"
#include "combat/skill_use_check.h"
#include "config/codes.h"
#include "config/task_tables.h"
#include "features/camps/camp_manager.h"
#include "features/guild/guild_info.h"
#include "features/main_screen/unlock_banner.h"
#include "features/mining/mine_manager.h"
#include "features/tasks/task_auto_process.h"
#include "features/tasks/task_requests.h"
#include "framework/core/broadcast_events.h"
#include "framework/core/debug_helper.h"
#include "framework/core/report_events.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "framework/resources/audio_play_helper.h"
#include "framework/time/time_task.h"
#include "game/session_order.h"
#include "items/item.h"
#include "items/item_count_watch.h"
#include "player/player_watch.h"
#include "proto/task.pb.h"
#include "scene/effect_manager.h"
#include "scene/scene_helper.h"
#include "ui/ui_manager.h"
#include "units/npc_manager.h"

using namespace ProtoNetWorkMessage;

namespace {
using Kind = Task_Detai_Type;
const Step kLeave{LeaveRole::TaskManager, &TaskManager::Renew};
// These watchers bring the player's own changes into the progress of his tasks without a message
// about the task itself.
const PlayerWatch kLevel{Property_Type::Level, [] { TaskManager::instance().CheckByUpgrade(Helpers::level()); }};
const PlayerWatch kCamp{Property_Type::CampID,
                        [] { TaskManager::instance().CampProgressUpdate(CampManager::instance().m_campID); }};
const ItemCountWatch kItems{ItemCountWatch::Tasks,
                            [](int32_t itemId, int32_t) { TaskManager::instance().UpgradeProgressGather(itemId); }};

constexpr int32_t kLastDaily = 10;  // of a day

bool EndsAt(const Task& task, int32_t npcId) {
    return task.endNpc() == npcId && task.taskState() == TaskState::TaskCanComplete;
}
}  // namespace

// ---- What can be had

bool TaskManager::FrontTaskIsComplete(const Task& task) {
    // One completed predecessor is enough: with {12, 15} having done 15 will do. An empty list or
    // an id of 0 stands for no condition.
    const TaskManager& self = instance();
    return task.m_lastTaskId.empty() || std::any_of(task.m_lastTaskId.begin(), task.m_lastTaskId.end(),
                                                    [&](int32_t id) { return id == 0 || self.IsCompleteTask(id); });
}
// More than a question: on success it also marks the task as open, while on failure the state is
// left as it was. A maximum of 0 means no upper limit, and both limits are inclusive. Tasks that
// come from using an item are never open here.
bool TaskManager::IsCanGet(Task& task) {
    const int32_t level = Helpers::level();
    const TaskDef& def = *task.m_td;
    if (task.IsByItem() || level < def.m_minLevel || (def.m_maxLevel != 0 && level > def.m_maxLevel)) return false;
    if (!FrontTaskIsComplete(task)) return false;
    task.SetTaskState(TaskState::TaskCanGet);
    return true;
}

// Empties the list and refills it by type, then id. Iterators into it don't survive this; the
// tasks do, held by the local copy.
void TaskManager::Sort(List& list) {
    Tasks tasks;
    for (const auto& [id, task] : list) tasks.push_back(task);
    std::stable_sort(tasks.begin(), tasks.end(), [](const auto& a, const auto& b) {
        return std::pair(a->taskMainType(), a->taskId()) < std::pair(b->taskMainType(), b->taskId());
    });
    list.clear();
    for (const auto& task : tasks) list[task->taskId()] = task;
}

// Prefers the object that is already in a list, so that its progress and its identity are kept;
// TaskAutoProcess compares tasks by address. A newly built one is not entered anywhere, which is
// left to the caller.
std::shared_ptr<Task> TaskManager::Known(int32_t taskId) const {
    for (const List* list : {&m_getDic, &m_canGetDic, &m_cannotGetDic}) {
        if (const auto found = list->find(taskId); found != list->end()) return found->second;
    }
    return Task::Build(taskId);
}

template <class Offered>
void TaskManager::Offer(const Offered& offered, bool withResident) {
    // Both lists are built aside, because Known still looks into the old ones. Whatever the server
    // no longer offers drops out when they are replaced.
    List canGet, cannotGet;
    for (const int32_t id : offered) {
        const auto task = Known(id);
        if (m_getDic.contains(id) || (task->taskMainType() == Task_Type::ResidentDaily && !withResident)) continue;
        if (IsCanGet(*task)) {
            canGet.emplace(id, task);
        } else if (!task->IsByItem()) {
            cannotGet.emplace(id, task);
        }
    }
    m_canGetDic = std::move(canGet);
    m_cannotGetDic = std::move(cannotGet);
    Sort(m_canGetDic);
}

// ---- The server's lists

void TaskManager::InitTaskData(const gs2c_init_task_list& message) {
    m_completed = {message.completed_list().begin(), message.completed_list().end()};
    List accepted;
    for (const accept_task& each : message.accepted_list()) {
        const int32_t id = each.task_data_id();
        const TaskDef* def = TaskDefManager::instance().GetDataByID(id);
        const bool isDaily = def && static_cast<Task_Type>(def->m_type) == Task_Type::Daily;
        // A task already accepted keeps its object across a new list from the server; its state
        // and count are then set again below.
        const auto known = m_getDic.find(id);
        const auto task = known != m_getDic.end() ? known->second
                          : isDaily               ? Task::BuildDailyTask(id, kLastDaily, TaskState::TaskGoing)
                                                  : Task::Build(id);
        // If the server names an id twice, the first entry counts.
        if (!accepted.emplace(id, task).second) continue;
        // Talking needs no progress, so such a task can be completed from the start.
        task->m_taskState = task->taskType() == Kind::Talk ? TaskState::TaskCanComplete : TaskState::TaskGoing;
        if (task->m_taskTarget) task->m_taskTarget->LookAtPlayer();
        // For these three kinds the server's count is not applied; the player's camp, level and
        // things are what decides them.
        const bool isCounted = task->taskType() != Kind::JoinCamp && task->taskType() != Kind::Upgrade &&
                               task->taskType() != Kind::GatherTask;
        if (isCounted) task->ProgressUpdate(each.progress_list().cur_count());
        if (task->isComplete()) task->m_taskState = TaskState::TaskCanComplete;
    }
    // Must be replaced before Offer runs, since that leaves out whatever is in m_getDic.
    m_getDic = std::move(accepted);
    Sort(m_getDic);
    Offer(message.can_accepted_list(), false);
    Raise(TaskBroadcast::TaskListChange, 0);
}

// Leaves the accepted tasks alone and, unlike the first list, offers the resident daily ones as
// well.
void TaskManager::ReInitTaskData(const gs2c_reset_task_list& message) {
    m_completed = {message.completed_list().begin(), message.completed_list().end()};
    Offer(message.can_accepted_list(), true);
    Raise(TaskBroadcast::TaskListChange, 0);
}

// ---- Its word on one task

void TaskManager::AcceptTask(int32_t taskId) {
    if (m_getDic.contains(taskId)) {
        return DebugHelper::LogError(DebugTypeEnum::OtherLog, Format("任务id={0}({1})已经在进行中，不能重复领取",
                                                                     taskId, m_getDic[taskId]->m_taskName));
    }
    // Looked up before the erasing below, so that the object from the offered lists moves over
    // instead of being built anew.
    const auto task = Known(taskId);
    m_canGetDic.erase(taskId);
    m_cannotGetDic.erase(taskId);
    m_getDic[taskId] = task;
    Sort(m_getDic);
    task->Accept();
    // Guild tasks have a broadcast of their own and skip the general ones.
    if (task->taskMainType() == Task_Type::Guild) return Raise(TaskBroadcast::GuildTaskOnAccept, task);
    Raise(TaskBroadcast::TaskListChange, taskId);
    if (task->taskMainType() != Task_Type::Main) Raise(TaskBroadcast::AllowGetOrComplete);
}

void TaskManager::ProgressUpdate(int32_t taskId, int32_t progress) {
    constexpr int32_t kDone = 4006;
    const auto found = m_getDic.find(taskId);
    if (found == m_getDic.end()) return;
    const auto task = found->second;
    // Taken before the update: effect, sound and the guild's waiting belong to the step from
    // incomplete to complete. A further report on a complete task only raises TargetNumberChange.
    const bool wasComplete = task->isComplete();
    task->ProgressUpdate(progress);
    // Who has killed one, or hunts for what they carry, goes on by himself, and hands it in.
    const bool isHunt = task->taskType() == Kind::Kill || task->taskType() == Kind::MultiKillTask ||
                        (task->taskType() == Kind::Collection && AutoRealize::instance().AutoFightState());
    if (isHunt && !wasComplete) TaskAutoProcess::Resume(task);
    Raise(TaskBroadcast::TargetNumberChange, task);
    if (!task->isComplete() || wasComplete) return;
    if (const auto effect = EffectManager::instance().Play("ui_wanchengrenwu")) effect->AutoRemoveActive();
    AudioPlayHelper::PlaySFX(kDone);
    if (task->taskMainType() == Task_Type::Main && task->taskType() == Kind::EquipCollection)
        Raise(TaskBroadcast::EquipTaskFinishClose);
    if (task->taskMainType() != Task_Type::Guild) return;
    // Also holds the pursuit in TaskAutoProcess::StrikesBack, which stays as long as this isn't 0.
    m_doneForGuild = taskId;
    WaitForPeace();
}

// Then he sees where it is handed in, unless he has been there by then.
void TaskManager::WaitForPeace() {
    // Takes away a look that is still pending, so several tasks finished close together share one
    // timer.
    TimeTaskManager::instance().RemoveTask(m_showsGuildTasks);  // one window for all
    m_showsGuildTasks = TimeTaskManager::instance().AddTask([] { instance().LookForPeace(); }, 1);
}
// Gives up when the player has left his guild or the task is no longer accepted. Setting the id to
// 0 also releases the pursuit that waits on it.
void TaskManager::LookForPeace() {
    if (!GuildInfo::instance().HaveGuild() || !m_getDic.contains(m_doneForGuild)) return void(m_doneForGuild = 0);
    const SkillUseCheckManager& blows = SkillUseCheckManager::instance();
    const auto hunt = TaskAutoProcess::AutoTask();  // whoever was sent there only has to finish who strikes him
    const bool isStruck =
        hunt && hunt->taskId() == m_doneForGuild ? blows.HeroStriker() != nullptr : blows.IsHeroStruck();
    const bool isFighting = AutoRealize::instance().AutoFightState() || isStruck;
    // A fight, an open window or a map other than the world's only puts it off: the timer is set
    // again and everything is checked anew.
    if (isFighting || UIManager::instance().HasWindow() || SceneHelper::s_currentMapType() != Map_Type::World_Map)
        return WaitForPeace();
    IsFinishGuildTask = true;
    Raise(UIEventEnum::BottomBtns, false, [] { UIManager::instance().OpenUI("UIGuild"); });
}

void TaskManager::CompleteTask(int32_t taskId) {
    const auto found = m_getDic.find(taskId);
    if (found == m_getDic.end()) return;
    // This copy keeps the task alive after it is erased from the list, as the steps below still
    // read it.
    const auto task = found->second;
    task->Completed();
    // A resident daily task stays in the accepted list and isn't entered as completed.
    if (task->taskMainType() == Task_Type::ResidentDaily)
        return Raise(TaskBroadcast::AllowGetOrComplete);  // its count decides
    m_getDic.erase(taskId);
    // A daily task counts as completed only with the tenth of the day; at an index of 9 its id
    // stays out of m_completed.
    const bool isOver = task->taskMainType() != Task_Type::Daily || m_dailyIdx == kLastDaily;
    if (!task->IsByItem() && isOver) m_completed.insert(taskId);
    UIUnlockFunctionShow::Announce(taskId);
    // Comes after the entry in m_completed, because the tasks that follow may require this one as
    // their predecessor.
    FollowUp(*task);
    Raise(TaskBroadcast::TaskListChange, 0);
    if (task->taskMainType() == Task_Type::Guild) {
        BeginNextOfGuild(*task);
        return Raise(TaskBroadcast::GuildTaskOnFinish);
    }
    Raise(TaskBroadcast::AllowGetOrComplete);
}

// What it leads to is offered; the story goes on by itself with whoever the player talks to.
void TaskManager::FollowUp(const Task& done) {
    for (const int32_t id : done.m_nextTaskId) {
        if (id == 0 || m_getDic.contains(id) || m_completed.contains(id)) continue;  // another task led there, too
        const auto next = Known(id);
        if (!IsCanGet(*next)) {
            // Kept aside until CheckByUpgrade finds that the player has reached its level.
            m_cannotGetDic.emplace(id, next);
            continue;
        }
        m_cannotGetDic.erase(id);
        m_canGetDic.emplace(id, next);
        Sort(m_canGetDic);
        // Only the step from one main task to the next is accepted without the player's doing;
        // other followers wait in the list.
        if (done.taskMainType() != Task_Type::Main || next->taskMainType() != Task_Type::Main) continue;
        const Ref<NPCBase>& npc = NpcManager::instance().CurrentNpc;
        // Without a current NPC both of its ids go out as 0. The task stays among those on offer
        // until AcceptTask moves it, though the broadcast below already announces it.
        TaskMsg::SendAcceptTaskMsg(id, npc ? npc->Info()->m_ID : 0, npc ? npc->Info()->m_configID : 0, false);
        Raise(TaskBroadcast::MainReceivePhoney, next);
    }
}

void TaskManager::GiveUpTask(int32_t taskId) {
    const auto found = m_getDic.find(taskId);
    if (found == m_getDic.end()) return;
    const auto task = found->second;
    task->GiveUp();
    m_getDic.erase(taskId);
    // Asked afresh, since the player's level may have passed the task's limit in the meantime.
    if (IsCanGet(*task)) m_canGetDic.emplace(taskId, task);
    Sort(m_canGetDic);
    Raise(ReportEventEnum::TaskFailed, ToText(taskId));
}

// ---- What the player does

void TaskManager::CheckByUpgrade(int32_t level) {
    // Goes through a copy, as the broadcasts in ProgressUpdate may lead to changes in m_getDic.
    for (const auto& task : getList()) {
        if (task->taskType() == Kind::Upgrade) ProgressUpdate(task->taskId(), level);
    }
    // Copies here and below let the loops erase from the real lists while they run.
    for (const auto& [id, task] : List(m_cannotGetDic)) {
        if (!IsCanGet(*task)) continue;
        m_cannotGetDic.erase(id);
        m_canGetDic.emplace(id, task);
    }
    // Runs after the first pass and so sees what that has just moved over. With a maximum of 30 a
    // task stays on offer at level 30 and goes at 31; daily tasks are exempt.
    for (const auto& [id, task] : List(m_canGetDic)) {
        const int32_t most = task->m_td->m_maxLevel;
        if (task->taskMainType() == Task_Type::Daily || most == 0 || level <= most) continue;
        task->SetTaskState(TaskState::TaskCannotGet);
        m_canGetDic.erase(id);
    }
    if (m_dailyId == 0) TaskMsg::RequestDailyTaskInfo();  // there may be one from this level on
    Raise(TaskBroadcast::TaskListChange, 0);
}
void TaskManager::UpgradeProgressGather(int32_t itemId) {
    for (const auto& task : getList()) {
        // What is passed on as progress is the item's id, not a number of items, much as the
        // camp's id is below.
        if (task->m_taskTarget && task->m_taskTarget->Item() == itemId) ProgressUpdate(task->taskId(), itemId);
    }
}
void TaskManager::CampProgressUpdate(int32_t campId) {
    for (const auto& task : getList()) {
        if (task->taskType() == Kind::JoinCamp) ProgressUpdate(task->taskId(), campId);
    }
}
// Only sends the request; the lists change when AcceptTask is called. Items whose parameter names
// no task, or a task that isn't begun by an item, do nothing.
void TaskManager::UseItemGetTask(const Item& item) {
    const TaskDef* task = TaskDefManager::instance().GetDataByID(item.Param1());
    if (task && task->m_useItemId > 0) TaskMsg::SendAcceptTaskMsg(task->m_id, 0, 0, item.Bind() == 1);
}

// ---- Questions

Tasks TaskManager::getList() const {
    Tasks tasks;
    for (const auto& [id, task] : m_getDic) tasks.push_back(task);
    return tasks;
}

// Tasks that are already complete are passed over, so their objects no longer count as wanted.
std::shared_ptr<Task> TaskManager::IsExistYetTaskWithPick(int32_t objectId) const {
    for (const auto& [id, task] : m_getDic) {
        if (task->taskType() != Kind::Pick || task->isComplete() || !task->m_taskTarget) continue;
        const auto& objects = task->m_taskTarget->Objects();
        if (std::find(objects.begin(), objects.end(), objectId) != objects.end()) return task;
    }
    return nullptr;
}

// A task that can be handed in here outranks one that can be had, and within each list the first
// match decides.
NPC_State_Type TaskManager::GetNpcState(int32_t npcId) const {
    for (const auto& [id, task] : m_getDic) {
        if (!EndsAt(*task, npcId)) continue;
        const bool isDaily = task->taskMainType() == Task_Type::Daily || task->taskMainType() == Task_Type::Order;
        return isDaily ? NPC_State_Type::Daily_Completed : NPC_State_Type::MainFeeder_Completed;
    }
    for (const auto& [id, task] : m_canGetDic) {
        if (task->startNpc() != npcId || task->taskState() != TaskState::TaskCanGet) continue;
        return task->taskMainType() == Task_Type::Daily ? NPC_State_Type::Daily_CanReceived
                                                        : NPC_State_Type::MainFeeder_CanReceived;
    }
    return NPC_State_Type::None;
}

Tasks TaskManager::GetTaskListByNpc(int32_t npcId) const {
    Tasks tasks;
    for (const auto& [id, task] : m_getDic) {
        // An accepted multi-kill task is also listed with the NPC who gave it, whatever its state.
        if (EndsAt(*task, npcId) || (task->taskType() == Kind::MultiKillTask && task->startNpc() == npcId))
            tasks.push_back(task);
    }
    for (const auto& [id, task] : m_canGetDic) {
        if (task->startNpc() == npcId) tasks.push_back(task);
    }
    return tasks;
}

// Adds to the given list without emptying it. TaskGoing stands for all accepted tasks, including
// those ready to be handed in; states other than the two leave the list untouched.
void TaskManager::ParseTaskList(TaskState state, Tasks& list) const {
    if (state != TaskState::TaskGoing && state != TaskState::TaskCanGet) return;
    for (const auto& [id, task] : state == TaskState::TaskGoing ? m_getDic : m_canGetDic) {
        const Task_Type type = task->taskMainType();
        const bool isGuilds = type == Task_Type::Guild;
        if (type == Task_Type::Daily || type == Task_Type::Carriage || (isGuilds && !GuildInfo::instance().HaveGuild()))
            continue;
        list.push_back(task);
    }
}

std::vector<int32_t> TaskManager::GetTaskTargetMonster() const {
    std::vector<int32_t> monsters;
    for (const auto& [id, task] : m_getDic) {
        if (task->taskState() != TaskState::TaskGoing || !task->m_taskTarget) continue;
        for (const int32_t monster : task->m_taskTarget->Monsters()) {
            // Several tasks may want the same monster; it is named once, in the place where it
            // first came up.
            if (std::find(monsters.begin(), monsters.end(), monster) == monsters.end()) monsters.push_back(monster);
        }
    }
    return monsters;
}

bool TaskManager::GatherBlackIronOreTask() { return MineManager::instance().MineNearest(); }

// ---- The task window's choice

void TaskManager::Choose(const Task& task) {
    m_chosenTask = task.taskId();
    m_chosenKind = task.taskMainType();
}
void TaskManager::Choose(Task_Type kind) {
    // Turning to another kind forgets the single task, while choosing the same kind again keeps
    // it.
    if (kind != m_chosenKind) m_chosenTask = 0;
    m_chosenKind = kind;
}
// Falls back step by step: the chosen task, then the first of the chosen kind, then the first of
// the list. If the chosen task has just been handed in, the choice thus moves to one of its kind.
// An empty list gives null.
std::shared_ptr<Task> TaskManager::ChosenOf(const Tasks& listed) const {
    const auto same = [&](const auto& task) { return task->taskId() == m_chosenTask; };
    const auto alike = [&](const auto& task) { return task->taskMainType() == m_chosenKind; };
    auto found = std::find_if(listed.begin(), listed.end(), same);
    if (found == listed.end()) found = std::find_if(listed.begin(), listed.end(), alike);
    if (found == listed.end()) found = listed.begin();
    return found == listed.end() ? nullptr : *found;
}
