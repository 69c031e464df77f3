#pragma once
#include <cstdint>

class PracticeLink;
struct ItemDef;

void FillExpBall(PracticeLink& link, int32_t experience);                 // the first in the bag that has room
void UseExpBall(PracticeLink& link, const ItemDef& def, bool isWithVip);  // one that was just used up
