/*
 * Steps a server-driven unit's cast until it is over, then puts players and pets on guard and
 * other kinds into plain idling.
 */
#include "units/character_fight_states.h"

#include "units/character_manager.h"

void OtherSkillState::Enter(MessageCharacterController& unit) {
    // A target that is gone, or the caster itself, gives no direction to face.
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
