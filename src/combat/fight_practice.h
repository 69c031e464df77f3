#pragma once
#include <cstdint>

class PracticeLink;
struct PracticeUnit;

void ReviveRole(PracticeLink& link);  // unhurt, where it stands
// Somebody who fights at the role's side strikes a monster; what it leaves is the role's.
void StrikeForRole(PracticeLink& link, int64_t caster, int32_t skill, PracticeUnit& monster, int32_t damage);
