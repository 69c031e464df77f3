#pragma once
#include <cstdint>

// What a map's fights show and sound like is loaded before the first blow, or that one would be late.
void LoadFightResources(int32_t mapId);
