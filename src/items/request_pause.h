#pragma once

// Rings and relics are raised no faster than the server takes it.
class RequestPause {
public:
    bool IsOver() const;  // else the player is told
    void Begin();

private:
    float m_begun = -1000;
};
