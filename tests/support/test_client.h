#pragma once

// Runs the client without a window, on a clock of its own and with an empty persistent folder.
class TestClient {
public:
    TestClient();
    ~TestClient();

    // Steps the frame loop through so many seconds, 30 frames in each; hours take a moment.
    void Advance(float seconds);
};
