#pragma once
class Item;
struct Stone_Item_Info;

// What the player asks of the gem holes of a piece, worn or carried.
namespace GemRequests {
void TakeOut(const Item& piece, const Stone_Item_Info& hole);
}
