/*
 * Turns the joystick, events and calls from elsewhere into states of the player's unit, and
 * dresses it from the player's record. Created takes that record and subscribes to the events,
 * Started asks for the model, and FixedStep runs the present state. The walking methods write a
 * direction into the record and queue a state, which becomes current only later; hence the tests
 * for what the machine is and what it will be. Models arrive through callbacks, after which weapon
 * and wing are put on.
 */
#include "units/main_character_controller.h"

#include "combat/auto_realize.h"
#include "combat/buffs.h"
#include "config/map_config.h"
#include "framework/core/game_events.h"
#include "framework/core/scene_events.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "game/game_global_data.h"
#include "platform/world/bodies.h"
#include "player/player_data.h"
#include "scene/map_data.h"
#include "units/character_halo.h"
#include "units/character_states.h"
#include "units/head_binders.h"
#include "units/main_character_states.h"
#include "units/weapon.h"

namespace {
constexpr int32_t kEnterSafeText = 300001001, kLeaveSafeText = 300001002;

// Only x and z count, height does not. A map without the section has no safe place, and RedVillage
// areas do not count as one.
bool IsSafe(const Vector3& position) {
    const XmlConfigMap* map = GameGlobalData::instance().mapData().m_mapData;
    const auto* section = map ? map->Get<SafeAreaXmlConfig>() : nullptr;
    return section && std::any_of(section->m_data.begin(), section->m_data.end(), [&](const SafeAreaInfo& area) {
               return area.m_areaType != AreaInfo_Type::RedVillage && area.m_rect.Contains({position.x, position.z});
           });
}
}  // namespace

MainCharacterMachine::MainCharacterMachine() { NextState(std::make_shared<MainCharacterIdleState>()); }

void MainCharacterController::Created() {
    CharacterBase::Created();
    Object().SetName("MainCharacterController");
    mMainCharacter = true;
    m_info = Helpers::playerData().m_info;
    Object().SetPosition(m_info->m_pos);
    Body* body = Object().Add<Body>();
    body->SetCapsule({0, 1, 0}, 0.5f, 2);
    body->moves = true;
    // Destroy has to take back each of these, or an event could reach a unit that is gone.
    Listen(UIEventEnum::MainPlayerClotheChange, this, &MainCharacterController::ChangeModelMesh);
    Listen(UIEventEnum::MainPlayerWeaponChange, this, &MainCharacterController::ChangeWeaponMesh);
    Listen(UIEventEnum::MainPlayerRingChange, this, &MainCharacterController::ChangeRingMesh);
    Listen(UIEventEnum::ControlKey_Move, this, &MainCharacterController::Move);
    Listen(UIEventEnum::ControlKey_Stop, this, &MainCharacterController::Stop);
    Listen(GameEventEnum::Use_Skill, this, &MainCharacterController::Skill);
}

void MainCharacterController::Started() {
    SetClothes(m_info->m_modelName.empty() ? Helpers::SelectModels(m_info->m_career, m_info->m_sex)
                                           : m_info->m_modelName);
    auto* light = GameUnitCreater::CreateGameUnit<CharacterRelive>();
    light->Object().SetParent(&Object());
    light->Object().SetLocalPosition({});
    reliveEffect = light;
    CheckInSafe(true);
    ChangeRingMesh();
}

void MainCharacterController::FixedStep() {
    // The state steps before automatic play, which thus decides on the outcome of this step.
    m_fsmMachine.Update(*this);
    AutoRealize::instance().FixedStep();
}

void MainCharacterController::Destroy() {
    StopListening(UIEventEnum::MainPlayerClotheChange, this, &MainCharacterController::ChangeModelMesh);
    StopListening(UIEventEnum::MainPlayerWeaponChange, this, &MainCharacterController::ChangeWeaponMesh);
    StopListening(UIEventEnum::MainPlayerRingChange, this, &MainCharacterController::ChangeRingMesh);
    StopListening(UIEventEnum::ControlKey_Move, this, &MainCharacterController::Move);
    StopListening(UIEventEnum::ControlKey_Stop, this, &MainCharacterController::Stop);
    StopListening(GameEventEnum::Use_Skill, this, &MainCharacterController::Skill);
    // Otherwise the delayed fall would still be due after the unit has gone.
    TimeTaskManager::instance().RemoveTask(std::exchange(m_deadTask, nullptr));
    CharacterBase::Destroy();
}

