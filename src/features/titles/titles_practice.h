#pragma once
#include <cstdint>

class PracticeLink;

// The role earns a title, for so many seconds or, with 0, for good.
void GiveTitle(PracticeLink& link, int32_t id, float seconds = 0);
