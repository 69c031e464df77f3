/*
 * Draws pieces of equipment as cells and rows, and gathers the ones to list from what the player
 * wears and carries. Pieces filters and sorts them, Show fills one GridItem for each, and Find
 * turns an id back into a piece. The choice is kept as an id and looked up at every use.
 */
#include "features/forge/forge_list.h"

#include "features/item_card/goods_tips_manager.h"
#include "framework/helpers/helpers.h"
#include "framework/helpers/ui_common_method.h"
#include "items/equip_ments.h"
#include "items/item_manager.h"
#include "player/player_data.h"

SCRIPT(GridItem, (m_level, mConsolidateLevel, m_equip, m_canUp), ())
SCRIPT(ForgeList, (), ())

void GridItem::SetData(const std::shared_ptr<Item>& item, bool isEquip) {
    // The labels are written for null too, so a cell keeps no text of the piece it held before.
    // Consolidation 0 shows nothing, 3 shows "+3".
    Prop::Set(item ? std::make_shared<PropData>(item) : nullptr);
    SetNumber("");
    UICommonMethod::SetLabel(m_level,
                             item ? Helpers::GetTransmigrationEquipLevel(item->UseLevel(), item->ZsLevel()) : "");
    const int32_t consolidate = item ? item->Consolidate() : 0;
    UICommonMethod::SetLabel(mConsolidateLevel, consolidate > 0 ? "+" + ToText(consolidate) : "");
    UICommonMethod::SetActive(m_equip, isEquip);
}

void GridItem::SetCanUp(bool canUp) { UICommonMethod::SetActive(m_canUp, canUp); }
// 0 stands for an empty cell.
int64_t GridItem::ID() const { return prop() && prop()->prop() ? prop()->prop()->ID() : 0; }

void GridItem::ButtonOnClick() {
    // A handler goes first. Without one, a row inside a ForgeList does nothing here, so choosing
    // it doesn't open the card as well.
    if (onTouched)
        onTouched();
    else if (!Object().GetAbove<ForgeList>())
        Prop::ButtonOnClick();
}

std::shared_ptr<Item> ForgeList::Find(int64_t id) {
    const PlayerData& player = Helpers::playerData();
    const std::shared_ptr<Item> worn = player.m_equips->GetEquipMentItemByID(id);
    return worn ? worn : player.m_items->GetPackageItemByID(id);
}

ItemList ForgeList::Pieces(const std::function<bool(const Item&, bool isWorn)>& belongs) {
    const PlayerData& player = Helpers::playerData();
    ItemList pieces;
    for (int32_t part = 0; part < static_cast<int32_t>(EquipPart::Length); ++part) {
        const std::shared_ptr<Item> worn = player.m_equips->GetEquipMentItem(static_cast<EquipPart>(part));
        // The type check is what keeps medals out, since they sit in a place of their own but are
        // no EQUIP_ITEM.
        if (worn && worn->GetItemType() == ITEM_TYPE::EQUIP_ITEM && belongs(*worn, true)) pieces.push_back(worn);
    }
    for (const auto& carried : player.m_items->GetPackageTypeItem(ITEM_TYPE::EQUIP_ITEM)) {
        if (belongs(*carried, false)) pieces.push_back(carried);
    }
    // Worn and carried pieces are sorted together by weight. The sort is stable, so the worn ones,
    // added first, stay ahead only among equals.
    std::stable_sort(pieces.begin(), pieces.end(), &Helpers::ItemComparisonByWeight);
    return pieces;
}

void ForgeList::Show(const ItemList& pieces) {
    EquipMents& worn = *Helpers::playerData().m_equips;
    const auto rises = [&](const Item& piece) {
        // Without m_canRise the loop ends before its first step and nothing is marked. Otherwise
        // the piece's place is searched by id, because m_canRise judges a place; a carried piece
        // matches none and stays unmarked.
        for (int32_t part = 0; m_canRise && part < static_cast<int32_t>(EquipPart::Length); ++part) {
            const EquipMent& place = *worn.GetEquipMent(static_cast<EquipPart>(part));
            if (place.m_Item && place.m_Item->ID() == piece.ID()) return m_canRise(place);
        }
        return false;
    };
    ChoiceList::Show<GridItem>(pieces, &Item::ID, [&](GridItem& row, const std::shared_ptr<Item>& piece) {
        row.SetData(piece, worn.WearEquipContains(piece->ID()));
        row.SetCanUp(rises(*piece));
    });
}
