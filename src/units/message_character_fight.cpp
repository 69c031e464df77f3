/*
 * Turns the server's word about blows, pushes, hits, deaths and revivals into states of the unit's
 * m_machine. The methods share m_bDead as a guard: OnDead sets it at once, the fall itself follows
 * through a timer, and Alive clears the flag and both timers. Skills, pushes and the fall drop the
 * queued actions and m_moveState before the new state is set, so that an old walk does not go on
 * over it.
 */
#include "combat/skill_use_check.h"
#include "config/skill_tables.h"
#include "framework/core/scene_events.h"
#include "framework/time/server_clock.h"
#include "proto/skill.pb.h"
#include "units/character_fight_states.h"
#include "units/character_states.h"
#include "units/head_binders.h"
#include "units/push_move.h"

// What a fight does to server-driven units.

namespace {
constexpr float kFalls = 0.5f, kIsGone = 5;  // seconds after the server's word
}

// One blow at a time. Of others only the outcome is seen.
void MessageCharacterController::Skill(const ProtoNetWorkMessage::gs2c_use_skill& message) {
    const SkillDef* skill = SkillDefManager::instance().GetDataByID(message.skillid());
    const bool isBusy = m_bDead || !skill || m_machine.IsOrWillBe(CharacterStateType::SKILL_STATE);
    // No OtherSkillState will be made for this blow, so it is handed over here with the caster's
    // id and the message's time.
    if (isBusy) SkillUseCheckManager::instance().Show(m_info->m_ID, message.time());
    if (m_bDead || !skill) return;
    // Reached even while another blow runs or is due: the walk and the queue are dropped all the
    // same, only the second state is withheld.
    ClearActions();
    m_moveState = nullptr;
    if (isBusy) return;
    m_machine.NextState(std::make_shared<OtherSkillState>(*skill, message.targetid(), message.time()));
}

void MessageCharacterController::OnPushMove(int64_t /*casterID*/, const Vector3& target, int32_t /*skillID*/) {
    if (m_bDead) return;
    m_moveState = nullptr;
    ClearActions();
    m_machine.NextState(std::make_shared<PushMove<MessageCharacterController>>(target));
}
void MessageCharacterController::OnSkillMove(const Vector3& target, int32_t /*skillID*/) {
    // The cast may be running or only chosen as next, so both places are asked.
    for (const auto& cast : {m_machine.Current<OtherSkillState>(), m_machine.Next<OtherSkillState>()}) {
        if (cast) cast->SetMovePos(*this, target);
    }
}

void MessageCharacterController::FightIdle() {
    // A unit that is walking keeps its walk.
    if (m_bDead || m_moveState) return;
    ClearActions();
    m_machine.NextState(std::make_shared<OtherFightIdleState>());
}

void MessageCharacterController::OnHit(int64_t casterID) {
    if (m_bDead || m_machine.IsOrWillBe(CharacterStateType::SKILL_STATE)) return;
    if (m_machine.WillBe(CharacterStateType::PUSH_MOVE_STATE)) return;  // of the same blow
    m_machine.NextState(std::make_shared<OtherHitState>(casterID));
}

// The timers are the unit's own: set once for each death, and gone with it or with a new life.
void MessageCharacterController::OnDead(int64_t casterID) {
    auto& timers = TimeTaskManager::instance();
    if (m_info->m_objType != OBJECT_TYPE::NTYPE_PLAYER && !m_removeTask) {
        m_removeTask = timers.AddTask(Callback(this, &MessageCharacterController::DestroySelf), kIsGone);
    }
    // Has to come before m_bDead is set below, or the fall would never be scheduled. After a first
    // death the fall comes at 0.5 s and the removal at 5 s.
    if (!m_bDead) {
        m_deadTimeTask = timers.AddTask(Callback<void()>(this, [=, this] { OnAnimationDead(casterID); }), kFalls);
    }
    m_bDead = true;
    ClearSelection();
}

void MessageCharacterController::OnAnimationDead(int64_t casterID) {
    TimeTaskManager::instance().RemoveTask(std::exchange(m_deadTimeTask, nullptr));
    if (!m_bDead) return;  // revived before the blow was seen
    ClearActions();
    m_moveState = nullptr;
    // A second call must not start the fall again.
    if (m_machine.IsOrWillBe(CharacterStateType::DEAD_STATE)) return;
    m_machine.NextState(std::make_shared<OtherDeadState>(casterID));
}

void MessageCharacterController::Alive() {
    TimeTaskManager::instance().RemoveTask(std::exchange(m_deadTimeTask, nullptr));
    TimeTaskManager::instance().RemoveTask(std::exchange(m_removeTask, nullptr));
    // Standing up belongs to a real death only; for a living unit just the timers and a leftover
    // dead state are dealt with.
    if (std::exchange(m_bDead, false)) StandUp();
    if (m_machine.IsOrWillBe(CharacterStateType::DEAD_STATE)) m_machine.NextState(std::make_shared<OtherIdleState>());
}
void MessageCharacterController::StandUp() {
    if (!Model()) return;
    AddCollider();
    ShowMesh(IsShown());
    if (m_bind) m_bind->Init();
}
