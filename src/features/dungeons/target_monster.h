#pragma once
#include <cstdint>
#include <string>

// So many of a kind are to be killed in a dungeon.
struct TargetMonster {
    std::string name;  // "" for an unknown kind
    int32_t targetNumber = 0, currentNumber = 0;
};
