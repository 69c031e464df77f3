/*
 * Builds a task from its table row and carries it through its states, from being offered to being
 * completed. The builders return shared pointers and fill in what the row alone cannot tell, such
 * as the star of a daily task or the rounds of a resident one. Progress goes into the target, and
 * whether that is complete decides the state. Most changes of state go through SetTaskState, which
 * also brings the people at both ends up to date, and the texts are worked out on demand from
 * state and target.
 */
#include "features/tasks/task.h"

#include "config/map_tables.h"
#include "config/task_tables.h"
#include "features/tasks/task_auto_process.h"
#include "features/tasks/task_award.h"
#include "features/tasks/task_manager.h"
#include "framework/core/debug_helper.h"
#include "framework/core/report_events.h"
#include "framework/helpers/helpers.h"
#include "framework/helpers/table_helper.h"
#include "framework/resources/audio_play_helper.h"
#include "items/item_manager.h"
#include "player/player_data.h"
#include "scene/effect_manager.h"
#include "units/npc_manager.h"

namespace {
using Kind = Task_Detai_Type;

const TaskDef& RowOf(int32_t taskId) {
    // A task keeps a pointer to its row, so the empty row has to live as long as the program.
    static const TaskDef none;
    if (const TaskDef* def = TaskDefManager::instance().GetDataByID(taskId)) return *def;
    DebugHelper::LogError(DebugTypeEnum::OtherLog, Format("任务id={0}在配置表中未找到", taskId));
    return none;
}
std::string TextOf(int32_t id) { return id == 0 ? "" : Helpers::Language(id); }
// Entries that ReadInt cannot read are dropped, so an empty cell gives an empty list.
std::vector<int32_t> Ids(const std::string& cell) {
    std::vector<int32_t> ids;
    for (const std::string& each : Split(cell, ';')) {
        if (const auto id = ReadInt(each)) ids.push_back(*id);
    }
    return ids;
}
}  // namespace

// ---- The record

std::shared_ptr<Task> Task::Build(int32_t taskId) {
    auto task = std::make_shared<Task>(RowOf(taskId));
    task->ReadRow();
    return task;
}
std::shared_ptr<Task> Task::BuildResidentTask(int32_t taskId, int32_t finishCount, int32_t maxCount) {
    auto task = Build(taskId);
    // A resident task is offered by its rounds, so it is cut loose from the tasks before and after
    // it in the table.
    task->m_lastTaskId.clear();
    task->m_nextTaskId.clear();
    task->FinishCount = finishCount;
    task->MaxCount = maxCount;
    return task;
}
std::shared_ptr<Task> Task::BuildDailyTask(int32_t taskId, int32_t star, TaskState state) {
    auto task = Build(taskId);
    task->m_taskState = state;
    task->SetStar(star);
    return task;
}
// The row is static because the task points to it, and it holds nothing but the id, so type, state
// and texts are set by hand. State 0 returns early with neither name nor description, and a
// carriage type other than 1 or 2 leaves the name empty.
std::shared_ptr<Task> Task::BuildEscort(int32_t carriageState, int32_t carriageType) {
    constexpr int32_t kGoing = 1, kUnderWay = 301900030, kArrived = 301900031, kPlain = 301900032, kNoble = 301900033;
    static const TaskDef escort{.m_id = kEscort};
    auto task = std::make_shared<Task>(escort);
    task->m_taskMainType = Task_Type::Carriage;
    task->m_taskType = Kind::CarriageTask;
    if (carriageState == 0) return task;
    task->m_taskState = carriageState == kGoing ? TaskState::TaskGoing : TaskState::TaskCanComplete;
    task->m_taskDescription = Helpers::Language(carriageState == kGoing ? kUnderWay : kArrived);
    if (carriageType == 1 || carriageType == 2)
        task->m_taskName = Helpers::Language(carriageType == 1 ? kPlain : kNoble);
    return task;
}

void Task::ReadRow() {
    if (m_td->m_id == 0) return;
    m_taskName = TextOf(m_td->m_taskName);
    m_taskMainType = static_cast<Task_Type>(m_td->m_type);
    m_taskType = static_cast<Kind>(m_td->m_detailType);
    m_taskDescription = TextOf(m_td->m_description);
    m_lastTaskId = Ids(m_td->m_prevId);
    m_nextTaskId = Ids(m_td->m_nextId);
    m_startNpcTalk = TextOf(m_td->m_startNpcTalk);
    m_endNpcTalk = TextOf(m_td->m_endNpcTalk);
    // This relies on the order of the enumerators: a kind placed outside Talk to MultiKillTask
    // gets no target.
    if (m_taskType >= Kind::Talk && m_taskType <= Kind::MultiKillTask) {
        m_taskTarget.emplace(m_taskType, m_td->m_target, m_td->m_simpleDes);
    }
    m_taskReward = TaskAwards::Of(*m_td);
    ReadPaths();
}

