/*
 * Moves pieces between the bag and the places on the body, tells which pieces could be improved
 * now, and sets the player's look. EquipMent handles one place, and EquipMents holds an array of
 * them indexed by EquipPart. An item's equip slot is first turned into a part, the left one for
 * pairs, and only then used as an index. The IsCan and HavCan checks read the bag, coins and
 * config tables and change no piece. Putting a piece on or off doesn't update the look by itself;
 * CheakIsNeedChangeModel has to follow.
 */
#include "items/equip_ments.h"

#include "config/cells.h"
#include "config/forging_tables.h"
#include "config/settings.h"
#include "framework/core/debug_helper.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "framework/helpers/table_helper.h"
#include "game/unlock_functions.h"
#include "items/item_manager.h"
#include "items/item_requests.h"
#include "player/player_data.h"
#include "units/unit_records.h"

namespace {
ItemManager& Bag() { return *Helpers::playerData().m_items; }

// Of a pair the left one.
EquipPart PartOf(int32_t equipSlot) {
    switch (static_cast<EquipSlot>(equipSlot)) {
        case EquipSlot::Weapon: return EquipPart::Weapon;
        case EquipSlot::Assistant: return EquipPart::Assistant;
        case EquipSlot::Clothe: return EquipPart::Clothe;
        case EquipSlot::Head: return EquipPart::Head;
        case EquipSlot::Belt: return EquipPart::Belt;
        case EquipSlot::Boot: return EquipPart::Boot;
        case EquipSlot::NeckLace: return EquipPart::NeckLace;
        case EquipSlot::Bracelet: return EquipPart::LeftBracelet;
        case EquipSlot::Ring: return EquipPart::LeftRing;
        case EquipSlot::Medal: return EquipPart::Medal;
        case EquipSlot::HeartCareMirror: return EquipPart::HeartCareMirror;
        case EquipSlot::JadePlate: return EquipPart::JadePlate;
        case EquipSlot::Cloak: return EquipPart::Cloak;
        case EquipSlot::Shield: return EquipPart::Shield;
        default: return EquipPart::Length;
    }
}

// The other side of a pair.
EquipPart RightOf(EquipPart left) {
    return left == EquipPart::LeftRing       ? EquipPart::RightRing
           : left == EquipPart::LeftBracelet ? EquipPart::RightBracelet
                                             : EquipPart::Length;
}
}  // namespace

// An empty slot changes nothing. With no old piece, the new one is worn before it leaves the bag.
// Otherwise it leaves first to free the slot, and the old piece is given that position before
// AddItem: putting on what lies in slot 4 leaves the old sword in slot 4.
void EquipMent::EquipPutON(int32_t slot) {
    const std::shared_ptr<Item> item = Bag().GetItem(slot);
    if (!item) return;
    const std::shared_ptr<Item> old = m_Item;
    if (!old) m_Item = item;
    Bag().RemoveItem(slot);
    if (!old) return;
    old->SetPackagePos(slot);
    m_Item = item;
    Bag().AddItem(old);
}

void EquipMent::EquipGetOFF(int32_t slot) {
    // The place is emptied before AddItem, so whatever looks during that call doesn't find the
    // piece both worn and in the bag.
    const std::shared_ptr<Item> item = std::exchange(m_Item, nullptr);
    if (!item) return;
    item->SetPackagePos(slot);
    Bag().AddItem(item);
}

bool EquipMent::IsCanIncrease(bool isSarLimit) const {
    if (!m_Item || !m_Item->CanBeForged()) return false;
    const int32_t next = m_Item->iStrongLevel() + 1;
    // The row is that of the level to be reached: quality 4, use level 60 and strong level 4 give
    // the key 4605.
    const int32_t key = JoinedKey({m_Item->Quality(), m_Item->UseLevel(), next});
    const Strength_costDef* cost = Strength_costDefManager::instance().GetDataByID(key);
    // A next level of 5 fails a star limit of 4 even where the row's own limit is 12.
    if (!cost || next > (isSarLimit ? m_Item->CurrentStarsLimit() : cost->m_strong_limit)) return false;
    // All of the material is either free or bound.
    return Helpers::playerData().m_bindCoin >= cost->m_coin &&
           (Bag().GetPackageIDItemNum(cost->m_itemid, 0) >= cost->m_num ||
            Bag().GetPackageIDItemNum(cost->m_itemid, 1) >= cost->m_num);
}

