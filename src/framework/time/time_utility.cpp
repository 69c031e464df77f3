/*
 * Converts between seconds, Unix timestamps, clock parts and texts. The functions keep no state of
 * their own; those that ask for the present read the clock anew at each call. Units is the form in
 * the middle: both a length of time and a time of day are split into it, and UnitsToSeconds leads
 * back from either.
 */
#include "framework/time/time_utility.h"

#include "platform/objects/clock.h"

namespace {
// Pads the absolute value and puts the sign in front afterwards, so -5 gives "-05". Longer numbers
// stay whole: 100 hours are "100".
std::string TwoDigits(int32_t number) {
    std::string text = std::to_string(std::abs(number));
    if (text.size() < 2) text.insert(0, "0");
    return number < 0 ? "-" + text : text;
}
}  // namespace

namespace TimeUtility {
int64_t ToTimestamp(const DateTime& dataTime) { return dataTime.ToUnixSeconds(); }
int64_t nowToTimestamp() { return Clock::NowMicroseconds() / 1'000'000; }

int64_t nextWholeTimestamp() {
    const DateTime now = DateTime::Now();
    // At 10:59:59 this adds 1 second, at 11:00:00 the full 3600, so on the hour itself the answer
    // is the following one.
    return ToTimestamp(now.AddSeconds(3600 - now.Second() - 60 * now.Minute()));
}

Units TimeToUnits(float timeInSeconds) {
    const int32_t whole = ToInt(timeInSeconds);
    Units units{whole / 3600, whole % 3600 / 60, whole % 60};
    // For 75.5 this is 60.5. The remainders below drop the minute: 605 % 60 is 5, 6050 leaves 50
    // and 60500 leaves 500.
    const float fraction = timeInSeconds - static_cast<float>(units.seconds);  // and whole minutes, which fall out
    units.deciSeconds = ToInt(fraction * 10) % 60;
    units.centiSeconds = ToInt(std::fmod(fraction * 100, 600.0f));
    units.milliSeconds = ToInt(std::fmod(fraction * 1000, 6000.0f));
    return units;
}

float UnitsToSeconds(const Units& units) {
    const int32_t whole = units.hours * 3600 + units.minutes * 60 + units.seconds;
    // The three fractions tell the same part of a second, so just the tenths count: with 5, 50 and
    // 500 both integer divisions give 0.
    return static_cast<float>(whole) + static_cast<float>(units.deciSeconds) * 0.1f +
           static_cast<float>(units.centiSeconds / 100 + units.milliSeconds / 1000);
}

Units SystemTimeToUnits(const DateTime& systemTime) {
    const int32_t milliseconds = systemTime.Millisecond();
    return {systemTime.Hour(),  systemTime.Minute(), systemTime.Second(),
            milliseconds / 100, milliseconds / 10,   milliseconds};
}
float SystemTimeToSeconds(const DateTime& systemTime) { return UnitsToSeconds(SystemTimeToUnits(systemTime)); }

std::string TimeToString(int32_t timeInSeconds, bool showHours, bool showMinutes, bool showSeconds, char delimiter) {
    // A part that is not shown is dropped, not carried over: 3725 without hours reads "02:05".
    const int32_t hours = timeInSeconds / 3600, minutes = timeInSeconds % 3600 / 60, seconds = timeInSeconds % 60;
    std::string text;
    if (showHours) text += TwoDigits(hours) + delimiter;
    if (showHours || showMinutes) text += TwoDigits(minutes) + delimiter;
    if (showHours || showMinutes || showSeconds) text += TwoDigits(seconds);
    return text;
}

std::string TimeToChineseString(int32_t timeInSeconds) {
    const std::pair<int32_t, const char*> parts[] = {
        {timeInSeconds / 86400, "天"}, {timeInSeconds / 3600 % 24, "时"}, {timeInSeconds / 60 % 60, "分"}};
    std::string text;
    for (const auto& [number, unit] : parts) {
        if (number > 0) text += TwoDigits(number) + unit;
    }
    return text + TwoDigits(timeInSeconds % 60) + "秒";
}
}  // namespace TimeUtility
