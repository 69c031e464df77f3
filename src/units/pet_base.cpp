/*
 * Shows a pet, lets it grow when summoned and tells whether the player may strike it. Growth and
 * visibility may both be asked for before the model is there; m_grow and m_bShowMesh keep the wish
 * until SetClothesOver carries it out.
 */
#include "units/pet_base.h"

#include "features/guild/guild_info.h"
#include "features/team/team_manager.h"
#include "framework/helpers/helpers.h"
#include "scene/scene_helper.h"
#include "units/character_states.h"
#include "units/head_binders.h"
#include "units/pet_manager.h"

namespace {
constexpr const char* kUnknownModel = "BB_KuLou_Lv01";
}

void PetBase::Started() { SetClothes(m_info->m_modelName.empty() ? kUnknownModel : m_info->m_modelName); }

void PetBase::SetClothesOver(bool complete, SceneObject* model) {
    MessageCharacterController::SetClothesOver(complete, model);
    if (!complete) return;
    if (m_grow) PetGrow();
    CreateBind<UIMonsterBind>("MonsterBind");
    ShowMesh(m_bShowMesh);
}

void PetBase::Move(const Vector3& start, const Vector3& end, int64_t startTime, int64_t endTime) {
    MoveAtOnce(start, end, startTime, endTime);
}
void PetBase::Stop(const Vector3& start, const Vector3& /*end*/, int64_t /*startTime*/, int64_t /*endTime*/) {
    StopAt(start, 0);
}

void PetBase::SetGrow() {
    if (Model())
        PetGrow();
    else
        m_grow = true;
}

void PetBase::PetGrow() {
    const PetManager::Record* record = PetManager::instance().GetInfo(m_info->m_ID);
    // A pet without a record, or with another objType, gets ShowGrowth alone.
    if (record && record->objType == 1) Grow();
    ShowGrowth();
    TimeTaskManager::instance().AddTask({this, &PetBase::EndGrowth}, 2);
    m_grow = false;
}
// Who has set out or strikes meanwhile goes on.
void PetBase::EndGrowth() {
    if (m_machine.Is(CharacterStateType::GROW_STATE)) Idle();
}

// As far as the attack mode goes against its master.
bool PetBase::CanBeStruck() const {
    const auto mode = static_cast<PK_Model>(Helpers::playerInfo().m_pkState);
    if (m_bDead || m_masterId == Helpers::playerInfo().m_ID) return false;
    // On this map the attack mode does not matter; only the dead and the player's own are spared.
    if (SceneHelper::s_currentMapType() == Map_Type::FightLand) return true;
    if (mode == PK_Model::Peace_Model || mode == PK_Model::AttackEvil_Model) return false;
    // Troops_Model spares the pets of team members, each mode left over those of guild members.
    return mode == PK_Model::Troops_Model ? !TeamManager::instance().HaveID(m_masterId)
                                          : !GuildInfo::instance().IsGuildMember(m_masterId);
}

void PetBase::ShowMesh(bool show) {
    m_bShowMesh = show;
    // The wish is stored by now, so a model that comes later still gets it. One that is already as
    // it should be is left alone.
    if (!Model() || Model()->IsActiveSelf() == IsShown()) return;
    Model()->SetActive(IsShown());
    // Comes after the switch, so that the state sets its animation on the model as it now is.
    if (const auto state = m_machine.GetState()) state->ResetAnimat(*this);
}
