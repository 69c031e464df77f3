#pragma once
#include <cstdint>
#include <vector>

enum class EquipPart : int32_t;

// What the player asks of the game server; his items change when it has answered. All name slots of the bag.
namespace ItemRequests {
void Equip(int32_t slot, EquipPart part);
void Use(int32_t slot, int32_t number, int32_t type);
void Sell(int32_t slot, int32_t number);
void Decompose(const std::vector<int32_t>& slots);
}  // namespace ItemRequests
