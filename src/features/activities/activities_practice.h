#pragma once
#include <cstdint>
#include <initializer_list>
#include <utility>

class PracticeLink;
struct PracticeRole;

// The prizes of an activity that the role has claimed: bit i for prize i, counted from 1.
int32_t& ClaimedPrizes(PracticeRole& role, int32_t activityId);

// The numbers that the server keeps for the role, by index.
void TellOfRole(PracticeLink& link, std::initializer_list<std::pair<int32_t, int32_t>> values);

// An activity some of whose prizes cost something: false when the role cannot pay.
//     const PracticePrice kMissedDays{1, [](PracticeLink& link, int32_t prizeIndex) { … }};
struct PracticePrice {
    PracticePrice(int32_t activityId, bool (*pay)(PracticeLink& link, int32_t prizeIndex));
};
