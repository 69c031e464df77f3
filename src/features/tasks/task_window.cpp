/*
 * Shows the player's tasks as a list beside the details of one of them. Refresh() gathers the
 * tasks anew, fills the rows, asks TaskManager which one is chosen and hands it to Select(), which
 * keeps it in m_data and fills the detail. A touched row stores the choice in TaskManager and then
 * goes to Select() directly. The button handlers work on m_data; handing in and giving up leave as
 * requests, while two broadcasts tell the window that the list or a count has changed.
 */
#include "features/tasks/task_window.h"

#include "config/map_tables.h"
#include "config/monster_tables.h"
#include "config/task_tables.h"
#include "features/tasks/task_manager.h"
#include "features/tasks/task_requests.h"
#include "framework/core/broadcast_events.h"
#include "framework/helpers/helpers.h"
#include "framework/helpers/shown_rows.h"
#include "platform/widgets/button.h"
#include "platform/widgets/label.h"
#include "platform/widgets/sprite.h"
#include "ui/figure.h"
#include "ui/prop.h"
#include "ui/ui_common_introduce.h"
#include "ui/ui_helper.h"
#include "ui/ui_manager.h"

SCRIPT(NewTaskItem, (m_head, m_taskItemName, m_taskItemTarget, m_objFinish, m_select), ())
SCRIPT(TaskPanel,
       (m_tasks, m_rewards, m_detail, m_none, m_ruleBtn, m_oneKeyFinishBtn, m_giveUpButton, m_view, m_figure, m_name,
        m_who, m_kind, m_description, m_target, m_des, m_giver, m_taker, m_progress, m_goButton),
       (OnSelect, Go, OneKeyFinish, GiveUp, Explain))
SCRIPT(UITask, (), ())

namespace {
// By main type; 0 for those that other windows show.
constexpr int32_t kTitles[] = {0, 11121, 11122, 11123, 0, 11127, 11128, 0, 0};
// The clamp keeps any type inside the nine entries: -1 lands on the first and 12 on the last, both
// 0, so Collect() drops types the table doesn't cover. A new type needs an entry here and a higher
// bound.
int32_t TitleOf(Task_Type type) { return kTitles[std::clamp(static_cast<int32_t>(type), 0, 8)]; }

// Whom a task is about: what is to be beaten, or who waits for the player.
struct Person {
    std::string model, head, name;
    int32_t map = 0;
};
// Only a task under way shows its enemy, the first one where several are listed. If that monster
// has no row, or there is nothing to kill, an NPC is taken instead: the giver while the task is on
// offer or can't be had yet, otherwise the one who takes it back. Without a row for the NPC the
// Person is empty.
Person PersonOf(const Task& task) {
    const bool isFight = task.taskState() == TaskState::TaskGoing && task.m_taskTarget;
    if (isFight && !task.m_taskTarget->Monsters().empty()) {
        const int32_t id = task.m_taskTarget->Monsters().front();
        if (const MonsterPropertyDef* monster = MonsterPropertyDefManager::instance().GetDataByID(id))
            return {monster->m_body_id, monster->m_head, monster->m_name,
                    task.m_target ? task.m_target->transferId() : 0};
    }
    const bool isOffered = task.taskState() == TaskState::TaskCanGet || task.taskState() == TaskState::TaskCannotGet;
    const NpcDef* npc = NpcDefManager::instance().GetDataByID(isOffered ? task.startNpc() : task.endNpc());
    return npc ? Person{npc->m_body_id, npc->m_body_icon, npc->m_name, npc->mapData[0]} : Person{};
}

std::string NameOf(int32_t npcId) {
    const NpcDef* npc = NpcDefManager::instance().GetDataByID(npcId);
    return npc ? npc->m_name : "";
}

std::string ViewOf(int32_t map) {
    constexpr int32_t kAutumn = 1004, kBamboo = 1005;
    return map == kAutumn ? "Texture/boss_autumn" : map == kBamboo ? "Texture/boss_bamboo" : "Texture/boss_town";
}

bool IsDaily(const Task& task) { return task.taskMainType() == Task_Type::Daily; }
bool IsHandedIn(const Task& task) { return task.taskState() == TaskState::TaskYetComplete; }

// Under way, on offer, and the daily one, also when it is done: the story first, then the day.
Tasks Collect() {
    const TaskManager& manager = TaskManager::instance();
    Tasks tasks;
    manager.ParseTaskList(TaskState::TaskGoing, tasks);
    manager.ParseTaskList(TaskState::TaskCanGet, tasks);
    if (const auto daily = manager.GetDailyTask()) tasks.push_back(daily);
    std::erase_if(tasks, [](const auto& task) { return TitleOf(task->taskMainType()) == 0; });
    const auto rank = [](const Task& task) {
        return task.taskMainType() == Task_Type::Main ? 0 : IsDaily(task) ? 1 : 2;
    };
    // The sort has to be stable: within a rank, tasks under way stay ahead of those on offer only
    // because they were added first.
    std::stable_sort(tasks.begin(), tasks.end(), [&](const auto& a, const auto& b) { return rank(*a) < rank(*b); });
    return tasks;
}
}  // namespace

