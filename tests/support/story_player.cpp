/*
 * Plays by looking at the game's state once a second and clicking what comes first.
 * PlayUntilDone() calls Act(), lets a second pass and compares Progress() with its last value, so
 * that only a standstill uses up its patience. Act() goes by urgency: a running lesson, then an
 * open offer, then the main task. A click that had no effect is not noticed as such; the next
 * round simply looks again.
 */
#include "support/story_player.h"

#include "combat/auto_realize.h"
#include "config/task_tables.h"
#include "features/guide/guide_data.h"
#include "features/tasks/task_auto_process.h"
#include "features/tasks/task_manager.h"
#include "framework/helpers/helpers.h"
#include "game/game_global_data.h"
#include "scene/map_data.h"
#include "scene/scene_helper.h"
#include "support/look_over.h"
#include "support/practice_world.h"
#include "ui/ui_manager.h"
#include "units/main_character.h"
#include "units/unit_records.h"

namespace {
std::shared_ptr<Task> Current() {
    // The first main task in the list counts; without one the result is null, which callers have
    // to allow for.
    for (const auto& task : TaskManager::instance().getList()) {
        if (task->taskMainType() == Task_Type::Main) return task;
    }
    return nullptr;
}
// He is where it is done, and only has to fight.
bool MustFight(const Task& task) {
    const bool isByFighting =
        task.taskType() == Task_Detai_Type::Upgrade || task.taskType() == Task_Detai_Type::GatherTask;
    constexpr float kThere = 8;
    // Positions compare only within one map, hence the check of the map first. Farther away than 8
    // he isn't ready to fight, and Act() clicks the tracker instead.
    return isByFighting && task.taskState() == TaskState::TaskGoing && task.m_target &&
           task.m_target->transferId() == GameGlobalData::instance().mapData().m_mapID &&
           Distance(task.m_target->position(), Helpers::playerInfo().m_pos) < kThere;
}
}  // namespace

bool StoryPlayer::Touch(const std::string& control) {
    if (!m_world.IsShown(control)) return false;
    try {
        m_world.Click(control);
        return true;
    } catch (const std::exception&) {
        return false;  // something lies over it
    }
}

// False where something else comes first.
bool StoryPlayer::Follow(const GuideDef& step) {
    constexpr int32_t kPatience = 15;
    // m_tries belongs to one lesson: a step with another index starts the count again.
    if (std::exchange(m_lesson, step.m_index) != step.m_index) m_tries = 0;
    const auto follow = [&] {
        if (step.m_index == UGuideData::kUseItem) return Touch("UIGuide/OpenBtn");
        if (!m_world.IsShown(step.m_pos)) return false;
        // Drag() returns nothing, so the comma makes true the result once it has gone through.
        if (step.m_index == UGuideData::kWalk) return m_world.Drag(step.m_pos, {120, 60}), true;
        if (step.m_index != UGuideData::kSkillSlot) return Touch(step.m_pos);
        const SceneObject* skill = m_world.Find("UISkill/Unplaced");
        const Vector3 way = m_world.Find(step.m_pos)->Position() - skill->Position();
        // Positions are in the world, but Drag() wants units of the interface. This is the length
        // of one such unit in the world: at 0.01, a way of 2 becomes a drag of 200 units.
        const float unit = skill->World().Direction({1, 0, 0}).Length();
        m_world.Drag("UISkill/Unplaced", {way.x / unit, way.y / unit});
        return true;
    };
    bool isDone = false;
    try {
        isDone = follow();
    } catch (const std::exception&) {  // nothing to touch there yet
    }
    // A lesson followed several times in a row is noted once.
    if (isDone && (done.empty() || done.back() != step.m_index)) done.push_back(step.m_index);
    // The first fourteen failures return false, so Act() goes on to the offers; the fifteenth
    // gives the lesson up.
    if (isDone || ++m_tries < kPatience) return isDone;
    skipped.push_back(step.m_index);
    return Touch("UIGuide/OverBtn");
}

void StoryPlayer::Act() {
    if (SceneHelper::IsChanging()) return;
    const UGuideData& guide = UGuideData::instance();
    // The opening step isn't followed as a lesson; the offers below begin with its button.
    if (guide.IsGuideIng && guide.CurrentGuideGroup()->m_index != UGuideData::kBegin &&
        Follow(*guide.CurrentGuideGroup()))
        return;
    // The first offer that can be touched ends the round, so the order in this list is the order
    // of importance.
    for (const char* offer : {"UIGuide/BeginBtn", "UIReviveHint/Home", "UINpcTalk/Agree", "UIEquipmentTips/EquipButton",
                              "UIEquipmentTips/UseButton", "UICommonHint/RightButton", "UITitle/UseBtn", "UISkill/(Exit)Button"}) {
        if (Touch(offer)) return;
    }
    const AutoRealize& self = AutoRealize::instance();
    // While he is dead, walking or fighting he is left alone. The exception is an automatic fight
    // with its task complete or gone: that falls through to the tracker's click, since MustFight()
    // holds only for a task still going on.
    if (MainCharacter::IsDead() || self.AutoMoveState() || self.AutoFightState()) {
        const std::shared_ptr<Task> task = Current();
        const bool isDone = !task || task->taskState() == TaskState::TaskCanComplete;
        if (!self.AutoFightState() || !isDone) return;
    }
    const std::shared_ptr<Task> task = Current();
    Touch(task && MustFight(*task) ? "RightButtons/Auto" : "Mission_Party/Rows/List");
}

std::string StoryPlayer::Progress() const {
    const TaskManager& tasks = TaskManager::instance();
    const std::shared_ptr<Task> task = Current();
    // Experience counts only while the task asks for a level. Otherwise endless fighting would
    // look like progress and PlayUntilDone() would never give up.
    const bool isLevel = task && task->taskType() == Task_Detai_Type::Upgrade;  // grows with the experience
    return Format("{0} {1} {2} {3}", tasks.m_completed.size(), isLevel ? Helpers::playerInfo().m_exp : 0,
                  task ? task->taskId() : 0, task && task->m_taskTarget ? task->m_taskTarget->Number() : 0);
}

bool StoryPlayer::PlayUntilDone(int32_t task) {
    constexpr int32_t kPatience = 600;
    std::string last;
    for (int32_t still = 0; still < kPatience; ++still) {
        if (TaskManager::instance().IsCompleteTask(task)) return true;
        if (eachSecond) eachSecond();
        Act();
        m_world.Advance(1);
        const std::string now = Progress();
        // The loop's own step turns this 0 into 1, so 599 further rounds may pass without a change
        // before it gives up.
        if (now != std::exchange(last, now)) still = 0;
    }
    return false;
}

std::string StoryPlayer::Standing() const {
    const GamePlayerInfo& self = Helpers::playerInfo();
    const std::shared_ptr<Task> task = Current();
    std::string text = Format("level {0}, map {1} ({2}, {3}), task {4} in state {5}", self.m_level,
                              GameGlobalData::instance().mapData().m_mapID, self.m_pos.x, self.m_pos.z,
                              task ? task->taskId() : 0, task ? static_cast<int32_t>(task->taskState()) : -1);
    for (const std::string& panel : AllPanels()) {
        const Ref<IUIPanel> open = UIManager::instance().GetUI(panel);
        if (open && open->IsShow() && open->SetAnchor() == UIAnchorEnum::Center) text += " " + panel;
    }
    return text;
}
