/*
 * Runs the lessons that teach a new player: it finds the step an event calls for, opens it and
 * keeps the list of those done for the server. Begin either opens a step or puts it into
 * m_waiting, from where GoOn takes it at a calmer moment. While a step is open, IsGuideIng is set
 * and the world gets no touches until OverGuide. Triggers are ignored until InitOverGuide has
 * brought the server's record and set m_isKnown.
 */
#include "features/guide/guide_data.h"

#include "combat/auto_realize.h"
#include "combat/skill_use_check.h"
#include "config/task_tables.h"
#include "features/guide/guide_requests.h"
#include "features/guide/guide_window.h"
#include "features/tasks/task_manager.h"
#include "features/tasks/task_requests.h"
#include "framework/core/scene_events.h"
#include "framework/helpers/helpers.h"
#include "game/game_global_data.h"
#include "game/session_order.h"
#include "items/item_manager.h"
#include "platform/device/input.h"
#include "player/player_data.h"
#include "player/player_watch.h"
#include "scene/click_check.h"
#include "scene/map_data.h"
#include "scene/scene_helper.h"
#include "ui/ui_manager.h"
#include "units/main_character.h"
#include "units/unit_records.h"

namespace {
UGuideData& Self() { return UGuideData::instance(); }
// A lesson keeps touches from the world: the next role has them again.
void GiveBackTheWorld() {
    ClickCheck::instance()->IsGuideOpen = false;
    ClickCheck::instance()->SetCheck(true);
}
// The flag has to be asked before Renew, which starts the data afresh.
const Step s_leave{LeaveRole::UGuideData, [] {
                       if (Self().IsGuideIng) GiveBackTheWorld();
                       UGuideData::Renew();
                   }};
const Step s_last{LastWords::UGuideData, [] { Self().SendMessage(); }};
const Step s_enter{EnterRole::UGuideData, [] { Self().FirstGuideCheck(); }};
const PlayerWatch s_level{Property_Type::Level,
                          [] { Self().TriggerGuideByLevel(GuideTriggerType::ReachLevel, Helpers::level()); }};
const FrameHook s_goOn{FrameMoment::Animation, [] { Self().GoOn(); }};

// The first step that passes.
template <class Test>
const GuideDef* Find(Test test) {
    for (const GuideDef& step : GuideDefManager::instance().data()) {
        if (test(step)) return &step;
    }
    return nullptr;
}

// A lesson keeps the hero still.
bool IsInTrouble() {
    return SkillUseCheckManager::instance().IsHeroStruck() || MainCharacter::IsDead() || SceneHelper::IsChanging();
}

bool IsAbout(const GuideDef& step, GuideTriggerType type) { return step.m_triggerType == static_cast<int32_t>(type); }

// What a lesson that waited is about may be over: the task, or his stay where it is done.
bool HasPassed(const GuideDef& step) {
    constexpr float kThere = 20;
    // A level once reached does not lapse, so such a lesson can wait for as long as it must.
    if (IsAbout(step, GuideTriggerType::ReachLevel)) return false;
    if (TaskManager::instance().IsCompleteTask(step.m_trigger)) return true;
    if (!IsAbout(step, GuideTriggerType::TaskEndPoint)) return false;
    const Tasks tasks = TaskManager::instance().getList();
    const auto task = std::ranges::find(tasks, step.m_trigger, &Task::taskId);
    // Here the task is either off the list or no longer under way, so its end point is of no use.
    if (task == tasks.end() || (*task)->taskState() != TaskState::TaskGoing) return true;
    const std::optional<TaskPath>& place = (*task)->m_target;
    // Without a known place there is no distance to measure, and the lesson goes on waiting.
    if (!place || place->position() == Vector3{}) return false;
    return place->transferId() != GameGlobalData::instance().mapData().m_mapID ||
           Distance(place->position(), Helpers::playerInfo().m_pos) > kThere;
}
// Nobody is shown how to fight while he does, nor the way home while he is about to go it.
bool IsKnownByNow(const GuideDef* step) {
    const AutoRealize& hero = AutoRealize::instance();
    if (IsAbout(*step, GuideTriggerType::FinishTask))
        return hero.IsOnJourney() || hero.Pursued() || TaskMsg::IsHandingIn(step->m_trigger);
    return IsAbout(*step, GuideTriggerType::TaskEndPoint) && hero.AutoFightState();
}
}  // namespace

const GuideDef* UGuideData::Next(GuideTriggerType type, int32_t task) const {
    return Find([&](const GuideDef& step) {
        return step.m_triggerType == static_cast<int32_t>(type) && step.m_trigger == task && HavThisGuide(step.m_index);
    });
}

// ---- What starts a step

void UGuideData::TriggerGuide(GuideTriggerType type, int32_t task) {
    const GuideDef* step = m_isKnown ? Next(type, task) : nullptr;
    // When Input::HasActed() holds, the step counts as called for and skips the checks for trouble
    // and for what he already knows. FinishTask never does, and an open window makes any step
    // wait.
    if (step) Begin(*step, Input::HasActed() && type != GuideTriggerType::FinishTask);
}

void UGuideData::TriggerGuideByLevel(GuideTriggerType type, int32_t level) {
    const GuideDef* step = Find([&](const GuideDef& each) {
        // Smaller triggers count too, so a jump from level 9 to 12 still finds a step meant for
        // 10. One call starts at most one step.
        return each.m_triggerType == static_cast<int32_t>(type) && each.m_trigger <= level &&
               HavThisGuide(each.m_index);
    });
    if (step && m_isKnown) Begin(*step);
}

