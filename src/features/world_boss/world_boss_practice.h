#pragma once
#include <cstdint>

class PracticeLink;

// In the open: dungeons lend some of them.
bool IsWorldBoss(PracticeLink& link, int32_t monster);
