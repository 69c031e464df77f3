/*
 * Declares the states that hold the player's unit during a cast, on guard, when hit and when dead.
 * In a cast, a hit or death, IsCanMove and IsCanSkill refuse walks and blows, but the unit's
 * throws and its death do not ask them. The states keep no pointer to the unit, which is handed to
 * them on each call.
 */
#pragma once
#include "units/main_character_controller.h"
#include "units/skill_cast.h"

// The own character in a fight.

class MainCharacterSkillState : public MainCharacterState {
public:
    // What is played may be another skill than the one that the server is asked for.
    MainCharacterSkillState(const SkillDef& asked, const SkillDef& played, int64_t target);
    // OnSkillMove reaches the cast through this, and only while this state is the current one.
    void SetMovePos(const MainCharacterController& self, const Vector3& place) { m_cast.MoveTo(self, place); }

    bool IsCanMove() const override { return false; }
    bool IsCanSkill() const override { return false; }
    void Enter(MainCharacterController& self) override;
    void Update(MainCharacterController& self) override;
    // A cast broken off by death or a throw has to be ended as well, not only one that has run
    // out.
    void Release(MainCharacterController& self) override { m_cast.End(self); }
    void OnEvent(MainCharacterController& self, const std::string& text) override { m_cast.OnEvent(self, text); }
    void ResetAnimat(MainCharacterController& self) override { m_cast.Pose(self); }

private:
    const int32_t m_asked, m_played;
    // Declared before m_cast, which is built from m_time: members are initialised in the order of
    // their declaration.
    const int64_t m_target, m_time;
    SkillCast m_cast;
};

// On guard for some seconds after a blow.
class MainCharacterFightIdle : public MainCharacterState {
public:
    // The base's answers on walking and striking are kept, so the guard adds no ban of its own.
    MainCharacterFightIdle() : MainCharacterState(CharacterStateType::FIGHT_IDLE_STATE) {}
    void Update(MainCharacterController& self) override;

private:
    TimeCounter m_counter;
};

class MainCharacterHitState : public MainCharacterState {
public:
    MainCharacterHitState() : MainCharacterState(CharacterStateType::HIT_STATE) {}
    bool IsCanMove() const override { return false; }
    bool IsCanSkill() const override { return false; }
    void Enter(MainCharacterController& self) override;
    void Update(MainCharacterController& self) override;
    void Release(MainCharacterController& self) override { self.SetAnimator("hit", false); }
    void OnEvent(MainCharacterController& self, const std::string& text) override;
    void ResetAnimat(MainCharacterController& self) override { self.SetAnimator("hit", true); }

private:
    // Both ways out lead here, the model's event and the time limit.
    static void Recover(MainCharacterController& self);
    TimeCounter m_counter;
};

// Lies there, in a grey world. After a while it is asked how it wants to live again.
class MainCharacterDeadState : public MainCharacterState {
public:
    // The killer is read here and not kept, since it may be gone while he lies there.
    explicit MainCharacterDeadState(CharacterBase* killer = nullptr);
    bool IsCanMove() const override { return false; }
    bool IsCanSkill() const override { return false; }
    void Enter(MainCharacterController& self) override;
    void Update(MainCharacterController& self) override;
    void Release(MainCharacterController& self) override;
    void ResetAnimat(MainCharacterController& self) override { self.SetAnimator("dead", true); }

private:
    std::string m_killer;
    bool m_isByPlayer = false, m_isAsked = false;
    TimeCounter m_counter;
};
