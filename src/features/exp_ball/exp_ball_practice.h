#pragma once
#include <cstdint>

class PracticeLink;

void FillExpBall(PracticeLink& link, int32_t experience);  // the first in the bag that has room
