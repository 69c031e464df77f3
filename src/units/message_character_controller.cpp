/*
 * Carries out on a unit what the server reports, by putting states into its machine. Timed actions
 * wait in m_actionQueue and are started by Frame, while walks, teleports and a death found on
 * arrival go to the machine directly. m_moveState is the open walk: MoveAtOnce makes or extends
 * it, StopAt and Teleport close it, and Idle takes it up again after an interruption.
 * m_hasCurAction means that the front of the queue is running, so the two must change together.
 * The rest fits collider, weapon and name plate to a loaded model.
 */
#include "units/message_character_controller.h"

#include "framework/core/scene_events.h"
#include "framework/time/server_clock.h"
#include "game/game_global_data.h"
#include "platform/world/bodies.h"
#include "platform/world/mesh.h"
#include "units/character_manager.h"
#include "units/character_states.h"
#include "units/head_binders.h"
#include "units/weapon.h"

MessageCharacterMachine::MessageCharacterMachine() { NextState(std::make_shared<OtherIdleState>()); }

void MessageCharacterController::Created() {
    CharacterBase::Created();
    mMainCharacter = false;
}

void MessageCharacterController::FixedStep() { m_machine.Update(*this); }

// One action begins in a frame at most, in the order in which they came. None breaks off a blow, or wakes the dead.
void MessageCharacterController::Frame() {
    if (m_actionQueue.empty() || m_machine.IsOrWillBe(CharacterStateType::SKILL_STATE) ||
        m_machine.IsOrWillBe(CharacterStateType::DEAD_STATE)) {
        return;
    }
    if (m_hasCurAction) {
        const auto next = std::next(m_actionQueue.begin());
        // The time holds back only a follower; a first action starts at once. If the next is due
        // at 5000, it waits at a clock of 5000 and begins at 5001, when the front is popped.
        if (next == m_actionQueue.end() || next->m_time >= ServerClock::Milliseconds()) return;
        m_actionQueue.pop_front();
    }
    m_hasCurAction = true;
    m_machine.NextState(m_actionQueue.front().m_state);
}

void MessageCharacterController::AddAction(std::shared_ptr<MessageCharacterState> state, int64_t time) {
    m_actionQueue.push_back({std::move(state), time});
}
void MessageCharacterController::ClearActions() {
    m_actionQueue.clear();
    // Idle reads the front whenever this is set, so it must not outlive the actions.
    m_hasCurAction = false;
}

std::shared_ptr<OtherMoveState> MessageCharacterController::FindMoveState() const {
    if (auto current = m_machine.Current<OtherMoveState>()) return current;
    if (auto next = m_machine.Next<OtherMoveState>()) return next;
    return m_actionQueue.empty() ? nullptr : std::dynamic_pointer_cast<OtherMoveState>(m_actionQueue.back().m_state);
}

// What it does.

void MessageCharacterController::Idle() {
    if (m_bDead || m_machine.WillBe(CharacterStateType::SKILL_STATE)) return;
    // A walk that was interrupted goes on, from the queue or at once; a rest that is over does not come back.
    if (std::exchange(m_hasCurAction, false) && m_actionQueue.front().m_state->KindOf(CharacterStateType::IDLE_STATE)) {
        // Any other kind stays in front, and with the flag now false Frame starts it again.
        m_actionQueue.pop_front();
    }
    // With actions still waiting, the unit rests instead and Frame goes on with them.
    if (m_moveState && m_actionQueue.empty()) return m_machine.NextState(m_moveState);
    m_machine.NextState(std::make_shared<OtherIdleState>());
}

void MessageCharacterController::ShowIdle() {
    if (m_bDead || m_moveState) return;
    ClearActions();
    m_machine.NextState(std::make_shared<OtherShowIdleState>());
}

void MessageCharacterController::Grow() {
    if (m_bDead || m_machine.Is(CharacterStateType::DEAD_STATE)) return;
    ClearActions();
    m_machine.NextState(std::make_shared<OtherGrowState>());
}

void MessageCharacterController::Teleport(const Vector3& position) {
    // Its walk ends there.
    if (const auto walk = std::exchange(m_moveState, nullptr)) walk->PosNode(position, position, 0, 0, false);
    // Idle may follow only now, with no open walk and no queued action left that could go on.
    ClearActions();
    Idle();
    PlaceAt(position);
}

bool MessageCharacterController::MoveAtOnce(const Vector3& start, const Vector3& end, int64_t startTime,
                                            int64_t endTime) {
    if (m_machine.IsOrWillBe(CharacterStateType::DEAD_STATE)) return false;
    const bool isNew = !m_moveState;
    if (isNew) {
        ClearActions();  // the rest after the last walk
        m_moveState = std::make_shared<OtherMoveState>();
    }
    m_moveState->PosNode(start, end, startTime, endTime, false);
    // A walk already running takes the new stretch by itself; the machine is called only for a new
    // one or when another state came between.
    if (isNew || !m_machine.Is(CharacterStateType::MOVE_STATE)) m_machine.NextState(m_moveState);
    return true;
}

