#pragma once
#include <cstdint>

// The automation settings. The server keeps them for the role and tells each change.
struct SettingData {
    int32_t DrinkHpId = 50000000, DrinkMpId = 50010001, DrinkSpId = 50020001;  // potions, by item
    int32_t QuickKeyOne = 50010004, QuickKeyTwo = 40000005;                    // items on the quick-use buttons
    int32_t HpLine = 80, MpLine = 80, SpLine = 60;                             // percent below which they are drunk
};