// Standing and walking.

void MainCharacterController::Move(const Vector3& joystick) {
    const auto& machine = m_fsmMachine;
    if (m_dead || machine.IsOrWillBe(CharacterStateType::DEAD_STATE) || machine.Is(CharacterStateType::SKILL_STATE) ||
        MainCharacterBuffs::instance().IsStuckBuf()) {
        return;
    }
    // The stick's y becomes z: {0, 1} gives {0, 0, 1}. m_dir keeps this unturned, while MoveTo
    // gets it turned by s_controlKeyRotoation.
    m_dir = {joystick.x, 0, joystick.y};
    MoveTo(GameDefaultSet::s_controlKeyRotoation * m_dir);
}

void MainCharacterController::MoveTo(const Vector3& direction) {
    const auto state = m_fsmMachine.GetState();
    if (m_fsmMachine.Is(CharacterStateType::DEAD_STATE)) return;
    // Written even if no new state follows, since one walk state serves for changing directions,
    // and MainCharacterSkillState::Enter faces this way.
    m_info->m_dir = direction;
    if (!m_fsmMachine.Is(CharacterStateType::MOVE_STATE) && state->IsCanMove()) {
        m_fsmMachine.NextState(std::make_shared<MainCharacterMoveState>());
    }
}

void MainCharacterController::Stop() {
    const auto& machine = m_fsmMachine;
    if (machine.IsOrWillBe(CharacterStateType::DEAD_STATE) || machine.Is(CharacterStateType::SKILL_STATE)) return;
    Idle();
    m_dir = {};
    // Letting go of the stick ends an automatic walk, but not one for which FindMapState holds.
    AutoRealize& walker = AutoRealize::instance();
    if (walker.AutoMoveState() && !walker.FindMapState()) walker.StopFindWay();
}

void MainCharacterController::Idle() {
    const auto& machine = m_fsmMachine;
    // With a walk queued he does not count as idle: if the stick is pushed and let go before the
    // state changes, idle must still be queued in the walk's place.
    const bool isIdle = machine.Is(CharacterStateType::IDLE_STATE) && !machine.WillBe(CharacterStateType::MOVE_STATE);
    // A queued blow is left alone as well, so that Stop cannot swallow it.
    if (m_dead || isIdle || machine.Is(CharacterStateType::DEAD_STATE) || machine.Is(CharacterStateType::SKILL_STATE) ||
        machine.WillBe(CharacterStateType::SKILL_STATE)) {
        return;
    }
    m_fsmMachine.NextState(std::make_shared<MainCharacterIdleState>());
}

void MainCharacterController::Mine() {
    if (m_dead || m_fsmMachine.Is(CharacterStateType::Mine_STATE)) return;
    m_fsmMachine.NextState(std::make_shared<MainCharacterMineState>());
}

void MainCharacterController::FindNextWay() { AutoRealize::instance().FindNextWay(); }

void MainCharacterController::Teleport(const Vector3& position) {
    SetAgentState(false);
    // A throw that is still waiting would drag him away from the new place.
    TimeTaskManager::instance().RemoveTask(std::exchange(m_throw, nullptr));
    AutoRealize::instance().StopFindWay();
    Idle();
    // Idle only queues a state, so a walk is still the current one here and has to hear of the
    // jump.
    if (const auto move = m_fsmMachine.Current<MainCharacterMoveState>()) move->Teleport();
    PlaceAt(position);
    SetAgentState(true);
}

