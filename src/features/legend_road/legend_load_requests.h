#pragma once
#include <cstdint>

namespace LegendLoadRequests {
void Ask();  // how far the player is
void TakeReward(int32_t id, bool isChapter);
}  // namespace LegendLoadRequests
