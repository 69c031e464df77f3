#pragma once
#include "game/game_state.h"

// How the game server runs. Panels hide some of their parts under review.
enum class EGSRuntimeType : int32_t { START = -1, NORMAL, DEBUG, REVIEW, COUNT };

// Runs the client's phases and the servers' messages, and ends the session.
class Game : public Tracked {
public:
    static inline EGSRuntimeType GSRuntimeType = EGSRuntimeType::NORMAL;

    void Init();
    void Update();       // every frame
    void FixedUpdate();  // every fixed step

    // Back to the log-in: whatever belongs to the account and its role goes.
    void GameLogout();
    void GameDestroy();  // the client ends

private:
    void ReturnLogin() { GameLogout(); }
    void Tick();
    void OnLoginGameServer(int32_t runtimeType);

    GameStateData m_data;
    int64_t m_lastSecond = 0;  // of the device's clock
};
