/*
 * Turns three UI events into the trial's goal panel. StartUp arms a repeating task, and
 * UpdateCountdown uses that one task for both phases, with startflg telling whether leftTime
 * counts the wait or the fight. Round and kill counts come from TransManager, the goddess's health
 * from MonsterManager on each tick. Stop ends the task and clears TransManager, while a countdown
 * that runs out ends only the task.
 */
#include "features/map_goals/transmigration.h"

#include "config/settings.h"
#include "config/skill_tables.h"
#include "features/dungeons/dungeon_requests.h"
#include "features/dungeons/trans_manager.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "platform/widgets/button.h"
#include "platform/widgets/label.h"
#include "scene/effect_manager.h"
#include "units/monster_manager.h"

SCRIPT(Transmigration,
       (m_map, m_isNeedLeaveButton, m_roundLabel, m_leftTimeLabel, m_processLabel, m_processSlider, m_monsters), ())

namespace {
constexpr int32_t kSeconds = 303503002;

// Null as long as no monster with that config id is in the list, so the caller has to check.
MonsterBase* Guarded() {
    constexpr int32_t kGoddess = 300000;
    for (const auto& [id, monster] : MonsterManager::instance().dic()) {
        if (monster && monster->Info()->m_configID == kGoddess) return monster;
    }
    return nullptr;
}
}  // namespace

void Transmigration::Created() {
    Listen(UIEventEnum::Transmigrate_Start, this, &Transmigration::StartUp);
    Listen(UIEventEnum::Transmigrate_Refresh_MissionUI, this, &Transmigration::ProgressUpdate);
    Listen(UIEventEnum::Transmigrate_Stop, this, &Transmigration::Stop);
}

void Transmigration::StartUp() {
    constexpr int32_t kGetReady = 10;
    // A second start must not leave two tasks counting the same leftTime down.
    TimeTaskManager::instance().RemoveTask(m_countdown);
    m_countdown = TimeTaskManager::instance().AddTask({this, &Transmigration::UpdateCountdown}, 0, 1);
    startflg = false;
    leftTime = kGetReady;
    m_leftTimeLabel->SetText(Helpers::Language(kSeconds, leftTime));
    ProgressUpdate();
    ShowGuarded();
}
void Transmigration::ProgressUpdate() {
    constexpr int32_t kRound = 303503001, kRounds = 5;
    m_roundLabel->SetText(
        Format("{0}{1}/{2}", Helpers::Language(kRound), TransManager::instance().CurrentRound, kRounds));
    std::vector<std::string> kinds;
    for (const auto& [id, kind] : TransManager::instance().monsters)
        kinds.push_back(Format("{0} {1}/{2}", kind.name, kind.fallen, kind.total));
    m_monsters->SetText(Join(kinds, "  "));
}

void Transmigration::UpdateCountdown() {
    constexpr int32_t kUntilStart = 304505035, kLeft = 30052;
    ShowGuarded();
    // Lowered before it is shown: StartUp shows 10, the ticks then show 9 to 0, and the one after
    // that falls through to the change of phase.
    if (--leftTime >= 0) {
        return m_leftTimeLabel->SetText(startflg ? Helpers::Language(kLeft) + Helpers::Language(kSeconds, leftTime)
                                                 : ToText(leftTime) + Helpers::Language(kUntilStart));
    }
    if (startflg) return TimeTaskManager::instance().RemoveTask(std::exchange(m_countdown, nullptr));
    startflg = true;
    // The fight's time first shows on the next tick, already one lower: an m_endtime of 600 would
    // begin at 599.
    leftTime = Need(TransmigrateDefManager::instance().GetDataByID(1)).m_endtime;
    if (TransManager::instance().CurrentRound == 0) DungeonRequests::StartTransmigration();  // else it runs already
    if (const auto effect = EffectManager::instance().Play("ui_zdks")) effect->AutoRemoveActive();
}

// She may come into view later than the player.
void Transmigration::ShowGuarded() {
    const MonsterBase* goddess = Guarded();
    if (!goddess) return;
    const int64_t times = ConstDefineDefManager::instance().GetConstInt(ConstDefine::GuardExpExchange);
    // A maximum of 0 counts as 1, so nothing is divided by zero; 64 bits leave room for the
    // product with times.
    const int64_t hp = goddess->Info()->m_HP, most = std::max(goddess->Info()->m_maxHP, 1);
    m_processSlider->SetValue(static_cast<float>(hp) / static_cast<float>(most));
    m_processLabel->SetText(Format("{0}/{1}", hp * times, most * times));
}

void Transmigration::Stop() {
    // The handle is emptied as the task goes, so a later call finds no stale task.
    TimeTaskManager::instance().RemoveTask(std::exchange(m_countdown, nullptr));
    TransManager::instance().Clear();
}
