/*
 * Lists the guild's tasks with details of the chosen one, and shows how far the members have come
 * together towards the shared rewards. OnShow rebuilds the list, settles m_selected and then
 * redraws the details and the steps. A task is finished by handing it in or by paying; a payment
 * is remembered in m_paid until the finish event confirms it. The steps depend on m_guildTaskNum,
 * and m_viewed lets the player look at another step than the one reached.
 */
#include "features/guild/task_page.h"

#include "config/guild_tables.h"
#include "features/guild/guild_info.h"
#include "features/guild/guild_requests.h"
#include "features/tasks/task_manager.h"
#include "features/tasks/task_requests.h"
#include "framework/core/broadcast_events.h"
#include "framework/core/report_events.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "framework/helpers/shown_rows.h"
#include "platform/widgets/button.h"
#include "platform/widgets/label.h"
#include "platform/widgets/scroll_view.h"
#include "player/money.h"
#include "player/player_data.h"
#include "ui/prop.h"
#include "ui/ui_helper.h"
#include "ui/ui_manager.h"

SCRIPT(GuildTaskNode, (m_taskName, m_taskLab, m_finishOrNot, m_reward, m_select), ())
SCRIPT(GuildTaskStep, (m_number, m_persent, m_reached), ())
SCRIPT(GuildTask,
       (m_tasks, m_steps, m_awards, m_stepAwards, m_name, m_description, m_progress, m_state, m_minGot, m_rewardLabel,
        m_joinPerson, m_sliderEnd, m_slider, m_list, m_gotoBtn, m_handInBtn, m_finishBtn, m_none, m_detail, m_buttons),
       (Choose, ViewReward, AutoRouteOnClick, GuildTaskFinish, RMBFinish))

namespace {
constexpr int32_t kDevote = 80000016;
TaskManager& Manager() { return TaskManager::instance(); }

// Open means there is something left to do or to collect; finished tasks and those not yet
// available don't count.
bool IsOpen(const Task& task) {
    return task.taskState() == TaskState::TaskCanGet || task.taskState() == TaskState::TaskGoing ||
           task.taskState() == TaskState::TaskCanComplete;
}
}  // namespace

void GuildTaskNode::Show(const Task& task, bool isChosen) {
    const bool isDone = task.taskState() == TaskState::TaskYetComplete;
    int32_t devote = 0;
    // Rewards with this id are added up and the others count as 0, so two of 20 and 30 show as 50.
    for (const auto& award : task.m_taskReward) devote += award->id() == kDevote ? award->number() : 0;
    // Choose and RevealSelected read the task from the row by this id.
    m_task = task.taskId();
    m_taskName->SetText(task.m_taskName);
    m_taskLab->SetText(isDone ? "" : task.GetProgress());
    m_finishOrNot->SetText(task.GetSignin());
    m_reward->SetText(isDone || devote == 0 ? "" : Format("{0}{1}", devote, Helpers::Language(kDevote)));
    m_select->SetQuietly(isChosen);
}

void GuildTaskStep::Show(const GuildTaskRewardDef& def, bool isReached) {
    constexpr int32_t kPercent = 300605010;
    // ViewReward takes this id to know which step was touched.
    m_row = def.m_id;
    m_number->SetText(Format("{0}人", def.m_finishPerson));
    m_persent->SetText(Helpers::Language(kPercent, def.m_percent));
    m_reached->SetActive(isReached);
}

void GuildTask::Created() {
    Listen(TaskBroadcast::GuildTaskOnAccept, this, &GuildTask::TaskChanged);
    Listen(TaskBroadcast::TargetNumberChange, this, &GuildTask::TaskChanged);
    Listen(TaskBroadcast::TaskListChange, this, &GuildTask::ListChanged);
    Listen(TaskBroadcast::GuildTaskOnFinish, this, &GuildTask::TaskFinishRefresh);
    Listen(UIEventEnum::Guild_Task_Refresh, this, &GuildTask::OnShow);
    Listen(UIEventEnum::Guild_TaskInfo, this, &GuildTask::UpdateGuildTaskNum);
}

// ---- The tasks

void GuildTask::Enabled() {
    // Zero means no step is picked by hand, so the page opens with the one reached.
    m_viewed = 0;
    // The finished task is taken and cleared in one step, so it is chosen on the first opening
    // only.
    if (const int32_t done = std::exchange(Manager().m_doneForGuild, 0); done != 0) m_selected = done;
    OnShow();
    // Runs after OnShow, since the rows must hold their tasks before one can be found. OnShow
    // reveals a row only if it changed the choice itself, which isn't so for a task set just
    // above.
    RevealSelected();
}
void GuildTask::RevealSelected() {
    for (const auto& row : ShownRows(m_tasks)) {
        if (row->m_task == m_selected && row->IsActive()) m_list->Reveal(row->Object());
    }
}

