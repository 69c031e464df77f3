/*
 * Holds the player's bag and warehouse, each a container of shared items by slot, answers searches
 * over the bag and applies changes to both. The searches by kind go through Where and return lists
 * of their own. The methods that add, remove or change write to the container or the item first
 * and raise its event afterwards, so listeners meet the new state. A piece that arrives goes
 * through Arrive: it is added, compared with what is worn, and then offered to the player or, if
 * new, noted in m_spoils, from where ResolveSpoils may have it taken apart.
 */
#include "items/item_manager.h"

#include "combat/main_character_skills.h"
#include "features/guide/guide_data.h"
#include "features/item_card/equipment_tips.h"
#include "features/item_card/goods_tips_manager.h"
#include "framework/core/debug_helper.h"
#include "framework/core/define.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "framework/helpers/table_helper.h"
#include "game/local_save.h"
#include "items/equip_ments.h"
#include "items/item_requests.h"
#include "player/player_changes.h"
#include "player/player_data.h"
#include "ui/ui_manager.h"
#include "ui/ui_message.h"
#include "units/unit_records.h"

namespace {
// An empty slot is reported as an error as well as answered with null, so this is for slots that
// should be filled.
std::shared_ptr<Item> Find(const ItemManager::Container& container, int32_t slot) {
    const auto found = container.find(slot);
    if (found != container.end()) return found->second;
    DebugHelper::LogError(DebugTypeEnum::RunningLog, Format("背包中此{0}格子没有物品", slot));
    return nullptr;
}

// Null when a place is free for it.
std::shared_ptr<Item> WornInPlaceOf(const Item& item) {
    if (std::shared_ptr<Item> worn = GoodsTipsManager::NewItemCheckCompare(item)) return worn;
    const EquipMents& equips = *Helpers::playerData().m_equips;
    return equips.GetEquipMentItem(equips.GetEquipMent(item.Equipment(), 0));
}

bool CanWear(const Item& item) {
    const PlayerData& player = Helpers::playerData();
    // A slot of 0 means that the item isn't worn at all. Career, sex, level and rebirths must all
    // fit as well.
    return item.Equipment() != 0 && item.FitsCareer(player.m_info->m_career) && item.FitsSex(player.m_info->m_sex) &&
           item.UseLevel() <= player.m_info->m_level && item.ZsLevel() <= player.m_zsLevel;
}

bool BeatsWorn(const Item& item) {
    if (!CanWear(item)) return false;
    const std::shared_ptr<Item> worn = WornInPlaceOf(item);
    // A free place is always beaten. Against a worn piece the value must be higher, so an equal
    // one doesn't count as better.
    return !worn || item.GetFightValue() > worn->GetFightValue();
}

bool IsRaised(const Item& item) {
    return item.iStrongLevel() > 0 || item.Consolidate() > 0 || !item.BaseStoneAttribute().empty();
}

bool IsTakenApart(int32_t useLevel) {
    const AccountData& settings = LocallySaveFile::instance().data();
    if (useLevel < 0 || useLevel > 80) return false;  // there is no switch for these
    // The first bound that fits decides: level 45 goes by m_b50Resolution and level 40 still by
    // m_b0to40Resolution.
    return useLevel <= 40   ? settings.m_b0to40Resolution
           : useLevel <= 50 ? settings.m_b50Resolution
           : useLevel <= 60 ? settings.m_b60Resolution
           : useLevel <= 70 ? settings.m_b70Resolution
                            : settings.m_b80Resolution;
}
}  // namespace

std::shared_ptr<Item> ItemManager::GetItem(int32_t slot) const { return Find(m_items, slot); }
std::shared_ptr<Item> ItemManager::GetWarehouseItem(int32_t slot) const { return Find(m_warehouseItems, slot); }