bool EquipMent::IsCanStartUp() const {
    const Equip_starDef* star = m_Item ? Equip_starDefManager::instance().GetDataByID(m_Item->EquipStartID()) : nullptr;
    if (!star || star->m_next_id == 0) return false;
    // A cost of "5,3" means three of item 5, and semicolons part several. A trailing semicolon
    // leaves an empty entry, which is logged and counts as not payable.
    for (const std::string& cost : Split(star->m_cost_item, ';')) {
        const std::vector<int32_t> itemAndNumber = TableHelper::GetIntArray(cost, ",");
        if (itemAndNumber.size() < 2) {
            DebugHelper::LogError(
                DebugTypeEnum::ResourseLog,
                Format("Equip_starDef {0}: the cost \"{1}\" is no item and number", star->m_id, cost));
            return false;
        }
        if (Bag().GetPackageIDItemNum(itemAndNumber[0]) < itemAndNumber[1]) return false;
    }
    return true;
}

// Needs an empty hole and a gem in the bag of the hole's type whose level is within the global
// limit; without settings no gem counts.
bool EquipMent::IsCanInlay() const {
    if (!m_Item) return false;
    const GlobalVariableDef* settings = Helpers::globalVariable();
    const ItemList gems = Bag().GetPackageTypeItem(ITEM_TYPE::GEM_ITEM);
    for (const Stone_Item_Info& hole : m_Item->GetStone_Item_Info()) {
        if (hole.strone_data_id != 0) continue;
        for (const auto& gem : gems) {
            if (gem->detailtype() == hole.type && settings && gem->UseLevel() <= settings->m_gemInlayLevel) return true;
        }
    }
    return false;
}

bool EquipMent::IsCanConsolidate(int32_t haveNum) const {
    const ConsolidateDef* def = m_Item ? m_Item->GetConsolidateDef() : nullptr;
    return def && m_Item->Consolidate() < def->m_strength_limit && haveNum >= def->mStrengthItemNum;
}

int32_t EquipMent::GetMaxHole() const {
    const EquipmentDef* def = m_Item ? EquipmentDefManager::instance().GetDataByID(m_Item->ItemID()) : nullptr;
    return def ? def->m_max_hole : 0;
}

EquipMent* EquipMents::GetEquipMent(EquipPart part) {
    // A negative part becomes a huge unsigned number, so this one comparison turns away both -1
    // and Length.
    const auto index = static_cast<std::size_t>(part);
    return index < m_equips.size() ? &m_equips[index] : nullptr;
}
std::shared_ptr<Item> EquipMents::GetEquipMentItem(EquipPart part) const {
    const auto index = static_cast<std::size_t>(part);
    return index < m_equips.size() ? m_equips[index].m_Item : nullptr;
}
std::shared_ptr<Item> EquipMents::GetEquipMentItem(int32_t equipSlot) const {
    return GetEquipMentItem(PartOf(equipSlot));
}
std::shared_ptr<Item> EquipMents::GetEquipMentItemByID(int64_t id) const {
    for (const EquipMent& each : m_equips) {
        if (each.m_Item && each.m_Item->ID() == id) return each.m_Item;
    }
    return nullptr;
}

// The left side is chosen if it is empty and no request is filling it, then the right if it is
// empty or holds changeID, otherwise the left. With two rings worn, the id of the right one gives
// the right side and any other id the left.
EquipPart EquipMents::GetEquipMent(int32_t equipSlot, int64_t changeID) const {
    const EquipPart left = PartOf(equipSlot), right = RightOf(left);
    const bool isLeftFree = !GetEquipMentItem(left) && !ItemRequests::IsPuttingOn(left);
    if (right == EquipPart::Length || isLeftFree) return left;
    const std::shared_ptr<Item> worn = GetEquipMentItem(right);
    return !worn || worn->ID() == changeID ? right : left;
}

