/*
 * Declares the peaceful states of server-driven units, together with being hit and dying. The
 * machine calls Enter, then Update at each step, and Release at the change to another state.
 * States that last a set time share a timer that only raises a flag; their own Update turns it
 * into a transition. The others end through a clip event or a request from outside.
 */
#pragma once
#include "framework/time/time_task.h"
#include "units/character_move_path.h"
#include "units/message_character_controller.h"

// What server-driven units do when nobody fights. Casting and being pushed stand in files of their own.

// A state that ends after some seconds.
class TimedState : public MessageCharacterState {
public:
    using MessageCharacterState::MessageCharacterState;
    // A state that overrides this must still call it, or its timer outlives the state.
    void Release(MessageCharacterController&) override { Cancel(); }

protected:
    void EndAfter(float seconds);
    void Cancel();
    bool m_isOver = false;

private:
    // The timer has no unit at hand, so it only leaves word for the next Update.
    void Over() { m_isOver = true; }
    TimeTaskManager::Task m_timer;
};

// People get into a mood after 10 s.
class OtherIdleState : public TimedState {
public:
    OtherIdleState() : TimedState(CharacterStateType::IDLE_STATE) {}
    void Enter(MessageCharacterController& unit) override;
    void Update(MessageCharacterController& unit) override;
    void Release(MessageCharacterController& unit) override;
    void ResetAnimat(MessageCharacterController& unit) override;
};

// Plays one mood clip, then returns to idling. Neither walking nor skills are allowed meanwhile.
class OtherMoodState : public TimedState {
public:
    OtherMoodState() : TimedState(CharacterStateType::Mood_STATE) {}
    bool IsCanMove() const override { return false; }
    bool IsCanSkill() const override { return false; }
    void Enter(MessageCharacterController& unit) override;
    void Update(MessageCharacterController& unit) override;
    void Release(MessageCharacterController& unit) override;
};

// On guard for 3 s after it was requested.
class OtherFightIdleState : public TimedState {
public:
    // Started here and not in Enter, so waiting for the transition counts: entered 1 s after it
    // was made, the guard lasts 2 s more.
    OtherFightIdleState() : TimedState(CharacterStateType::FIGHT_IDLE_STATE) { EndAfter(3); }
    void Update(MessageCharacterController& unit) override;
};

// How a figure stands in a window, until it is asked for something else.
class OtherShowIdleState : public MessageCharacterState {
public:
    OtherShowIdleState() : MessageCharacterState(CharacterStateType::SHOW_IDLE_STATE) {}
    void Enter(MessageCharacterController& unit) override { unit.SetAnimator("show", true); }
    void Release(MessageCharacterController& unit) override { unit.SetAnimator("show", false); }
    void ResetAnimat(MessageCharacterController& unit) override { unit.SetAnimator("show", true); }
};

// Walks its path. The unit keeps it over many move messages.
class OtherMoveState : public MessageCharacterState {
public:
    explicit OtherMoveState(std::shared_ptr<CharacterMovePath> path = std::make_shared<CharacterMovePath>())
        : MessageCharacterState(CharacterStateType::MOVE_STATE), m_path(std::move(path)) {}
    // May be called while the unit walks: the new end replaces the old one and the next update
    // heads for it. The path uses only the end.
    void PosNode(const Vector3& start, const Vector3& end, int64_t tStart, int64_t tEnd, bool isCrack) {
        m_path->AddNode(start, end, tStart, tEnd, isCrack);
    }
    // Also keeps Release from moving the unit to the end of its path.
    void Stop() { m_stop = true; }  // where it stands

    void Enter(MessageCharacterController& unit) override;
    void Update(MessageCharacterController& unit) override;
    void Release(MessageCharacterController& unit) override;
    void ResetAnimat(MessageCharacterController& unit) override;

protected:
    // Cleared by Enter, so a state that was stopped can be entered again and walk.
    bool m_stop = false;
    // Handed in from outside when another way of walking is wanted, since GetPos can be
    // overridden. It must not be null.
    std::shared_ptr<CharacterMovePath> m_path;
};

// Flinches, turned towards the caster if that one can still be found, until the clip reports
// "HitOver".
class OtherHitState : public MessageCharacterState {
public:
    explicit OtherHitState(int64_t casterID)
        : MessageCharacterState(CharacterStateType::HIT_STATE), m_casterID(casterID) {}
    void Enter(MessageCharacterController& unit) override;
    void Release(MessageCharacterController& unit) override;
    void OnEvent(MessageCharacterController& unit, const std::string& text) override;
    void ResetAnimat(MessageCharacterController& unit) override;

private:
    const int64_t m_casterID;
};

// Falls, away from who struck; the bodies of monsters and carriages sink into the ground.
class OtherDeadState : public MessageCharacterState {
public:
    explicit OtherDeadState(int64_t casterID = 0)
        : MessageCharacterState(CharacterStateType::DEAD_STATE), m_casterID(casterID) {}
    void Enter(MessageCharacterController& unit) override;
    void Update(MessageCharacterController& unit) override;
    void Release(MessageCharacterController& unit) override;
    void OnEvent(MessageCharacterController& unit, const std::string& text) override;
    void ResetAnimat(MessageCharacterController& unit) override;

private:
    // Turns the body to its killer and sets the slide going, or hides the figure if it leaves no
    // body. Pets only turn.
    void FallBack(MessageCharacterController& unit, const CharacterBase& killer);
    void Display();

    const int64_t m_casterID;
    bool m_isDisplay = false;  // sinks
    // How far the model has sunk below its unit, and the direction from the killer to the body, of
    // length 1, along which it slides.
    Vector3 m_offer, m_dir;
    std::optional<TimeCounter> m_counter;  // while it slides
    // Set only for bodies that sink; Release removes it, so a unit revived within 3 s does not
    // start sinking.
    TimeTaskManager::Task m_sink;
};

// Has no timer and listens to no clip: it lasts until another state is requested.
class OtherGrowState : public MessageCharacterState {
public:
    OtherGrowState() : MessageCharacterState(CharacterStateType::GROW_STATE) {}
    void Enter(MessageCharacterController& unit) override { unit.SetAnimator("grow", true); }
    void Release(MessageCharacterController& unit) override { unit.SetAnimator("grow", false); }
};

// Digs at a mine.
class OtherMineState : public MessageCharacterState {
public:
    explicit OtherMineState(CharacterBase* mine) : MessageCharacterState(CharacterStateType::Mine_STATE), npc(mine) {}
    void Enter(MessageCharacterController& unit) override;
    void Release(MessageCharacterController& unit) override { unit.SetAnimator("wakuang", false); }

    // Tested before use, as the mine can vanish between the request and Enter.
    Ref<CharacterBase> npc;
};
