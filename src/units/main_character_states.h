/*
 * Declares the resting, walking and mining states of the own character. Each sets its animator
 * flag in Enter, clears it in Release and sets it again in ResetAnimat; only walking keeps data
 * between updates.
 */
#pragma once
#include "framework/time/timers.h"
#include "units/main_character_controller.h"

// What the own character does when it doesn't fight.

class MainCharacterIdleState : public MainCharacterState {
public:
    MainCharacterIdleState() : MainCharacterState(CharacterStateType::IDLE_STATE) {}
    void Enter(MainCharacterController& self) override { self.SetAnimator("idle", true); }
    void Release(MainCharacterController& self) override { self.SetAnimator("idle", false); }
    void ResetAnimat(MainCharacterController& self) override { self.SetAnimator("idle", true); }
};

// Walks in the record's direction and tells the server where.
class MainCharacterMoveState : public MainCharacterState {
public:
    MainCharacterMoveState() : MainCharacterState(CharacterStateType::MOVE_STATE) {}

    void StopSendMove() { m_isStop = true; }  // pushed: the server knows better
    void Teleport() { m_bTeleport = true; }   // stands still and says nothing until another state begins

    void Enter(MainCharacterController& self) override;
    void Update(MainCharacterController& self) override;
    void Release(MainCharacterController& self) override;
    void OnEvent(MainCharacterController& self, const std::string& text) override;
    // Sets the flag alone; going through Enter again would reset the counter and send another move
    // message.
    void ResetAnimat(MainCharacterController& self) override { self.SetAnimator("move", true); }

private:
    bool IsSilent() const;
    void SendMoveMessage(const MainCharacterController& self);
    void SendStopMessage(const MainCharacterController& self) const;

    TimeCounter m_counter;
    Vector3 m_perDir;  // told last
    // The first mutes the messages while he still walks, the second stops his steps as well.
    // Nothing clears either, so the next walk needs a new state object.
    bool m_isStop = false, m_bTeleport = false;
};

class MainCharacterMineState : public MainCharacterState {
public:
    MainCharacterMineState() : MainCharacterState(CharacterStateType::Mine_STATE) {}
    void Enter(MainCharacterController& self) override;
    void Release(MainCharacterController& self) override;
    void ResetAnimat(MainCharacterController& self) override { self.SetAnimator("wakuang", true); }
};
