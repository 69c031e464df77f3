#pragma once
#include <cstdint>

// What the role has done so far, for whatever rewards deeds.
struct PracticeDeeds {
    int32_t kills = 0;
};
