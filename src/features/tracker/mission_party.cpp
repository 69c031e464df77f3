/*
 * Fills the tracker at the screen's edge and acts on touches there. MissionInterFace gathers
 * tasks, waiting dungeons and guide goals into one list, and each entry fills a MainTaskItem
 * through the matching Init. A touched task row processes its task and raises OnTaskClick, which
 * comes back to MissionInterFace::Select to move the mark. MinMissionParty is the frame around it:
 * it folds, and it switches between tasks, team and the map's goal. Filling a row hides its mark,
 * so Select has to follow whenever rows are filled.
 */
#include "features/tracker/mission_party.h"

#include "config/boss_tables.h"
#include "config/codes.h"
#include "config/map_tables.h"
#include "config/task_tables.h"
#include "features/dungeons/copy_map_manager.h"
#include "features/dungeons/trans_manager.h"
#include "features/escort/carriage_manager.h"
#include "features/guide/guide_data.h"
#include "features/guide/guide_goal.h"
#include "features/main_screen/main_panel.h"
#include "features/tasks/task_manager.h"
#include "features/team/team_window.h"
#include "framework/core/broadcast_events.h"
#include "framework/core/game_events.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "game/unlock_functions.h"
#include "platform/assets/prepare.h"
#include "platform/widgets/button.h"
#include "platform/widgets/label.h"
#include "platform/widgets/tween.h"
#include "player/player_data.h"
#include "scene/scene_helper.h"
#include "ui/ui_manager.h"
#include "units/npc_services.h"

SCRIPT(MainTaskItem, (m_taskName, m_target, m_sign, m_now), (ButtonOnClick))
SCRIPT(MissionInterFace, (m_list), ())
SCRIPT(MinMissionParty, (m_frame, m_arrow, m_target, m_taskButton, m_teamButton, m_targetButton),
       (OpenBtnCallBackHandler, TeamOnClick, TeamOnChange))
static const MainScreenPart s_part{"Mission_Party", UIAnchorEnum::TopLeft};

namespace {
// By main type: the letter before the name, in its colour.
constexpr const char* kKinds[] = {"",
                                  "[#gold][主][-] ",
                                  "[62BEFF][支][-] ",
                                  "[#better][日][-] ",
                                  "[F0A045][帮][-] ",
                                  "[#worse][悬][-] ",
                                  "[B845E3][转][-] ",
                                  "[#gold][镖][-] ",
                                  "[#better][日][-] "};

constexpr int32_t kAccept = 11104;

void GoToWhoOffers(NpcServices_Type service) {
    Helpers::GotoNPC(NpcDefManager::instance().getNpcByFunc(static_cast<int32_t>(service)));
}

// The clamp keeps the index within the nine entries of kKinds: a type of 12 gets the last prefix,
// a negative one the empty first. A new type needs its entry there and a higher bound here.
std::string KindOf(Task_Type type) { return kKinds[std::clamp(static_cast<int32_t>(type), 0, 8)]; }
}  // namespace

// ---- A row

void MainTaskItem::Fill(const std::string& name, const std::string& target, const std::string& number,
                        const std::string& sign) {
    // Rows are used again for other kinds of entry, so what the last one left is cleared here.
    // Each Init sets its own field only after Fill; set earlier, it would be lost, and
    // ButtonOnClick would find nothing to act on.
    m_data = nullptr;
    m_dungeon = {};
    m_goal = 0;
    m_taskName->SetText(name);
    m_target->SetText(number.empty() ? target : Format("{0} [#paper]{1}[-]", target, number));
    m_sign->SetText(sign);
    constexpr int32_t kAroundTarget = 49;
    Widget* own = Object().Get<Widget>();
    // Measured after the text is set, because the height follows the goal's lines: a goal 40 high
    // makes a row of 49 + 40 = 89. The mark then takes the same size, so that it covers the whole
    // row.
    own->SetSize(own->Width(), kAroundTarget + m_target->Height());
    m_now->SetSize(own->Width(), own->Height());
    m_now->Object().SetActive(false);
}

// Daily and resident tasks that are not yet accepted show a general text; their own goal appears
// once they are under way.
std::string MainTaskItem::TargetOf(const Task& task) const {
    constexpr int32_t kDaily = 5500003, kResident = 77000010;
    if (task.taskState() == TaskState::TaskCanGet && task.taskMainType() == Task_Type::Daily)
        return Helpers::Language(kDaily);
    if (task.taskState() == TaskState::TaskCanGet && task.taskMainType() == Task_Type::ResidentDaily)
        return Helpers::Language(kResident);
    return task.TargetText();
}

