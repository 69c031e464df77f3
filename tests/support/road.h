#pragma once
#include <functional>
#include <string>
#include <vector>

#include "support/test_player.h"

class PracticeServer;

// Plays the client from its start into the game, and a new role's first steps there, against the practice server.
class Road : TestPlayer {
public:
    explicit Road(PracticeServer& server);

    struct Stage {
        const char* name;  // what is reached
        bool (*isReached)();
        void (*act)(Road& road);  // what the player does then; none = nothing
    };
    static const std::vector<Stage> kStages;

    // Steps frames until the stage is reached, then acts; false when it isn't within so many seconds of real time.
    bool Go(const Stage& stage, float seconds = 60);
    static bool Until(const std::function<bool()>& isReached, float seconds = 60);
    static bool IsOpen(const char* panel);  // its layout stands, and no waiting indicator covers the screen

    using TestPlayer::Click;
    using TestPlayer::Erase;
    using TestPlayer::IsShown;
    using TestPlayer::Text;
    using TestPlayer::Type;
};
