#pragma once
#include "units/message_character_controller.h"
#include "units/skill_cast.h"

// Server-driven units in a fight.

class OtherSkillState : public MessageCharacterState {
public:
    OtherSkillState(const SkillDef& skill, int64_t target, int64_t time)
        : MessageCharacterState(CharacterStateType::SKILL_STATE), m_target(target), m_cast(skill, target, time) {}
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

// Slides away from who pushed it, facing him. It ends where the server said, however it is cut short.
class OtherPushMove : public MessageCharacterState {
public:
    explicit OtherPushMove(const Vector3& target)
        : MessageCharacterState(CharacterStateType::PUSH_MOVE_STATE), m_target(target) {}
    void Enter(MessageCharacterController& unit) override;
    void Update(MessageCharacterController& unit) override;
    void Release(MessageCharacterController& unit) override;

private:
    const Vector3 m_target;
    std::optional<Glide> m_way;
};