void MainTaskItem::Init(const std::shared_ptr<Task>& task) {
    constexpr int32_t kGoing = 11101, kHandIn = 11102, kBuy = 400004005;
    const TaskManager& tasks = TaskManager::instance();
    const bool isOffered = task->taskState() == TaskState::TaskCanGet;
    std::string number = task->GetProgress();
    // Before a counted daily task is accepted, the number tells how far the day's round has come,
    // not the task's own progress: m_dailyIdx 3 with a limit of 10 reads (3/10).
    if (isOffered && task->taskMainType() == Task_Type::Daily && task->IsCounted())
        number = Format("({0}/{1})", tasks.m_dailyIdx, tasks.DailyLimit());
    if (isOffered && task->taskMainType() == Task_Type::ResidentDaily)
        number = Format("({0}/{1})", task->FinishCount, task->MaxCount);
    int32_t sign = task->taskState() == TaskState::TaskCanComplete ? kHandIn : kGoing;
    // An offered task overrides the sign chosen above. Only a daily one can ask to be bought; the
    // others ask to be accepted.
    if (isOffered) sign = task->taskMainType() == Task_Type::Daily && tasks.m_isCanBuyDailyTask ? kBuy : kAccept;
    Fill(KindOf(task->taskMainType()) + task->m_taskName, TargetOf(*task), number, Helpers::Language(sign));
    m_data = task;
    // Runs each time a finished task is filled in, so a refresh of the list triggers the guide
    // call again.
    if (sign == kHandIn) UGuideData::instance().TriggerGuide(GuideTriggerType::FinishTask, task->taskId());
}

void MainTaskItem::Init(NpcServices_Type dungeon) {
    constexpr int32_t kMaterials = 77000005, kGuard = 77000006, kToMaterials = 77000011, kToGuard = 77000012,
                      kDone = 11105;
    const bool isGuard = dungeon == NpcServices_Type::Npc_Guard;
    // Only the guard's dungeon can read as done. A guardexp other than 0 decides it, the same
    // value that keeps its row in Dungeons().
    const bool isDone = isGuard && TransManager::instance().guardexp != 0;
    Fill(KindOf(Task_Type::Daily) + Helpers::Language(isGuard ? kGuard : kMaterials),
         Helpers::Language(isGuard ? kToGuard : kToMaterials), "", Helpers::Language(isDone ? kDone : kAccept));
    m_dungeon = dungeon;
}

void MainTaskItem::Init(const GuidegoalDef& goal) {
    Fill(Helpers::Language(goal.m_typename), Helpers::Language(goal.m_goaldec), "", "");
    // ButtonOnClick knows the ids 1, 2 and 3. A goal with another id is listed, but a touch on it
    // does nothing until a branch is added there.
    m_goal = goal.m_id;
}

// One who deals with it takes things apart for a VIP wherever he is.
static void TakeThingsApart() {
    // Without a VIP level the player is sent to the NPC. With one, the shop opens on the spot,
    // provided that the function is unlocked.
    if (Helpers::playerData().m_vipLevel == 0) return GoToWhoOffers(NpcServices_Type::Npc_ResolveBack);
    if (!UnlockFunctionManager::IsUnlockByFunctionType(Function_Type::EquipResolvee_Fun, true)) return;
    UIManager::instance().OpenUI("UIMainCharacter");  // where he returns
    UIManager::instance().OpenInstead("UIResolveShop");
}

void MainTaskItem::ButtonOnClick() {
    constexpr int32_t kAdviser = 500402;
    if (!m_data) {
        Task::g_data() = nullptr;
        if (m_goal == 1) GuideGoal::Open(Object());
        if (m_goal == 2) Helpers::GotoNPC(kAdviser);
        if (m_goal == 3) TakeThingsApart();
        if (m_dungeon != NpcServices_Type::NONE) GoToWhoOffers(m_dungeon);
        return;
    }
    // A main task on the Demonstration map goes straight to Process, past the teleport check that
    // holds for other tasks.
    const bool isStoryThere =
        SceneHelper::s_currentMapType() == Map_Type::Demonstration && m_data->taskMainType() == Task_Type::Main;
    if (!isStoryThere) {
        // Guild tasks are handled in the guild's window. Returning here means that the task is
        // neither processed nor marked as selected.
        if (m_data->taskMainType() == Task_Type::Guild) {
            UIManager::instance().OpenAlone("UIGuild", "7");
            return;
        }
        if (Helpers::RestrictTeleportItem()) return;
    }
    // Process may lead to a refresh, in which Fill resets m_data. The local pointer keeps the task
    // alive and its id readable for the event below.
    const std::shared_ptr<Task> task = m_data;  // the list may be filled anew
    task->Process();
    Raise(TaskBroadcast::OnTaskClick, task->taskId());
}

// ---- The list

