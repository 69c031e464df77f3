#pragma once
#include "items/item.h"

// What the tips of items know and do.
class GoodsTipsManager {
public:
    // The worn piece to show beside it; null when there is none.
    static std::shared_ptr<Item> CheckCompareItem(const Item& item);
    // The worn piece that a new one would replace; null when a place is free for it.
    static std::shared_ptr<Item> NewItemCheckCompare(const Item& item);
    // Of two worn ones: the weaker when the item beats it, else the stronger; of equal ones the left.
    static const std::shared_ptr<Item>& CompareRightLeftItem(const std::shared_ptr<Item>& right,
                                                             const std::shared_ptr<Item>& left, const Item& item);
};
