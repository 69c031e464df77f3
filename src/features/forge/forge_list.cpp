#include "features/forge/forge_list.h"

#include "features/item_card/goods_tips_manager.h"
#include "framework/helpers/helpers.h"
#include "framework/helpers/ui_common_method.h"
#include "items/equip_ments.h"
#include "items/item_manager.h"
#include "platform/widgets/button.h"
#include "platform/widgets/scroll_view.h"
#include "player/player_data.h"

SCRIPT(GridItem, (m_level, mConsolidateLevel, m_equip, m_canUp, m_toggle), ())
SCRIPT(ForgeList, (m_rows, m_none, m_scroll), ())

void GridItem::SetData(const std::shared_ptr<Item>& item, bool isEquip) {
    Prop::Set(item ? std::make_shared<PropData>(item) : nullptr);
    SetNumber("");
    UICommonMethod::SetLabel(m_level,
                             item ? Helpers::GetTransmigrationEquipLevel(item->UseLevel(), item->ZsLevel()) : "");
    const int32_t consolidate = item ? item->Consolidate() : 0;
    UICommonMethod::SetLabel(mConsolidateLevel, consolidate > 0 ? "+" + ToText(consolidate) : "");
    UICommonMethod::SetActive(m_equip, isEquip);
}

void GridItem::SetChosen(bool isChosen) {
    if (m_toggle) m_toggle->SetQuietly(isChosen);
    SetPicked(isChosen);
}
void GridItem::SetCanUp(bool canUp) { UICommonMethod::SetActive(m_canUp, canUp); }
int64_t GridItem::ID() const { return prop() && prop()->prop() ? prop()->prop()->ID() : 0; }

void GridItem::ButtonOnClick() {
    if (onTouched)
        onTouched();
    else if (ForgeList* list = Object().GetAbove<ForgeList>())
        list->Choose(ID());
    else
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
        if (worn && worn->GetItemType() == ITEM_TYPE::EQUIP_ITEM && belongs(*worn, true)) pieces.push_back(worn);
    }
    for (const auto& carried : player.m_items->GetPackageTypeItem(ITEM_TYPE::EQUIP_ITEM)) {
        if (belongs(*carried, false)) pieces.push_back(carried);
    }
    std::stable_sort(pieces.begin(), pieces.end(), &Helpers::ItemComparisonByWeight);
    return pieces;
}

void ForgeList::Show(const ItemList& pieces) {
    m_pieces = pieces;
    const bool isNew = m_chosen == 0;
    if (!Chosen()) {
        m_waitsForTouch = !isNew;
        m_chosen = pieces.empty() ? 0 : pieces.front()->ID();
    }
    const EquipMents& worn = *Helpers::playerData().m_equips;
    Helpers::ShowRows(m_rows, pieces, [&](GridItem& row, const std::shared_ptr<Item>& piece) {
        row.SetData(piece, worn.WearEquipContains(piece->ID()));
        row.SetCanUp(false);
    });
    UICommonMethod::SetActive(m_none, pieces.empty());
    if (isNew && m_scroll) m_scroll->ResetPosition();
    Mark();
}

void ForgeList::Mark() {
    EquipMents& worn = *Helpers::playerData().m_equips;
    for (const Ref<GridItem>& row : m_rows) row->SetChosen(row->ID() == m_chosen && m_chosen != 0);
    if (!m_canRise) return;
    for (int32_t part = 0; part < static_cast<int32_t>(EquipPart::Length); ++part) {
        const EquipMent& place = *worn.GetEquipMent(static_cast<EquipPart>(part));
        if (!place.m_Item) continue;
        for (const Ref<GridItem>& row : m_rows) {
            if (row->ID() == place.m_Item->ID()) row->SetCanUp(m_canRise(place));
        }
    }
}

void ForgeList::Choose(int64_t id) {
    m_chosen = id;
    m_waitsForTouch = false;
    Mark();
    onChosen();
}

std::shared_ptr<Item> ForgeList::Chosen() const {
    const auto found =
        std::find_if(m_pieces.begin(), m_pieces.end(), [this](const auto& piece) { return piece->ID() == m_chosen; });
    return found == m_pieces.end() ? nullptr : *found;
}