void GuildTask::OnShow() {
    // Events also come while the page is hidden; Enabled catches up on them.
    if (!IsActive()) return;
    const int32_t before = m_selected;
    Tasks tasks;
    for (const int32_t id : Manager().GetGuildTaskList()) {
        // Ids for which there is no task are left out, so the pointers in the list can be used
        // without a check.
        if (const std::shared_ptr<Task> task = Manager().GetGuildTaskState(id)) tasks.push_back(task);
    }
    const auto isSelected = [&](const auto& task) { return task->taskId() == m_selected; };
    // The choice stays as long as its task is listed. Otherwise the first open task is taken, then
    // the first one at all, and 0 for an empty list. With 11 finished and 12 going, 12 is chosen.
    if (std::ranges::none_of(tasks, isSelected)) {
        const auto open = std::ranges::find_if(tasks, [](const auto& task) { return IsOpen(*task); });
        m_selected = tasks.empty() ? 0 : (open == tasks.end() ? tasks.front() : *open)->taskId();
    }
    Helpers::ShowRows(m_tasks, tasks,
                      [&](GuildTaskNode& row, const Task& task) { row.Show(task, task.taskId() == m_selected); });
    // A redraw that keeps the choice leaves the list where the player has scrolled it.
    if (m_selected != before) RevealSelected();
    m_none->SetActive(tasks.empty());
    Refresh();
    UpdateGuildTaskNum();
}

void GuildTask::Choose(SceneObject* row) {
    m_selected = row->Get<GuildTaskNode>()->m_task;
    Refresh();
}
std::shared_ptr<Task> GuildTask::Selected() const { return Manager().GetGuildTaskState(m_selected); }

void GuildTask::Refresh() {
    const std::shared_ptr<Task> task = Selected();
    // A missing task counts as one that can't be taken, which hides the three buttons.
    const TaskState state = task ? task->taskState() : TaskState::TaskCannotGet;
    m_detail->SetActive(task != nullptr);
    // The number changes with the task and with its state: task 123 in a state of value 2 gives
    // 1232. It is computed in 64 bits, so a large id can't overflow.
    Meaning::Set(*m_buttons, int64_t{m_selected} * 10 + static_cast<int32_t>(state));
    m_gotoBtn->Object().SetActive(state == TaskState::TaskCanGet || state == TaskState::TaskGoing);
    m_handInBtn->Object().SetActive(state == TaskState::TaskCanComplete);
    m_finishBtn->Object().SetActive(state == TaskState::TaskGoing);
    // The buttons are set before this return, so none of an earlier task stays behind.
    if (!task) return;
    m_name->SetText(task->m_taskName);
    m_description->SetText(task->m_taskDescription);
    m_progress->SetText(task->GetProgress());
    m_state->SetText(state == TaskState::TaskYetComplete ? "已完成"
                     : state == TaskState::TaskCannotGet ? "尚不能接取"
                                                         : "");
    m_minGot->SetText(TaskManager::Getguildtaskdoubile());
    Prop::ShowAll(m_awards, task->m_taskReward);
}

void GuildTask::AutoRouteOnClick() {
    const std::shared_ptr<Task> task = Selected();
    if (!task) return;
    // The local pointer shares ownership of the task, so it outlasts the closing of this page.
    UIManager::instance().CloseAllUI();
    task->Process();
}

void GuildTask::GuildTaskFinish() {
    const std::shared_ptr<Task> task = Selected();
    if (!task) return;
    // A talk is finished by going there, so the route is taken and no request is sent from here.
    if (task->taskType() == Task_Detai_Type::Talk) return AutoRouteOnClick();
    if (!Helpers::BagIsFull(task->m_taskReward, true)) TaskMsg::SendCompleteTaskMsg(task->taskId(), 0, 0, 0);
}

