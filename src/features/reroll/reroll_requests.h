#pragma once
#include <cstdint>
#include <vector>

class Item;
enum class Currency_Type : int32_t;

// New values or new gem holes for a piece, worn or carried. The answers come as EquipBaptizeResult and
// EquipRecostResult.
namespace RerollRequests {
void Baptize(const Item& piece, const std::vector<int32_t>& lockedLines);                      // counted from 1
void Recast(const Item& piece, const std::vector<int32_t>& lockedHoles, Currency_Type money);  // ids of holes
}  // namespace RerollRequests
