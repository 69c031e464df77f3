#include "features/activities/activities_practice.h"
#include "framework/time/date_time.h"
#include "support/practice_server.h"

// Days pass on the practice server, too.
namespace {
constexpr int32_t kDay = 86400;

struct PracticeCalendar {
    int64_t first = PracticeServer::Now() / 1000;  // when the role first came into the game, in Unix seconds
    std::optional<DateTime> today;                 // its midnight
};
DateTime Today() { return DateTime::FromUnixMilliseconds(PracticeServer::Now()).Date(); }

const PracticeKept kKept{"calendar", [](PracticeRole& role) { return ToText(role.Of<PracticeCalendar>().first); },
                         [](PracticeRole& role, std::string text) {
                             auto& first = role.Of<PracticeCalendar>().first;
                             first = ReadLong(text).value_or(first);
                         }};

std::vector<PracticeNewDay::Tell>& Listeners() {
    static auto* all = new std::vector<PracticeNewDay::Tell>;
    return *all;
}
void TellAll(PracticeLink& link, bool hasPassed) {
    link.role->Of<PracticeCalendar>().today = Today();
    for (const PracticeNewDay::Tell tell : Listeners()) tell(link, hasPassed);
}

const PracticeWelcome kWelcome{4, [](PracticeLink& link) { TellAll(link, false); }};
const PracticeTick kTick{[](PracticeLink& link, float) {
    const auto& today = link.role->Of<PracticeCalendar>().today;
    if (today && *today != Today()) TellAll(link, true);
}};
}  // namespace

int32_t OpenedAt(PracticeRole& role) { return static_cast<int32_t>(role.Of<PracticeCalendar>().first - 3 * kDay); }
int32_t DaysSince(PracticeRole& role) {
    const DateTime first = DateTime::FromUnixSeconds(role.Of<PracticeCalendar>().first).Date();
    return static_cast<int32_t>((Today() - first).count() / (DateTime::kSecond * kDay));
}
PracticeNewDay::PracticeNewDay(Tell tell) { Listeners().push_back(tell); }