std::shared_ptr<Item> ItemManager::GetDicItem(int32_t index) const {
    // The index counts the filled places in the order of the container and is not a slot. With
    // items in two slots, 2 and 7, index 1 gives the second of them and index 7 gives null.
    if (index >= 0 && index < ItemCount()) return m_items.nth(static_cast<std::size_t>(index))->second;
    DebugHelper::LogError(DebugTypeEnum::RunningLog, Format("背包中此{0}格子没有物品", index));
    return nullptr;
}

template <class Test>
ItemList ItemManager::Where(Test test) const {
    // The list shares ownership of the items, so it stays usable when the bag changes while a
    // caller walks through it.
    ItemList list;
    for (const auto& [slot, item] : m_items) {
        if (test(*item)) list.push_back(item);
    }
    return list;
}

std::shared_ptr<Item> ItemManager::GetPackageItemByID(int64_t id) const {
    const ItemList found = Where([id](const Item& item) { return item.ID() == id; });
    return found.empty() ? nullptr : found.front();
}
std::shared_ptr<Item> ItemManager::GetWarehouseItemByID(int64_t id) const {
    for (const auto& [slot, item] : m_warehouseItems) {
        if (item->ID() == id) return item;
    }
    return nullptr;
}
void ItemManager::ReadScroll(const Item& scroll) {
    m_scroll = scroll.ID();
    Helpers::SendUseItemMsg(scroll, 1);
}
std::shared_ptr<Item> ItemManager::GetPackageItemByConID(int32_t itemId) const {
    const ItemList found = GetPackageIDItem(itemId);
    return found.empty() ? nullptr : found.front();
}

int32_t ItemManager::GetPackageIDItemNum(int32_t itemId) const {
    const PlayerData& player = Helpers::playerData();
    // Money is read from the player's data instead of being counted as stacks in the bag. Both
    // kinds of coins give the same number.
    switch (itemId) {
        case CONST::CoinID:
        case CONST::BindCoinID: return player.m_bindCoin;
        case CONST::GoldID: return player.m_gold;
        case CONST::BindGoldID: return player.m_bindGold;
        default: break;
    }
    int32_t number = 0;
    for (const auto& item : GetPackageIDItem(itemId)) number += item->number();
    return number;
}
int32_t ItemManager::GetPackageIDItemNum(int32_t itemId, int32_t bind) const {
    int32_t number = 0;
    for (const auto& item : GetPackageIDItem(itemId)) number += item->Bind() == bind ? item->number() : 0;
    return number;
}

ItemList ItemManager::GetPackageIDItem(int32_t itemId) const {
    return Where([=](const Item& item) { return item.ItemID() == itemId; });
}
ItemList ItemManager::GetPackageTypeItem(ITEM_TYPE type) const {
    return Where([=](const Item& item) { return item.GetItemType() == type; });
}
ItemList ItemManager::GetPackageTypeItem(ITEM_TYPE type, ITEM_DETAIL_TYPE detailType) const {
    return Where([=](const Item& item) { return item.GetItemType() == type && item.detailtype() == detailType; });
}
ItemList ItemManager::GetPackageTypeItem(ITEM_TYPE type, ITEM_DETAIL_TYPE detailType, ITEM_USE_TYPE useType) const {
    return Where([=](const Item& item) {
        return item.GetItemType() == type && item.detailtype() == detailType && item.UseType() == useType;
    });
}
ItemList ItemManager::GetPackageTypeItem(ITEM_TYPE notThis, ITEM_TYPE norThis) const {
    return Where([=](const Item& item) { return item.GetItemType() != notThis && item.GetItemType() != norThis; });
}
ItemList ItemManager::GetPackageTypeItemLowThanZSLevel(ITEM_TYPE type, int32_t zslevel) const {
    return Where([=](const Item& item) {
        return item.GetItemType() == type && item.ZsLevel() < zslevel &&
               item.Quality() <= static_cast<int32_t>(Item_Quality::Red);
    });
}
ItemList ItemManager::GetPackageTypeItemMoreThanZSLevel(ITEM_TYPE type, int32_t zslevel) const {
    return Where([=](const Item& item) {
        return item.GetItemType() == type && item.ZsLevel() >= zslevel &&
               item.Quality() <= static_cast<int32_t>(Item_Quality::Red);
    });
}
ItemList ItemManager::GetPackageQualityItem(Item_Quality quality) const {
    return Where(
        [=](const Item& item) { return item.GetItemType() == ITEM_TYPE::EQUIP_ITEM && item.Quality() == quality; });
}

