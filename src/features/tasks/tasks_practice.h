#pragma once
#include <cstdint>
#include <map>
#include <optional>
#include <set>
#include <string>

class PracticeLink;
struct PracticeRole;
struct TaskDef;

// The role's tasks as the server keeps them.
struct PracticeTasks {
    std::map<int32_t, int32_t> accepted;  // with their counts
    std::set<int32_t> completed;
    bool isNew = true;
};
PracticeTasks& TasksOf(PracticeLink& link);

// It has killed one of these, by the row of the monster.
void CountKill(PracticeLink& link, int32_t monster);

void TellOffers(PracticeLink& link);  // anew, after midnight

// The tasks that come again: repeated_tasks_practice.cpp.
struct PracticeRepeated {
    int32_t index = 0, star = 3, bought = 0;  // of the daily ones, whose number follows from the index
    std::map<int32_t, int32_t> rounds;        // of those that can be done several times a day
    int64_t day = 0;
};
PracticeRepeated& RepeatedOf(PracticeRole& role);
bool IsRepeated(const TaskDef& def);
// What the daily task asks for with its stars, in place of its row's cell.
std::optional<std::string> DailyTarget(PracticeRole& role, const TaskDef& def);
bool PayForTimes(PracticeLink& link, const TaskDef& def, int32_t times);     // for twice or three times its reward
void FinishRepeated(PracticeLink& link, const TaskDef& def, int32_t times);  // its reward, and the next one
