/*
 * Carries out idling, moods, walking, being hit, dying and digging for server-driven units. Where
 * a state has an animator parameter, it is switched on at entry and off at release; in between,
 * updates and clip events decide when to ask for the next state. Timers only set flags, which
 * Update reads at its next step. A death can have two phases, a slide away from the killer and
 * then the sinking of the body.
 */
#include "units/character_states.h"

#include "features/mining/npc_mine.h"
#include "framework/helpers/helpers.h"
#include "framework/resources/audio_play_helper.h"
#include "platform/world/animator.h"
#include "platform/world/navigation.h"
#include "units/character_manager.h"
#include "units/head_binders.h"
#include "units/npc_base.h"

namespace {
using Unit = MessageCharacterController;
constexpr float kMoodEvery = 10;

// For parameters that not every model has: a missing one is passed over.
void Switch(Unit& unit, const char* parameter, bool on) {
    if (unit.HasAnimator(parameter)) unit.SetAnimator(parameter, on);
}

// Monsters, pets and carriages.
bool IsBeast(const Unit& unit) {
    const OBJECT_TYPE kind = unit.Info()->m_objType;
    return kind != OBJECT_TYPE::NTYPE_PLAYER && kind != OBJECT_TYPE::NTYPE_NPC;
}
// Tells whose body stays to slide and sink: carriages in any case, monsters only with m_deadType
// 0.
bool LiesDown(const Unit& unit) {
    const GameCharacterInfo& info = *unit.Info();
    return info.m_objType == OBJECT_TYPE::NTYPE_CARRIAGE ||
           (info.m_objType == OBJECT_TYPE::NTYPE_MONSTER && info.m_deadType == 0);
}
}  // namespace

void TimedState::EndAfter(float seconds) {
    // Call it once per state: a second call would overwrite m_timer, and Cancel could no longer
    // reach the first task.
    m_timer = TimeTaskManager::instance().AddTask(Callback(this, &TimedState::Over), seconds);
}
void TimedState::Cancel() { TimeTaskManager::instance().RemoveTask(std::exchange(m_timer, nullptr)); }

void OtherIdleState::Enter(Unit& unit) {
    ResetAnimat(unit);
    // Only these get a timer. For all others, mines included, m_isOver stays false and idling
    // lasts until something else is requested.
    if (dynamic_cast<NPCBase*>(&unit) && !dynamic_cast<NPCMine*>(&unit)) EndAfter(kMoodEvery);
}
void OtherIdleState::Update(Unit& unit) {
    if (m_isOver) unit.Machine().NextState(std::make_shared<OtherMoodState>());
}
void OtherIdleState::Release(Unit& unit) {
    TimedState::Release(unit);
    Switch(unit, "idle", false);
}
void OtherIdleState::ResetAnimat(Unit& unit) { Switch(unit, "idle", true); }

void OtherMoodState::Enter(Unit& unit) {
    const auto& model = unit.MeshController();
    // With no model there is no clip to measure, so the mood passes after 1 s and idling starts
    // its 10 s again.
    if (!model) return EndAfter(1);
    if (!unit.HasAnimator("mood")) return;
    unit.SetAnimator("mood", true);
    EndAfter(model->animator()->ClipLength());
}
void OtherMoodState::Update(Unit& unit) {
    if (m_isOver) unit.Machine().NextState(std::make_shared<OtherIdleState>());
}
void OtherMoodState::Release(Unit& unit) {
    TimedState::Release(unit);
    Switch(unit, "mood", false);
}

void OtherFightIdleState::Update(Unit& unit) {
    const auto& machine = unit.Machine();
    // A skill or death already waiting as the next state must not be replaced by idling.
    if (m_isOver && !machine.WillBe(CharacterStateType::SKILL_STATE) && !machine.WillBe(CharacterStateType::DEAD_STATE))
        unit.Idle();
}

void OtherMoveState::Enter(Unit& unit) {
    m_stop = false;
    ResetAnimat(unit);
    m_path->StartTimeCount();
}
void OtherMoveState::ResetAnimat(Unit& unit) {
    // Monsters get by with the parameter alone; other kinds also start the clip directly.
    if (unit.Info()->m_objType != OBJECT_TYPE::NTYPE_MONSTER) unit.Play("move");
    unit.SetAnimator("move", true);
}
void OtherMoveState::Update(Unit& unit) {
    if (m_stop) return;
    const CharacterMoveData& next = m_path->GetPos(unit);
    // Copied, because next refers to the path's own data, which a later call overwrites.
    const Vector3 way = next.m_dir;
    // The path knows only x and z, so the unit keeps its present height.
    unit.PlaceAt({next.m_pos.x, unit.Object().Position().y, next.m_pos.z});
    unit.FaceTo(unit.Object().Position() + way);
}
void OtherMoveState::Release(Unit& unit) {
    unit.SetAnimator("move", false);
    // These states begin where the unit stands, so it must not jump to the end of its path first.
    for (const auto stays :
         {CharacterStateType::DEAD_STATE, CharacterStateType::HIT_STATE, CharacterStateType::PUSH_MOVE_STATE}) {
        if (unit.Machine().WillBe(stays)) return;
    }
    if (m_stop) return;
    const CharacterMoveData& last = m_path->GetLastPos(unit);
    const Vector3 at = unit.Object().Position(), way = last.m_dir;
    // Small gaps are left alone, larger ones closed at once: with the end at x 10 and height 0, a
    // unit at 9.2 stays, one at 8.5 is put at 10.
    if (Distance({at.x, 0, at.z}, last.m_pos) <= 1) return;
    unit.PlaceAt({last.m_pos.x, at.y, last.m_pos.z});
    unit.Info()->m_dir = way;
    unit.FaceTo(unit.Object().Position() + way);
}

