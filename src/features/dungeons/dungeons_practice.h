/*
 * Lets other practice code ask for a role's remaining dungeon entries.
 */
#pragma once
#include <cstdint>

class PracticeLink;

int32_t EntriesLeft(PracticeLink& link, int32_t dungeon);  // today