// ---- A row

void NewTaskItem::Init(const std::shared_ptr<Task>& task) {
    constexpr int32_t kDone = 11125, kOffered = 11126, kLastOfTheDay = 10;
    m_data = task;
    m_head->SetSprite(PersonOf(*task).head);
    m_taskItemName->SetText(task->m_taskName);
    // Later lines overrule earlier ones, so their order matters: a daily task shows its place in
    // the day, such as 4/10, even while it is on offer, and loses it only once handed in.
    std::string state = task->GetDetalTypeDes();
    if (task->taskState() == TaskState::TaskCanGet) state = Helpers::Language(kOffered);
    if (IsHandedIn(*task)) state = Helpers::Language(kDone);
    if (IsDaily(*task) && !IsHandedIn(*task))
        state = Format("{0}/{1}", TaskManager::instance().m_dailyIdx, kLastOfTheDay);
    m_taskItemTarget->SetText(Format("{0} · {1}", Helpers::Language(TitleOf(task->taskMainType())), state));
    m_objFinish->SetActive(IsHandedIn(*task) || task->taskState() == TaskState::TaskCanComplete);
}

// ---- The window

void TaskPanel::Created() {
    UIPanelControl::Created();
    Listen(TaskBroadcast::TaskListChange, this, &TaskPanel::TaskListChange);
    Listen(TaskBroadcast::TargetNumberChange, this, &TaskPanel::TargetNumberChange);
}
void TaskPanel::Show() {
    UIPanelControl::Show();
    Refresh();
}
void TaskPanel::SetCommand(const std::string& command) {
    TaskManager::instance().Choose(static_cast<Task_Type>(ReadInt(command).value_or(0)));
    Refresh();
}

void TaskPanel::Refresh() {
    const Tasks tasks = Collect();
    // The rows must be filled before Select() runs, as it finds the row to mark by comparing task
    // pointers with those stored here.
    Helpers::ShowRows(m_tasks, tasks, [](NewTaskItem& row, const std::shared_ptr<Task>& task) { row.Init(task); });
    m_detail->SetActive(!tasks.empty());
    m_none->SetActive(tasks.empty());
    const auto task = TaskManager::instance().ChosenOf(tasks);
    // Compared before Select() overwrites m_data. The first task shown adds no turn, since m_data
    // is still null then, and neither does a touched row, which doesn't pass through here.
    if (task && m_data && task->taskId() != m_data->taskId()) ++m_turns;
    Meaning::Set(m_goButton->Object(), m_turns);
    Select(task);
}
void TaskPanel::OnSelect(SceneObject* row) {
    const std::shared_ptr<Task> task = row->Get<NewTaskItem>()->Data();
    TaskManager::instance().Choose(*task);
    Select(task);
}