void GuildTask::RMBFinish() {
    if (const std::shared_ptr<Task> task = Selected()) AskToPay(task);
}
// For this very task, whatever is chosen by then, and once more when it has become dearer or cheaper.
void GuildTask::AskToPay(const std::shared_ptr<Task>& task) {
    constexpr int32_t kPay = 300605004;
    // The price shown in the question is kept, to be compared with the current one when the player
    // agrees.
    const int32_t price = GuildInfo::instance().GuildTaskGold;
    UIHelper::ShowHintOkCancal(Helpers::Language(kPay, price), &UICommonHint::Close,
                               {this, [this, task, price] {
                                    // Returns before the question is closed, so the player can
                                    // make room and agree again.
                                    if (Helpers::BagIsFull(task->m_taskReward, true)) return;
                                    // Closed before a new question may open below, which would
                                    // otherwise be closed in its place.
                                    UICommonHint::Close();
                                    if (task->taskState() != TaskState::TaskGoing) return;  // done meanwhile
                                    // Asked at 50 and now at 60, the player is asked again with
                                    // 60, and nothing is paid yet.
                                    if (price != GuildInfo::instance().GuildTaskGold) return AskToPay(task);
                                    if (!Money::CanPay(Currency_Type::Shoe_Type, price)) return;
                                    // Noted before the request goes out, so the finish event finds
                                    // it. The last argument, 1 here and 0 when handing in, is what
                                    // tells the two requests apart.
                                    m_paid = Payment{task->taskId(), price, {}};
                                    TaskMsg::SendCompleteTaskMsg(task->taskId(), 0, 0, 1);
                                }});
}

void GuildTask::TaskFinishRefresh() {
    // The event doesn't say which task was finished, so the paid one is checked by its id. Another
    // task finishing first leaves the note in place.
    if (m_paid && !m_paid->asked.IsOver() && Manager().IsCompleteTask(m_paid->task)) {
        Raise(ReportEventEnum::GoldPurchurse, Format("帮会任务花费:{0}", m_paid->price), 1, m_paid->price);
        // Cleared after the report, so one payment is reported once.
        m_paid.reset();
    }
    OnShow();
    GuildRequests::Info();
}

// ---- What all members do together

void GuildTask::UpdateGuildTaskNum() {
    constexpr int32_t kSettled = 300605032, kSettlesTonight = 300605033, kSettlesAt = 22 * 3600;
    const int32_t done = GuildInfo::instance().m_guildTaskNum;
    const auto& rows = GuildTaskRewardDefManager::instance().data();
    std::vector<const GuildTaskRewardDef*> steps;
    const GuildTaskRewardDef* reached = nullptr;
    int32_t most = 0;
    for (const GuildTaskRewardDef& def : rows) {
        // The first row stands in until a step is reached, and later reached rows replace it. This
        // needs rows in rising order: with steps at 10, 20 and 30 people, 25 done gives the step
        // of 20.
        if (!reached || (def.m_id != 0 && done >= def.m_finishPerson)) reached = &def;
        // The row with id 0 is a reward without a mark on the bar.
        if (def.m_id != 0) steps.push_back(&def);
        most = std::max(most, def.m_finishPerson);
    }
    m_joinPerson->SetText(ToText(done));
    // A table without any number of people leaves the bar alone instead of dividing by zero.
    if (most != 0) m_slider->SetQuietly(std::min(static_cast<float>(done) / static_cast<float>(most), 1.0f));
    const DateTime now = Helpers::DTServerTime();
    // The limit is 22:00 of the server's day; at exactly that second the text still says it is to
    // come.
    m_sliderEnd->SetText(Helpers::Language(now > now.Date().AddSeconds(kSettlesAt) ? kSettled : kSettlesTonight));
    Helpers::ShowRows(m_steps, steps, [&](GuildTaskStep& step, const GuildTaskRewardDef& def) {
        step.Show(def, done >= def.m_finishPerson);
        // Steps stand along the bar by their share of the highest one: 20 of 40 people on a length
        // of 600 gives 300.
        const float share = static_cast<float>(def.m_finishPerson) / static_cast<float>(std::max(most, 1));
        step.Object().SetLocalPosition({share * static_cast<float>(m_slider->m_length), 0, 0});
    });
    // A step picked by hand goes before the one reached. Zero finds nothing, because rows with id
    // 0 were kept out of the steps.
    const auto viewed = std::ranges::find(steps, m_viewed, &GuildTaskRewardDef::m_id);
    if (viewed != steps.end()) reached = *viewed;
    if (reached) ShowStep(*reached);
}

void GuildTask::ViewReward(SceneObject* step) {
    const int32_t touched = step->Get<GuildTaskStep>()->m_row;
    // Touching the same step again lets go of it, and the reward goes back to the step reached.
    m_viewed = m_viewed == touched ? 0 : touched;
    UpdateGuildTaskNum();
}
void GuildTask::ShowStep(const GuildTaskRewardDef& def) {
    constexpr int32_t kForAll = 300605031, kForSoMany = 300605012;
    // Row 0 has a text of its own, without a number of people.
    m_rewardLabel->SetText(def.m_id == 0 ? Helpers::Language(kForAll)
                                         : Helpers::Language(kForSoMany, def.m_finishPerson));
    Prop::ShowAll(m_stepAwards, Helpers::BuildPropData(def.m_reward));
}
