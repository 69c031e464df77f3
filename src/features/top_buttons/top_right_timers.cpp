/*
 * Keeps the parts of the corner that depend on time up to date: the running or coming activity,
 * the time to the next boss, and the countdown before a fight. StrTime writes the activity's state
 * and decides whether a hint is due; m_told and m_canTip carry that decision to ShowBreathTip.
 * FixedStep paces the boss text through m_delayTime. BeginCountdown hands CountDown and BeginFight
 * to a timer task, whose handle stays in m_countdown until StopCountdown removes it.
 */
#include "combat/auto_realize.h"
#include "features/activities/activity_types.h"
#include "features/activities/timing_tasks.h"
#include "features/top_buttons/top_right_buttons.h"
#include "features/world_boss/world_boss_manager.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "framework/resources/audio_play_helper.h"
#include "game/red_dots.h"
#include "platform/objects/clock.h"
#include "platform/widgets/label.h"
#include "platform/widgets/sprite.h"
#include "platform/widgets/tween.h"
#include "scene/effect_manager.h"
#include "scene/scene_helper.h"
#include "ui/ui_manager.h"

namespace {
constexpr int32_t kRuns = 10066, kOpensIn = 900238, kBossIsThere = 301701002;
}  // namespace

void TopRightButtons::StrTime() {
    const std::optional<TimingTask>& task = TimingTasks::Current();
    m_running->SetActive(task.has_value());
    m_currentActivi->SetSprite(TimingTasks::PictureOf(static_cast<Activity_Type>(task ? task->m_Id : 0)));
    if (!task) {
        // With the id forgotten, the same activity is told again the next time it runs.
        m_told = 0;
        m_canTip = false;
        return m_currentTip->SetText("");
    }
    const DateTime now = Helpers::DTServerTime();
    if (task->m_StartTime > now) {
        // Whole seconds, split below into minutes and seconds: 125 becomes 2 and 5.
        const auto left = std::chrono::duration_cast<std::chrono::seconds>(task->m_StartTime - now).count();
        return m_currentTip->SetText(Replace(Helpers::Language(kOpensIn, left / 60, left % 60), "/n", "\n"));
    }
    m_currentTip->SetText(Helpers::Language(kRuns));
    // The exchange stores the id and compares the former one, so repeated calls during one
    // activity pass here once.
    if (std::exchange(m_told, task->m_Id) != task->m_Id) {
        m_canTip = true;
        // While the entries are unfolded m_canTip stays set, so a later call of ShowBreathTip can
        // still give the hint.
        if (m_isFolded) ShowBreathTip();
    }
}

// An activity runs: told once, when nothing is unfolded over it.
void TopRightButtons::ShowBreathTip() {
    constexpr float kStays = 4;
    // Taking the flag and clearing it in one step makes further calls do nothing until StrTime
    // sets it again.
    if (!std::exchange(m_canTip, false)) return;
    m_breathTip->SetActive(true);
    CallLater(kStays, {this, &TopRightButtons::HideBreathTip});
}
void TopRightButtons::HideBreathTip() { m_breathTip->SetActive(false); }

void TopRightButtons::FixedStep() {
    m_delayTime -= Clock::Delta();
    // m_delayTime starts at 0, so the first step already fills the text; after that ShowBossTime
    // sets it back to 60 seconds.
    if (m_delayTime <= 0) ShowBossTime();
}

void TopRightButtons::ShowBossTime() {
    m_delayTime = 60;
    const std::optional<int32_t> minutes = WorldBossManager::instance().MinutesToNext();
    // No value leaves the text empty, 0 means that a boss is there now, and 135 minutes read as 2
    // hours and 15 minutes.
    m_worldBossTime->SetText(!minutes        ? ""
                             : *minutes == 0 ? Helpers::Language(kBossIsThere)
                                             : Format("{0}小时{1}分", *minutes / 60, *minutes % 60));
    XRedDotMgr::instance().UpdateRedDot(XRedDotEnum::WorldBoss);
    XRedDotMgr::instance().UpdateRedDot(XRedDotEnum::AllPlayActivity);  // some goals of the day have hours
}

// ---- A fight begins

void TopRightButtons::BeginCountdown() {
    constexpr int32_t kSound = 4015, kSeconds = 3;
    if (!IsActive()) UIManager::instance().CloseAllUI();  // a window covers the screen
    if (const auto effect = EffectManager::instance().Play("ui_zhandoudaojishi")) {
        effect->Object().SetParent(m_timeOut);
        effect->Object().SetLocalPosition({});
        effect->AutoRemoveActive();
    }
    AudioPlayHelper::PlaySFX(kSound);
    // CountDown subtracts before it shows, so from 4 the direct call below shows 3 at once and the
    // next calls show 2 and 1.
    m_left = kSeconds + 1;
    m_timeOut->SetActive(true);
    m_countdown = TimeTaskManager::instance().AddTask({this, &TopRightButtons::CountDown}, kSeconds, 1,
                                                      {this, &TopRightButtons::BeginFight});
    CountDown();
}
// The lower bound keeps a further call from showing 0.
void TopRightButtons::CountDown() { m_count->SetText(ToText(std::max(--m_left, 1))); }

void TopRightButtons::StopCountdown() {
    TimeTaskManager::instance().RemoveTask(std::exchange(m_countdown, nullptr));
    if (m_timeOut) m_timeOut->SetActive(false);
}

void TopRightButtons::BeginFight() {
    constexpr float kRoams = 15;
    // Comes before the check below, so the number disappears even when a change of map keeps the
    // fight from beginning.
    StopCountdown();
    if (SceneHelper::IsChanging()) return;  // the player leaves already
    Helpers::instance().IsBeginFight = true;
    AutoRealize::instance().BeginAutoFight(true, kRoams);
}
