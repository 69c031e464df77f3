#pragma once
#include <cstdint>

struct SkillDef;

// What a map's fights show and sound like is loaded before the first blow, or that one would be late.
void LoadFightResources(int32_t mapId);
void LoadSkillResources(const SkillDef& skill);
