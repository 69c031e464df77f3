#pragma once
#include "framework/core/singletons.h"
#include "framework/core/state_machine.h"

// The phases of the client, from the start to the game.
enum class GameStateEnum : int32_t {
    Game_Play,
    Logo,
    Init,
    LoginServerList,
    Login,
    AutoLogin,
    AutoSelectRole,
    SDKLogin,
    Recent_Server,
    Choice_Server,
    Create_Role,
    Choice_Role
};

struct GameStateData {};

// One visit of a phase; each transition makes a new one.
class GameState : public IState<GameStateData> {
public:
    bool KindOf(GameStateEnum state) const { return m_state == state; }
    void Enter(GameStateData&) override {}
    void Update(GameStateData&) override {}
    void Release(GameStateData&) override {}

protected:
    explicit GameState(GameStateEnum state) : m_state(state) {}

private:
    const GameStateEnum m_state;
};

class GameStateMachine : public FSMMachine<GameStateData, GameState> {
public:
    bool IsIn(GameStateEnum state) const {
        const State current = GetState();
        return current && current->KindOf(state);
    }
};
using GSM = SingleInstance<GameStateMachine>;
