/*
 * Shows the player's figure, worn pieces and treasures, and lets him fill an empty place from the
 * bag. A touch on a cell goes to EquipCallBack, which opens the honour, the tips of the worn piece
 * or the list of pieces that fit. Equip sends the row chosen in that list as a request, and the
 * cell itself is redrawn later by EquipChange. Positions carry meaning throughout: the index in
 * m_Goods is the EquipPart, and the index in m_BaoWu plus one is the CimeliaType.
 */
#include "features/character/character_left.h"

#include "config/appearance_tables.h"
#include "features/achievements/cheng_jiu_manager.h"
#include "features/cimelia/cimelia_data_mgr.h"
#include "features/item_card/cimelia_des.h"
#include "features/item_card/goods_tips.h"
#include "features/quenching_bone/quenching_bone_mgr.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "items/equip_ments.h"
#include "items/item_manager.h"
#include "items/item_requests.h"
#include "platform/widgets/button.h"
#include "platform/widgets/label.h"
#include "platform/widgets/markup.h"
#include "player/player_data.h"
#include "ui/ui_manager.h"
#include "units/player_model.h"
#include "units/unit_records.h"

SCRIPT(characterLeft,
       (m_NameValue, m_detail, m_FightingValue, m_hero, m_Goods, m_BaoWu, _cimeliades, m_changeObj, m_changeItem),
       (Equip, HideChange))
SCRIPT(showEquipCanEquip, (m_Recommend, m_cell, m_ItemName, m_Battle, m_toggle), ())

namespace {
constexpr int32_t kGone = 303701003;
EquipMents& Worn() { return *Helpers::playerData().m_equips; }
ItemManager& Bag() { return *Helpers::playerData().m_items; }
}  // namespace

void characterLeft::Created() {
    Listen(UIEventEnum::MainPlayerEquipChange, this, &characterLeft::EquipChange);
    Listen(UIEventEnum::MainPlayerPanelModelChange, this, &characterLeft::ModelChange);
    Listen(UIEventEnum::MainPlayerFightingChange, this, &characterLeft::SetFighting);
    Listen(UIEventEnum::RefreshPlayerName, this, &characterLeft::SetName);
    Listen(UIEventEnum::MainHeadLevelInfoChange, this, &characterLeft::SetLevel);
    Listen(UIEventEnum::MainPlayerLeagueChange, this, &characterLeft::SetLeague);
    // The cells live as long as the page, so their callbacks are set once here and not at each
    // opening.
    for (const Ref<PlayerEquipment>& cell : m_Goods) cell->m_touched = Callback(this, &characterLeft::EquipCallBack);
    for (const Ref<TreasureCell>& cell : m_BaoWu) {
        Listener::Of(&cell->Object())->onClick = Callback(this, &characterLeft::BaoWuCallBack);
    }
}

// The worn pieces are not drawn here. They come from InitMainEquip, which Frame calls when m_seen
// is old.
void characterLeft::Enabled() {
    SetName();
    SetFighting(Helpers::playerInfo().m_fightingCapacity);
    ModelChange();
    const auto& treasures = UICimeliaDataMgr::instance().CurCimeliaData();
    for (std::size_t i = 0; i < m_BaoWu.size(); ++i) {
        // Types count from 1, so the cell at index 0 asks for type 1. A type without an entry
        // hands null to the cell.
        const auto found = treasures.find(static_cast<CimeliaType>(i + 1));
        const CimeliaDef* treasure = found == treasures.end() ? nullptr : found->second;
        m_BaoWu[i]->Show(treasure);
    }
}

// Level and league events end here too and their arguments are dropped, so the player's record
// must already hold the new values when they are raised.
void characterLeft::SetName() {
    const GamePlayerInfo& player = Helpers::playerInfo();
    m_NameValue->SetText(QuenchingBoneMgr::GetSublimationName(player.mSublimation, Literal(player.m_name), "[FFFFFF]"));
    m_detail->SetText(Helpers::TransmigrationLevel() + " " + Helpers::GetOccupationString(player.m_career) + " " +
                      Literal(player.m_leagueName));
}
void characterLeft::SetFighting(int32_t value) { m_FightingValue->SetText(ToText(value)); }
void characterLeft::ModelChange() { m_hero->SetEquipment(PlayerLook::Of(Helpers::playerInfo())); }

void characterLeft::InitMainEquip() {
    for (std::size_t part = 0; part < m_Goods.size(); ++part) EquipChange(static_cast<int32_t>(part));
}

