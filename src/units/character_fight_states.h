/*
 * Ties a cast to the state machine of a server-driven unit: the state holds one cast, made from
 * skill, target and time, and passes the machine's calls on to it.
 */
#pragma once
#include "units/message_character_controller.h"
#include "units/skill_cast.h"

// Server-driven units in a fight.

class OtherSkillState : public MessageCharacterState {
public:
    OtherSkillState(const SkillDef& skill, int64_t target, int64_t time)
        : MessageCharacterState(CharacterStateType::SKILL_STATE), m_target(target), m_cast(skill, target, time) {}
    // Hands a new place to the cast; the state itself keeps none.
    void SetMovePos(const MessageCharacterController& unit, const Vector3& place) { m_cast.MoveTo(unit, place); }

    void Enter(MessageCharacterController& unit) override;
    void Update(MessageCharacterController& unit) override;
    void Release(MessageCharacterController& unit) override { m_cast.End(unit); }
    void OnEvent(MessageCharacterController& unit, const std::string& text) override { m_cast.OnEvent(unit, text); }
    void ResetAnimat(MessageCharacterController& unit) override { m_cast.Pose(unit); }

private:
    const int64_t m_target;
    SkillCast m_cast;
};