void OtherHitState::Enter(Unit& unit) {
    unit.SetAnimator("hit", true);
    const GamePlayerInfo& info = *unit.Info();
    if (const auto caster = CharacterManager::instance().GetCharacter(m_casterID)) unit.FaceTo(caster->Info()->m_pos);
    // Beasts bring a sound of their own; for people it depends on the sex.
    AudioPlayHelper::PlaySFX(IsBeast(unit) ? info.m_hitMusicID
                                           : Helpers::GetStateSoundID(CharacterStateType::HIT_STATE, info.m_sex));
}
void OtherHitState::Release(Unit& unit) { unit.SetAnimator("hit", false); }
void OtherHitState::OnEvent(Unit& unit, const std::string& text) {
    if (text != "HitOver") return;
    // The clip's end is what finishes this state, as it has no timer. The parameter goes off at
    // once instead of waiting for Release.
    unit.Idle();
    unit.SetAnimator("hit", false);
}
void OtherHitState::ResetAnimat(Unit& unit) { unit.SetAnimator("hit", true); }

void OtherDeadState::Enter(Unit& unit) {
    unit.SetAnimator("dead", true);
    unit.CloseAllStateEffect();
    unit.ClearActions();
    if (!IsBeast(unit)) return;
    const GamePlayerInfo& info = *unit.Info();
    AudioPlayHelper::PlaySFX(info.m_deadMusicID);
    const auto killer = CharacterManager::instance().GetCharacter(m_casterID);
    // Id 0 means that no killer is known, and a killer may also be gone by now; then the body
    // falls on the spot.
    if (m_casterID != 0 && killer) FallBack(unit, *killer);
    if (!LiesDown(unit)) return;
    // Three seconds for the fall and the slide before the body starts to sink.
    m_sink = TimeTaskManager::instance().AddTask(Callback(this, &OtherDeadState::Display), 3);
    if (unit.m_bind) unit.m_bind->Clear();
    unit.DropCollider();
}

void OtherDeadState::FallBack(Unit& unit, const CharacterBase& killer) {
    const GamePlayerInfo& info = *unit.Info();
    m_dir = (info.m_pos - killer.Info()->m_pos).Normalized();
    unit.FaceTo(killer.Info()->m_pos);
    if (info.m_objType == OBJECT_TYPE::NTYPE_PET) return;
    if (info.m_deadType != 0) unit.ShowDeath();
    // Starting the counter is what makes Update slide the body. A body that does not lie down is
    // hidden at once, along with its plate and collider.
    if (LiesDown(unit)) {
        m_counter.emplace();
    } else {
        unit.ShowMesh(false);
        if (unit.m_bind) unit.m_bind->Clear();
        unit.DropCollider();
    }
}

void OtherDeadState::Display() { m_isDisplay = true; }

void OtherDeadState::Update(Unit& unit) {
    if (m_isDisplay) {
        unit.SetAgentState(false);  // it would hold the body on the ground
        // Counted per update, not per second: 100 updates lower the model by 1.5. Only the model
        // moves, the unit's object stays.
        m_offer.y -= 0.015f;
        if (unit.MeshController()) unit.MeshController()->Object().SetLocalPosition(m_offer);
    } else if (m_counter) {
        const GamePlayerInfo& info = *unit.Info();
        // Fast at first, then slowing: at speed 3 the body is 3 away after 0.25 s and 6 after 1 s.
        // Each place is reckoned from m_pos, not added to the last one.
        unit.Object().SetPosition(info.m_pos + m_dir * std::sqrt(m_counter->GetPassTime()) * info.m_speed * 2);
    }
}

void OtherDeadState::Release(Unit& unit) {
    // Undoes what dying changed, so that a revived unit stands on the ground again; a sink still
    // pending must not fire later.
    TimeTaskManager::instance().RemoveTask(m_sink);
    unit.SetAgentState(true);
    if (unit.MeshController()) unit.MeshController()->Object().SetLocalPosition({});
    unit.SetAnimator("dead", false);
    unit.SetAnimator("deadOver", false);
}
void OtherDeadState::OnEvent(Unit& /*unit*/, const std::string& text) {
    // Ends the slide where the body is; the sinking has its own timer and still follows.
    if (text == "DeadOver") m_counter.reset();
}
void OtherDeadState::ResetAnimat(Unit& unit) {
    unit.SetAnimator("dead", true);
    unit.CloseAllStateEffect();
}

void OtherMineState::Enter(Unit& unit) {
    // The mine may be gone by now; the unit then digs without turning.
    if (npc) unit.FaceTo(npc->Object().Position());
    unit.SetAnimator("wakuang", true);
}
