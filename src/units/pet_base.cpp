#include "units/pet_base.h"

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
    if (record && record->objType == 1) Grow();
    ShowGrowth();
    TimeTaskManager::instance().AddTask({this, &PetBase::EndGrowth}, 2);
    m_grow = false;
}
// Who has set out meanwhile walks on.
void PetBase::EndGrowth() {
    if (!m_moveState) Idle();
}

void PetBase::ShowMesh(bool show) {
    m_bShowMesh = show;
    if (!Model() || Model()->IsActiveSelf() == IsShown()) return;
    Model()->SetActive(IsShown());
    if (const auto state = m_machine.GetState()) state->ResetAnimat(*this);
}
