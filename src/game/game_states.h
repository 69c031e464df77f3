#pragma once
#include "game/game_state.h"

// Requests a fresh visit of a phase; it begins in the machine's next update.
//     GoTo(GameStateEnum::Login);
void GoTo(GameStateEnum state);
