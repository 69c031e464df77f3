#pragma once
#include <cstdint>

class PracticeLink;

void ClearTowerFloor(PracticeLink& link, int32_t dungeon);  // the role is one floor higher from now on
