#pragma once
#include <cstdint>
#include <utility>

// One count for everything that the player owns and is: it rises whenever his bag, what he wears, his money or a
// property changes. Who shows any of that looks again once before the next picture, however much has changed, and
// nobody needs to know which message brought it:
//     void Frame() override { if (m_seen.IsOld()) Refresh(); }
class PlayerChanges {
public:
    static void Note() { ++s_count; }

private:
    friend class SeenChanges;
    static inline int64_t s_count = 0;
};

class SeenChanges {
public:
    // True once after each change; the first question only begins the watch.
    bool IsOld() {
        const int64_t seen = std::exchange(m_seen, PlayerChanges::s_count);
        return seen >= 0 && seen != m_seen;
    }
    void Renew() { m_seen = PlayerChanges::s_count; }  // what is shown now is fresh

private:
    int64_t m_seen = -1;
};
