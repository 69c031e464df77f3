/*
 * Shows a carriage that the server moves: Move feeds its path into one lasting move state, whose
 * Update shifts and turns the unit, and Stop ends that state and puts the unit at its final place.
 * Heights sent by the server are not used while moving or stopping.
 */
#include "features/escort/carriage_base.h"

#include "config/monster_tables.h"
#include "platform/objects/clock.h"
#include "units/head_binders.h"

namespace {
constexpr const char* kUnknownModel = "Monster_506_Mache_01";
}

void CarriageMoveState::Update(MessageCharacterController& unit) {
    if (m_stop) return;
    const Vector3 from = unit.Object().Position(), next = m_path->GetPos(unit).m_pos;
    const Vector3 way{next.x - from.x, 0, next.z - from.z};
    // Without a horizontal step there is no direction to look in, so the old rotation stays.
    if (way.x != 0 || way.z != 0) {
        // The frame time is the share of the remaining turn: a frame of 0.02 s turns by 2% of it,
        // so the turn slows down towards its end.
        unit.Object().SetRotation(Quaternion::Slerp(unit.Object().Rotation(), Quaternion::Look(way), Clock::Delta()));
    }
    unit.PlaceAt({next.x, from.y, next.z});
}

void CarriageBase::Started() {
    m_def = MonsterPropertyDefManager::instance().GetDataByID(m_info->m_configID);
    SetClothes(m_info->m_modelName.empty() ? kUnknownModel : m_info->m_modelName);
}
void CarriageBase::SetClothesOver(bool complete, SceneObject* model) {
    MessageCharacterController::SetClothesOver(complete, model);
    if (complete) CreateBind<UIMonsterBind>("MonsterBind");
}

void CarriageBase::Move(const Vector3& start, const Vector3& end, int64_t startTime, int64_t endTime) {
    if (m_machine.IsOrWillBe(CharacterStateType::DEAD_STATE)) return;
    const bool isNew = !m_moveState;
    if (isNew) m_moveState = std::make_shared<CarriageMoveState>();
    m_moveState->PosNode(start, end, startTime, endTime, true);
    // A running state only gets the new path. It is entered again just when it is new or the
    // machine has left MOVE_STATE.
    if (isNew || !m_machine.Is(CharacterStateType::MOVE_STATE)) m_machine.NextState(m_moveState);
}

void CarriageBase::Stop(const Vector3& /*start*/, const Vector3& end, int64_t /*startTime*/, int64_t /*endTime*/) {
    if (!m_moveState || m_machine.IsOrWillBe(CharacterStateType::DEAD_STATE)) return;
    std::exchange(m_moveState, nullptr)->Stop();
    m_machine.NextState(std::make_shared<OtherIdleState>());
    PlaceAt({end.x, Object().Position().y, end.z});
}
