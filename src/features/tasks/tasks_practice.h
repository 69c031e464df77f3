#pragma once
#include <cstdint>

class PracticeLink;

// For the role's tasks: it has killed one of these, by the row of the monster.
void CountKill(PracticeLink& link, int32_t monster);
