#pragma once
#include <cstdint>
#include <vector>

class PracticeLink;
struct PracticeRole;

std::vector<int32_t> TitlesHeld(PracticeRole& role);
// The role earns a title, for so many seconds or, with 0, for good.
void GiveTitle(PracticeLink& link, int32_t id, float seconds = 0);
