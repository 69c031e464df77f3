#include "units/character_fight_states.h"

#include "units/character_manager.h"

void OtherSkillState::Enter(MessageCharacterController& unit) {
    if (const auto target = CharacterManager::instance().GetCharacter(m_target); target && !target.Points(&unit)) {
        unit.FaceTo(target->Object().Position());
    }
    m_cast.Begin(unit);
}
void OtherSkillState::Update(MessageCharacterController& unit) {
    m_cast.Step(unit);
    if (!m_cast.IsOver()) return;
    const OBJECT_TYPE kind = unit.Info()->m_objType;
    if (kind == OBJECT_TYPE::NTYPE_PLAYER || kind == OBJECT_TYPE::NTYPE_PET) {
        unit.FightIdle();
    } else {
        unit.Idle();
    }
}

void OtherPushMove::Enter(MessageCharacterController& unit) {
    const Vector3 from = unit.Object().Position();
    m_way.emplace(from, Vector3{m_target.x, from.y, m_target.z});
    unit.FaceTo(from * 2 - m_way->To());
    unit.SetAnimator("hit", true);
}
void OtherPushMove::Update(MessageCharacterController& unit) {
    unit.PlaceAt(m_way->Now());
    if (m_way->IsOver()) unit.Idle();
}
void OtherPushMove::Release(MessageCharacterController& unit) {
    unit.SetAnimator("hit", false);
    unit.PlaceAt(m_way->To());
}
