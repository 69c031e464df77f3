#pragma once
#include "framework/core/state_machine.h"

// What a unit does.
enum class CharacterStateType : int32_t {
    IDLE_STATE,
    FIGHT_IDLE_STATE,
    DEAD_STATE,
    MOVE_STATE,
    PUSH_MOVE_STATE,
    SKILL_STATE,
    HIT_STATE,
    GROW_STATE,
    SHOW_IDLE_STATE,
    Mine_STATE,
    Mood_STATE
};

// One doing of a unit of class T. Made for one transition, when it is requested.
template <class T>
class CharacterState : public IState<T> {
public:
    explicit CharacterState(CharacterStateType type) : m_type(type) {}

    void Enter(T&) override {}
    void Update(T&) override {}  // every fixed step
    void Release(T&) override {}
    virtual void OnEvent(T&, const std::string& /*text*/) {}  // of the model's clips: "HitOver", "SkillCast" …
    virtual void ResetAnimat(T&) {}                           // a new model takes up what is done
    virtual bool IsCanMove() const { return true; }
    virtual bool IsCanSkill() const { return true; }

    bool KindOf(CharacterStateType type) const { return m_type == type; }
    CharacterStateType GetType() const { return m_type; }

private:
    const CharacterStateType m_type;
};

template <class T>
class CharacterMachine : public FSMMachine<T, CharacterState<T>> {
public:
    // What it does now, and what it is about to do.
    bool Is(CharacterStateType type) const {
        const auto current = this->GetState();
        return current && current->KindOf(type);
    }
    bool WillBe(CharacterStateType type) const {
        const auto next = this->GetNextState();
        return next && next->KindOf(type);
    }
    bool IsOrWillBe(CharacterStateType type) const { return Is(type) || WillBe(type); }

    void OnEvent(T& unit, const std::string& text) {
        if (const auto current = this->GetState()) current->OnEvent(unit, text);
    }
    // Null while another state runs.
    template <class State>
    std::shared_ptr<State> Current() const {
        return std::dynamic_pointer_cast<State>(this->GetState());
    }
    template <class State>
    std::shared_ptr<State> Next() const {
        return std::dynamic_pointer_cast<State>(this->GetNextState());
    }
};