void MissionInterFace::Created() {
    PrepareLayout("UITask");
    // TaskListChange brings the id of the task to select, or 0 to keep the present choice.
    // RefreshAll serves the events that name no task.
    Listen(TaskBroadcast::TaskListChange, this, &MissionInterFace::Refresh);
    Listen(TaskBroadcast::TargetNumberChange, this, &MissionInterFace::TargetNumberChange);
    Listen(TaskBroadcast::OnTaskClick, this, &MissionInterFace::Select);
    Listen(TaskBroadcast::UpdateGuideTask, this, &MissionInterFace::RefreshAll);
    Listen(UIEventEnum::CopyMap_RefreshSelete, this, &MissionInterFace::RefreshAll);
}

namespace {
// The story first.
Tasks Collect() {
    const TaskManager& manager = TaskManager::instance();
    const CarriageState escort = CarriageManager::instance().m_CarriageState;
    Tasks tasks;
    manager.ParseTaskList(TaskState::TaskGoing, tasks);
    manager.ParseTaskList(TaskState::TaskCanGet, tasks);
    if (const auto daily = manager.GetDailyTask(); daily && daily->taskState() != TaskState::TaskYetComplete)
        tasks.push_back(daily);
    if (escort != CarriageState::None) {
        const auto kind = static_cast<int32_t>(CarriageManager::instance().chooseCarriageType);
        // An escort is no entry of the task lists: its task is built anew at each call from the
        // carriage's state and kind. Two refreshes therefore give different objects for the same
        // escort.
        tasks.push_back(Task::BuildEscort(static_cast<int32_t>(escort), kind));
    }
    const auto rank = [](const std::shared_ptr<Task>& task) {
        const bool isLevel = task->taskType() == Task_Detai_Type::Upgrade;  // waits while there is something else to do
        // An Upgrade task joins the story at rank 0 only when it can be handed in. Until then it
        // is ranked by its main type like the rest.
        if (isLevel ? task->taskState() == TaskState::TaskCanComplete : task->taskMainType() == Task_Type::Main)
            return 0;
        constexpr Task_Type kOrder[] = {Task_Type::Carriage, Task_Type::Transmigration, Task_Type::Daily,
                                        Task_Type::Order, Task_Type::Feeder};
        // The place in kOrder plus one: Carriage is 1, Daily 3, Feeder 5. A type that isn't found
        // yields the end of the array, so 1 + 5 = 6 puts it last.
        return 1 + static_cast<int32_t>(std::find(std::begin(kOrder), std::end(kOrder), task->taskMainType()) -
                                        std::begin(kOrder));
    };
    // A stable sort keeps the order of gathering within a rank, so tasks under way stay ahead of
    // those only on offer.
    std::stable_sort(tasks.begin(), tasks.end(), [&](const auto& a, const auto& b) { return rank(a) < rank(b); });
    return tasks;
}

// Dungeons that wait, by who leads there: the guard's, and one for all that give materials.
std::vector<NpcServices_Type> Dungeons() {
    constexpr int32_t kGuard = 22, kMaterials[] = {2027, 2028, 2029, 2030, 2031, 2032};
    const auto isOpen = [](int32_t id) {
        const auto dungeon = CopyMapManager::instance().Get(id);
        return dungeon && dungeon->m_remainCount > 0 && dungeon->m_info->m_enterLevel < Helpers::level();
    };
    std::vector<NpcServices_Type> dungeons;
    // The second condition keeps the guard's row when no entries remain but guardexp is still
    // there; Init then signs it as done.
    if (isOpen(kGuard) || TransManager::instance().guardexp != 0) dungeons.push_back(NpcServices_Type::Npc_Guard);
    // One open dungeon among the six is enough, and several still make a single row.
    if (std::ranges::any_of(kMaterials, isOpen)) dungeons.push_back(NpcServices_Type::Npc_Mat);
    return dungeons;
}
}  // namespace

