/*
 * Plays tasks for the player as pursuits that are handed to AutoRealize and stepped through GoOn,
 * which answers true to go on and false once it is through. A departure waits for windows to close
 * and then sets the task going. The main pursuit begins the task's work once, lets it run while
 * the task is going, and after completion waits for a calm moment, fetches the spoils and hands
 * over to the task's own Process. Guild tasks stay on instead and strike back until their window
 * has been dealt with. Progress through these stages is kept in the pursuit object, so a new
 * pursuit starts from the beginning.
 */
#include "features/tasks/task_auto_process.h"

#include "combat/auto_realize.h"
#include "combat/main_character_skills.h"
#include "combat/skill_use_check.h"
#include "features/main_screen/progress.h"
#include "features/tasks/task_manager.h"
#include "framework/core/scene_events.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "game/game_global_data.h"
#include "game/unlock_functions.h"
#include "platform/objects/clock.h"
#include "scene/scene_helper.h"
#include "ui/ui_manager.h"
#include "units/main_character.h"
#include "units/npc_manager.h"

namespace {
using Kind = Task_Detai_Type;
constexpr float kFightRange = 15;
constexpr float kSpoilsFall = 1;  // seconds after the last kill was counted

// The windows in which some tasks are done.
struct Window {
    Kind kind;
    const char* panel;
    const char* command = "";
    // Rows that name no feature pass the zero value to the unlock check, which is asked for them
    // as well.
    Function_Type feature{};
    bool tellsWhyNot = false;
};
// The first row of a kind counts, so a second one for the same kind would not be reached.
constexpr Window kWindows[] = {
    {Kind::LearnVoluntarySkill, "UISkill", "0", Function_Type::Skill_Fun},
    {Kind::LearnPassiveSkill, "UISkill", "1", Function_Type::Skill_Fun},
    {Kind::StrengthenEquipment, "UIForge", "1", Function_Type::Strong_Fun, true},
    {Kind::RefineEquipment, "UIForge", "2", Function_Type::Refine_Fun, true},
    {Kind::MosaicGem, "UIForge", "3"},
    {Kind::SyntheticGem, "UIForge", "4"},
    {Kind::ScenarioCopy, "UICopy", "1"},
    {Kind::ExpCopy, "UICopy", "3"},
    {Kind::Arena, "UIArena"},
    {Kind::TrainingWing, "UIWing", "", Function_Type::Wing_Fun},
    {Kind::Dreamland, "UIDailyActivity", "21"},
    {Kind::ClimbTheTower, "UIEndlessPurgatory"},
    {Kind::CarriageTask, "UICarriage"},
};
// A kind without a row, or one whose feature is still locked, opens no window.
void OpenWindowFor(Kind kind) {
    const auto found =
        std::find_if(std::begin(kWindows), std::end(kWindows), [&](const Window& each) { return each.kind == kind; });
    if (found == std::end(kWindows)) return;
    if (!UnlockFunctionManager::IsUnlockByFunctionType(found->feature, found->tellsWhyNot)) return;
    UIManager::instance().OpenAlone(found->panel, found->command);
}

// No way leads out of one.
bool IsInDungeon() {
    const Map_Type map = SceneHelper::s_currentMapType();
    return map != Map_Type::World_Map && map != Map_Type::Demonstration;
}
}  // namespace

// ---- The way there

void TaskDeparture::Begin(const std::shared_ptr<Task>& task) {
    AutoRealize& hero = AutoRealize::instance();
    // An errand, another pursuit or a running fight makes the departure lapse; it is not kept for
    // later.
    const bool isBusy = hero.CurrentErrand() || hero.Pursued() || hero.AutoFightState();
    const Ref<IUIPanel> talk = UIManager::instance().GetUI("UINpcTalk");
    if (task->taskType() == Kind::MultiKillTask && talk && talk->IsShow()) return;  // which offers the way already
    if (!isBusy && !Helpers::instance().m_isJoykeyPress) hero.Pursue(std::make_shared<TaskDeparture>(task));
}
// The state is looked at before the windows, so a task that was given up or handed in while one
// was open ends the wait without setting out. Process runs once, because the false after it ends
// the pursuit.
bool TaskDeparture::GoOn() {
    const TaskState state = m_task->taskState();
    if (state != TaskState::TaskGoing && state != TaskState::TaskCanComplete) return false;
    if (UIManager::instance().HasWindow()) return true;
    m_task->Process();
    return false;
}

// ---- The task itself

void TaskAutoProcess::Start(const std::shared_ptr<Task>& task) {
    AutoRealize::instance().Pursue(std::make_shared<TaskAutoProcess>(task));
}
// If this very task is already pursued, a new pursuit replaces the old one and its flags start
// afresh, so the fight is begun again. A pursuit of anything else is left alone.
void TaskAutoProcess::Resume(const std::shared_ptr<Task>& task) {
    const AutoRealize& hero = AutoRealize::instance();
    if (!MainCharacter::IsDead() && !hero.IsOnJourney() && (!hero.Pursued() || AutoTask() == task)) Start(task);
}
std::shared_ptr<Task> TaskAutoProcess::AutoTask() {
    const auto* current = AutoRealize::instance().Pursued<TaskAutoProcess>();
    return current ? current->m_task : nullptr;
}
// Compares the Task object itself, not its id, so the caller has to pass the object the pursuit
// holds. A yes also clears the selection; once the spoils have been seen to, the answer is no.
bool TaskAutoProcess::TakesSpoils(const Task& task) {
    const bool isHunt =
        task.taskType() == Kind::Kill || task.taskType() == Kind::Collection || task.taskType() == Kind::MultiKillTask;
    const auto* current = AutoRealize::instance().Pursued<TaskAutoProcess>();
    if (!isHunt || IsInDungeon() || !current || current->m_task.get() != &task || current->m_hasSpoils) return false;
    GameGlobalData::instance().Select(nullptr);  // he runs after nobody any more
    return true;
}

