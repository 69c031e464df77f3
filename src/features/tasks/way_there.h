#pragma once
#include <cstdint>
#include <string>

// Where the "go" button of a goal leads, as the rows of many tables say it.
struct WayThere {
    enum Kind : int32_t { kWindow = 1, kJump, kWalk, kNpc };  // kWalk: to a place, where a window may open
    int32_t kind = 0;
    const std::string& window;
    const std::string& command;
    int32_t map = 0, x = 0, y = 0;  // of kNpc the map is the person's id
    int32_t npc = 0;                // whom the walk is for
    int32_t feature = 0;            // a Function_Type that must be open

    // False where the player can't go: he is told why. Whoever asks closes his own window then or not.
    bool Go() const;
};
