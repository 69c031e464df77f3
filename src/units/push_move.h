#pragma once
#include "units/character_state.h"
#include "units/skill_cast.h"

// Slides away from who pushed it, facing him. It ends where the server said, however it is cut short.
template <class Unit>
class PushMove : public CharacterState<Unit> {
public:
    explicit PushMove(const Vector3& target)
        : CharacterState<Unit>(CharacterStateType::PUSH_MOVE_STATE), m_target(target) {}
    bool IsCanMove() const override { return false; }
    bool IsCanSkill() const override { return false; }

    void Enter(Unit& unit) override {
        const Vector3 from = unit.Object().Position();
        m_way.emplace(from, Vector3{m_target.x, from.y, m_target.z});
        unit.FaceTo(from * 2 - m_way->To());
        unit.SetAnimator("hit", true);
    }
    void Update(Unit& unit) override {
        if (!m_way->Carry(unit)) unit.Idle();
    }
    void Release(Unit& unit) override {
        unit.SetAnimator("hit", false);
        if (m_way->Holds(unit)) unit.PlaceAt(m_way->To());
    }

private:
    const Vector3 m_target;
    std::optional<Glide> m_way;
};
