#pragma once
#include <map>

#include "items/item.h"

// Things of the bag, and how many of each, as a question names them. Its answer finds what is left of them, wherever
// they lie by then, and never more than was asked for.
//     UIHelper::Ask(question, [lot = BagLot(ticked)] { Sell(lot); });
class BagLot {
public:
    struct Stack {
        std::shared_ptr<Item> item;
        int32_t number = 0;
    };

    explicit BagLot(const ItemList& items);  // whole stacks
    BagLot(const Item& item, int32_t number) : m_named{{item.ID(), number}} {}

    std::vector<Stack> Left() const;  // in the bag's order

private:
    std::map<int64_t, int32_t> m_named;  // ids
};
