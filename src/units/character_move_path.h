#pragma once
#include "framework/time/timers.h"

class MessageCharacterController;

struct CharacterMoveData {
    Vector3 m_pos, m_dir;
};

// How a server-driven unit walks: straight to the newest end point, at its own speed. A late step becomes a longer one.
class CharacterMovePath : public Tracked {
public:
    void AddNode(const Vector3& start, const Vector3& end, int64_t tStart, int64_t tEnd, bool isCrackTime);
    void StartTimeCount() { m_counter.ResetCounter(); }
    virtual const CharacterMoveData& GetPos(MessageCharacterController& unit);  // one step
    const CharacterMoveData& GetLastPos(const MessageCharacterController& unit);

protected:
    TimeCounter m_counter;
    Vector3 m_target;
    CharacterMoveData m_data;
};