void MissionInterFace::Refresh(int32_t taskId) {
    using Entry = std::variant<std::shared_ptr<Task>, NpcServices_Type, const GuidegoalDef*>;
    constexpr int32_t kCount = 301900026, kDailyOnes = 9;
    const TaskManager& manager = TaskManager::instance();
    const Tasks tasks = Collect();
    std::vector<Entry> entries(tasks.begin(), tasks.end());
    for (const NpcServices_Type dungeon : Dungeons()) entries.emplace_back(dungeon);
    const std::size_t count = entries.size();
    // Equal counts mean that no dungeon was added. Guide goals appear only then, with m_dailyIdx
    // at 10 or more and no resident task. They are left out of count, which the button's caption
    // shows.
    if (count == tasks.size() && manager.m_dailyIdx > kDailyOnes && !manager.hasResidentTask) {
        for (const GuidegoalDef& goal : GuidegoalDefManager::instance().data()) entries.emplace_back(&goal);
    }
    // Gives the three kinds separate keys for ShowRows: a task its own id, a dungeon its negated
    // service, a goal a number below -1000. Goal 2 becomes -1002.
    const auto id = [](const Entry& entry) -> int64_t {
        if (const auto* task = std::get_if<std::shared_ptr<Task>>(&entry)) return (*task)->taskId();
        if (const auto* dungeon = std::get_if<NpcServices_Type>(&entry)) return -static_cast<int64_t>(*dungeon);
        return -1000 - std::get<const GuidegoalDef*>(entry)->m_id;
    };
    Helpers::ShowRows(m_list, entries, id, [](MainTaskItem& row, const Entry& entry) {
        if (const auto* task = std::get_if<std::shared_ptr<Task>>(&entry)) return row.Init(*task);
        if (const auto* dungeon = std::get_if<NpcServices_Type>(&entry)) return row.Init(*dungeon);
        row.Init(*std::get<const GuidegoalDef*>(entry));
    });
    Object().GetAbove<MinMissionParty>()->m_taskButton->m_label->SetText(Helpers::Language(kCount, count));
    const bool isListed = std::any_of(
        tasks.begin(), tasks.end(), [&](const auto& task) { return task->taskId() == (taskId ? taskId : m_selected); });
    // A given taskId wins if it is listed; with 0 the earlier choice stays if it still is.
    // Otherwise the first task is chosen, or 0 when there is none. A given id that isn't listed
    // also leads to the first task, not to the earlier choice.
    Select(isListed ? (taskId ? taskId : m_selected) : tasks.empty() ? 0 : tasks[0]->taskId());
}

void MissionInterFace::TargetNumberChange(std::shared_ptr<Task> task) {
    for (const Ref<MainTaskItem>& row : m_list) {
        // Compares the pointers, so only the row that holds this very object is refilled. Init
        // hides its mark, and Select below brings it back.
        if (row->Data() == task) row->Init(task);
    }
    Select(task->taskId());
}

void MissionInterFace::Select(int32_t taskId) {
    m_selected = taskId;
    for (const Ref<MainTaskItem>& row : m_list) {
        // Rows of dungeons and goals hold no task and are passed over; Fill has already hidden
        // their mark.
        if (row->Data()) row->m_now->Object().SetActive(row->Data()->taskId() == taskId);
    }
}

// ---- The frame

void MinMissionParty::Created() {
    Listen(UIEventEnum::MissionPartyOpen, this, &MinMissionParty::MissionPartyOpen);
    Listen(GameEventEnum::Team_Info, this, &MinMissionParty::OnTeamInfo);
    // Called by hand because the team may have formed before this began to listen; without it the
    // caption would wait for the next change.
    OnTeamInfo(TeamManager::instance().GetMemberDic(), 0);
    CloseTarget();
}
void MinMissionParty::OpenBtnCallBackHandler() {
    m_frame->Turn();
    // Read after Turn, so the arrow follows the state that the frame has just taken.
    m_arrow->SetLocalEuler({0, 0, m_frame->IsAway() ? 0.0f : 180.0f});
}
void MinMissionParty::MissionPartyOpen() {
    m_taskButton->SetValue(true);
    // OpenBtnCallBackHandler toggles, so calling it on an open frame would fold it away.
    if (m_frame->IsAway()) OpenBtnCallBackHandler();
}
void MinMissionParty::OnTeamInfo(const TeamManager::Members& members, int64_t) {
    m_teamButton->m_label->SetText(members.empty() ? "队伍" : Format("队伍({0})", members.size()));
}
void MinMissionParty::TeamOnChange() { m_isTeamNew = m_teamButton->Value(); }
void MinMissionParty::TeamOnClick() {
    constexpr int32_t kNotHere = 21161000;
    const Map_Type map = SceneHelper::s_currentMapType();
    // Relies on TeamOnChange running before the click. The first touch sets the flag, which is
    // used up here, so no window opens; a second touch brings no change, finds false, and opens
    // it.
    const bool wasChosen = !std::exchange(m_isTeamNew, false);
    if (map == Map_Type::Feast || map == Map_Type::KungFu || map == Map_Type::NewBastion) {
        (m_taskButton->Object().IsActiveSelf() ? m_taskButton : m_targetButton)->SetValue(true);
        return Helpers::Say(kNotHere);
    }
    if (wasChosen) UITeam::Open(TeamPage::MyTeam);
}
void MinMissionParty::Target() {
    m_taskButton->Object().SetActive(false);
    m_targetButton->Object().SetActive(true);
    m_targetButton->SetValue(true);
}
void MinMissionParty::CloseTarget() {
    m_taskButton->Object().SetActive(true);
    m_targetButton->Object().SetActive(false);
    // Someone who is looking at the team stays there when the map's goal goes away.
    if (!m_teamButton->Value()) m_taskButton->SetValue(true);
}