// First what the player's career uses, then what all do, then the rest; in each the most rebirths first.
ItemList ItemManager::GetPackageGreaterQualityItem(Item_Quality quality) const {
    ItemList list = Where([=](const Item& item) {
        return item.GetItemType() == ITEM_TYPE::EQUIP_ITEM && item.Bind() == 0 &&
               item.Quality() >= static_cast<int32_t>(quality) && item.info() && item.info()->m_leaguepoint_in > 0;
    });
    const int32_t career = Helpers::playerInfo().m_career;
    const auto rank = [career](const Item& item) {
        // Tuples compare from the left and true is greater than false. For a player of career 2,
        // an item for career 2 without rebirths goes before one for all with 5, and that before
        // one for career 1 with 9.
        return std::tuple(item.UseCareer() == career, item.UseCareer() == 0, item.ZsLevel());
    };
    // Comparing with > puts the highest rank first; a stable sort keeps equal ones in the order of
    // the bag.
    std::stable_sort(list.begin(), list.end(), [&](const auto& a, const auto& b) { return rank(*a) > rank(*b); });
    return list;
}

ItemList ItemManager::GetPackageCareerItem(int32_t career) const {
    return Where(
        [=](const Item& item) { return item.GetItemType() == ITEM_TYPE::EQUIP_ITEM && item.FitsCareer(career); });
}
ItemList ItemManager::GetPackageCareerSkillItem(int32_t career) const {
    return Where([=](const Item& item) {
        return item.GetItemType() == ITEM_TYPE::EXPEND_ITEM && item.detailtype() == ITEM_DETAIL_TYPE::SKILL_BOOK &&
               item.FitsCareer(career);
    });
}
ItemList ItemManager::GetPackageQuickItem() const {
    return Where([](const Item& item) { return item.CanQuickUse() == 1; });
}
ItemList ItemManager::GetPackageEquipAndExpendItems() const {
    return Where([](const Item& item) {
        return item.Quality() <= static_cast<int32_t>(Item_Quality::Red) &&
               (item.GetItemType() == ITEM_TYPE::EQUIP_ITEM || item.GetItemType() == ITEM_TYPE::EXPEND_ITEM);
    });
}
ItemList ItemManager::GetPackageTypeEquip(ITEM_TYPE type, Career_Type career, Sex_Type sex, int32_t lv) const {
    return Where([=](const Item& item) {
        if (item.GetItemType() != type || !item.FitsCareer(static_cast<int32_t>(career)) ||
            !item.FitsSex(static_cast<int32_t>(sex))) {
            return false;
        }
        // lv chooses between two searches: above 0 it finds pieces not yet strengthened from that
        // use level up, otherwise the strengthened ones of whatever level.
        return lv > 0 ? item.iStrongLevel() == 0 && item.UseLevel() >= lv : item.iStrongLevel() >= 1;
    });
}

EquipSlot ItemManager::GetEquipSlot(EquipPart part) {
    // Left and right share a slot, so this can't be turned round to find the one part a slot
    // belongs to.
    switch (part) {
        case EquipPart::Head: return EquipSlot::Head;
        case EquipPart::Clothe: return EquipSlot::Clothe;
        case EquipPart::Belt: return EquipSlot::Belt;
        case EquipPart::LeftBracelet:
        case EquipPart::RightBracelet: return EquipSlot::Bracelet;
        case EquipPart::LeftRing:
        case EquipPart::RightRing: return EquipSlot::Ring;
        case EquipPart::Weapon: return EquipSlot::Weapon;
        case EquipPart::Assistant: return EquipSlot::Assistant;
        case EquipPart::Boot: return EquipSlot::Boot;
        case EquipPart::NeckLace: return EquipSlot::NeckLace;
        case EquipPart::HeartCareMirror: return EquipSlot::HeartCareMirror;
        case EquipPart::JadePlate: return EquipSlot::JadePlate;
        case EquipPart::Cloak: return EquipSlot::Cloak;
        case EquipPart::Shield: return EquipSlot::Shield;
        default: return EquipSlot::None;  // medals go by their type
    }
}