void TaskPanel::Select(const std::shared_ptr<Task>& task) {
    constexpr int32_t kHandIn = 300605001, kGo = 300605003;
    // Stored even when null, so that with an empty list the button handlers find no task and do
    // nothing.
    m_data = task;
    if (!task) return;
    for (const auto& row : ShownRows(m_tasks)) row->m_select->SetQuietly(row->Data() == task);
    m_name->SetText(task->m_taskName);
    m_kind->SetText(Format("{0} · {1}", Helpers::Language(TitleOf(task->taskMainType())), task->GetDetalTypeDes()));
    m_description->SetText(task->m_taskDescription);
    Prop::ShowAll(m_rewards, task->m_taskReward);
    m_giver->SetText(NameOf(task->startNpc()));
    m_taker->SetText(NameOf(task->endNpc()));
    ShowWhom();
    ShowProgress();

    const bool isTodays = IsDaily(*task) && !IsHandedIn(*task);
    // Go() tests the same kind and state; change both together, or the label will promise
    // something other than what the button does.
    const bool isHandedIn = isTodays && task->taskState() == TaskState::TaskCanComplete;
    m_goButton->Object().SetActive(!IsHandedIn(*task));
    m_goButton->m_label->SetText(Helpers::Language(isHandedIn ? kHandIn : kGo));
    const bool mustBuy = task->taskState() == TaskState::TaskCanGet && TaskManager::instance().MustBuyDaily();
    m_oneKeyFinishBtn->SetActive(isTodays && !isHandedIn && !mustBuy);
    m_ruleBtn->SetActive(isTodays);
    m_des->SetText(isTodays ? TaskManager::instance().GetDailyTaskDes() : "");
    const bool isMine = task->taskState() == TaskState::TaskGoing || task->taskState() == TaskState::TaskCanComplete;
    m_giveUpButton->SetActive(isMine && task->taskMainType() == Task_Type::Feeder);
}

void TaskPanel::ShowWhom() {
    const Person person = PersonOf(*m_data);
    const MapDef* map = MapDefManager::instance().GetDataByID(person.map);
    m_figure->Show(person.model);
    m_who->SetText(map ? Format("{0} · {1}", person.name, Helpers::Language(map->m_mapName)) : person.name);
    m_view->SetPicture(ViewOf(person.map));
}

void TaskPanel::ShowProgress() {
    // A task on offer has no count to show yet. Past the early return m_taskTarget is dereferenced
    // unchecked, so IsCounted() has to imply that there is one.
    const bool isCounted = m_data->IsCounted() && m_data->taskState() != TaskState::TaskCanGet;
    m_target->SetText(m_data->TargetText() + (isCounted ? " " + m_data->GetProgress() : ""));
    m_progress->Object().SetActive(isCounted);
    if (!isCounted) return;
    const bool isDone = m_data->taskState() != TaskState::TaskGoing;
    const TaskTarget& target = *m_data->m_taskTarget;
    // The bar takes a share of 1: 3 of 12 gives 0.25. A task no longer under way shows as full
    // whatever its numbers, and max() prevents a division by 0 when the target has no count.
    m_progress->SetQuietly(
        isDone ? 1 : static_cast<float>(target.Number()) / static_cast<float>(std::max(target.Count(), 1)));
}

// ---- What can be done with it

void TaskPanel::Go() {
    // The copy keeps the same task alive while Close() runs, even if m_data is replaced meanwhile.
    const std::shared_ptr<Task> task = m_data;
    if (!task) return;
    if (IsDaily(*task) && task->taskState() == TaskState::TaskCanComplete)
        return TaskMsg::SendCompleteTaskMsg(task->taskId(), 0, 0, 0);
    Close();
    task->Process();
}
void TaskPanel::OneKeyFinish() {
    if (m_data) TaskManager::instance().OneKeyFinish(m_data);
}
void TaskPanel::GiveUp() {
    constexpr int32_t kSure = 10111;
    if (!m_data) return;
    // The player may answer after the window has turned to another task, so the callback carries
    // the id he was asked about and doesn't read m_data.
    UIHelper::Ask(Helpers::Language(kSure, m_data->m_taskName),
                  [id = m_data->taskId()] { TaskMsg::SendGiveUpTaskMsg(id); });
}
void TaskPanel::Explain() {
    constexpr int32_t kRules = 302500002;
    UIManager::instance().OpenUI<UICommonIntroduce>()->SetLabelIntro(Helpers::Language(kRules));
}
