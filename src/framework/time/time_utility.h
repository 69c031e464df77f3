#pragma once
#include <string>

#include "framework/time/date_time.h"

// Seconds and dates as timestamps, parts and texts, on the device's clock.
namespace TimeUtility {
struct Units {
    int32_t hours = 0, minutes = 0, seconds = 0;
    int32_t deciSeconds = 0, centiSeconds = 0, milliSeconds = 0;  // each the whole fraction in its own unit
    bool operator==(const Units&) const = default;
};

int64_t ToTimestamp(const DateTime& dataTime);
int64_t nowToTimestamp();
int64_t nextWholeTimestamp();  // of the next full hour on the local clock

Units TimeToUnits(float timeInSeconds);
float UnitsToSeconds(const Units& units);
Units SystemTimeToUnits(const DateTime& systemTime = DateTime::Now());  // the time of day
float SystemTimeToSeconds(const DateTime& systemTime = DateTime::Now());

// "01:02:05"; hours bring minutes and seconds along, minutes bring seconds.
std::string TimeToString(int32_t timeInSeconds, bool showHours, bool showMinutes, bool showSeconds, char delimiter);
// "01天01时01分01秒" without the parts that are 0, but always with seconds.
std::string TimeToChineseString(int32_t timeInSeconds);
}  // namespace TimeUtility

// A moment told by the server, and how far it lies from another one, given as UTC ticks.
class SystemTimeSpan {
public:
    explicit SystemTimeSpan(int32_t time) : m_dt(DateTime::FromUnixSeconds(time)) {}

    int64_t GetKick(int64_t tickets) const { return m_dt.ToUtc().Ticks() - tickets; }
    static TimeSpan GetTime(int64_t time) { return TimeSpan(time); }
    double GetTimeMinutes(int64_t tickets) const { return GetTimeSeconds(tickets) / 60; }
    double GetTimeSeconds(int64_t tickets) const { return static_cast<double>(GetKick(tickets)) / DateTime::kSecond; }
    TimeSpan GetTimeString(int64_t tickets) const { return TimeSpan(GetKick(tickets)); }

private:
    DateTime m_dt;
};
