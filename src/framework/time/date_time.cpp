/*
 * Converts between ticks, calendar dates and Unix time, with std::chrono doing the calendar. Unix
 * seconds are always taken from the UTC form, and the zone's offset is looked up for the moment in
 * question, so daylight saving is respected on both ways.
 */
#include "framework/time/date_time.h"

#include "platform/objects/clock.h"

using namespace std::chrono;

namespace {
constexpr int64_t kDay = 86400 * DateTime::kSecond;

// Both sides are cut to whole days before the subtraction. The tick before 1970 gives 719161 -
// 719162 = -1, the last day of 1969; subtracting first would cut toward zero and give 0.
year_month_day DateOf(int64_t ticks) { return sys_days(days(ticks / kDay - DateTime::kEpoch / kDay)); }
}  // namespace

DateTime::DateTime(int32_t year, int32_t month, int32_t day, int32_t hour, int32_t minute, int32_t second, Kind kind)
    : m_kind(kind) {
    const sys_days date = std::chrono::year(year) / std::chrono::month(static_cast<unsigned>(month)) /
                          std::chrono::day(static_cast<unsigned>(day));
    m_ticks = kEpoch + (date.time_since_epoch().count() * 86400LL + hour * 3600LL + minute * 60LL + second) * kSecond;
}

DateTime DateTime::Now() { return DateTime(kEpoch + Clock::NowMicroseconds() * 10, Kind::Utc).ToLocal(); }

DateTime DateTime::FromUnixMilliseconds(int64_t milliseconds) {
    return DateTime(kEpoch + milliseconds * 10'000, Kind::Utc).ToLocal();
}

DateTime DateTime::ToLocal() const {
    if (m_kind != Kind::Utc) return DateTime(m_ticks, Kind::Local);
    return DateTime(m_ticks + Clock::ZoneOffset(ToUnixSeconds()) * kSecond, Kind::Local);
}

DateTime DateTime::ToUtc() const {
    if (m_kind == Kind::Utc) return *this;
    // Read as if it were UTC, the local time gives a first offset, which leads close to the true
    // moment; the offset is then asked again there.
    const int64_t local = (m_ticks - kEpoch) / kSecond;
    // The offset at the moment itself, which lies within a day of the local reading.
    const int32_t near = Clock::ZoneOffset(local - Clock::ZoneOffset(local));
    return DateTime(m_ticks - near * kSecond, Kind::Utc);
}

int64_t DateTime::ToUnixSeconds() const { return (ToUtc().m_ticks - kEpoch) / kSecond; }

int32_t DateTime::Year() const { return static_cast<int32_t>(DateOf(m_ticks).year()); }
int32_t DateTime::Month() const { return static_cast<int32_t>(static_cast<unsigned>(DateOf(m_ticks).month())); }
int32_t DateTime::Day() const { return static_cast<int32_t>(static_cast<unsigned>(DateOf(m_ticks).day())); }
// Day 0, the first of January of the year 1, is a Monday, hence the 1. For 1970 it is 719163 % 7 =
// 4, a Thursday.
int32_t DateTime::DayOfWeek() const { return static_cast<int32_t>((m_ticks / kDay + 1) % 7); }
