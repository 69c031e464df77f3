#pragma once
#include <cstdint>

// How the role looks beside what it wears; ids of the tables' rows, 0 for none. The features that grow these fill them,
// and whatever speaks of the role tells them.
struct PracticeLooks {
    int32_t wing = 0, wingProgress = 0, wingView = 0;
    int32_t costume = 0, costumeWeapon = 0, costumeRing = 0;
    int32_t medal = 0;  // its grade
};
