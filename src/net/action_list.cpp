/*
 * Callbacks queued under the lock run outside it, so an action may itself add another, which then
 * waits for the next Update.
 */
#include "net/action_list.h"

void ActionList::Add(Action action) {
    if (!action) return;
    const std::lock_guard lock(m_lock);
    m_action.push_back(std::move(action));
}

void ActionList::Update() {
    std::vector<Action> actions;
    {
        const std::lock_guard lock(m_lock);
        actions.swap(m_action);
    }
    for (const Action& action : actions) Guard("ActionList", action);
}

void ActionList::ExeLoginServer() const {
    if (const Action action = m_loginServer) action();
}

void ActionList::ExeGameServer() {
    // Emptied before the call, so an action may set its successor.
    if (const Action action = std::exchange(m_gameServer, nullptr)) action();
}
