#pragma once
#include "net/pending_requests.h"
#include "net/servers.h"

// Of what costs more each time, as prayers: whoever has paid can do so again once the server has told the next price.
// Until then the old one stands there. Where an answer is late or lost, the price is asked for anew.
//     NextPrice m_next{&ExpRefineManager::Request};
//     if (!m_next.Pay(price)) return SayTooFast();
class NextPrice {
public:
    explicit NextPrice(void (*request)()) : m_request(request) {}

    bool Pay(int32_t price) {
        if (std::exchange(m_isOpen, true)) return false;
        const int64_t link = MapServer::instance().ConnectionCount();
        if (std::exchange(m_link, link) != link) m_unanswered = 0;  // what the last one owed is lost
        m_paid.Ask(price);
        ++m_unanswered;
        return true;
    }
    // Gives what was paid. The answer may tell the next price, but not one that another purchase has overtaken.
    int32_t Answered(bool tellsNext) {
        const int32_t paid = m_paid.Answered().value_or(0);
        m_unanswered = std::max(m_unanswered - 1, 0);
        m_isOpen = !tellsNext || m_unanswered > 0;
        Look();
        return paid;
    }
    void WasTold() {
        m_looks.Answered();
        m_isOpen = m_paid.IsWaiting();
    }
    void Look() {  // in Refresh of whoever shows the price
        if (!m_isOpen || m_paid.IsWaiting() || m_looks.IsWaiting()) return;
        m_looks.Ask(true);
        m_request();
    }

private:
    PendingRequests<int32_t> m_paid;
    PendingRequests<bool> m_looks;
    void (*m_request)();
    int32_t m_unanswered = 0;
    int64_t m_link = 0;
    bool m_isOpen = false;
};
