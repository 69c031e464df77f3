#include "features/item_card/goods_tips_manager.h"

#include "framework/helpers/helpers.h"
#include "items/equip_ments.h"
#include "units/player_data.h"

namespace {
struct Pair {
    std::shared_ptr<Item> right, left;
};
std::optional<Pair> WornPair(const Item& item) {
    const EquipMents& worn = *Helpers::playerData().m_equips;
    switch (static_cast<EquipSlot>(item.Equipment())) {
        case EquipSlot::Bracelet:
            return Pair{worn.GetEquipMentItem(EquipPart::RightBracelet),
                        worn.GetEquipMentItem(EquipPart::LeftBracelet)};
        case EquipSlot::Ring:
            return Pair{worn.GetEquipMentItem(EquipPart::RightRing), worn.GetEquipMentItem(EquipPart::LeftRing)};
        default: return std::nullopt;
    }
}
}  // namespace

std::shared_ptr<Item> GoodsTipsManager::CheckCompareItem(const Item& item) {
    const std::optional<Pair> pair = WornPair(item);
    if (!pair) return Helpers::playerData().m_equips->GetEquipMentItem(item.Equipment());
    if (!pair->right || !pair->left) return pair->right ? pair->right : pair->left;
    return CompareRightLeftItem(pair->right, pair->left, item);
}

std::shared_ptr<Item> GoodsTipsManager::NewItemCheckCompare(const Item& item) {
    const std::optional<Pair> pair = WornPair(item);
    return pair && (!pair->right || !pair->left) ? nullptr : CheckCompareItem(item);
}

const std::shared_ptr<Item>& GoodsTipsManager::CompareRightLeftItem(const std::shared_ptr<Item>& right,
                                                                    const std::shared_ptr<Item>& left,
                                                                    const Item& item) {
    const int32_t ofRight = right->Fighting(), ofLeft = left->Fighting();
    if (ofRight == ofLeft) return left;
    const bool beatsWeaker = item.Fighting() > std::min(ofRight, ofLeft);
    return (ofRight < ofLeft) == beatsWeaker ? right : left;
}
