#pragma once
#include <cstdint>
#include <initializer_list>
#include <optional>
#include <string>
#include <utility>

#include "config/activity_tables.h"

class PracticeLink;
struct PracticeRole;

// When the server opened, in Unix seconds: three days before the role first came into the game.
int32_t OpenedAt(PracticeRole& role);

int32_t DaysSince(PracticeRole& role);  // midnights since then

// What belongs to a day is told to each role as it comes into the game, and when midnight has passed.
//     const PracticeNewDay kMonth{[](PracticeLink& link, bool hasPassed) { … }};
struct PracticeNewDay {
    using Tell = void (*)(PracticeLink& link, bool hasPassed);
    explicit PracticeNewDay(Tell tell);
};

// The prizes of an activity that the role has claimed: bit i for prize i, counted from 1.
int32_t& ClaimedPrizes(PracticeRole& role, int32_t activityId);

int32_t& TimesTaken(PracticeRole& role, int32_t activityId, int32_t prizeIndex);  // of a prize that is exchanged

// The numbers that the server keeps for the role, by index.
void TellOfRole(PracticeLink& link, std::initializer_list<std::pair<int32_t, int32_t>> values);

// When an event of the day runs for this role. One runs as it comes, one begins a minute later, another within the
// hour, and one is over.
struct PracticeHours {
    int64_t start = 0, end = 0;  // Unix seconds
    std::string text;            // as the table writes them
};
void LayEvent(PracticeLink& link, const ActivityDef& def);
void RepeatEvents(PracticeLink& link);                                      // today, at the hours of the day before
const PracticeHours* HoursOfEvent(PracticeLink& link, int32_t activityId);  // null for what has none
void EndEvent(PracticeLink& link, int32_t activityId);                      // before its hour is over

// A prize's row as the server has it, for answers that go by its condition or its prices.
std::optional<ActivityPrizeDef> PracticePrize(int32_t prizeId);

// An activity some of whose prizes cost something: false when the role cannot pay.
//     const PracticePrice kMissedDays{1, [](PracticeLink& link, int32_t prizeIndex) { … }};
struct PracticePrice {
    PracticePrice(int32_t activityId, bool (*pay)(PracticeLink& link, int32_t prizeIndex));
};
