#include "framework/time/server_clock.h"

#include <atomic>

#include "platform/objects/clock.h"

namespace {
std::atomic<int64_t> g_ahead = 0;  // of the time since start; 0 until the server has told

int64_t SinceStart() { return static_cast<int64_t>(Clock::RealTime() * 1000); }
}  // namespace

int64_t ServerClock::Milliseconds() {
    const int64_t ahead = g_ahead;
    return ahead ? SinceStart() + ahead : Clock::NowMicroseconds() / 1000;
}
int64_t ServerClock::Delayed() { return Milliseconds() - 300; }
void ServerClock::Set(int64_t milliseconds) { g_ahead = milliseconds - SinceStart(); }