void UGuideData::Begin(const GuideDef& step, bool isCalled) {
    if (UIManager::instance().HasWindow() || (!isCalled && (IsInTrouble() || IsKnownByNow(&step)))) {
        // A step already waiting is not added again, so repeated triggers do not bring it up
        // twice.
        if (std::ranges::find(m_waiting, &step) == m_waiting.end()) m_waiting.push_back(&step);
        return;
    }
    if (step.m_startType == 1) UIManager::instance().ResetMainUI(true);
    Open(step);
}

void UGuideData::GoOn() {
    if (IsGuideIng || m_waiting.empty() || UIManager::instance().HasWindow() || IsInTrouble()) return;
    // Steps done or out of date in the meantime are dropped before one is chosen, so they cannot
    // open late.
    std::erase_if(m_waiting, [&](const GuideDef* step) { return !HavThisGuide(step->m_index) || HasPassed(*step); });
    const auto next = std::ranges::find_if_not(m_waiting, &IsKnownByNow);
    if (next == m_waiting.end()) return;
    // This refers to the table's row and not to the entry in m_waiting, so it stays valid after
    // the erase. The entry goes before Begin, which may put the step back.
    const GuideDef& step = **next;
    m_waiting.erase(next);
    Begin(step);
}

void UGuideData::TriggerFluGuide() {
    constexpr int32_t kShoes = 40000004;
    const GuideDef* step = Find([](const GuideDef& each) { return each.m_index == kFly; });
    if (!m_isKnown || IsGuideIng || FlyGuideNum > 0 || !step || IsInTrouble()) return;  // there are other walks
    if (Helpers::playerData().m_items->GetPackageIDItemNum(kShoes) < 1) return;
    // Counted before it opens, so this lesson comes once. The count travels to the server behind
    // the "@" in Done.
    ++FlyGuideNum;
    Open(*step);
}

// Goes on to the step named by the current one's m_next. If there is none, or HavThisGuide turns
// it down, the lesson ends.
void UGuideData::TriggerGuide() {
    const int32_t next = m_current ? m_current->m_next : 0;
    const GuideDef* step = Find([&](const GuideDef& each) { return each.m_index == next; });
    if (step && HavThisGuide(next)) return Open(*step);
    if (IsGuideIng) OverGuide();
}

// The server's word on what is done may come before the map stands, or after.
void UGuideData::FirstGuideCheck() {
    // Both EnterRole and InitOverGuide call this, and whichever comes second finds the conditions
    // met. A single step in m_done is enough to keep the first lesson from opening again.
    const GuideDef* first = Find([](const GuideDef& each) { return each.m_index == kBegin; });
    if (m_isKnown && m_done.empty() && !IsGuideIng && first && MainCharacter::instance() && !SceneHelper::IsChanging())
        Open(*first);
}

// The flag and the hold on touches set here are undone together in OverGuide. Opening a step while
// another runs simply moves m_current on.
void UGuideData::Open(const GuideDef& step) {
    m_current = &step;
    IsGuideIng = true;
    if (MainCharacter* self = MainCharacter::instance(); self && self->m_control) self->m_control->Idle();
    ClickCheck::instance()->IsGuideOpen = true;
    ClickCheck::instance()->SetCheck(false);
    UIManager::instance().OpenUI<UIGuide>();
}

void UGuideData::OverGuide() {
    if (!IsGuideIng) return;
    // Cleared before the window closes, so that if closing should lead back here, the second call
    // returns at once.
    IsGuideIng = false;
    GiveBackTheWorld();
    UIManager::instance().CloseUI<UIGuide>();
    if (!m_current) return;
    if (HavThisGuide(m_current->m_index)) m_done.push_back(m_current->m_index);
    // Set even when nothing goes out yet, so a first step held back below is still sent by the
    // next Send, at the latest through SendMessage.
    m_isUnsent = true;
    // The very first step goes out with the second.
    if (m_current->m_index != kBegin || m_done.size() != 1) Send();
}

// ---- What the server keeps

std::string UGuideData::Done() const {
    std::string text;
    for (const int32_t index : m_done) text += "_" + ToText(index);
    return text + "@" + ToText(FlyGuideNum);
}

void UGuideData::Send() {
    if (!m_isKnown || !m_isUnsent) return;
    m_isUnsent = false;
    GuideRequests::Report(Done());
}
void UGuideData::SendMessage() {
    Send();
    // From here on nothing is sent and no new trigger is taken until the server's record comes
    // again.
    m_isKnown = false;
}

void UGuideData::InitOverGuide(const std::string& done) {
    const std::vector<std::string> parts = Split(done, '@');
    // Steps not yet sent are set aside while the list is rebuilt from the server's record, then
    // added at its end. With "_1_2@1" from the server and 3 unsent, the result is 1, 2, 3.
    // m_isUnsent stays set, so the next Send carries them.
    const std::vector<int32_t> unsent = m_isUnsent ? std::exchange(m_done, {}) : std::vector<int32_t>();
    m_done.clear();
    for (const std::string& part : Split(parts.empty() ? "" : parts[0], '_')) {
        const auto index = ReadInt(part);
        if (index && HavThisGuide(*index)) m_done.push_back(*index);
    }
    // Without a part behind the "@" the count keeps its present value.
    if (parts.size() > 1) FlyGuideNum = ReadInt(parts[1]).value_or(0);
    for (const int32_t index : unsent) {
        if (HavThisGuide(index)) m_done.push_back(index);  // of before a lost link
    }
    // Must be set before FirstGuideCheck, which does nothing without it.
    m_isKnown = true;
    FirstGuideCheck();
}