// The cells stand in a fixed order: where to receive, where to hand in, where to do it, then one
// or two continuations for MultiKillTask. Other kinds need exactly three cells and MultiKillTask
// at least four; with a wrong number no path is set.
void Task::ReadPaths() {
    const std::vector<std::string> cells = Split(m_td->m_path, ';');
    const bool isLong = m_taskType == Kind::MultiKillTask;
    if (isLong ? cells.size() < 4 : cells.size() != 3) return;
    m_receive.emplace(cells[0]);
    m_complete.emplace(cells[1]);
    m_target.emplace(cells[2]);
    if (isLong) m_continuePath1.emplace(cells[3]);
    if (cells.size() == 5) m_continuePath2.emplace(cells[4]);
}

// "1,0,0,2,0012;2,0,0,2,0014": from the third character behind the star's own comma on stands what to kill.
void Task::SetStar(int32_t star) {
    const Daily_taskDef* daily = Daily_taskDefManager::instance().GetDataByID(taskId());
    if (!daily || star == m_star) return;
    // The progress is read before the target is replaced and handed to the new one at the end, so
    // a change of star does not lose what was already done.
    const int32_t reached = m_taskTarget ? m_taskTarget->Number() : 0;
    for (const std::string& entry : Split(daily->m_daily_target, ';')) {
        const std::size_t comma = entry.find(',');
        if (comma == std::string::npos || ReadInt(entry.substr(0, comma)) != star) continue;
        // For "1,0,0,2,0012" the comma is at 1, so eight characters from 4 on give "0,2,0012". The
        // bound by the entry's size matters because substr throws when it starts behind the end.
        m_taskTarget.emplace(Kind::Kill, entry.substr(std::min(comma + 3, entry.size()), 8), m_td->m_simpleDes);
        // The star is noted just when an entry was found for it, so after a miss the same star is
        // tried again on the next call.
        m_star = star;
    }
    m_taskReward = TaskAwards::OfStar(daily->m_award_exp, star);
    if (reached > 0) ProgressUpdate(reached);
}

int32_t Task::taskId() const { return m_td->m_id; }
int32_t Task::startNpc() const { return m_td->m_startNpc; }
int32_t Task::endNpc() const { return m_td->m_endNpc; }
bool Task::IsByItem() const { return m_td->m_useItemId != 0; }

// ---- Its states

void Task::SetTaskState(TaskState state) {
    // Code that writes m_taskState directly, as BuildDailyTask does, skips the update of the two
    // people.
    m_taskState = state;
    NpcManager::instance().SetState(startNpc(), endNpc());
}

// A talk has nothing to count and can be handed in at once. Other tasks first compare their target
// with the player, who may already meet it, and report a beginning only if something is left to
// do. A task that is neither a talk nor has a target keeps its state.
void Task::Accept() {
    constexpr int32_t kDone = 4006;
    if (m_taskType == Kind::Talk) {
        SetTaskState(TaskState::TaskCanComplete);
        if (m_taskMainType != Task_Type::Guild) {
            if (const auto effect = EffectManager::instance().Play("ui_wanchengrenwu")) effect->AutoRemoveActive();
            AudioPlayHelper::PlaySFX(kDone);
        }
    } else if (m_taskTarget) {
        m_taskTarget->LookAtPlayer();
        SetTaskState(isComplete() ? TaskState::TaskCanComplete : TaskState::TaskGoing);
        if (m_taskState == TaskState::TaskGoing) Raise(ReportEventEnum::TaskBegin, ToText(taskId()));
    }
    const bool goesOn = m_taskMainType != Task_Type::Guild && m_taskMainType != Task_Type::Order &&
                        m_taskMainType != Task_Type::Carriage;
    // shared_from_this needs a task that is already held by a shared pointer, as those from the
    // builders are.
    if (goesOn) TaskDeparture::Begin(shared_from_this());
}

