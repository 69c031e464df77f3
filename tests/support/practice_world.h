#pragma once
#include "support/practice_server.h"
#include "support/test_client.h"

// The game with a role in it, and the practice server beside it on the same thread, in turns: an hour passes in
// seconds, and every run is the same.
//     PracticeWorld world;
//     world.Click("UIMain/Bag");
//     world.Advance(1);
class PracticeWorld : public TestPlayer {
public:
    // The rich one has seen it all: level 80, a full bag, everything unlocked. The first-timer sees the guide.
    enum class Who : int8_t { New, Rich, FirstTimer };
    explicit PracticeWorld(Who who = Who::Rich, int32_t career = 1);
    ~PracticeWorld();

    void Advance(float seconds);  // 30 frames in each
    void Step(float seconds);     // one frame, then the server's turn

    // The server does what he asks, but its answer is lost; he waits until he may ask again.
    void ClickUnheard(std::string_view button, GameCode answer);
    void PassDays(int32_t days);  // one midnight after the other, at once
    void LoseLink();              // with all that is on its way; the role comes back on another one
    void LogOut();                // to the choice of roles, and in again
    void Restart();               // the same, and the server has started anew meanwhile

private:
    class Link;
    class Driver;
    void Enter(int64_t role);

    TestClient m_client;

public:
    PracticeServer server{PracticeServer::Local{}};
    PracticeLink& link;

private:
    std::shared_ptr<Link> m_connection;
    float m_sinceTick = 0;
};
