/*
 * Carries the outcomes of a fight over to the player's unit: throws, hits, death and revival. The
 * server's word sets m_dead, while the dead state follows with the blow or a timer, so the two can
 * differ for a while. OnDead and OnAnimationDead bring death about in turn, and Alive undoes it.
 * Automatic fighting is put off on death and taken up again through m_fightsOn.
 */
#include "combat/auto_realize.h"
#include "combat/buffs.h"
#include "config/skill_tables.h"
#include "features/login/choice_role_data.h"
#include "game/game_global_data.h"
#include "ui/ui_manager.h"
#include "units/character_halo.h"
#include "units/character_manager.h"
#include "units/main_character_fight_states.h"
#include "units/main_character_states.h"
#include "units/push_move.h"

// What a fight does to the own figure.
namespace {
constexpr int32_t kThrows = 5;  // a kind of skill that moves its victims when it lands
constexpr float kThrowsAfter = 0.3f;
constexpr float kRoams = 15;

TimeTaskManager::Task Then(int32_t skillID, Callback<void()> action) {
    const SkillDef* skill = SkillDefManager::instance().GetDataByID(skillID);
    // Type 5 waits 0.3 seconds and returns its task so that it can be cancelled. Other types, and
    // ids that are not in the table, act at once and return null.
    if (!skill || skill->m_type != kThrows) return action(), nullptr;
    return TimeTaskManager::instance().AddTask(std::move(action), kThrowsAfter);
}
}  // namespace

void MainCharacterController::FightIdle() {
    // Unlike Idle, this is allowed during a skill, since MainCharacterSkillState ends by calling
    // it.
    const auto& machine = m_fsmMachine;
    if (m_dead || machine.IsOrWillBe(CharacterStateType::DEAD_STATE) ||
        machine.Is(CharacterStateType::FIGHT_IDLE_STATE))
        return;
    m_fsmMachine.NextState(std::make_shared<MainCharacterFightIdle>());
}

void MainCharacterController::PushMove(const Vector3& position) {
    if (!m_dead) m_fsmMachine.NextState(std::make_shared<::PushMove<MainCharacterController>>(position));
}
void MainCharacterController::OnPushMove(int64_t /*casterID*/, const Vector3& target, int32_t skillID) {
    if (const auto move = m_fsmMachine.Current<MainCharacterMoveState>()) move->StopSendMove();
    m_throw = Then(skillID, Callback<void()>(this, [=, this] { PushMove(target); }));
}
void MainCharacterController::OnSkillMove(const Vector3& target, int32_t skillID) {
    Then(skillID, Callback<void()>(this, [=, this] {
             // By now the cast may be over; then there is nothing to move.
             if (const auto cast = m_fsmMachine.Current<MainCharacterSkillState>()) cast->SetMovePos(*this, target);
         }));
}

void MainCharacterController::OnHit(int64_t /*casterID*/) {
    const auto& machine = m_fsmMachine;
    // One blow can both throw and wound. If the throw is queued already, the hit must not take its
    // place.
    if (m_dead || machine.IsOrWillBe(CharacterStateType::DEAD_STATE) || machine.Is(CharacterStateType::HIT_STATE) ||
        machine.IsOrWillBe(CharacterStateType::SKILL_STATE) || machine.WillBe(CharacterStateType::PUSH_MOVE_STATE)) {
        return;
    }
    m_fsmMachine.NextState(std::make_shared<MainCharacterHitState>());
}

bool MainCharacterController::CanUseSkill() const {
    const auto state = m_fsmMachine.GetState();
    return !m_dead && !MainCharacterBuffs::instance().IsStuckBuf() && state && state->IsCanSkill();
}

// It falls with the blow, or a second after the server's word.
void MainCharacterController::OnDead(int64_t casterID) {
    if (std::exchange(m_dead, true)) return;
    m_deadTask =
        TimeTaskManager::instance().AddTask(Callback<void()>(this, [=, this] { OnAnimationDead(casterID); }), 1);
}

void MainCharacterController::OnAnimationDead(int64_t casterID) {
    TimeTaskManager::instance().RemoveTask(std::exchange(m_deadTask, nullptr));
    // A blow seen before the server's word ends here too, as m_dead is not yet set.
    if (!m_dead || m_fsmMachine.IsOrWillBe(CharacterStateType::DEAD_STATE)) return;  // revived before it was seen
    m_fsmMachine.NextState(
        std::make_shared<MainCharacterDeadState>(CharacterManager::instance().GetCharacter(casterID).Get()));
    AutoRealize& engine = AutoRealize::instance();
    engine.ChangeMind();
    // Read before the next line switches it off, so that Alive knows whether to resume.
    m_fightsOn = engine.AutoFightState();
    if (m_fightsOn) engine.BeginAutoFight(false, kRoams);
}

void MainCharacterController::Alive() {
    TimeTaskManager::instance().RemoveTask(std::exchange(m_deadTask, nullptr));
    if (!std::exchange(m_dead, false)) return;
    if (std::exchange(GameGlobalData::instance().BStrongRelive, false) && reliveEffect) reliveEffect->Shine();
    AutoRealize::instance().StopFindWay();
    // Queued directly, because Idle refuses to leave the dead state.
    m_fsmMachine.NextState(std::make_shared<MainCharacterIdleState>());
    if (std::exchange(m_fightsOn, false)) AutoRealize::instance().BeginAutoFight(true, kRoams);
}

// The first word after a lost link: he may have fallen or come back to life meanwhile.
void MainCharacterController::SwitchState(int32_t state) {
    CharacterBase::SwitchState(state);
    // The flag is used up here, so later changes of state go no further. If he already is as the
    // server says, OnDead and Alive return early.
    if (!std::exchange(ChoiceRoleData::instance().m_b, false)) return;
    if (state & GameDefaultSet::DEAD_STATE)
        OnDead(0);
    else
        Alive();
}

void MainCharacterController::SwitchStateWhenStart(int32_t state) {
    SwitchState(state);
    if (!(state & GameDefaultSet::DEAD_STATE)) return;
    // SwitchState may have called OnDead, which leaves a second to wait. Here he has to lie there
    // at once: OnAnimationDead cancels that task, and it needs m_dead to be set.
    m_dead = true;
    OnAnimationDead(0);
}
