#pragma once
#include <cstdint>

class PracticeLink;

// Experience for the role; with enough of it the next level.
void GiveExperience(PracticeLink& link, int64_t amount);
void TellFight(PracticeLink& link);  // after a change of what the role wears
