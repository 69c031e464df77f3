#pragma once
#include <string>

class CharacterBase;

// For whoever is steered by hand.

// One fixed step in the direction that the unit's record names, along the edges of the ground that can be walked on.
void WalkOn(CharacterBase& unit);
// The model's clip tells when a foot comes down.
void HearSteps(const std::string& text);
