#pragma once
#include "items/item.h"
#include "platform/base/ref.h"

class Cost;

// The materials that something takes.
namespace FaBaoCost {
ItemList Read(std::string_view cell);  // "item,count;…"
bool IsCovered(const ItemList& cost);
bool Check(const ItemList& cost);  // the same; what is missing first is told and offered
void Show(std::vector<Ref<Cost>>& rows, const ItemList& cost);
}  // namespace FaBaoCost
