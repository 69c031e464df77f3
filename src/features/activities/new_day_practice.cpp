#include "features/activities/activities_practice.h"
#include "framework/time/date_time.h"
#include "support/practice_server.h"

// Days pass on the practice server, too.
namespace {
constexpr int32_t kDay = 86400;

struct PracticeCalendar {
    int64_t first = PracticeServer::Now() / 1000;  // when the role first came into the game, in Unix seconds
    int64_t today = 0;                             // the day of its last moment there
};
std::vector<PracticeNewDay::Tell>& Listeners() {
    static auto* all = new std::vector<PracticeNewDay::Tell>;
    return *all;
}
void TellAll(PracticeLink& link, bool hasPassed) {
    for (const PracticeNewDay::Tell tell : Listeners()) tell(link, hasPassed);
}
void Look(PracticeLink& link) {
    const int64_t today = PracticeRole::Today();
    const int64_t before = std::exchange(link.role->Of<PracticeCalendar>().today, today);
    if (before != 0 && before != today) TellAll(link, true);
}

// A midnight that he missed passes before he is told how things stand.
const PracticeWelcome kMissed{2, Look}, kWelcome{4, [](PracticeLink&link) { TellAll(link, false); }};
const PracticeTick kTick{[](PracticeLink& link, float) { Look(link); }};
}  // namespace

int32_t OpenedAt(PracticeRole& role) { return static_cast<int32_t>(role.Of<PracticeCalendar>().first - 3 * kDay); }
int32_t DaysSince(PracticeRole& role) {
    const DateTime first = DateTime::FromUnixSeconds(role.Of<PracticeCalendar>().first).Date();
    return static_cast<int32_t>((PracticeRole::Today() - first.ToUnixSeconds()) / kDay);
}
PracticeNewDay::PracticeNewDay(Tell tell) { Listeners().push_back(tell); }