// One side that is weaker is enough: rings of 100 and 300 are improved by one of 200, but not by
// another of 100. An empty place counts as beaten.
bool EquipMents::GetFightUp(const Item& item) const {
    if (!item.FitsCareer(m_PlayerData.m_info->m_career) || !item.FitsSex(m_PlayerData.m_info->m_sex)) return false;
    const EquipPart left = PartOf(item.Equipment()), right = RightOf(left);
    const auto beats = [&](EquipPart part) {
        const std::shared_ptr<Item> worn = GetEquipMentItem(part);
        return !worn || item.Fighting() > worn->Fighting();
    };
    return beats(left) || (right != EquipPart::Length && beats(right));
}

void EquipMents::CheakIsNeedChangeModel(int32_t part) {
    if (part == static_cast<int32_t>(EquipPart::Weapon)) ChangeWeaponMesh(GetEquipMentItem(EquipPart::Weapon).get());
    if (part == static_cast<int32_t>(EquipPart::Clothe)) ChangeClotheMesh(GetEquipMentItem(EquipPart::Clothe).get());
}

void EquipMents::ChangeWeaponMesh(const Item* item) {
    m_PlayerData.m_info->m_weaponConfigID = item ? item->ItemID() : 0;
    Raise(UIEventEnum::MainPlayerWeaponChange);
}

void EquipMents::ChangeClotheMesh(const Item* item) {
    GamePlayerInfo& info = *m_PlayerData.m_info;
    std::string model = Helpers::SelectModels(info.m_career, info.m_sex);
    // Reset first, so a piece of the wrong career or sex leaves 0 here; the model name then stays
    // as it was and no event is raised.
    info.m_configID = 0;
    if (item && !item->EquipMesh().empty()) {
        const bool isOwnCareer = item->FitsCareer(info.m_career);
        if (!isOwnCareer || !item->FitsSex(info.m_sex)) {
            Helpers::Say(isOwnCareer ? 100101001 : 70080);
            return;
        }
        model = item->EquipMesh();
        if (item->UseCareer() == 0) {  // a model for each career
            // Careers count from 1, so career 1 reads index 0. A career outside the list gives an
            // empty name.
            const std::vector<std::string>& models = item->info()->m_ex.EquipMesh;
            const auto index = static_cast<std::size_t>(info.m_career - 1);
            model = index < models.size() ? models[index] : "";
        }
        info.m_configID = item->ItemID();
    }
    // By now m_configID already names the new piece; only the model name and the event are held
    // back.
    if (info.m_fashionEquipId != 0) return;  // the costume is what is seen
    info.m_modelName = model;
    Raise(UIEventEnum::MainPlayerClotheChange);
}

bool EquipMents::HavCanIncreaseEquip() const {
    if (!UnlockFunctionManager::IsUnlockByFunctionType(Function_Type::Strong_Fun, false)) return false;
    // Medals are left out by comparing pointers. With no medal worn this skips only empty places,
    // which can't be raised anyway.
    const std::shared_ptr<Item> medal = GetEquipMentItem(EquipPart::Medal);
    return std::any_of(m_equips.begin(), m_equips.end(),
                       [&](const EquipMent& each) { return each.m_Item != medal && each.IsCanIncrease(true); });
}

// The material is the same for all pieces.
bool EquipMents::HavCanConsolidate() const {
    if (!UnlockFunctionManager::IsUnlockByFunctionType(Function_Type::Equip_Consolidate, false)) return false;
    // -1 means not counted yet. The bag is searched once, for the first piece that has a row, and
    // the number serves the rest.
    int32_t haveNum = -1;
    for (const EquipMent& each : m_equips) {
        const Item* item = each.m_Item.get();
        if (!item || item->GetItemType() == ITEM_TYPE::HONOR_ITEM || !item->GetConsolidateDef()) continue;
        if (haveNum < 0) haveNum = Bag().GetPackageIDItemNum(item->GetConsolidateDef()->mStrengthItemID);
        if (haveNum > 0 && each.IsCanConsolidate(haveNum)) return true;
    }
    return false;
}
