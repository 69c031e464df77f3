#pragma once
#include <cstdint>

class Item;
struct Stone_Item_Info;

// What the player asks of the gem holes of a piece, worn or carried, and of his gems. While an answer is missing
// nothing more is asked, and he is told so.
namespace GemRequests {
void OpenHole(const Item& piece, int32_t hole, const Item& tool);
void Inlay(const Item& piece, int32_t hole, const Item& gem);
void TakeOut(const Item& piece, const Stone_Item_Info& hole);

enum class Compose : int32_t { Three, AllFree, AllBound };
void ComposeGems(int32_t gem, int32_t bound, Compose how);  // so many of the three are bound
bool IsComposing();
}  // namespace GemRequests
