/*
 * Runs countdowns through the test client's frames and counts their updates and ends. Begin builds
 * the usual chain on real time; the caller adds Start, which gives the first update at once.
 */
#include "framework/time/smart_timer.h"

#include <gtest/gtest.h>

#include "platform/objects/clock.h"
#include "support/test_client.h"

namespace {
struct Countdown : Tracked {
    std::string seen;
    int32_t updates = 0, ends = 0;
    void Update(const TimeEvent::Handle& event) { ++updates, seen += ToText(event->surplusTimeRound()) + " "; }
    void End() { ++ends; }
    void Fail() { Need(static_cast<int*>(nullptr)); }
};
TimeEvent::Handle Begin(Countdown& to, double seconds) {
    return SmartTimer::instance()
        ->Subscribe(seconds, false, TimeEventType::IngoreTimeScale)
        ->SetIntervalTime(1, {})
        ->OnUpdate(Callback(&to, &Countdown::Update))
        ->OnComplete(Callback(&to, &Countdown::End));
}
}  // namespace

TEST(SmartTimer, CountsDownOnRealTime) {
    TestClient client;
    Countdown countdown, bad;
    SmartTimer::instance()->Subscribe(5, false, TimeEventType::Time)->OnUpdate(Callback(&bad, &Countdown::Fail));
    Begin(countdown, 5)->Start();
    // At scale 0 game time stands still, so the countdown on game time does not come due while the
    // one on real time runs out.
    Clock::SetScale(0);
    client.Advance(10);
    Clock::SetScale(1);
    EXPECT_EQ(countdown.seen, "5 4 3 2 1 0 ");
    EXPECT_EQ(countdown.ends, 1);
}

TEST(SmartTimer, OneOverAtItsStartEndsOnce) {
    TestClient client;
    Countdown countdown;
    // The end lies before the start, so Start itself gives the update and the end; later frames
    // must not repeat them.
    Begin(countdown, -1)->Start();
    client.Advance(1);
    EXPECT_EQ(countdown.updates, 1);
    EXPECT_EQ(countdown.ends, 1);
}

TEST(SmartTimer, SingleEndsOnlyItsTwins) {
    TestClient client;
    Countdown twin, other;
    Begin(twin, 3)->Start();
    Begin(other, 3)->Start();
    // Shares its callbacks with the first countdown, which loses them and never ends. The other
    // one calls a different object and is left alone.
    Begin(twin, 2)->Single()->Start();
    client.Advance(5);
    EXPECT_EQ(twin.ends, 1);
    EXPECT_EQ(other.ends, 1);
}
