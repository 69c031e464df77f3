/*
 * Moves a unit over the ground towards a single end point; a new node replaces the last one, and
 * its start and times play no part.
 */
#include "units/character_move_path.h"

#include "units/message_character_controller.h"

void CharacterMovePath::AddNode(const Vector3& /*start*/, const Vector3& end, int64_t /*tStart*/, int64_t /*tEnd*/,
                                bool /*isCrackTime*/) {
    m_target = end;
}

const CharacterMoveData& CharacterMovePath::GetPos(MessageCharacterController& unit) {
    const GameCharacterInfo& info = *unit.Info();
    const Vector3 from{info.m_pos.x, 0, info.m_pos.z};
    m_data.m_dir = m_target - from;
    // At speed 4, 0.5 s since the last call give a step of 2: with 3 left it goes 2 further, with
    // 1 left it lands on the target, not past it. The reset keeps the same time from being walked
    // twice.
    const float step = info.m_speed * m_counter.GetPassTime();
    m_counter.ResetCounter();
    m_data.m_pos = step > m_data.m_dir.Length() ? m_target : from + m_data.m_dir.Normalized() * step;
    return m_data;
}

const CharacterMoveData& CharacterMovePath::GetLastPos(const MessageCharacterController& unit) {
    m_data.m_pos = m_target;
    m_data.m_dir = m_target - unit.Info()->m_pos;
    return m_data;
}
