#pragma once
#include <cstdint>

struct PracticeRole;

// The prizes of an activity that the role has claimed: bit i for prize i, counted from 1.
int32_t& ClaimedPrizes(PracticeRole& role, int32_t activityId);
