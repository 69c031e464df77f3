/*
 * Picks the worn piece that a new item is measured against. NewItemCheckCompare handles bracelets
 * and rings as pairs and gives null while a side is empty; another kind has a single place, whose
 * piece it returns.
 */
#include "features/items/goods_tips_manager.h"

#include "features/items/equip_ments.h"
#include "framework/helpers/helpers.h"
#include "units/player_data.h"

std::shared_ptr<Item> GoodsTipsManager::NewItemCheckCompare(const Item& item) {
    const EquipMents& worn = *Helpers::playerData().m_equips;
    const auto ofPair = [&](EquipPart rightPart, EquipPart leftPart) -> std::shared_ptr<Item> {
        const std::shared_ptr<Item> right = worn.GetEquipMentItem(rightPart), left = worn.GetEquipMentItem(leftPart);
        return right && left ? CompareRightLeftItem(right, left, item) : nullptr;
    };
    switch (static_cast<EquipSlot>(item.Equipment())) {
        case EquipSlot::Bracelet: return ofPair(EquipPart::RightBracelet, EquipPart::LeftBracelet);
        case EquipSlot::Ring: return ofPair(EquipPart::RightRing, EquipPart::LeftRing);
        default: return worn.GetEquipMentItem(item.Equipment());
    }
}

// Gives the weaker side if the item beats it, otherwise the stronger: with right 100 and left 300,
// an item of 200 gets right and one of 50 gets left. The result refers to the caller's own
// pointer.
const std::shared_ptr<Item>& GoodsTipsManager::CompareRightLeftItem(const std::shared_ptr<Item>& right,
                                                                    const std::shared_ptr<Item>& left,
                                                                    const Item& item) {
    const int32_t ofRight = right->Fighting(), ofLeft = left->Fighting();
    if (ofRight == ofLeft) return left;
    const bool beatsWeaker = item.Fighting() > std::min(ofRight, ofLeft);
    return (ofRight < ofLeft) == beatsWeaker ? right : left;
}
