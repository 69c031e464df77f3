/*
 * Dresses another player's figure and keeps his model and ring in step with what may be seen.
 * IsShown weighs the flag set through ShowMesh, the global switch for player meshes, the map and
 * invisibility against each other. Moving and stopping touch only the ring, while ShowMesh settles
 * ring and model together.
 */
#include "units/player_base.h"

#include "config/item_tables.h"
#include "framework/helpers/helpers.h"
#include "game/game_global_data.h"
#include "scene/scene_helper.h"
#include "units/character_halo.h"
#include "units/character_states.h"
#include "units/player_manager.h"

void PlayerBase::Started() {
    SetClothes(m_info->m_modelName.empty() ? Helpers::SelectModels(m_info->m_career, m_info->m_sex)
                                           : m_info->m_modelName);
    CreateRing();
}

void PlayerBase::SetClothesOver(bool complete, SceneObject* model) {
    MessageCharacterController::SetClothesOver(complete, model);
    if (!complete) return;
    // An id that is set but has no row in the item table gets this fallback mesh; 0 is left alone.
    if (m_info->m_weaponConfigID != 0 && !ItemDefManager::instance().GetDataByID(m_info->m_weaponConfigID)) {
        m_meshController->SetWeapon("WQ_LV01_MuJian", m_info->m_weaponStrong, m_info->m_weaponStart, false);
    }
    // The model has only now arrived, so a show or hide decided while it was loading takes effect
    // here.
    ShowMesh(m_bShowMesh);
}

void PlayerBase::Move(const Vector3& start, const Vector3& end, int64_t startTime, int64_t endTime) {
    if (MoveAtOnce(start, end, startTime, endTime)) ShowHideRing(true);
}
void PlayerBase::Stop(const Vector3& start, const Vector3& /*end*/, int64_t startTime, int64_t /*endTime*/) {
    if (StopAt(start, startTime)) ShowHideRing(false);
}

void PlayerBase::Mine(CharacterBase* npc) {
    if (!m_machine.Is(CharacterStateType::Mine_STATE)) m_machine.NextState(std::make_shared<OtherMineState>(npc));
}

void PlayerBase::CreateRing() {
    mRing = CreateHalo(*this, mRing);
    // The ring can be made in mid-walk, so it starts from the present move state.
    ShowHideRing(m_moveState != nullptr);
}
void PlayerBase::ShowHideRing(bool show) {
    if (mRing) mRing->Object().SetActive(show && IsShown());
}

// The opponent in the arena stays in sight, however many are drawn elsewhere.
bool PlayerBase::IsShown() const {
    // Invisibility beats the rest: it hides the player even on the FightLand map, where a false
    // m_bShowMesh doesn't.
    const bool isWanted = m_bShowMesh && GameGlobalData::instance().m_isShowPlayerMesh;
    return !m_isInvisible && (isWanted || SceneHelper::s_currentMapType() == Map_Type::FightLand);
}
bool PlayerBase::CanBeStruck() const { return PlayerManager::instance().CanKill(*this); }
void PlayerBase::ShowMesh(bool show) {
    m_bShowMesh = show;
    // The ring comes before the early return, because it must be right even without a model or
    // when the model needs no switching.
    ShowHideRing(m_moveState != nullptr);
    if (!Model() || Model()->IsActiveSelf() == IsShown()) return;
    Model()->SetActive(IsShown());
    if (const auto state = m_machine.GetState()) state->ResetAnimat(*this);
}
