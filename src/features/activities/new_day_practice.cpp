#include "features/activities/activities_practice.h"
#include "framework/time/date_time.h"
#include "support/practice_server.h"

// Days pass on the practice server, too.
namespace {
struct PracticeCalendar {
    std::optional<DateTime> first, today;  // midnights
};
DateTime Today() { return DateTime::FromUnixMilliseconds(PracticeServer::Now()).Date(); }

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

int32_t DaysSince(PracticeRole& role) {
    auto& first = role.Of<PracticeCalendar>().first;
    if (!first) first = Today();
    return static_cast<int32_t>((Today() - *first).count() / (DateTime::kSecond * 86400));
}
PracticeNewDay::PracticeNewDay(Tell tell) { Listeners().push_back(tell); }
