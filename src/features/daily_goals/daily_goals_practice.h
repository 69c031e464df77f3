#pragma once
#include <cstdint>

class PracticeLink;

// What counts for the day on the practice server: the ids of the sample world's goals.
enum class PracticeGoalId : int32_t {
    Kills = 1,
    SignIn,
    Strengthening,
    DailyTask,
    Walk,
    Feast,
    Spending = 10,
    NightWatch = 12
};
void CountGoal(PracticeLink& link, PracticeGoalId goal, int32_t count = 1);
