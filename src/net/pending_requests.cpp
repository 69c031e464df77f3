#include "net/pending_requests.h"

#include "net/servers.h"
#include "platform/objects/clock.h"

namespace {
constexpr double kPatience = 5;
}

PendingTime::PendingTime() : m_asked(Clock::RealTime()), m_connection(MapServer::instance().ConnectionCount()) {}

bool PendingTime::IsOver() const {
    return Clock::RealTime() - m_asked > kPatience || m_connection != MapServer::instance().ConnectionCount();
}
