#include "framework/time/whole_hours.h"

#include "game/session_order.h"

namespace {
constexpr int64_t kHour = 3600;
const Step s_leave{LeaveRole::WholePointTime, &WholePointTime::Renew};
}  // namespace

// Zones lie whole hours apart, so every hour is whole everywhere at once.
void WholePointTime::Start(int64_t now) {
    m_list.clear();
    Wait(static_cast<float>(kHour - now % kHour));
}

void WholePointTime::Wait(float seconds) {
    m_last = std::move(m_timer);
    m_timer = std::make_unique<Timer>(seconds, Callback(this, &WholePointTime::Tick));
}

void WholePointTime::Tick() {
    Wait(kHour);
    for (const auto& call : std::vector(m_list)) call();
}