void characterLeft::EquipChange(int32_t part) {
    PlayerEquipment& cell = *At(m_Goods, static_cast<std::size_t>(part));
    const auto place = static_cast<EquipPart>(part);
    // The medal is no piece of equipment: it comes from the achievements and would not be found
    // among the worn items.
    if (place == EquipPart::Medal) {
        return cell.SetMedal(ChengJiuManager::instance().CurrentMedal());
    }
    const std::shared_ptr<Item> item = Worn().GetEquipMentItem(place);
    // The second argument is true only for an empty place that something in the bag would fit. The
    // bag is not searched while a piece is worn.
    cell.SetData(item, !item && Bag().BagHaveEquipmentCanEquip(place));
}

void characterLeft::EquipCallBack(PlayerEquipment* touched) {
    const PlayerEquipment& cell = *touched;
    if (cell.Medal()) return _cimeliades->SetHonour(*cell.Medal());
    // A medal place without a medal does nothing. Without this return the touch would fall through
    // to the list of pieces from the bag.
    if (cell.m_part == static_cast<int32_t>(EquipPart::Medal)) return;
    if (!cell.CurrentItem()) return ShowCanEquipList(cell.m_part);
    Worn().m_CurrentPart = static_cast<EquipPart>(cell.m_part);
    UIManager::instance().OpenUI<UIGoodsTips>()->ShowGoodsTips(ShowGoodTipsType::SHOW_EQUIP, cell.CurrentItem(), false);
}

void characterLeft::BaoWuCallBack(SceneObject* cell) {
    // The click hands over only the scene object, so the cell is found by comparing addresses. Its
    // position gives the type: the third cell, at index 2, means type 3.
    const auto found = std::find_if(m_BaoWu.begin(), m_BaoWu.end(),
                                    [&](const Ref<TreasureCell>& each) { return &each->Object() == cell; });
    const auto type = static_cast<CimeliaType>(found - m_BaoWu.begin() + 1);
    const auto& treasures = UICimeliaDataMgr::instance().CurCimeliaData();
    const auto treasure = treasures.find(type);
    // A treasure can have an entry without being owned, and then the touch shows nothing.
    if (treasure == treasures.end() || !UICimeliaDataMgr::IsOwned(*treasure->second)) return;
    _cimeliades->SetData(*treasure->second, type);
}

// ---- What else could be worn there

void characterLeft::ShowCanEquipList(int32_t part) {
    ItemList items = Bag().GetBagEquipMentCanEquip(static_cast<EquipPart>(part));
    if (items.empty()) return;
    // The strongest piece comes first, and equal ones keep their order from the bag. Powers of
    // 300, 500 and 400 become 500, 400 and 300, and the row at index 0 is the recommended one. The
    // sort works on the local list and leaves the bag's order alone.
    std::stable_sort(items.begin(), items.end(),
                     [](const auto& a, const auto& b) { return a->Fighting() > b->Fighting(); });
    m_changeObj->SetActive(true);
    Helpers::ShowRows(
        m_changeItem, items,
        [](showEquipCanEquip& row, const std::shared_ptr<Item>& item, int32_t index) { row.Show(item, index == 0); });
    Helpers::ShowFromStart(m_changeItem.front()->Object());
}
void characterLeft::HideChange() { m_changeObj->SetActive(false); }

void characterLeft::Equip() {
    const auto chosen = std::find_if(m_changeItem.begin(), m_changeItem.end(), [](const Ref<showEquipCanEquip>& row) {
        // Both tests are needed: an inactive row may still have its toggle on from an earlier
        // list.
        return row->Object().IsActiveSelf() && row->m_toggle->Value();
    });
    if (chosen == m_changeItem.end()) return;
    // The row keeps the item it was filled with, even if the bag has lost it since. Looking it up
    // again by its ID tells whether it is still there and gives its present position.
    const std::shared_ptr<Item> item = Bag().GetPackageItemByID((*chosen)->CurrentItem()->ID());
    if (!item) return Helpers::Say(kGone);
    // Here, as when the item is gone, the list stays open so that another row can be chosen.
    if (!GoodsTipsManager::CanWear(*item)) return;
    ItemRequests::Equip(item->PackagePos(), Worn().GetEquipMent(item->Equipment(), 0));
    HideChange();
}

void showEquipCanEquip::Show(const std::shared_ptr<Item>& item, bool isRecommended) {
    m_Item = item;
    m_Recommend->SetActive(isRecommended);
    m_cell->m_showType = ShowGoodTipsType::SHOW_NOTHING;
    m_cell->Set(std::make_shared<PropData>(item));
    // A level of 3 reads "+3"; 0 clears the text, since the row may have shown another item
    // before.
    m_cell->SetNumber(item->Consolidate() > 0 ? "+" + ToText(item->Consolidate()) : "");
    m_ItemName->SetText(item->ColoredName());
    m_Battle->SetText(ToText(item->Fighting()));
    // Preselects the strongest piece, so Equip works without a further touch, and clears the
    // toggle of every other row.
    m_toggle->SetValue(isRecommended);
}
