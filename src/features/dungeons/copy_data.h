#pragma once

// The dungeon that the player is in.
class CopyData {
public:
    float m_fairyTime = 0;  // seconds left in a timed one
};
