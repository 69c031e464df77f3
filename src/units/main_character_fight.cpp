#include "combat/auto_realize.h"
#include "combat/buffs.h"
#include "framework/core/game_events.h"
#include "units/main_character_states.h"

// What a fight does to the own figure. The states of casting, being hit, being pushed and dying are asked for here once
// they stand; until then it bears all with patience.

void MainCharacterController::FightIdle() { Idle(); }
void MainCharacterController::PushMove(const Vector3& /*position*/) {}
void MainCharacterController::OnPushMove(int64_t /*casterID*/, const Vector3& /*target*/, int32_t /*skillID*/) {}
void MainCharacterController::OnSkillMove(const Vector3& /*target*/, int32_t /*skillID*/) {}
void MainCharacterController::OnHit(int64_t /*casterID*/) {}

bool MainCharacterController::CanUseSkill() const {
    const auto state = m_fsmMachine.GetState();
    return !m_dead && !MainCharacterBuffs::instance().IsStuckBuf() && state && state->IsCanSkill();
}

void MainCharacterController::OnDead(int64_t casterID) {
    if (!std::exchange(m_dead, true)) OnAnimationDead(casterID);
}
void MainCharacterController::OnAnimationDead(int64_t /*casterID*/) {
    m_dead = true;
    AutoRealize::instance().StopFindWay();
}
void MainCharacterController::Alive() {
    m_dead = false;
    Idle();
}

void MainCharacterController::SwitchStateWhenStart(int32_t state) {
    SwitchState(state);
    if (state & GameDefaultSet::DEAD_STATE) OnAnimationDead(0);
}
