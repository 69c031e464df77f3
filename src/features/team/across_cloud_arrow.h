#pragma once
#include "framework/core/singletons.h"

// Calls of other players to come to where they are. Each waits half a minute for the player's answer.
class AcrossCloudArrowManager : public SingleInstance<AcrossCloudArrowManager> {
public:
    struct Arrow {
        int64_t playerId = 0;
        std::string playerName;
        int32_t mapId = 0;
    };
    void Add(Arrow arrow);
    void Show();  // asks about the oldest one

private:
    struct Waiting {
        int32_t id = 0;
        Arrow arrow;
    };
    static void Accept(int64_t playerId);
    bool IsAsking() const;
    void Remind() const;
    void Decide(bool goes);
    void Expire(int32_t id);

    std::deque<Waiting> m_waiting;
    int32_t m_lastId = 0;
    int32_t m_dialog = 0;  // that asks about the oldest one
};
