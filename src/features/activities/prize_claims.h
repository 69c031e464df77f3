#pragma once
#include <map>

#include "net/pending_requests.h"

// What the player has claimed, by what the answers name. A prize comes even if its answer is lost: then the next claim
// of it is refused, and that says that he has it.
//     if (m_claims.AskOnce(prize)) MapServer::instance().Send(…);
//     const bool hadNoAnswer = m_claims.Answered(prize);  // in the reply's handler
template <class Prize>
class PrizeClaims {
public:
    // False, with the player told, while it is being asked for.
    bool AskOnce(const Prize& prize) {
        if (IsWaiting(prize)) return SayTooFast(), false;
        const bool isSecond = m_claims.contains(prize);
        m_claims.insert_or_assign(prize, Claim{{}, isSecond});
        return true;
    }
    bool IsWaiting(const Prize& prize) const {
        const auto claim = m_claims.find(prize);
        return claim != m_claims.end() && !claim->second.time.IsOver();
    }
    // Whether he had claimed it before, without an answer.
    bool Answered(const Prize& prize) {
        const auto claim = m_claims.extract(prize);
        return !claim.empty() && claim.mapped().isSecond;
    }

private:
    struct Claim {
        PendingTime time;
        bool isSecond = false;
    };
    std::map<Prize, Claim> m_claims;
};
