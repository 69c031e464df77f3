#pragma once
#include "units/character_base.h"
#include "units/character_state.h"

class TestPlayerController;
using TestPlayerState = CharacterState<TestPlayerController>;
using TestPlayerMachine = CharacterMachine<TestPlayerController>;

// The figure of the test scene. It hears the same controls as the own character, but asks no server, needs no target
// and no mana, never dies, and nothing that it does keeps it from the next.
class TestPlayerController : public CharacterBase {
public:
    void Move(const Vector3& joystick);
    void Stop();
    void Idle();
    void FightIdle();
    void Skill(const std::vector<int32_t>& cast);  // skill, its pose, and how long it lasts in ms: 0 as its row says
    void OnHitSkill(const std::vector<int32_t>& blow);  // skill

    void OnHit(int64_t casterID) override;
    void OnPushMove(int64_t, const Vector3&, int32_t) override {}
    void OnSkillMove(const Vector3&, int32_t) override {}
    void OnDead(int64_t) override {}
    void OnAnimationDead(int64_t) override {}
    void Alive() override {}
    void Teleport(const Vector3&) override {}

    const TestPlayerMachine& Machine() const { return m_fsmMachine; }

    void Created() override;
    void Started() override;
    void FixedStep() override { m_fsmMachine.Update(*this); }
    void MeshSetOver() override;
    void OnEvent(std::string text) override { m_fsmMachine.OnEvent(*this, text); }

private:
    TestPlayerMachine m_fsmMachine;
};
