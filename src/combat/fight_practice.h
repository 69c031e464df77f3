#pragma once
#include <cstdint>

class PracticeLink;
struct PracticeUnit;

void ReviveRole(PracticeLink& link);  // unhurt, where it stands

// A blow at the role, of so much before its defence.
void StrikeRole(PracticeLink& link, const PracticeUnit& striker, int32_t skill, int32_t from, int32_t to);

// Somebody who fights at the role's side strikes a monster; what it leaves is the role's.
void StrikeForRole(PracticeLink& link, int64_t caster, int32_t skill, PracticeUnit& monster, int32_t damage);
