#pragma once
#include <chrono>
#include <cstdint>
#include <ratio>

// Time in steps of 100 nanoseconds.
using TimeSpan = std::chrono::duration<int64_t, std::ratio<1, 10'000'000>>;

// A date with its time of day, counted in such steps from the first of January of the year 1.
class DateTime {
public:
    enum class Kind : uint8_t { Unspecified, Utc, Local };  // an unspecified one counts as local
    static constexpr int64_t kSecond = 10'000'000;
    static constexpr int64_t kEpoch = 621'355'968'000'000'000;  // 1970

    DateTime() = default;
    explicit DateTime(int64_t ticks, Kind kind = Kind::Unspecified) : m_ticks(ticks), m_kind(kind) {}
    DateTime(int32_t year, int32_t month, int32_t day, int32_t hour = 0, int32_t minute = 0, int32_t second = 0,
             Kind kind = Kind::Unspecified);

    static DateTime Now();  // of the device, local
    // The local time at such a moment, with the zone's offset of that very date.
    static DateTime FromUnixSeconds(int64_t seconds) { return FromUnixMilliseconds(seconds * 1000); }
    static DateTime FromUnixMilliseconds(int64_t milliseconds);

    DateTime ToUtc() const;
    DateTime ToLocal() const;
    int64_t ToUnixSeconds() const;  // cut toward zero

    int64_t Ticks() const { return m_ticks; }
    Kind GetKind() const { return m_kind; }
    int32_t Year() const;
    int32_t Month() const;
    int32_t Day() const;
    int32_t DayOfWeek() const;  // Sunday is 0
    int32_t Hour() const { return Part(3600, 24); }
    int32_t Minute() const { return Part(60, 60); }
    int32_t Second() const { return Part(1, 60); }
    int32_t Millisecond() const { return static_cast<int32_t>(m_ticks / 10'000 % 1000); }
    DateTime Date() const { return DateTime(m_ticks - m_ticks % (86400 * kSecond), m_kind); }

    DateTime AddDays(int32_t days) const { return *this + std::chrono::days(days); }
    DateTime AddSeconds(int64_t seconds) const { return *this + std::chrono::seconds(seconds); }
    DateTime operator+(TimeSpan span) const { return DateTime(m_ticks + span.count(), m_kind); }
    DateTime operator-(TimeSpan span) const { return DateTime(m_ticks - span.count(), m_kind); }
    TimeSpan operator-(const DateTime& other) const { return TimeSpan(m_ticks - other.m_ticks); }
    // Only the dates count, not what they are relative to.
    auto operator<=>(const DateTime& other) const { return m_ticks <=> other.m_ticks; }
    bool operator==(const DateTime& other) const { return m_ticks == other.m_ticks; }

private:
    int32_t Part(int64_t seconds, int64_t whole) const {
        return static_cast<int32_t>(m_ticks / kSecond / seconds % whole);
    }

    int64_t m_ticks = 0;
    Kind m_kind = Kind::Unspecified;
};
