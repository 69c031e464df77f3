#pragma once
#include <memory>

#include "platform/base/ref.h"

// A state of a machine over the data T.
template <class T>
class IState : public Tracked {
public:
    virtual void Enter(T& data) = 0;
    virtual void Update(T& data) = 0;
    virtual void Release(T& data) = 0;
};

// Holds one current state. A requested one takes over inside the next update, after the current state's own; while
// the old is released and the new entered, GetState still tells the old and GetNextState the new. A state's error ends
// that call alone: the machine goes on.
template <class T, class U>
class FSMMachine : public Tracked {
public:
    using State = std::shared_ptr<U>;

    virtual void Update(T& data) {
        const State running = m_curState;
        if (running) Guard("a state's update", [&] { running->Update(data); });
        if (!m_nextState) return;
        if (running) Guard("a state's end", [&] { running->Release(data); });
        const State entered = m_nextState;
        if (!entered) return;  // taken back while the old one was released: the machine stays as it is
        Guard("a state's start", [&] { entered->Enter(data); });
        m_preState = m_curState;
        m_curState = entered;
        // One asked for inside Enter waits for the next update, so that it gets its own Enter.
        if (m_nextState == entered) m_nextState = nullptr;
    }
    void NextState(State next) { m_nextState = std::move(next); }
    State GetState() const { return m_curState ? m_curState : m_nextState; }
    State GetNextState() const { return m_nextState; }

protected:
    State m_curState, m_nextState, m_preState;
};