bool MessageCharacterController::StopAt(const Vector3& point, int64_t time) {
    if (!m_moveState) return false;
    // Closed before the test for death, so Idle finds no walk to take up should the unit live
    // again.
    const auto move = std::exchange(m_moveState, nullptr);
    if (m_machine.IsOrWillBe(CharacterStateType::DEAD_STATE)) return false;
    move->PosNode(point, point, time, time, false);
    AddAction(std::make_shared<OtherIdleState>(), time);
    return true;
}

void MessageCharacterController::SwitchState(int32_t state) {
    CharacterBase::SwitchState(state);
    if (state & GameDefaultSet::DEAD_STATE) OnDead(0);
}

void MessageCharacterController::SwitchStateWhenStart(int32_t state) {
    CharacterBase::SwitchState(state);
    // Tests one bit, so other states may be set beside it. Unlike SwitchState this does not go
    // through OnDead, and a unit already lying there is left as it is.
    if (!(state & GameDefaultSet::DEAD_STATE)) return;
    if (m_bDead && m_machine.Is(CharacterStateType::DEAD_STATE)) return;
    m_bDead = true;
    m_machine.NextState(std::make_shared<OtherDeadState>());
}

// How it is seen and touched.

void MessageCharacterController::Invisible(bool on) {
    if (on) ClearSelection();
    if (m_collider) m_collider->SetEnabled(!on);
    // IsShown has the last word, not the argument, as a kind of unit may override it.
    ShowMesh(IsShown());
    if (m_bind) m_bind->SetEnable(!on);
}

void MessageCharacterController::OnClick() { Raise(SceneEventEnum::SeleteCharacterChange, this); }

void MessageCharacterController::ClearSelection() {
    auto& selected = GameGlobalData::instance().m_seleteChatacter;
    // Called for any unit that hides or goes, so the selection of another must be left alone.
    if (!selected.Points(this)) return;
    selected = nullptr;
    Raise(SceneEventEnum::SeleteCharacterChange, nullptr);
}

void MessageCharacterController::Destroyed() {
    ClearSelection();
    CharacterBase::Destroyed();
}

void MessageCharacterController::DestroySelf() { CharacterManager::instance().DelCharacterUnit(m_info->m_ID); }

// A model may finish after the unit has moved or died: it is put at the record's place, gets a
// collider only if alive, and takes on the animation of the current state.
void MessageCharacterController::MeshSetOver() {
    if (const auto current = m_machine.GetState()) {
        Object().SetPosition(m_info->m_pos);
        if (!m_bDead) AddCollider();
        current->ResetAnimat(*this);
    }
    CharacterBase::MeshSetOver();
}

void MessageCharacterController::SetCharacterBoxCollider(float radius, float hight) {
    // Half the height as centre puts the capsule on the ground: a height of 2 is centred at 1. A
    // radius of 0 changes nothing.
    if (radius != 0 && m_collider) m_collider->SetCapsule({0, hight * 0.5f, 0}, radius * 1.5f, hight);
}
void MessageCharacterController::AddCollider() {
    if (!isHaveCollider) return;
    if (!m_collider) m_collider = Object().Add<Body>();
    SetCharacterBoxCollider(m_info->m_radius, m_info->m_hight);
}
void MessageCharacterController::DropCollider() {
    if (m_collider) m_collider->Remove();
}

void MessageCharacterController::SetClothesOver(bool complete, SceneObject* model) {
    if (!complete || !model) return;
    CharacterBase::SetClothesOver(complete, model);
    const WeaponLook weapon = GetWeaponLook();
    if (!weapon.mesh.empty()) m_meshController->SetWeapon(weapon.mesh, weapon.strong, weapon.start, false);
    if (m_isAttackChange && m_bind) m_bind->ChangeNameColorByAttack(true);
    if (m_isInvisible) Invisible(true);  // only now there is a body and a plate to hide
}

void MessageCharacterController::SetClothesOverWithOutMonster(bool complete, SceneObject* model) {
    SetClothesOver(complete, model);
}

void MessageCharacterController::ChangeModelMesh() {
    if (!m_meshController) return SetClothes(m_info->m_modelName);  // the first ones are still on their way
    // Taken off the old model before that is replaced; HangWing fastens it again once the new one
    // is there.
    if (m_wing) m_wing->Object().SetParent(nullptr);
    InitResource(m_info->m_modelName, Callback(this, &MessageCharacterController::ChangeModelMeshOver));
}

void MessageCharacterController::ChangeModelMeshOver(bool complete, SceneObject* model) {
    if (!complete || !model) return;
    m_meshController->AddEventListener(Callback(static_cast<CharacterBase*>(this), &CharacterBase::OnEvent));
    ShowColor();
    HangWing();
    // A model that loads while the unit is hidden must stay hidden.
    model->SetActive(IsShown());
    ChangeWeaponMesh();
}

void MessageCharacterController::ChangeWeaponMesh() {
    const WeaponLook weapon = GetWeaponLook();
    if (m_meshController) m_meshController->ChangeWeaponMesh(weapon.mesh, 2, weapon.strong, weapon.start, false);
}

void MessageCharacterController::ShowMesh(bool show) {
    if (Model()) Model()->SetActive(show);
}
