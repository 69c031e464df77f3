#pragma once
#include <functional>
#include <mutex>

#include "framework/core/singletons.h"

// What other threads hand to the main thread, and what waits for a connection.
class ActionList : public SingleInstance<ActionList> {
public:
    using Action = std::function<void()>;

    void Add(Action action);  // any thread; runs in a later frame, in the order of adding
    void Update();            // once a frame; an action that fails is logged, and the others run

    // Runs at every connection to the log-in server, until another takes its place.
    void SetLoginServer(Action action) { m_loginServer = std::move(action); }
    void ExeLoginServer() const;
    // Runs once, at the next connection to the game server.
    void SetGameServer(Action action) { m_gameServer = std::move(action); }
    void ExeGameServer();

private:
    std::mutex m_lock;
    std::vector<Action> m_action;
    Action m_loginServer, m_gameServer;
};
