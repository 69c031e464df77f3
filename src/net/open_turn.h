#pragma once
#include <utility>

// A turn of a wheel of fortune. The server decides it at once, and pays when the client has shown the result and tells
// its end. Whoever shows it takes it up; one that nobody shows ends at once. Where the link was lost meanwhile, the end
// is told again, so that nothing that was won waits there.
class OpenTurn {
public:
    explicit OpenTurn(void (*tellEnd)()) : m_tellEnd(tellEnd) {}

    void Begin() { m_isDue = true; }  // it was asked for
    void Decided(bool isWon) {
        m_isOpen = m_isDue = isWon;
        m_isShown = false;
    }
    bool IsOpen() const { return m_isOpen; }
    bool IsShown() const { return m_isShown; }
    void TakeUp() { m_isShown = true; }
    bool End() {  // false where none is open
        if (!std::exchange(m_isOpen, false)) return false;
        m_tellEnd();
        return true;
    }
    void WasPaid() { m_isDue = m_isOpen; }
    void LinkIsBack() {
        if (m_isDue && !m_isOpen) m_tellEnd();
    }

private:
    void (*m_tellEnd)();
    bool m_isOpen = false, m_isShown = false, m_isDue = false;
};
