#pragma once
#include <cstdint>

// The log-in server's id for the account. A session's fresh record answers with the id of the last log-in in this run,
// so that the id survives a log-out.
class UserData {
public:
    int64_t userId() const { return m_userId != 0 ? m_userId : s_lastUserId; }
    void SetUserId(int64_t id) { s_lastUserId = m_userId = id; }

private:
    int64_t m_userId = 0;
    static inline int64_t s_lastUserId = 0;
};
