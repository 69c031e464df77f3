#pragma once
#include <cstdint>
#include <utility>
#include <vector>

enum class EquipPart : int32_t;

// What the player chooses a thing for: the potions that are drunk by themselves, and the two quick-use buttons.
enum class QuickIndex_Type : int32_t { Life = 1, Mana = 3, QuickIndex1 = 5, QuickIndex2, Sun };
// The shares below which those potions are drunk.
enum class DrinkLine : int32_t { Life = 2, Mana = 4, Sun = 8 };

// What the player asks of the game server; his items change when it has answered. Slots are those of the bag.
namespace ItemRequests {
void Equip(int32_t slot, EquipPart part);
void Unequip(EquipPart part);
void Use(int32_t slot, int32_t number, int32_t type);
void PickUp(int64_t dropId);
void Sell(int32_t slot, int32_t number);
void Sell(const std::vector<std::pair<int32_t, int32_t>>& stacks);  // slots, and how many of each
void Decompose(const std::vector<int32_t>& slots);
void Sort(int32_t container);  // 1 the bag, 2 the warehouse
// Until the new order is told nobody knows what lies in a cell. Whoever names one waits:
//     if (ItemRequests::IsSorting()) return SayTooFast();
bool IsSorting();
bool IsPuttingOn(EquipPart part);  // a piece is on its way there
void OpenCells();                  // the next block of the bag
void ToWarehouse(int32_t slot);
void ToBag(int32_t slot);  // of the warehouse
void SetQuickItem(QuickIndex_Type index, int32_t itemId);
void SetDrinkLine(DrinkLine line, int32_t percent);
void ChooseFromBox(int32_t slot, int32_t chosenItemId);  // one of what the box offers
}  // namespace ItemRequests