ItemList ItemManager::GetBagEquipMentCanEquip(EquipPart part) const {
    const int32_t career = Helpers::playerInfo().m_career;
    return Where([=](const Item& item) {
        if (!item.FitsCareer(career)) return false;
        // GetEquipSlot knows no slot for medals, so they have to be caught before it is asked.
        if (part == EquipPart::Medal) return item.GetItemType() == ITEM_TYPE::HONOR_ITEM;
        return item.GetItemType() == ITEM_TYPE::EQUIP_ITEM && item.Equipment() == GetEquipSlot(part);
    });
}
bool ItemManager::BagHaveEquipmentCanEquip(EquipPart part) const { return !GetBagEquipMentCanEquip(part).empty(); }

// The server has decided already: nothing that it puts anywhere is refused here.
void ItemManager::AddItem(const std::shared_ptr<Item>& item) {
    // A negative position is no slot; such an item is dropped without an event.
    if (item->PackagePos() < 0) return;
    m_items[item->PackagePos()] = item;
    PlayerChanges::Note();
    Raise(UIEventEnum::MainPlayerBagAdd, item);
}
void ItemManager::AddWhouseItem(const std::shared_ptr<Item>& item) {
    if (item->PackagePos() < 0) return;
    m_warehouseItems[item->PackagePos()] = item;
    Raise(UIEventEnum::WHouseBagAdd, item);
}
void ItemManager::RemoveItem(int32_t slot) {
    if (!GetItem(slot)) return;
    m_items.erase(slot);
    PlayerChanges::Note();
    Raise(UIEventEnum::MainPlayerBagRemove, slot);
}
void ItemManager::RemoveWhouseItem(int32_t slot) {
    // Here an empty slot passes silently, and the event goes out when something was really there.
    if (m_warehouseItems.erase(slot) != 0) Raise(UIEventEnum::WHouseBagRemove, slot);
}

void ItemManager::ChangeItem(int32_t slot, const std::vector<ItemChange>& changes) {
    // This pointer keeps the item alive for the whole loop, even if a listener takes it out of the
    // bag.
    const std::shared_ptr<Item> item = GetItem(slot);
    if (!item) return;
    for (const ItemChange& change : changes) {
        const bool isCount = change.type == ItemChange::kCount;
        // The change carries the new total, so a stack of 12 with a value of 15 gained 3. This
        // must be worked out before ItemChangeValue, which may alter the number it is compared
        // with.
        const int32_t gain = isCount ? static_cast<int32_t>(change.value) - item->number() : 0;
        if (gain > 0) {
            const std::string name = Helpers::GetStringByQuality(item->Name(), item->Quality());
            Raise(UIEventEnum::NewMessageWithType,
                  Helpers::Language(302102024, name, TableHelper::GetNumberString(gain)), mMessageType::Left);
        }
        item->ItemChangeValue(change);
        Raise(UIEventEnum::MainPlayerBagChange, item);
        if (item->IsForSkills()) {
            Raise(UIEventEnum::Refresh_Skill, MainCharacterSkills::instance().m_currentSelect);
        }
        if (gain > 0) CheckOpenEquipmentTips(item);
    }
}
void ItemManager::ChangeItemFromWharehouse(int32_t slot, const std::vector<ItemChange>& changes) {
    const std::shared_ptr<Item> item = GetItem(slot);
    if (!item) return;
    for (const ItemChange& change : changes) {
        // Neither a message nor a tip is raised here for a gain, in contrast to ChangeItem; the
        // list as a whole is refreshed once at the end.
        item->ItemChangeValue(change);
        Raise(UIEventEnum::MainPlayerBagChange, item);
    }
    Raise(UIEventEnum::MainPlayerBagList);
}
// What lies there is neither used nor counted by anybody else.
void ItemManager::ChangeItemInWarehouse(int32_t slot, const std::vector<ItemChange>& changes) {
    const std::shared_ptr<Item> item = GetWarehouseItem(slot);
    if (!item) return;
    for (const ItemChange& change : changes) {
        // The number is set directly instead of through ItemChangeValue, and other types of change
        // are passed over.
        if (change.type == ItemChange::kCount) item->SetNumber(static_cast<int32_t>(change.value));
    }
    Raise(UIEventEnum::WHouseBagList);
}