// A hunt survives a change of place, but gathering is bound to what lies nearby and ends with it.
// Changes other than these two end both.
bool TaskAutoProcess::Outlasts(Change change) const {
    return change == Change::Battle || (change == Change::Place && !m_gathering);
}
// The gathering is a member and not a pursuit of its own in AutoRealize, so its end has to be
// passed on or its progress bar would not be told to close.
void TaskAutoProcess::Ended() {
    if (m_gathering) m_gathering->Ended();
}

// A dungeon is fought to its end. While the player uses a window the hunt goes on, too.
bool TaskAutoProcess::GoOn() {
    if (m_task->taskState() == TaskState::TaskGoing) {
        // The flag is set before the call, so that ImplementTarget can take it back to be asked
        // again at the next step.
        if (!std::exchange(m_processTarget, true)) ImplementTarget();
        return !m_gathering || m_gathering->GoOn();
    }
    if (m_task->taskState() != TaskState::TaskCanComplete) return false;
    // Only a guild task gets here: for the others the pursuit ended in the step that set
    // m_hasSpoils.
    if (m_hasSpoils) return !IsInDungeon() && StrikesBack();
    const bool stays = IsInDungeon() || UIManager::instance().HasWindow();
    // Counts unbroken time since completion and starts over whenever a window opens. With steps of
    // 0.25 seconds the first three keep waiting and the fourth, at 1.0, first tries to pick up.
    // IsLeaving reads the same value, so it stays false in a dungeon or behind a window.
    m_sinceDone = stays ? 0 : m_sinceDone + Clock::Delta();
    // PickUp comes last in the condition, so it isn't called before the wait is over; as long as
    // it answers true it is asked again at each step.
    if (stays || m_sinceDone < kSpoilsFall || AutoRealize::instance().PickUp()) return true;
    m_hasSpoils = true;
    if (m_task->taskMainType() == Task_Type::Guild) return StrikesBack();
    m_task->Process();
    return false;
}

// It is handed in in the guild's window, which comes between two monsters. Until that has closed he strikes back, no
// more.
bool TaskAutoProcess::StrikesBack() {
    AutoRealize& hero = AutoRealize::instance();
    const bool isStruck = SkillUseCheckManager::instance().HeroStriker() != nullptr;
    // Switches the fight only when it differs from what is needed, so that BeginAutoFight isn't
    // called anew at every step.
    if (hero.AutoFightState() != isStruck) hero.BeginAutoFight(isStruck, kFightRange);
    return TaskManager::instance().m_doneForGuild != 0 || UIManager::instance().HasWindow();
}

void TaskAutoProcess::ImplementTarget() {
    AutoRealize& self = AutoRealize::instance();
    switch (m_task->taskType()) {
        case Kind::Kill:
        case Kind::Collection: return self.BeginAutoFight(true, kFightRange);
        case Kind::MultiKillTask:
            // On other maps nothing is begun, yet the pursuit stays until the task's state
            // changes.
            if (SceneHelper::s_currentMapType() == Map_Type::Demonstration) self.BeginAutoFight(true, kFightRange);
            return;
        case Kind::Upgrade:  // whom he fights for it is his choice, until somebody strikes him
            // Without a fight the flag goes back to false, and GoOn asks again at the next step.
            m_processTarget = self.AutoFightState() || SkillUseCheckManager::instance().IsHeroStruck();
            if (m_processTarget) self.BeginAutoFight(true, kFightRange);
            return;
        // GoOn steps the new gathering right after this returns, in the same call.
        case Kind::Pick: m_gathering.emplace(); return;
        case Kind::Mining: TaskManager::GatherBlackIronOreTask(); return;
        case Kind::OrdealTask: {
            const Helpers& helpers = Helpers::instance();
            const auto npc = NpcManager::instance().Find(helpers.ReliveWangNpcID());
            if (m_task->taskId() == helpers.ReliveWangTaskID() && npc)
                self.Go({.place = {0, npc->Object().Position()},
                         .then = {npc.Get(), &NPCBase::_OnClick},
                         .isPatient = true});
            return;
        }
        default:
            // Puts off opening while another window is up. Once tried, it counts as begun even if
            // no window came of it, so a locked feature isn't asked about at every step.
            m_processTarget = !UIManager::instance().HasWindow();
            if (m_processTarget) OpenWindowFor(m_task->taskType());
            return;
    }
}

// ---- Gathering

void AutoPick::Ended() { Raise(UIEventEnum::ProgressClose); }

bool AutoPick::GoOn() {
    constexpr float kReach = 6, kPicksFrom = 4;
    if (!m_isWanted()) return false;
    // The timer stands at zero while a progress bar runs, so the next look comes half a second
    // after it is gone. It starts out full, which makes the very first look immediate if no bar is
    // showing.
    m_sinceLook = Progress::progress() ? 0 : m_sinceLook + Clock::Delta();  // what he took may have been the last
    if (m_sinceLook < kEvery) return true;
    m_sinceLook = 0;
    const Ref<NPCBase> npc = NpcManager::instance().Nearest(NpcServices_Type::Npc_Gather, kReach);
    // Finding nothing doesn't end the gathering; it looks again after the next half second.
    if (!npc) return true;
    AutoRealize::instance().Go(
        {.place = {0, npc->Object().Position()}, .then = {npc.Get(), &NPCBase::_OnClick}, .reach = kPicksFrom});
    return true;
}