void MainCharacterController::CheckInSafe(bool isInit) {
    const bool isSafe = IsSafe(m_info->m_pos);
    // The exchange stands first so that the record is set even at the start, when nothing is said.
    // Later only a change speaks: from false to true gives kEnterSafeText, from true to true gives
    // nothing.
    if (isSafe == std::exchange(m_info->m_bInSafeArea, isSafe) || isInit) return;
    Helpers::Say(isSafe ? kEnterSafeText : kLeaveSafeText);
    Raise(UIEventEnum::MapFlag, isSafe);
}

// What it wears.

void MainCharacterController::MeshSetOver() {
    CharacterBase::MeshSetOver();
    // The new mesh knows nothing of the state he is in, so the state sets its animation again.
    if (const auto current = m_fsmMachine.GetState()) current->ResetAnimat(*this);
}

void MainCharacterController::SetClothesOver(bool complete, SceneObject* model) {
    CharacterBase::SetClothesOver(complete, model);
    if (!complete) return;
    const WeaponLook weapon = GetWeaponLook();
    // A weapon changed while the first model was loading comes on here, as ChangeWeaponMesh had no
    // mesh controller to give it to.
    if (!weapon.mesh.empty()) m_meshController->SetWeapon(weapon.mesh, weapon.strong, weapon.start, true);
    if (m_isAttackChange && m_bind) m_bind->ChangeNameColorByAttack(true);
}

void MainCharacterController::ChangeModelMesh() {
    if (!m_meshController) return SetClothes(m_info->m_modelName);  // the first ones are still on their way
    // Taken off the old model before that is replaced; ChangeModelMeshOver hangs it on the new
    // one.
    if (m_wing) m_wing->Object().SetParent(nullptr);
    InitResource(m_info->m_modelName, Callback(this, &MainCharacterController::ChangeModelMeshOver));
}

void MainCharacterController::ChangeModelMeshOver(bool complete, SceneObject* model) {
    if (!complete) return;
    model->SetLocalRotation({});
    // OnEvent is virtual, so this ends in the override of this class, which hands the text to the
    // state. MainCharacterHitState gets its "HitOver" that way.
    m_meshController->AddEventListener(Callback(static_cast<CharacterBase*>(this), &CharacterBase::OnEvent));
    ShowColor();
    ChangeWeaponMesh();
    HangWing();
}

void MainCharacterController::ChangeWeaponMesh() {
    const WeaponLook weapon = GetWeaponLook();
    if (!weapon.mesh.empty()) Helpers::instance().IsChangeWeapon = true;
    if (m_meshController) m_meshController->ChangeWeaponMesh(weapon.mesh, 1, weapon.strong, weapon.start, true);
}

// The old halo goes in and the one to keep comes out, so this serves for the first ring as well as
// for a change.
void MainCharacterController::ChangeRingMesh() { mRing = CreateHalo(*this, mRing); }
void MainCharacterController::ShowHideRing(bool show) {
    if (mRing) mRing->Object().SetActive(show);
}

void MainCharacterController::Invisible(bool on) {
    ShowColor();
    // The selection is dropped only if it is his own unit, compared by id; another target stays
    // selected.
    if (on && GameGlobalData::instance().m_seleteChatacter &&
        GameGlobalData::instance().m_seleteChatacter->Info()->m_ID == m_info->m_ID) {
        GameGlobalData::instance().Select(nullptr);
    }
    Weapon* weapon = m_meshController ? m_meshController->m_weapon.Get() : nullptr;
    WeaponControll* look = weapon ? weapon->MeshController().Get() : nullptr;
    // Without isEffect the effect is left as it is, so that becoming visible again does not switch
    // it on.
    if (look && look->m_effect && look->isEffect) look->m_effect->SetActive(!on);
}

// Of the properties only the level is passed on from here.
void MainCharacterController::OnChangeState(int32_t property, int64_t /*data*/) {
    if (static_cast<Property_Type>(property) == Property_Type::Level) Raise(GameEventEnum::Level_Up, this);
}