void ItemManager::Arrive(const std::shared_ptr<Item>& item, bool isNew) {
    // Has to come first: ResolveSpoils looks the piece up in the bag by its id.
    AddItem(item);
    // The check stands before isNew because it may open the offer, which a piece that isn't new
    // gets too. Taking apart is for new ones that were not offered.
    if (item->GetItemType() == ITEM_TYPE::EQUIP_ITEM && CheckItemCanEquip(item) && isNew)
        m_spoils.push_back(item->ID());
    ResolveSpoils();
    item->CheckItemCanInBag();
    CheckOpenEquipmentTips(item);
}
void ItemManager::ResolveSpoils() {
    // While the bag is being sorted the ids wait in m_spoils for a later call.
    if (ItemRequests::IsSorting()) return;
    // exchange empties the list before the walk, so an id added meanwhile waits for the next call
    // and doesn't disturb the loop.
    for (const int64_t id : std::exchange(m_spoils, {})) {
        if (const auto item = GetPackageItemByID(id)) ResolveItem(*item);
    }
}

// Returns true when the piece was not offered, whatever the reason, and false once the tip is open
// for it.
bool ItemManager::CheckItemCanEquip(const std::shared_ptr<Item>& add) {
    if (!BeatsWorn(*add)) return true;
    const std::shared_ptr<Item> worn = WornInPlaceOf(*add);
    // While the guide runs, a piece that would replace another isn't offered, but one for a free
    // place still is.
    if (worn && UGuideData::instance().IsGuideIng) return true;
    UIManager::instance().OpenUI<UIEquipmentTips>()->SetEquip(worn, add);
    return false;
}

void ItemManager::ResolveItem(const Item& item) {
    const bool isPlain = item.GetItemType() == ITEM_TYPE::EQUIP_ITEM && item.ZsLevel() <= 0 &&
                         item.Quality() <= static_cast<int32_t>(Item_Quality::Golden);
    // Weapons, clothes and whatever is numbered above Ring are kept, even if the settings for
    // their level would allow it.
    const bool isSpared = item.Equipment() == EquipSlot::Weapon || item.Equipment() == EquipSlot::Clothe ||
                          item.Equipment() > static_cast<int32_t>(EquipSlot::Ring);
    if (!isPlain || isSpared || Helpers::level() < item.UseLevel() || !IsTakenApart(item.UseLevel())) return;
    if (IsRaised(item) || BeatsWorn(item)) return;  // nobody offers a better one while the guide runs
    // The slot is read now, since the piece may have moved after its id was noted.
    ItemRequests::Decompose({item.PackagePos()});
    Raise(UIEventEnum::NewMessage,
          Format("自动分解装备:{0}", Helpers::GetStringByQuality(item.Name(), item.Quality())));
}

void ItemManager::CheckOpenEquipmentTips(const std::shared_ptr<Item>& add) {
    // Reached from Arrive and, for a stack that grew, from ChangeItem. An item with a use function
    // of 0 opens nothing.
    if (add->UseFunction() != 0) UIManager::instance().OpenUI<UIEquipmentTips>()->SetItem(add);
}
