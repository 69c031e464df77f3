/*
 * Turns counts, second totals and end times into the short strings that players see. The interval
 * formatters first split their seconds through Duration and then differ in the leading parts they
 * drop and in their unit words. ExpireTime measures against the server's clock instead and picks a
 * language text by how much is left. GetWeekDay stands apart and does date arithmetic on a week
 * that begins with day 1.
 */
#include "framework/core/text_ids.h"
#include "framework/helpers/helpers.h"

// Numbers, durations and dates as players read them.
namespace {
// Hours are not carried into days: 90061 seconds are 25 hours, 1 minute and 1 second.
struct Duration {
    int32_t hours, minutes, seconds;
    explicit Duration(int32_t time) : hours(time / 3600), minutes(time % 3600 / 60), seconds(time % 60) {}
};

std::string TwoDigits(int32_t number) {
    const std::string text = ToText(number);
    return text.size() < 2 ? "0" + text : text;
}

// Whole minutes; a duration below two counts as one.
std::string HoursAndMinutes(int32_t time, const char* minuteWord) {
    const Duration d(time);
    // From one hour on the minutes are printed even when zero, so 3600 gives 1小时0 and the minute
    // word.
    if (d.hours >= 1) return ToText(d.hours) + "小时" + ToText(d.minutes) + minuteWord;
    return ToText(std::max(d.minutes, 1)) + minuteWord;
}

// A started unit counts as a whole one: 61 by 60 gives 2, and a positive time does not become 0.
int32_t RoundedUp(int64_t time, float unit) { return ToInt(std::ceil(static_cast<float>(time) / unit)); }
}  // namespace

std::string Helpers::ShowNumWithUnit(int64_t originNum) {
    if (originNum < 10000) return ToText(originNum);
    // The integer division drops the last two digits before floating point comes in, so the result
    // is cut: 12399 becomes 123 and then 1.23.
    return ToText(static_cast<float>(originNum / 100) / 100.0f) + "万";
}

std::string Helpers::ShowTimeDes(int32_t time) {
    const Duration d(time);
    std::string text;
    if (d.hours >= 1) text = ToText(d.hours) + "小时";
    if (d.hours >= 1 || d.minutes >= 1) text += ToText(d.minutes) + "分钟";
    return text + ToText(d.seconds) + "秒";
}

std::string Helpers::ShowNormalTimeDes(int32_t time, bool isNormal) {
    const Duration d(time);
    // 3605 is 01:00:05 here and 1:0:5 in the unpadded form below.
    if (isNormal) return TwoDigits(d.hours) + ":" + TwoDigits(d.minutes) + ":" + TwoDigits(d.seconds);
    if (d.hours >= 1) return Format("{0}:{1}:{2}", d.hours, d.minutes, d.seconds);
    return d.minutes >= 1 ? Format("{0}:{1}", d.minutes, d.seconds) : ToText(d.seconds) + "s";
}

std::string Helpers::TimeShow(int32_t time) { return HoursAndMinutes(time, "分"); }
std::string Helpers::DurationTimeShow(int32_t time) { return HoursAndMinutes(time, "分钟"); }

std::string Helpers::ExpireTime(int64_t time) {
    const int64_t left = time - serverTime();
    if (left <= 0) return Language(Define::ID_Social_MailExpireMinute, 0);
    if (left < 3600) return Language(Define::ID_Social_MailExpireMinute, RoundedUp(left, 60));
    // A limit belongs to the larger unit: 3599 left reads as 60 minutes, 3600 as 1 hour.
    if (left < 86400) return Language(Define::ID_Social_MailExpireHour, RoundedUp(left, 3600));
    return Language(Define::ID_Social_MailExpireDay, RoundedUp(left, 86400));
}

DateTime Helpers::GetWeekDay(const DateTime& time, int32_t weekDay) {
    const int32_t today = time.DayOfWeek();
    // Day 0 counts as the seventh, so asking for day 1 on it goes back six days and not forward
    // one.
    return time.AddDays(weekDay - (today == 0 ? 7 : today));
}