// Reaching the target makes the task ready to hand in. The way back to TaskGoing exists for
// GatherTask alone, so other kinds stay ready even if their number falls.
void Task::ProgressUpdate(int32_t progress) {
    if (!m_taskTarget) return;
    m_taskTarget->ProgressUpdate(progress);
    if (isComplete()) {
        SetTaskState(TaskState::TaskCanComplete);
    } else if (m_taskType == Kind::GatherTask && m_taskState == TaskState::TaskCanComplete) {
        SetTaskState(TaskState::TaskGoing);  // some of it was spent
    }
}

// The target is reset as well, so accepting the task again starts its count afresh.
void Task::GiveUp() {
    LeaveOff();
    SetTaskState(TaskState::TaskCanGet);
    if (m_taskTarget) m_taskTarget->Reset();
}
void Task::Completed() {
    LeaveOff();
    SetTaskState(TaskState::TaskYetComplete);
    Raise(ReportEventEnum::TaskComplete, ToText(taskId()));
}

// ---- Its texts

std::string Task::FirstLine(const std::string& text) { return Split(text, ';').front(); }

// GetProgress reads the target without a check of its own, so true is returned only where there is
// one. Mining shows its count once it is complete, or throughout if it is a resident task.
bool Task::IsCounted() const {
    switch (m_taskType) {
        case Kind::Kill:
        case Kind::Collection:
        case Kind::Pick:
        case Kind::Upgrade:
        case Kind::GatherTask:
        case Kind::OrdealTask:
        case Kind::EquipCollection:
        case Kind::MultiKillTask: return m_taskTarget.has_value();
        case Kind::Mining: return m_taskTarget && (isComplete() || m_taskMainType == Task_Type::ResidentDaily);
        default: return false;
    }
}

// Three of ten gives "[#better]([#worse]3[-]/10)[-]". A finished task shows the full count on both
// sides, whatever the target last held. GatherTask counts the items in the bag, and Upgrade shows
// the target's own number as a level even when finished.
std::string Task::GetProgress() const {
    if (!IsCounted()) return {};
    const bool isDone = m_taskState == TaskState::TaskCanComplete || m_taskState == TaskState::TaskYetComplete;
    const int32_t count = m_taskTarget->Count();
    int32_t number = isDone ? count : m_taskTarget->Number();
    if (!isDone && m_taskType == Kind::GatherTask)
        number = Helpers::playerData().m_items->GetPackageIDItemNum(m_taskTarget->Item());
    const bool isLevel = m_taskType == Kind::Upgrade;
    const auto text = [&](int32_t value) {
        return isLevel ? Helpers::GetTransmigrationLevel(value, false) : ToText(value);
    };
    return Format(isDone ? "[#better]({0}/{1})[-]" : "[#better]([#worse]{0}[-]/{1})[-]",
                  text(isLevel ? m_taskTarget->Number() : number), text(count));
}

std::string Task::GetDetalTypeDes() const {
    constexpr int32_t kTalk = 11129, kKill = 11130, kCollect = 11131, kPick = 11132, kOrdeal = 11133, kOther = 11134,
                      kEscorts = 301900028;
    switch (m_taskType) {
        case Kind::Talk: return Helpers::Language(kTalk);
        case Kind::Kill: return Helpers::Language(kKill);
        case Kind::Collection:
        case Kind::GatherTask: return Helpers::Language(kCollect);
        case Kind::Pick: return Helpers::Language(kPick);
        case Kind::OrdealTask: return Helpers::Language(kOrdeal);
        case Kind::CarriageTask: return Helpers::Language(kEscorts);
        default: return Helpers::Language(kOther);
    }
}

std::string Task::GetSignin() const {
    constexpr int32_t kAccept = 300605006, kHandIn = 300605007, kNotYet = 300605008, kUnderWay = 300605009;
    switch (m_taskState) {
        case TaskState::TaskCannotGet: return Helpers::Language(kNotYet);
        case TaskState::TaskGoing: return Helpers::Language(kUnderWay);
        case TaskState::TaskYetComplete: return {};
        default: break;
    }
    // A talk reads as under way both when it is offered and when it can be handed in.
    if (m_taskType == Kind::Talk) return Helpers::Language(kUnderWay);
    return Helpers::Language(m_taskState == TaskState::TaskCanGet ? kAccept : kHandIn);
}

std::string Task::TargetText() const {
    if (m_taskMainType == Task_Type::Carriage) return m_taskDescription;
    // The target's count is passed to the text as its parameter, or 0 for a task without a target.
    return m_td->m_simpleDes == 0 ? "" : Helpers::Language(m_td->m_simpleDes, m_taskTarget ? m_taskTarget->Count() : 0);
}
