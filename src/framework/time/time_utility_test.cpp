/*
 * Checks dates, timestamps, parts and texts against fixed numbers. Zone sets the clock eight hours
 * ahead of UTC and gives it back to the machine afterwards, so the tests built on it expect the
 * same results on any computer. The London test goes through the process's TZ variable instead and
 * has to restore it itself.
 */
#include "framework/time/time_utility.h"

#include <gtest/gtest.h>

#include "platform/objects/clock.h"

using namespace TimeUtility;

namespace {
class Zone : public testing::Test {
protected:
    Zone() { Clock::SetZoneOffset(8 * 3600); }
    ~Zone() override { Clock::UseMachineTime(); }
};
}  // namespace

TEST_F(Zone, DatesAreReadInTheZone) {
    // One second before local midnight on a leap day, so the UTC and local hours differ and one
    // more second leads into March.
    const DateTime date = DateTime::FromUnixSeconds(1'709'222'399);  // 2024-02-29 15:59:59 UTC
    EXPECT_EQ(date, DateTime(2024, 2, 29, 23, 59, 59));
    EXPECT_EQ(date.Year() * 10000 + date.Month() * 100 + date.Day(), 20240229);
    EXPECT_EQ(date.DayOfWeek(), 4);
    EXPECT_EQ(date.AddSeconds(1).Date(), DateTime(2024, 3, 1));
    EXPECT_EQ(date.ToUnixSeconds(), 1'709'222'399);
    // The same ticks declared as UTC are no longer shifted by the zone, hence eight hours more.
    EXPECT_EQ(DateTime(date.Ticks(), DateTime::Kind::Utc).ToUnixSeconds(), 1'709'222'399 + 8 * 3600);
}

// London was an hour ahead of UTC all through 1970 and is so only in summer since.
TEST(DateTime, UsesTheOffsetOfTheDateItself) {
    const char* before = std::getenv("TZ");
    // Copied, because setenv may invalidate the text that getenv pointed to.
    const std::string kept = before ? before : "";
    setenv("TZ", "Europe/London", 1);
    tzset();
    EXPECT_EQ(DateTime::FromUnixSeconds(1'704'110'400), DateTime(2024, 1, 1, 12));
    EXPECT_EQ(DateTime::FromUnixSeconds(1'719'835'200), DateTime(2024, 7, 1, 13));
    EXPECT_EQ(DateTime(2024, 7, 1, 13).ToUnixSeconds(), 1'719'835'200);
    // A variable that was not set before is removed again, not left empty; tzset then makes the C
    // library read the zone anew.
    before ? setenv("TZ", kept.c_str(), 1) : unsetenv("TZ");
    tzset();
}

TEST_F(Zone, TheNextFullHour) {
    const int64_t eleven = DateTime(2024, 5, 1, 11).ToUnixSeconds();
    // A tenth of a second before eleven the clock still shows 10:59:59, so one second is added and
    // the fraction must not show in the result.
    Clock::SetNow(eleven * 1'000'000 - 100'000);
    EXPECT_EQ(nextWholeTimestamp(), eleven);
    Clock::SetNow(eleven * 1'000'000);
    EXPECT_EQ(nextWholeTimestamp(), eleven + 3600);
}

TEST(TimeUtility, PartsOfSeconds) {
    // Half a second is given three times, as 5 tenths, 50 hundredths and 500 thousandths, and must
    // count once on the way back.
    const Units units{0, 1, 15, 5, 50, 500};
    EXPECT_EQ(TimeToUnits(75.5f), units);
    EXPECT_EQ(UnitsToSeconds(units), 75.5f);
    EXPECT_EQ(TimeToUnits(7325), (Units{2, 2, 5}));
}

TEST(TimeUtility, ClockTexts) {
    EXPECT_EQ(TimeToString(3725, true, false, false, ':'), "01:02:05");
    EXPECT_EQ(TimeToString(3725, false, true, false, ':'), "02:05");
    EXPECT_EQ(TimeToString(3725, false, false, true, ':'), "05");
    EXPECT_EQ(TimeToString(360000, true, true, true, '-'), "100-00-00");
    EXPECT_EQ(TimeToString(3725, false, false, false, ':'), "");
    // 90061 is 86400 + 3600 + 60 + 1, one of each part; 3605 has no minutes and leaves them out.
    const std::pair<int32_t, const char*> cases[] = {{0, "00秒"},      {-5, "-05秒"},      {59, "59秒"},
                                                     {60, "01分00秒"}, {3605, "01时05秒"}, {90061, "01天01时01分01秒"}};
    for (const auto& [seconds, text] : cases) EXPECT_EQ(TimeToChineseString(seconds), text);
}

TEST_F(Zone, TimeLeftUntilAMoment) {
    const SystemTimeSpan span(1'700'000'090);
    const int64_t now = DateTime::FromUnixSeconds(1'700'000'000).ToUtc().Ticks();
    EXPECT_EQ(span.GetTimeMinutes(now), 1.5);
    EXPECT_EQ(span.GetTimeString(now), std::chrono::seconds(90));
}
