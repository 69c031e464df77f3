#include "features/tasks/task_auto_process.h"

#include "combat/auto_realize.h"
#include "combat/main_character_skills.h"
#include "features/guide/guide_data.h"
#include "features/main_screen/progress.h"
#include "features/tasks/task_manager.h"
#include "framework/core/scene_events.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "game/session_order.h"
#include "game/unlock_functions.h"
#include "scene/scene_helper.h"
#include "ui/ui_manager.h"
#include "units/npc_manager.h"

static const Step s_pick{LeaveRole::AutoPick, &AutoPick::Stop};
static const Step s_process{LeaveRole::TaskAutoProcess, &TaskAutoProcess::Stop};

namespace {
using Kind = Task_Detai_Type;
constexpr float kFightRange = 15;

// The windows in which some tasks are done.
struct Window {
    Kind kind;
    const char* panel;
    const char* command = "";
    Function_Type feature{};
    bool tellsWhyNot = false;
};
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
    {Kind::Dreamland, "UIDailyActivity"},
    {Kind::ClimbTheTower, "UIEndlessPurgatory"},
};
void OpenWindowFor(Kind kind) {
    const auto found =
        std::find_if(std::begin(kWindows), std::end(kWindows), [&](const Window& each) { return each.kind == kind; });
    if (found == std::end(kWindows) || UGuideData::instance().IsGuideIng) return;
    if (!UnlockFunctionManager::IsUnlockByFunctionType(found->feature, found->tellsWhyNot)) return;
    UIManager::instance().OpenAlone(found->panel, found->command);
}
}  // namespace

void TaskAutoProcess::Start(std::shared_ptr<Task> task) {
    constexpr float kEvery = 0.05f;
    TaskAutoProcess& self = instance();
    TimeTaskManager::instance().RemoveTask(std::exchange(self.m_timer, nullptr));
    self.m_task = std::move(task);
    self.m_processTarget = false;
    if (self.m_task) self.m_timer = TimeTaskManager::instance().AddTask({&self, &TaskAutoProcess::Tick}, 0, kEvery);
}
void TaskAutoProcess::Stop() {
    if (!instance().m_task) return;
    Start(nullptr);
    AutoPick::Stop();
}

// An errand comes first, and a dungeon is fought to its end: no way leads out.
void TaskAutoProcess::Tick() {
    const std::shared_ptr<Task> task = m_task;
    if (!task || AutoRealize::instance().AutoMoveState()) return;
    if (task->taskState() == TaskState::TaskGoing) {
        if (!std::exchange(m_processTarget, true)) ImplementTarget();
        return;
    }
    const Map_Type map = SceneHelper::s_currentMapType();
    const bool isDone = task->taskState() == TaskState::TaskCanComplete;
    if (isDone && map != Map_Type::World_Map && map != Map_Type::Demonstration) return;
    Stop();
    if (isDone) task->Process();
}

void TaskAutoProcess::ImplementTarget() const {
    AutoRealize& self = AutoRealize::instance();
    switch (m_task->taskType()) {
        case Kind::Kill:
        case Kind::Collection: return self.BeginAutoFight(true, kFightRange);
        case Kind::MultiKillTask:
            if (SceneHelper::s_currentMapType() == Map_Type::Demonstration) self.BeginAutoFight(true, kFightRange);
            return;
        case Kind::Pick: return AutoPick::Start();
        case Kind::Mining: TaskManager::GatherBlackIronOreTask(); return;
        case Kind::CarriageTask: UIManager::instance().OpenUI("UICarriage"); return;
        case Kind::OrdealTask: {
            const Helpers& helpers = Helpers::instance();
            const auto npc = NpcManager::instance().Find(helpers.ReliveWangNpcID());
            if (m_task->taskId() == helpers.ReliveWangTaskID() && npc) npc->OnClick();
            return;
        }
        default: return OpenWindowFor(m_task->taskType());
    }
}

// ---- Gathering

void AutoPick::Start() {
    constexpr float kEvery = 0.5f;
    AutoPick& self = instance();
    TimeTaskManager::instance().RemoveTask(self.m_timer);
    self.m_timer = TimeTaskManager::instance().AddTask({&self, &AutoPick::UpdatePick}, 0, kEvery);
}
void AutoPick::Stop() {
    if (!IsOn()) return;
    TimeTaskManager::instance().RemoveTask(std::exchange(instance().m_timer, nullptr));
    Raise(UIEventEnum::ProgressClose);
}
void AutoPick::Leave() {
    if (!IsOn()) return;
    Stop();
    TaskAutoProcess::Stop();
}
void AutoPick::UpdatePick() {
    constexpr float kReach = 6, kPicksFrom = 4;
    AutoRealize& self = AutoRealize::instance();
    if (self.AutoMoveState() || Progress::progress()) return;
    const Ref<NPCBase> npc = NpcManager::instance().Nearest(NpcServices_Type::Npc_Gather, kReach);
    if (!npc) return;
    self.Go({.place = {0, npc->Object().Position()}, .then = {npc.Get(), &NPCBase::_OnClick}, .reach = kPicksFrom});
}
