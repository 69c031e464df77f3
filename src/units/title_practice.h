#pragma once
#include <cstdint>

// Over the role's head; 0 for none.
struct PracticeTitle {
    int32_t worn = 0;
};
