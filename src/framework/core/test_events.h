#pragma once
#include "framework/core/ui_events.h"

// What only the test scene's keys raise, beside the controls that it shares with the game.
namespace UIEventEnum {
inline constexpr Key<void(std::vector<int32_t>)> ControlKey_Skill{3, "ControlKey_Skill"};
inline constexpr Key<void(std::vector<int32_t>)> ControlKey_HitSkill{4, "ControlKey_HitSkill"};
inline constexpr Key<void(std::string)> TestChangeModel{5, "TestChangeModel"};
}  // namespace UIEventEnum
