#include "items/items_practice.h"

#include <google/protobuf/util/json_util.h>

#include "config/attributes.h"
#include "config/cells.h"
#include "config/forging_tables.h"
#include "config/gem_tables.h"

#include "features/exp_ball/exp_ball_practice.h"
#include "framework/helpers/table_helper.h"
#include "items/equip_ments.h"
#include "items/item_requests.h"
#include "net/message_codec.h"
#include "player/player_practice.h"
#include "proto/bag.pb.h"
#include "proto/character.pb.h"
#include "proto/forging.pb.h"
#include "proto/skill.pb.h"
#include "proto/unit.pb.h"
#include "scene/map_practice.h"
#include "support/practice_server.h"
#include "units/unit_records.h"

using namespace ProtoNetWorkMessage;

// What the role owns. A new one finds its first weapon and a bundle for the way in its bag.
namespace {
constexpr int32_t kBag = 1, kWarehouse = 2;
constexpr int32_t kBundle = 70000013;
constexpr int32_t kFromWarehouse = 6;
constexpr int32_t kRichBag = 100, kNewBag = 50, kWarehouseCells = 40;

struct PracticeBag {
    std::map<int32_t, item_info> items, worn, stored;  // by slot and by part
    int32_t coin = 0, gold = 0, bindCoin = 50, bindGold = 0, credit = 0;
    int32_t cells = kNewBag;
    int32_t quick[2] = {};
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
    if (item.GetItemType() == ITEM_TYPE::FABAO_ITEM) {
        info.set_strong_level(1);
        info.set_rise_star(static_cast<int32_t>(Item_Quality::Green));
    }
    return info;
}

int32_t ItemIdIn(const PracticeBag& bag, int32_t slot) {
    const auto found = bag.items.find(slot);
    return found == bag.items.end() ? 0 : found->second.item_id();
}

int32_t FreeSlot(const std::map<int32_t, item_info>& items) {
    int32_t slot = 0;
    while (items.contains(slot)) ++slot;
    return slot;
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

int32_t& MoneyIn(PracticeBag& bag, PriceType kind) {
    if (kind == PriceType::Coin) return bag.coin;
    if (kind == PriceType::Gold) return bag.gold;
    if (kind == PriceType::Credit) return bag.credit;
    return kind == PriceType::BindGold ? bag.bindGold : bag.bindCoin;
}
void TellMoney(PracticeLink& link, PriceType kind = PriceType::BindCoin) {
    if (kind == PriceType::Credit) {
        gs2c_player_single_property points;
        points.set_type(static_cast<int32_t>(Property_Type::Credit));
        points.set_value(BagOf(*link.role).credit);
        return link.Send(points);
    }
    gs2c_money_changed message;
    message.set_money_type(static_cast<int32_t>(kind));
    message.set_money_value(MoneyIn(BagOf(*link.role), kind));
    link.Send(message);
}

void TellAdded(PracticeLink& link, const item_info& item, int32_t container) {
    gs2c_bag_add_item message;
    message.set_type(container);
    *message.mutable_add_item() = item;
    link.Send(message);
}
void TellGone(PracticeLink& link, int32_t slot, int32_t container) {
    gs2c_bag_delete_items message;
    message.set_type(container);
    message.add_indexs(slot);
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
    const int32_t slot = FreeSlot(items);
    item_info& added = items[slot] = NewItem(link, item, count, bind);
    added.set_index(slot);
    TellAdded(link, added, kBag);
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
    TellGone(link, slot, kBag);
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

// Pieces of every state: plain ones, some on their way, one at its present limit, one at its end.
void MakeUsed(item_info& piece, const Item& item, int32_t number) {
    const int32_t most = item.info()->m_starLimit, state = number % 5;
    if (item.GetItemType() == ITEM_TYPE::FABAO_ITEM) {
        piece.set_strong_level(1 + number * 7 % 40);
        piece.set_rise_star(piece.rise_star() + state);
    }
    if (item.GetItemType() != ITEM_TYPE::EQUIP_ITEM) return;
    Strengthen(piece, most * state / 4);
    piece.set_stars_limit(std::min(piece.strong_level() + (state == 2 ? 0 : 3), most));
    piece.set_endure(item.UseLevel() >= 10 && state > 0 ? number % 4 : 0);
    constexpr int32_t kStars = 5;  // steps of a kind of piece
    if (item.Quality() != Item_Quality::Hot) piece.set_rise_star(piece.rise_star() + kStars * state / 4);
    const int32_t dice = item.ItemID() % 97;
    RollValues(piece, {}, dice);
    const EquipmentDef* def = EquipmentDefManager::instance().GetDataByID(piece.item_id());
    for (int32_t hole = 1; def && hole <= def->m_max_hole; ++hole) {
        constexpr int32_t kKinds = 6, kFirstGem = 30000001, kEachKind = 10000;
        stone_item_info& each = *piece.add_stones();
        each.set_hole_id(hole);
        each.set_type(1 + (dice + hole) % kKinds);
        each.set_stone_data_id(hole == 1 ? kFirstGem + each.type() * kEachKind : 0);
        each.set_bind(0);
    }
}

// Gems and medals of which he has a lesser one, books of other classes.
bool IsSpare(const PracticeRole& role, const Item& item) {
    const StoneDef* gem = StoneDefManager::instance().GetDataByID(item.ItemID());
    if (gem) return gem->m_level > 1;
    if (item.GetItemType() == ITEM_TYPE::HONOR_ITEM) return item.Quality() > static_cast<int32_t>(Item_Quality::Green);
    return !item.FitsCareer(role.career);
}

// What the bag shall hold: the forge's pieces for him, something of everything, and the rest as far as there is room.
std::vector<const ItemDef*> Goods(const PracticeRole& role) {
    constexpr int32_t kForged = 10;
    const auto rank = [&](const ItemDef* def) {
        const Item item(def->m_id);
        if (item.GetItemType() != ITEM_TYPE::EQUIP_ITEM) return IsSpare(role, item) ? 2 : 1;
        return item.UseLevel() >= kForged && item.FitsCareer(role.career) && item.FitsSex(role.sex) ? 0 : 2;
    };
    std::vector<const ItemDef*> goods;
    for (const ItemDef& def : ItemDefManager::instance().data()) {
        if (def.m_put_in_bag == 1) goods.push_back(&def);
    }
    std::ranges::stable_sort(goods, {}, rank);
    return goods;
}

// The best that he can wear, a full bag, and some of the rest in the warehouse.
void MakeRich(PracticeLink& link) {
    constexpr int32_t kLeftFree = 8, kStored = 12, kScroll = 40000005, kPotion = 50020003;
    PracticeBag& bag = BagOf(*link.role);
    bag.isNew = false;
    bag.bindCoin = 12'345'678;
    bag.gold = 8'888'888;
    bag.bindGold = 99'999;
    bag.credit = 5200;
    bag.cells = kRichBag;
    bag.quick[0] = kScroll;
    bag.quick[1] = kPotion;
    for (const ItemDef* def : Goods(*link.role)) {
        const bool isStored = static_cast<int32_t>(bag.items.size()) >= kRichBag - kLeftFree;
        auto& items = isStored ? bag.stored : bag.items;
        const auto slot = static_cast<int32_t>(items.size());
        if (isStored && slot >= kStored) break;
        const Item item(def->m_id);
        item_info& info = items[slot] = NewItem(link, item, std::clamp(item.Overlaycnt(), 1, 99), def->m_id % 2);
        MakeUsed(info, item, slot);
        info.set_index(slot);
    }
    for (const ItemDef& def : ItemDefManager::instance().data()) {
        const Item item(def.m_id);
        if (item.UseLevel() > link.role->level || !item.FitsCareer(link.role->career) || !item.FitsSex(link.role->sex))
            continue;
        for (const EquipPart part : PartsOf(item)) {
            const auto old = bag.worn.find(static_cast<int32_t>(part));
            if (old != bag.worn.end() && Item(old->second.item_id()).UseLevel() > item.UseLevel()) continue;
            item_info info = NewItem(link, item, 1, def.m_id % 2);
            MakeUsed(info, item, static_cast<int32_t>(part));
            info.set_index(static_cast<int32_t>(part));
            bag.worn[info.index()] = info;
        }
    }
}

void TellAll(PracticeLink& link, int32_t container) {
    const PracticeBag& bag = BagOf(*link.role);
    gs2c_bag_items list;
    list.set_type(container);
    for (const auto& [slot, item] : container == kBag ? bag.items : bag.stored) *list.add_items() = item;
    link.Send(list);
}

void TellItems(PracticeLink& link) {
    PracticeBag& bag = BagOf(*link.role);
    TellAll(link, kBag);
    TellAll(link, kWarehouse);
    TellMoney(link);
    gs2c_variant_data_set quick;
    quick.set_variant_type(1);
    for (int32_t i = 0; i < 2; ++i) {
        variant_data& each = *quick.add_variant_list();
        each.set_index(i + 1);
        each.set_value(bag.quick[i]);
    }
    link.Send(quick);
    if (!std::exchange(bag.isNew, false)) return;
    Give(link, 10012101 + link.role->career * 1000000, 1, 1);
    Give(link, kBundle, 1, 1);
}

void Use(PracticeLink& link, const c2gs_use_item& request) {
    if (!link.role) return;
    const int32_t itemId = ItemIdIn(BagOf(*link.role), request.index());
    const ItemDef* def = ItemDefManager::instance().GetDataByID(itemId);
    // A scroll is asked where it leads, and used up once the player is ready to go there.
    const bool isScroll = def && def->m_type == static_cast<int32_t>(ITEM_TYPE::EXPEND_ITEM) &&
                          def->m_detailtype == ITEM_DETAIL_TYPE::TransferReel;
    if (isScroll && request.type() == 0) return PracticeTravel::Offer(link, def->m_param1);
    if (!Take(link, request.index(), request.num())) return;
    if (isScroll) return PracticeTravel::Go(link);
    if (def && def->m_type == static_cast<int32_t>(ITEM_TYPE::DRUG_ITEM)) {
        constexpr int32_t kForMana = 50010001, kForBoth = 50020001;  // and all after them
        HealRole(link, itemId < kForMana || itemId >= kForBoth, itemId >= kForMana);
        return StrengthenRole(link, def->m_param1);
    }
    if (def && def->m_detailtype == ITEM_DETAIL_TYPE::Buff &&
        def->m_usetype == static_cast<int32_t>(ITEM_USE_TYPE::Buff))
        return StrengthenRole(link, def->m_param1);
    if (def && def->m_usetype == static_cast<int32_t>(ITEM_USE_TYPE::ExpBall))
        return UseExpBall(link, *def, request.type() != 0);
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

// What comes of pieces that are taken apart; every other time also what may.
void Decompose(PracticeLink& link, const c2gs_equip_decompose& request) {
    if (!link.role) return;
    gs2c_equip_decompose reply;
    int64_t experience = 0;
    std::map<int32_t, int32_t> gained;
    for (const int32_t slot : request.index()) {
        const auto found = BagOf(*link.role).items.find(slot);
        if (found == BagOf(*link.role).items.end()) continue;
        const Item piece(found->second);
        if (piece.GetItemType() != ITEM_TYPE::EQUIP_ITEM || !Take(link, slot, 1)) continue;
        reply.set_ret_code(1);
        const auto* def = Equip_recoverDefManager::instance().GetDataByID(
            JoinedKey({piece.Quality(), piece.UseLevel(), piece.iStrongLevel()}));
        if (!def) continue;
        experience += def->m_exp;
        for (const std::string& cell : {def->m_item, slot % 2 == 0 ? def->m_randItems : std::string()}) {
            for (const std::vector<int32_t>& pair : TableHelper::GetListIntArray(cell)) gained[pair[0]] += pair[1];
        }
    }
    link.Send(reply);
    for (const auto& [id, number] : gained) Give(link, id, number, 1);
    if (experience > 0) GiveExperience(link, experience);
}

void ChooseFromBox(PracticeLink& link, const c2gs_use_optional_box& request) {
    if (!link.role) return;
    const auto* box = Optional_boxDefManager::instance().GetDataByID(ItemIdIn(BagOf(*link.role), request.index()));
    gs2c_use_optional_box reply;
    std::optional<ItemStack> chosen;
    const std::string* own[] = {nullptr, &box->m_zhanShiAwardItems, &box->m_faShiAwardItems, &box->m_daoShiAwardItems};
    for (const std::string* cell : {&box->m_awardItems, own[link.role->career]}) {
        for (const ItemStack& each : Cells::Items(*cell, link.role->sex)) {
            if (each.m_id == request.itemid()) chosen = each;
        }
    }
    reply.set_ret_code(chosen ? 0 : 3);
    if (chosen && Take(link, request.index(), 1)) Give(link, chosen->m_id, chosen->m_number, chosen->m_isBound);
    link.Send(reply);
}

// In the order of kinds, without gaps.
void Sort(PracticeLink& link, const c2gs_bag_sort& request) {
    if (!link.role) return;
    PracticeBag& bag = BagOf(*link.role);
    auto& items = request.type() == kWarehouse ? bag.stored : bag.items;
    std::vector<item_info> all;
    for (auto& [slot, item] : items) all.push_back(std::move(item));
    std::stable_sort(all.begin(), all.end(), [](const item_info& a, const item_info& b) {
        return a.type() != b.type() ? a.type() < b.type() : a.item_id() > b.item_id();
    });
    items.clear();
    for (item_info& item : all) {
        item.set_index(static_cast<int32_t>(items.size()));
        items[item.index()] = std::move(item);
    }
    TellAll(link, request.type());
}

void OpenCells(PracticeLink& link, const c2gs_open_bag&) {
    constexpr int32_t kBlock = 5, kPrice = 100;
    if (!link.role) return;
    PracticeBag& bag = BagOf(*link.role);
    if (bag.cells >= kRichBag || !Pay(link, PriceType::Gold, kPrice)) return;
    bag.cells += kBlock;
    gs2c_open_bag reply;
    reply.set_add_grids(kBlock);
    link.Send(reply);
}

// To the other container's first free slot; what comes back says from where.
void Store(PracticeLink& link, int32_t slot, bool isStored) {
    if (!link.role) return;
    PracticeBag& bag = BagOf(*link.role);
    auto& from = isStored ? bag.items : bag.stored;
    auto& to = isStored ? bag.stored : bag.items;
    if (static_cast<int32_t>(to.size()) >= (isStored ? kWarehouseCells : bag.cells)) return;
    auto item = from.extract(slot);
    if (item.empty()) return;
    TellGone(link, slot, isStored ? kBag : kWarehouse);
    item.key() = FreeSlot(to);
    item.mapped().set_index(item.key());
    TellAdded(link, item.mapped(), isStored ? kWarehouse : kFromWarehouse);
    to.insert(std::move(item));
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
    TellFight(link);
}

void TakeOff(PracticeLink& link, const c2gs_unequip_item& request) {
    if (!link.role) return;
    PracticeBag& bag = BagOf(*link.role);
    auto item = bag.worn.extract(request.part());
    if (item.empty()) return;
    const int32_t slot = FreeSlot(bag.items);
    item.key() = slot;
    item.mapped().set_index(slot);
    TellWorn(link, request.part(), slot, item.mapped(), false);
    bag.items.insert(std::move(item));
    TellFight(link);
}

// The three containers, a line for each, then money and cells.
std::string Write(PracticeRole& role) {
    const PracticeBag& bag = BagOf(role);
    if (bag.isNew) return {};
    std::string text;
    for (const auto* items : {&bag.items, &bag.worn, &bag.stored}) {
        gs2c_bag_items all, whole;  // with every field that has to be there
        for (const auto& [place, item] : *items) *all.add_items() = item;
        DecodeMessage(whole, EncodeMessage(all));
        std::string line;
        if (!google::protobuf::util::MessageToJsonString(whole, &line).ok()) return {};
        text += line + "\n";
    }
    return text + Format("{0};{1};{2};{3};{4}", bag.coin, bag.gold, bag.bindCoin, bag.bindGold, bag.cells);
}
void Read(PracticeRole& role, std::string text) {
    const std::vector<std::string> lines = Split(text, '\n');
    if (lines.size() != 4) return;
    PracticeBag& bag = BagOf(role);
    std::size_t line = 0;
    for (auto* items : {&bag.items, &bag.worn, &bag.stored}) {
        gs2c_bag_items all;
        if (!google::protobuf::util::JsonStringToMessage(lines[line++], &all).ok()) return;
        for (const item_info& item : all.items()) (*items)[item.index()] = item;
    }
    const std::vector<int32_t> numbers = TableHelper::GetIntArray(lines[3], ";");
    int32_t* fields[] = {&bag.coin, &bag.gold, &bag.bindCoin, &bag.bindGold, &bag.cells};
    for (std::size_t i = 0; i < std::size(fields); ++i) *fields[i] = At(numbers, i);
    bag.isNew = false;
}

const PracticeKept kKept{"bag", Write, Read};
const PracticeWelcome kWelcome{1, TellItems};
const PracticeAnswers kAnswers{
    {GameCode::cmd_c2gs_use_item, Use},
    {GameCode::cmd_c2gs_bag_sell_items, Sell},
    {GameCode::cmd_c2gs_equip_item, Wear},
    {GameCode::cmd_c2gs_unequip_item, TakeOff},
    {GameCode::cmd_c2gs_equip_decompose, Decompose},
    {GameCode::cmd_c2gs_use_optional_box, ChooseFromBox},
    {GameCode::cmd_c2gs_bag_sort, Sort},
    {GameCode::cmd_c2gs_open_bag, OpenCells},
    {GameCode::cmd_c2gs_bag_to_warehouse,
     [](PracticeLink& link, const c2gs_bag_to_warehouse& request) { Store(link, request.index(), true); }},
    {GameCode::cmd_c2gs_warehouse_to_bag,
     [](PracticeLink& link, const c2gs_warehouse_to_bag& request) { Store(link, request.index(), false); }},
    {GameCode::cmd_c2gs_quick_item_change,
     [](PracticeLink& link, const c2gs_quick_item_change& request) {
         const int32_t first = static_cast<int32_t>(QuickIndex_Type::QuickIndex1);
         if (link.role && (request.index() == first || request.index() == first + 1))
             BagOf(*link.role).quick[request.index() - first] = request.value();
     }},
};
}  // namespace

void ListWorn(PracticeLink& link, gs2c_player_property& property) {
    PracticeRole& role = *link.role;
    if (role.isRich && BagOf(role).isNew) MakeRich(link);
    const PracticeBag& bag = BagOf(role);
    for (const auto& [part, item] : bag.worn) *property.add_equips() = item;
    property.set_gold(bag.gold);
    property.set_bind_gold(bag.bindGold);
    property.set_credit(bag.credit);
    property.set_grid_num(bag.cells);
    property.set_warehouse_num(kWarehouseCells);
}

void GiveItem(PracticeLink& link, int32_t itemId, int32_t count, int32_t bind) { Give(link, itemId, count, bind); }
void GiveRewards(PracticeLink& link, const std::string& cell) {
    for (const std::string& entry : Split(cell, ';')) {
        const std::vector<std::string> fields = Split(entry, ',');
        const auto field = [&](std::size_t i) { return i < fields.size() ? ReadInt(fields[i]).value_or(0) : 0; };
        if (field(0) != 0 && (field(3) == 2 || field(3) == link.role->sex))
            GiveItem(link, field(0), field(1), field(2));
    }
}
void GiveCoins(PracticeLink& link, int32_t amount, PriceType kind) {
    MoneyIn(BagOf(*link.role), kind) += amount;
    TellMoney(link, kind);
}
bool Pay(PracticeLink& link, PriceType kind, int32_t amount) {
    int32_t& money = MoneyIn(BagOf(*link.role), kind);
    if (amount < 0 || money < amount) return false;
    money -= amount;
    TellMoney(link, kind);
    return true;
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

int32_t FreeCells(PracticeRole& role) {
    const PracticeBag& bag = BagOf(role);
    return bag.cells - static_cast<int32_t>(bag.items.size());
}

bool PayItems(PracticeLink& link, int32_t itemId, int32_t count) {
    if (CountItems(*link.role, itemId) < count) return false;
    TakeItems(link, itemId, count);
    return true;
}

item_info* FindPiece(PracticeRole& role, int64_t id) {
    PracticeBag& bag = BagOf(role);
    for (auto* place : {&bag.worn, &bag.items}) {
        for (auto& [slot, item] : *place) {
            if (item.id() == id) return &item;
        }
    }
    return nullptr;
}
void RemovePiece(PracticeLink& link, int64_t id) {
    for (const auto& [slot, item] : BagOf(*link.role).items) {
        if (item.id() == id) return void(Take(link, int32_t{slot}, item.count()));
    }
}

void Strengthen(item_info& piece, int32_t level) {
    const Item item(piece.item_id());
    piece.set_strong_level(level);
    piece.clear_base_strong();
    const StrengthCostDefEx* gain =
        Strength_costDefManager::instance().GetExtDataByID(JoinedKey({item.Quality(), item.UseLevel(), level}));
    for (const auto& [type, value] : gain ? gain->Values : AttributeValues()) {
        if (!item.BaseAttribute().contains(type)) continue;
        properity& each = *piece.add_base_strong();
        each.set_id(static_cast<int32_t>(type));
        each.set_value(value);
    }
}

item_info* FindItem(PracticeRole& role, bool (*fits)(const item_info&)) {
    for (auto& [slot, item] : BagOf(role).items) {
        if (fits(item)) return &item;
    }
    return nullptr;
}

std::map<int32_t, item_info>& BagSlots(PracticeRole& role) { return BagOf(role).items; }
int32_t FreeSlotOf(PracticeRole& role) { return FreeSlot(BagOf(role).items); }

namespace {
std::vector<AttributeValues (*)(PracticeRole&)>& Worths() {
    static auto* worths = new std::vector<AttributeValues (*)(PracticeRole&)>;
    return *worths;
}
}  // namespace
PracticeWorth::PracticeWorth(AttributeValues (*of)(PracticeRole&)) { Worths().push_back(of); }

AttributeValues WornAttributes(PracticeRole& role) {
    AttributeValues sum;
    const auto add = [&](const AttributeValues& values) {
        for (const auto& [type, value] : values) sum[type] += value;
    };
    for (const auto& [part, piece] : BagOf(role).worn) {
        for (const auto* list : {&piece.base(), &piece.base_strong(), &piece.rand()}) {
            for (const properity& each : *list) sum[static_cast<Attribute_Type>(each.id())] += each.value();
        }
        if (const auto* star = Equip_starDefManager::instance().GetDataByID(piece.rise_star()))
            add(AttributesOf(*star));
        const ItemDef* def = ItemDefManager::instance().GetDataByID(piece.item_id());
        const auto* firm = ConsolidateDefManager::instance().GetDataByID(
            JoinedKey({{def ? def->m_uselevel : 0, 2}, {def ? def->m_zhuanshengLv : 0, 2}, {piece.endure(), 2}}));
        if (firm) add(firm->mDicAttributeValueDic);
    }
    for (const auto of : Worths()) add(of(role));
    return sum;
}

item_info NewPracticeItem(PracticeLink& link, int32_t itemId) { return NewItem(link, Item(itemId), 1, 0); }

std::optional<item_info> TakeFromBag(PracticeLink& link, int32_t slot) {
    auto item = BagOf(*link.role).items.extract(slot);
    if (item.empty()) return std::nullopt;
    TellGone(link, slot, kBag);
    return item.mapped();
}
bool PutIntoBag(PracticeLink& link, item_info item) {
    PracticeBag& bag = BagOf(*link.role);
    const int32_t slot = FreeSlot(bag.items);
    if (slot >= bag.cells) return false;
    item.set_index(slot);
    TellAdded(link, bag.items[slot] = std::move(item), kFromWarehouse);
    return true;
}

void RollValues(item_info& piece, const std::vector<int32_t>& locked, int32_t dice) {
    using A = Attribute_Type;
    const auto* ranges = Equip_rand_propDefManager::instance().GetDataByID(piece.item_id());
    if (!ranges) return;
    const std::pair<A, const std::string*> kinds[] = {{A::Max_HP, &ranges->m_hp},
                                                      {A::Phy_Defen, &ranges->m_phy_defence},
                                                      {A::Mag_Defen, &ranges->m_magic_defence},
                                                      {A::Hit_Rate, &ranges->m_hit},
                                                      {A::Lose_Rata, &ranges->m_miss}};
    constexpr int32_t kLines = 4;
    while (piece.rand_size() < kLines) piece.add_rand();
    for (int32_t line = 0; line < kLines; ++line) {
        if (std::ranges::find(locked, line + 1) != locked.end()) continue;
        const auto& [type, cell] = kinds[static_cast<std::size_t>(dice + line) % std::size(kinds)];
        const auto grades = Split(*cell, ';');
        const auto& range = grades[static_cast<std::size_t>(dice + line * 3) % grades.size()];
        piece.mutable_rand(line)->set_id(static_cast<int32_t>(type));
        piece.mutable_rand(line)->set_value(Cells::Place(range, 0) + dice % 3);
    }
}
