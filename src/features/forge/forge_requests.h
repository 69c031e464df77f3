#pragma once
#include "items/item.h"

// What the forge asks the server for. While a piece's request is under way, the same again is ignored: it would be paid
// twice. The replies change the pieces, tell the player, and raise the events that the pages follow.
namespace ForgeRequests {
void Intensify(const Item& piece, int32_t charms);                      // that raise the chance
void RaiseLimit(const Item& piece, Currency_Type money, int32_t cost);  // of the levels that it may reach
void AddStar(const Item& piece, bool usesBound);
void Revert(const Item& piece);
void Consolidate(const Item& piece);
void RevertConsolidation(const Item& piece);
void PassOn(const Item& from, const Item& to);  // the strengthening
}  // namespace ForgeRequests
