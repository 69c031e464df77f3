/*
 * Remembers things by id with a number for each, and later matches them with the bag, so moved
 * stacks are still found and shrunken ones give less.
 */
#include "items/bag_lot.h"

#include "framework/helpers/helpers.h"
#include "items/item_manager.h"
#include "player/player_data.h"

BagLot::BagLot(const ItemList& items) {
    for (const auto& item : items) m_named[item->ID()] = item->number();
}

std::vector<BagLot::Stack> BagLot::Left() const {
    std::vector<Stack> left;
    for (const auto& [slot, item] : Helpers::playerData().m_items->PackageItems()) {
        const auto named = m_named.find(item->ID());
        if (named != m_named.end()) left.push_back({item, std::min(named->second, item->number())});
    }
    return left;
}
