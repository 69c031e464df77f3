/*
 * Answers what fits into the player's bag, ranks items and sends their use. The room checks meet
 * in BagIsFull: amounts are first turned into a number of slots, with GetPackageNeedSize counting
 * for what stacks, and that number is compared with the free slots. The bag is reached through
 * Helpers::playerData, so its m_items must exist before these calls.
 */
#include "config/item_tables.h"
#include "config/map_tables.h"
#include "features/compose/equip_compose_manager.h"
#include "framework/core/report_events.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "game/game_global_data.h"
#include "game/unlock_functions.h"
#include "items/equip_ments.h"
#include "items/item_manager.h"
#include "items/item_requests.h"
#include "player/player_data.h"
#include "scene/map_data.h"
#include "ui/ui_common_hint.h"
#include "ui/ui_manager.h"

namespace {
const ItemManager& Bag() { return *Helpers::playerData().m_items; }

// The luck value has to reach Param2: with 100 there, 99 isn't full and 100 is.
bool IsFullBall(const Item& item) {
    return item.UseType() == ITEM_USE_TYPE::ExpBall && item.LuckValue() >= item.Param2();
}
}  // namespace

bool Helpers::BagIsFull(int32_t needSize, bool isTips) {
    // A need of 0 passes in a bag that is just full, since 0 >= 0.
    if (Bag().CurGridNum - Bag().ItemCount() >= needSize) return false;
    if (isTips) openEquipResloveHint();
    return true;
}

// What stacks needs one slot at most, whatever its amount; of two such entries the later one counts.
bool Helpers::BagIsFull(const Amounts& items, bool isTips) {
    int32_t needSize = 0;
    OrderedMap<const ItemDef*, int32_t> stacking;
    for (const auto& [def, number] : items) {
        // Unknown items and those kept outside the bag take no slot.
        if (!def || def->m_put_in_bag != 1) continue;
        // No stacking: 3 pieces take 3 slots.
        if (def->m_overlaycnt == 1)
            needSize += number;
        else
            stacking[def] = number;
    }
    return BagIsFull(needSize + GetPackageNeedSize(stacking), isTips);
}

int32_t Helpers::GetPackageNeedSize(const OrderedMap<const ItemDef*, int32_t>& items) {
    int32_t needSize = 0;
    for (const auto& [def, number] : items) {
        int64_t room = 0;
        const ItemList stacks = Bag().GetPackageIDItem(def->m_id);
        // Stacks of 90 and 95 with a limit of 99 leave 9 + 4 = 13: 13 more need no slot, 14 need
        // one. The max keeps an overfull stack from using up the room of the others.
        for (const auto& stack : stacks) room += std::max(stack->Overlaycnt() - stack->number(), 0);
        if (stacks.empty() || room < number) ++needSize;
    }
    return needSize;
}

void Helpers::openEquipResloveHint() {
    UIManager::instance().OpenUI<UICommonHint>()->SetHint(
        HintType::ExitQuestion, Language(305900017), Language(800035),
        [] {
            UICommonHint::Close();
            EquipComposeManager::OpenEquipCompose();
        },
        Language(800036),
        [] {
            // Returns before Close, so the hint stays open while the function is locked.
            if (!UnlockFunctionManager::IsUnlockByFunctionType(Function_Type::EquipResolvee_Fun, true)) return;
            UICommonHint::Close();
            UIManager::instance().OpenUI("UIResolveShop");
        });
}

bool Helpers::CanItemPickUp(int32_t itemId) {
    const ItemDef* def = ItemDefManager::instance().GetDataByID(itemId);
    if (!def) return false;
    if (def->m_put_in_bag == 0 || !BagIsFull(GetPackageNeedSize({{def, 1}}), false)) return true;
    // Matters when the bag holds more entries than slots: with 12 in 10, -2 >= 0 fails even for a
    // need of 0, yet a stack with room still takes the item.
    const ItemList stacks = Bag().GetPackageIDItem(itemId);
    return def->m_overlaycnt > 1 && std::any_of(stacks.begin(), stacks.end(),
                                                [&](const auto& stack) { return stack->number() < def->m_overlaycnt; });
}

int32_t Helpers::GetPileNumber(int32_t itemId) {
    int32_t number = 0;
    for (const auto& stack : Bag().GetPackageIDItem(itemId)) number += stack->number();
    return number;
}

// Higher detail type first, then the lower strengthening. Equal pieces give false both ways, as
// the standard sorts demand.
bool Helpers::Compare(const std::shared_ptr<Item>& item1, const std::shared_ptr<Item>& item2) {
    const int32_t kind1 = item1->detailtype(), kind2 = item2->detailtype();
    return kind1 != kind2 ? kind1 > kind2 : item1->iStrongLevel() < item2->iStrongLevel();
}

bool Helpers::ItemComparisonByWeight(const std::shared_ptr<Item>& t0, const std::shared_ptr<Item>& t1) {
    const auto weight = [](const Item& item) {
        // A worn piece of quality 1 and equipment 9 weighs 10000 + 1000 + 100 = 11100, ahead of an
        // unworn one of quality 7 and equipment 1 with 7900.
        return (playerData().m_equips->WearEquipContains(item.ID()) ? 10000 : 0) + item.Quality() * 1000 +
               (10 - item.Equipment()) * 100;
    };
    return weight(*t0) > weight(*t1);
}

// True means that the coins would not fit, and the player has been told.
bool Helpers::BindCoinOverflowCheck(int32_t sellprice, int32_t num) {
    // Multiplied in 64 bits, as 3'000'000 * 1000 doesn't fit into 32.
    if (int64_t{sellprice} * num <= MAX_BINGCOIN - playerData().m_bindCoin) return false;
    Say(100001012);
    return true;
}

std::shared_ptr<Item> Helpers::GetCurrentEXPItem() {
    int32_t best = 999;
    // Callers get an empty item, not null, when no ball is chosen.
    std::shared_ptr<Item> ball = std::make_shared<Item>();
    for (const auto& [slot, item] : Bag().PackageItems()) {
        // Skipping equal values keeps the first of two balls with the same Param1.
        if (!IsFullBall(*item) || item->Param1() >= best) continue;
        best = item->Param1();
        ball = item;
    }
    return ball;
}

bool Helpers::HasFullEXPItem() {
    const ItemManager::Container& items = Bag().PackageItems();
    return std::any_of(items.begin(), items.end(), [](const auto& entry) { return IsFullBall(*entry.second); });
}

void Helpers::SendUseItemMsg(const Item& item, int32_t num, int32_t type) {
    const MapDef* map = MapDefManager::instance().GetDataByID(GameGlobalData::instance().mapData().m_mapID);
    // An unknown map doesn't stop the use; on FightLand nothing is sent or reported.
    if (map && map->m_type == Map_Type::FightLand) return;
    ItemRequests::Use(item.PackagePos(), num, type);
    Raise(ReportEventEnum::UseItem, item.Name(), num);
}

std::string Helpers::GetStrengthBgSprite(const std::shared_ptr<Item>& item) {
    if (!item || item->iStrongLevel() == 0) return {};
    return GetStrengthBgSprite(item->Quality(), item->UseLevel(), item->iStrongLevel());
}
