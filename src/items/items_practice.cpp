#include "items/items_practice.h"

#include "config/cells.h"
#include "items/equip_ments.h"
#include "proto/bag.pb.h"
#include "proto/character.pb.h"
#include "proto/unit.pb.h"
#include "support/practice_server.h"

using namespace ProtoNetWorkMessage;

// What the role owns. A new one finds its first weapon and a bundle for the way in its bag.
namespace {
constexpr int32_t kBag = 1, kWarehouse = 2;
constexpr int32_t kBundle = 70000013;
constexpr int32_t kBindCoin = 3;  // kind of money
constexpr int32_t kRichBag = 100;

struct PracticeBag {
    std::map<int32_t, item_info> items, worn;  // by slot and by part
    int32_t bindCoin = 50;
    bool isNew = true;
};
PracticeBag& BagOf(PracticeRole& role) { return role.Of<PracticeBag>(); }

// Hot pieces carry their grade in its place.
int64_t FirstStar(const Item& item) {
    if (item.Quality() == Item_Quality::Hot) return 2;
    if (item.Equipment() == EquipSlot::Weapon) return item.UseCareer() * 100;
    return item.Equipment() == EquipSlot::Clothe ? 400 : 500;
}

item_info NewItem(PracticeLink& link, const Item& item, int32_t count, int32_t bind) {
    item_info info;
    info.set_id(link.server.NewId());
    info.set_item_id(item.ItemID());
    info.set_type(static_cast<int32_t>(item.GetItemType()));
    info.set_count(count);
    info.set_bind(bind);
    for (const auto& [type, value] : item.BaseAttribute()) {
        properity& each = *info.add_base();
        each.set_id(static_cast<int32_t>(type));
        each.set_value(value);
    }
    if (item.GetItemType() == ITEM_TYPE::EQUIP_ITEM) {
        info.set_rise_star(FirstStar(item));
        info.set_stars_limit(3);
    }
    return info;
}

int32_t ItemIdIn(const PracticeBag& bag, int32_t slot) {
    const auto found = bag.items.find(slot);
    return found == bag.items.end() ? 0 : found->second.item_id();
}

void TellCount(PracticeLink& link, const item_info& item) {
    gs2c_item_change message;
    message.set_temp(kBag);
    message.set_index(item.index());
    change_value& change = *message.add_changes();
    change.set_type(1);
    change.set_value(item.count());
    link.Send(message);
}

void TellMoney(PracticeLink& link) {
    gs2c_money_changed message;
    message.set_money_type(kBindCoin);
    message.set_money_value(BagOf(*link.role).bindCoin);
    link.Send(message);
}

void Give(PracticeLink& link, int32_t itemId, int32_t count, int32_t bind) {
    const Item item(itemId);
    std::map<int32_t, item_info>& items = BagOf(*link.role).items;
    for (auto& [slot, stack] : items) {
        if (stack.item_id() != itemId || stack.bind() != bind || stack.count() + count > item.Overlaycnt()) continue;
        stack.set_count(stack.count() + count);
        return TellCount(link, stack);
    }
    int32_t slot = 0;
    while (items.contains(slot)) ++slot;
    item_info& added = items[slot] = NewItem(link, item, count, bind);
    added.set_index(slot);
    gs2c_bag_add_item message;
    message.set_type(kBag);
    *message.mutable_add_item() = added;
    link.Send(message);
}

// False when there aren't so many.
bool Take(PracticeLink& link, int32_t slot, int32_t count) {
    std::map<int32_t, item_info>& items = BagOf(*link.role).items;
    const auto found = items.find(slot);
    if (found == items.end() || count < 1 || found->second.count() < count) return false;
    found->second.set_count(found->second.count() - count);
    if (found->second.count() > 0) {
        TellCount(link, found->second);
        return true;
    }
    items.erase(found);
    gs2c_bag_delete_items message;
    message.set_type(kBag);
    message.add_indexs(slot);
    link.Send(message);
    return true;
}

std::vector<EquipPart> PartsOf(const Item& item) {
    using P = EquipPart;
    switch (static_cast<EquipSlot>(item.Equipment())) {
        case EquipSlot::Weapon: return {P::Weapon};
        case EquipSlot::Assistant: return {P::Assistant};
        case EquipSlot::Clothe: return {P::Clothe};
        case EquipSlot::Head: return {P::Head};
        case EquipSlot::Belt: return {P::Belt};
        case EquipSlot::Boot: return {P::Boot};
        case EquipSlot::NeckLace: return {P::NeckLace};
        case EquipSlot::Bracelet: return {P::LeftBracelet, P::RightBracelet};
        case EquipSlot::Ring: return {P::LeftRing, P::RightRing};
        case EquipSlot::HeartCareMirror: return {P::HeartCareMirror};
        case EquipSlot::JadePlate: return {P::JadePlate};
        case EquipSlot::Cloak: return {P::Cloak};
        case EquipSlot::Shield: return {P::Shield};
        default: return {};
    }
}

// The best that he can wear, and in the bag something of everything.
void MakeRich(PracticeLink& link) {
    constexpr int32_t kLeftFree = 8;
    PracticeBag& bag = BagOf(*link.role);
    bag.isNew = false;
    bag.bindCoin = 12'345'678;
    for (const ItemDef& def : ItemDefManager::instance().data()) {
        const Item item(def.m_id);
        item_info info = NewItem(link, item, std::clamp(item.Overlaycnt(), 1, 99), def.m_id % 2);
        if (item.GetItemType() == ITEM_TYPE::EQUIP_ITEM) info.set_strong_level(def.m_id % 10);
        if (static_cast<int32_t>(bag.items.size()) < kRichBag - kLeftFree) {
            info.set_index(static_cast<int32_t>(bag.items.size()));
            bag.items[info.index()] = info;
        }
        if (item.UseLevel() > link.role->level || !item.FitsCareer(link.role->career) || !item.FitsSex(link.role->sex))
            continue;
        for (const EquipPart part : PartsOf(item)) {
            const auto old = bag.worn.find(static_cast<int32_t>(part));
            if (old != bag.worn.end() && Item(old->second.item_id()).UseLevel() > item.UseLevel()) continue;
            info.set_id(link.server.NewId());
            info.set_index(static_cast<int32_t>(part));
            bag.worn[info.index()] = info;
        }
    }
}

void TellItems(PracticeLink& link) {
    PracticeBag& bag = BagOf(*link.role);
    gs2c_bag_items list;
    list.set_type(kBag);
    for (const auto& [slot, item] : bag.items) *list.add_items() = item;
    link.Send(list);
    list.Clear();
    list.set_type(kWarehouse);
    link.Send(list);
    TellMoney(link);
    if (!std::exchange(bag.isNew, false)) return;
    Give(link, 10012101 + link.role->career * 1000000, 1, 1);
    Give(link, kBundle, 1, 1);
}

void Use(PracticeLink& link, const c2gs_use_item& request) {
    if (!link.role) return;
    const int32_t itemId = ItemIdIn(BagOf(*link.role), request.index());
    if (!Take(link, request.index(), request.num())) return;
    const BoxDef* box = BoxDefManager::instance().GetDataByID(itemId);
    if (!box) return;
    for (const ItemStack& award : Cells::Items(box->m_awardItems, link.role->sex)) {
        Give(link, award.m_id, award.m_number * request.num(), award.m_isBound);
    }
}

void Sell(PracticeLink& link, const c2gs_bag_sell_items& request) {
    if (!link.role) return;
    PracticeBag& bag = BagOf(*link.role);
    gs2c_bag_sell_items reply;
    for (const sell_item_info& sold : request.sell_infos()) {
        const Item item(ItemIdIn(bag, sold.index()));
        if (!Take(link, sold.index(), sold.num())) continue;
        bag.bindCoin += item.SellValue() * sold.num();
        reply.set_result(1);
    }
    link.Send(reply);
    TellMoney(link);
}

void TellWorn(PracticeLink& link, int32_t part, int32_t slot, const item_info& item, bool isEquip) {
    gs2c_sync_equip_event message;
    message.set_player_id(link.role->id);
    message.set_is_equip(isEquip);
    message.set_part(part);
    message.set_index(slot);
    message.set_equip_data_id(isEquip ? item.item_id() : 0);
    link.Send(message);
}

void Wear(PracticeLink& link, const c2gs_equip_item& request) {
    if (!link.role) return;
    PracticeBag& bag = BagOf(*link.role);
    auto item = bag.items.extract(request.index());
    if (item.empty()) return;
    if (auto old = bag.worn.extract(request.part()); !old.empty()) {
        old.key() = request.index();
        old.mapped().set_index(request.index());
        bag.items.insert(std::move(old));
    }
    item.key() = request.part();
    item.mapped().set_index(request.part());
    TellWorn(link, request.part(), request.index(), item.mapped(), true);
    bag.worn.insert(std::move(item));
}

void TakeOff(PracticeLink& link, const c2gs_unequip_item& request) {
    if (!link.role) return;
    PracticeBag& bag = BagOf(*link.role);
    auto item = bag.worn.extract(request.part());
    if (item.empty()) return;
    int32_t slot = 0;
    while (bag.items.contains(slot)) ++slot;
    item.key() = slot;
    item.mapped().set_index(slot);
    TellWorn(link, request.part(), slot, item.mapped(), false);
    bag.items.insert(std::move(item));
}

const PracticeWelcome kWelcome{1, TellItems};
const PracticeAnswers kAnswers{
    {GameCode::cmd_c2gs_use_item, Use},
    {GameCode::cmd_c2gs_bag_sell_items, Sell},
    {GameCode::cmd_c2gs_equip_item, Wear},
    {GameCode::cmd_c2gs_unequip_item, TakeOff},
};
}  // namespace

void ListWorn(PracticeLink& link, gs2c_player_property& property) {
    PracticeRole& role = *link.role;
    if (role.isRich && BagOf(role).isNew) MakeRich(link);
    for (const auto& [part, item] : BagOf(role).worn) *property.add_equips() = item;
}

void GiveItem(PracticeLink& link, int32_t itemId, int32_t count, int32_t bind) { Give(link, itemId, count, bind); }
void GiveCoins(PracticeLink& link, int32_t amount) {
    BagOf(*link.role).bindCoin += amount;
    TellMoney(link);
}
int32_t CountItems(PracticeRole& role, int32_t itemId) {
    int32_t count = 0;
    for (const auto& [slot, item] : BagOf(role).items) count += item.item_id() == itemId ? item.count() : 0;
    return count;
}
void TakeItems(PracticeLink& link, int32_t itemId, int32_t count) {
    for (const auto& [slot, item] : std::map(BagOf(*link.role).items)) {
        const int32_t taken = item.item_id() == itemId ? std::min(item.count(), count) : 0;
        if (taken > 0) Take(link, slot, taken);
        count -= taken;
    }
}
