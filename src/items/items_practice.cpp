/*
 * Plays the server's side of the bag: it answers requests to use, sell, wear, take apart, sort and
 * store things, and tells the client what came of it. Handlers find the role's bag with BagOf,
 * check, change it, and then send; a request that can't be met mostly ends without any change.
 * Using a thing goes through a list of PracticeUse objects, which other features fill by
 * constructing one. On joining, TellItems sends the whole state, and from then on a tick keeps the
 * self-drunk potions up to date until the player chooses for himself.
 */
#include "items/items_practice.h"

#include "config/cells.h"
#include "config/forging_tables.h"
#include "config/item_tables.h"
#include "features/activities/activities_practice.h"
#include "framework/helpers/table_helper.h"
#include "items/bag_practice.h"
#include "items/item.h"
#include "player/player_practice.h"
#include "proto/bag.pb.h"
#include "proto/character.pb.h"
#include "proto/forging.pb.h"
#include "proto/skill.pb.h"
#include "proto/unit.pb.h"
#include "support/practice_server.h"
#include "units/unit_records.h"

using namespace ProtoNetWorkMessage;

// What is done with the things in the bag.
namespace {
constexpr int32_t kBag = PracticeBag::kBag, kWarehouse = PracticeBag::kWarehouse;

// Made on the first call, because PracticeUse objects are constructed before main, in an order
// that isn't fixed between source files. It is never deleted, so it also outlasts the other
// statics.
std::vector<const PracticeUse*>& Uses() {
    static auto* uses = new std::vector<const PracticeUse*>;
    return *uses;
}

// What the player has chosen in the settings, by the server's numbers.
struct PracticeChoices {
    // Written by the quick-item request and read by TellItems and ChoosePotions. That a number has
    // an entry is enough to end the automatic choice for it, even if the value is 0.
    std::map<int32_t, int32_t> values;
};
// The potions that he drinks by himself, until he chooses: the best that he has.
struct PracticePotions {
    static constexpr Lasts kLasts = Lasts::ForTheRun;
    // The potion last told for each number, so that a tick speaks only on a change. A new entry is
    // 0, which differs from every potion, so the first tick tells.
    std::map<int32_t, int32_t> told;
};

// Runs on every tick. For each kind it takes the better potion if the role has the level and at
// least one of them, and the plain one otherwise, even when none of those is left. When the last
// 50000001 is drunk, the next tick therefore tells 50000000.
void ChoosePotions(PracticeLink& link, float) {
    struct Kind {
        int32_t number, plain, better;
    };
    // The first numbers are the server's for life, mana and sun, the same that the quick-item
    // table below gives for 1, 3 and 7.
    constexpr Kind kKinds[] = {{18, 50000000, 50000001}, {20, 50010001, 50010002}, {10, 50020001, 50020003}};
    for (const auto& [number, plain, better] : kKinds) {
        if (link.role->Of<PracticeChoices>().values.contains(number)) continue;
        const ItemDef* def = ItemDefManager::instance().GetDataByID(better);
        const bool hasBetter = def && link.role->level >= def->m_uselevel && CountItems(*link.role, better) > 0;
        const int32_t potion = hasBetter ? better : plain;
        int32_t& told = link.role->Of<PracticePotions>().told[number];
        if (std::exchange(told, potion) != potion) TellOfRole(link, {{number, potion}});
    }
}

// Sends a joining client all it has to know. Forgetting the told potions makes the next tick name
// them again, since this client hasn't heard them. The player's choices come after the quick
// slots, so for the numbers 1 and 2 a choice is the last word.
void TellItems(PracticeLink& link) {
    PracticeBag& bag = BagOf(*link.role);
    link.role->Of<PracticePotions>() = {};
    TellAll(link, kBag);
    TellAll(link, kWarehouse);
    TellOfRole(link, {{1, bag.quick[0]}, {2, bag.quick[1]}});
    for (const auto& [number, value] : link.role->Of<PracticeChoices>().values) TellOfRole(link, {{number, value}});
    constexpr int32_t kBundle = 70000013;
    // The gifts below are given once for each bag. Clearing the flag here also ends the time in
    // which ListWorn would make the role rich.
    if (!std::exchange(bag.isNew, false)) return;
    // The id depends on the career: 1 gives 11012101, 3 gives 13012101.
    GiveItem(link, 10012101 + link.role->career * 1000000, 1, 1);
    GiveItem(link, kBundle, 1, 1);
}

// Finds the row of what lies in the slot, the first PracticeUse that fits it, and lets that one
// act. The things are taken before the act, so what it gives can use the cell they leave, and a
// count that can't be taken gives nothing.
void Use(PracticeLink& link, const c2gs_use_item& request) {
    if (!link.role) return;
    const ItemDef* def = ItemDefManager::instance().GetDataByID(ItemIdIn(BagOf(*link.role), request.index()));
    if (!def) return;
    const PracticeUse::Used used{*def, request.num(), request.type()};
    // The first that fits wins. As the order of registration between source files isn't fixed, no
    // two uses should fit the same thing.
    const auto found = std::ranges::find_if(Uses(), [def](const PracticeUse* use) { return use->fits(*def); });
    if (found == Uses().end()) return;  // what has no effect isn't used up
    const PracticeUse& use = **found;
    if (use.asksFirst && use.asksFirst(link, used)) return;
    if (!TakeFromSlot(link, request.index(), request.num())) return;
    use.act(link, used);
    PracticeDeed::Tell(PracticeDeed::Use, link, def->m_id, request.num());
}

// Registers itself by being constructed. Three boxes with 2 of a thing in each give 6.
const PracticeUse kBoxes{[](const ItemDef& def) { return BoxDefManager::instance().GetDataByID(def.m_id) != nullptr; },
                         [](PracticeLink& link, const PracticeUse::Used& used) {
                             // These functions are plain pointers and can't capture anything, so
                             // the row is looked up again; it exists, because the first function
                             // has just found it.
                             const BoxDef* box = BoxDefManager::instance().GetDataByID(used.def.m_id);
                             for (const ItemStack& each : Cells::Items(box->m_awardItems, link.role->sex))
                                 GiveItem(link, each.m_id, each.m_number * used.count, each.m_isBound);
                         }};

void Sell(PracticeLink& link, const c2gs_bag_sell_items& request) {
    if (!link.role) return;
    gs2c_bag_sell_items reply;
    int64_t earned = 0;
    for (const sell_item_info& sold : request.sell_infos()) {
        // Read before the things are taken, as the slot may be empty afterwards.
        const Item item(ItemIdIn(BagOf(*link.role), sold.index()));
        if (!TakeFromSlot(link, sold.index(), sold.num())) continue;
        // Widened before multiplying, so that a large stack of dear things doesn't overflow 32
        // bits.
        earned += int64_t{item.SellValue()} * sold.num();
        // One stack sold is enough for the 1; those that couldn't be taken are skipped.
        reply.set_result(1);
    }
    link.Send(reply);
    GiveCoins(link, earned);
}

// What comes of pieces that are taken apart; every other time also what may.
void Decompose(PracticeLink& link, const c2gs_equip_decompose& request) {
    if (!link.role) return;
    gs2c_equip_decompose reply;
    int64_t experience = 0;
    // Collected over all pieces, so that each thing is given once with its whole number instead of
    // piece by piece.
    std::map<int32_t, int32_t> gained;
    for (const int32_t slot : request.index()) {
        const auto found = BagOf(*link.role).items.find(slot);
        if (found == BagOf(*link.role).items.end()) continue;
        // Made before TakeFromSlot, after which the found entry may be gone.
        const Item piece(found->second);
        if (piece.GetItemType() != ITEM_TYPE::EQUIP_ITEM || !TakeFromSlot(link, slot, 1)) continue;
        // Set before the row is looked up: a piece without a row is still taken and counts as
        // done, but yields nothing.
        reply.set_ret_code(1);
        const auto* def = Equip_recoverDefManager::instance().GetDataByID(
            JoinedKey({piece.Quality(), piece.UseLevel(), piece.iStrongLevel()}));
        if (!def) continue;
        experience += def->m_exp;
        // The slot stands in for chance, so that a run can be repeated: a piece from slot 4 also
        // yields m_randItems, one from slot 5 doesn't.
        for (const std::string& cell : {def->m_item, slot % 2 == 0 ? def->m_randItems : std::string()}) {
            for (const std::vector<int32_t>& pair : TableHelper::GetListIntArray(cell)) gained[pair[0]] += pair[1];
        }
    }
    link.Send(reply);
    for (const auto& [id, number] : gained) GiveItem(link, id, number, 1);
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
            // The search goes on after a hit, so if both cells offer the id, the one of the career
            // counts.
            if (each.m_id == request.itemid()) chosen = each;
        }
    }
    reply.set_ret_code(chosen ? 0 : 3);
    if (chosen && TakeFromSlot(link, request.index(), 1))
        GiveItem(link, chosen->m_id, chosen->m_number, chosen->m_isBound);
    link.Send(reply);
}

// In the order of kinds, without gaps.
void Sort(PracticeLink& link, const c2gs_bag_sort& request) {
    if (!link.role) return;
    PracticeBag& bag = BagOf(*link.role);
    // Whatever isn't the warehouse is taken for the bag.
    PracticeBag::Items& items = request.type() == kWarehouse ? bag.stored : bag.items;
    std::vector<item_info> all;
    for (auto& [slot, item] : items) all.push_back(std::move(item));
    // Lower kinds come first, and within a kind higher ids; equal things keep their order. Stacks
    // are only moved, not merged.
    std::stable_sort(all.begin(), all.end(), [](const item_info& a, const item_info& b) {
        return a.type() != b.type() ? a.type() < b.type() : a.item_id() > b.item_id();
    });
    items.clear();
    for (item_info& item : all) {
        // The size before the insertion is the next slot, so the slots run 0, 1, 2 and on. The
        // slot number within the item must agree with its key in the map.
        item.set_index(static_cast<int32_t>(items.size()));
        items[item.index()] = std::move(item);
    }
    TellAll(link, request.type());
}

void OpenCells(PracticeLink& link, const c2gs_open_bag&) {
    constexpr int32_t kBlock = 5, kPrice = 100;
    if (!link.role) return;
    PracticeBag& bag = BagOf(*link.role);
    // The payment comes last in the condition, so a bag that has reached its limit costs nothing.
    if (bag.cells >= PracticeBag::kMostCells || !Pay(link, PriceType::Gold, kPrice)) return;
    bag.cells += kBlock;
    gs2c_open_bag reply;
    // The number of new cells, not the total; the client adds it to what it has.
    reply.set_add_grids(kBlock);
    link.Send(reply);
}

// To the other container's first free slot; what comes back says from where.
void Store(PracticeLink& link, int32_t slot, bool isStored) {
    if (!link.role) return;
    PracticeBag& bag = BagOf(*link.role);
    auto& from = isStored ? bag.items : bag.stored;
    auto& to = isStored ? bag.stored : bag.items;
    // Checked before the extraction: once the thing is out of its container, returning here would
    // lose it.
    if (static_cast<int32_t>(to.size()) >= (isStored ? PracticeBag::kWarehouseCells : bag.cells)) return;
    auto item = from.extract(slot);
    if (item.empty()) return;
    TellGone(link, slot, isStored ? kBag : kWarehouse);
    // A key can be changed only while the entry is out of a map. The number within the item
    // follows it.
    item.key() = FreeSlot(to);
    item.mapped().set_index(item.key());
    // Told before the insertion, which leaves the handle empty.
    TellAdded(link, item.mapped(), isStored ? kWarehouse : PracticeBag::kFromWarehouse);
    to.insert(std::move(item));
}

// The slot is the bag's side of the exchange: where the piece came from when it is put on, where
// it goes when it is taken off. In the latter case the item id is sent as 0.
void TellWorn(PracticeLink& link, int32_t part, int32_t slot, const item_info& item, bool isEquip) {
    gs2c_sync_equip_event message;
    message.set_player_id(link.role->id);
    message.set_is_equip(isEquip);
    message.set_part(part);
    message.set_index(slot);
    message.set_equip_data_id(isEquip ? item.item_id() : 0);
    link.Send(message);
}

// Puts on a piece by exchange: the old one goes into the slot that the new one has just left, so
// this works with a full bag too.
void Wear(PracticeLink& link, const c2gs_equip_item& request) {
    if (!link.role) return;
    PracticeBag& bag = BagOf(*link.role);
    auto item = bag.items.extract(request.index());
    if (item.empty()) return;
    // The part must be vacated before the new piece is inserted; the map refuses a key it already
    // has, and the piece would be lost with its handle.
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
    // Here nothing leaves the bag in return, so a cell must be free before the piece comes off.
    if (FreeCells(*link.role) < 1) return;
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

const PracticeWelcome kWelcome{1, TellItems, true};
const PracticeTick kTick{&ChoosePotions};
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
         // The request's index runs from 1 to 8 and picks the server's number: 1 gives 18, 5 gives
         // 1 for the first quick button. The 0 in front only fills the unused place, and other
         // indexes are dropped.
         constexpr int32_t kNumbers[] = {0, 18, 19, 20, 21, 1, 2, 10, 11};  // of the choices
         if (link.role && request.index() > 0 && request.index() < std::ssize(kNumbers))
             link.role->Of<PracticeChoices>().values[kNumbers[request.index()]] = request.value();
     }},
};
}  // namespace

// The list keeps the address of this object, so it must last for the whole run, as a constant
// outside functions does. A copy wouldn't be registered.
PracticeUse::PracticeUse(Fits fits, Act act, bool (*asksFirst)(PracticeLink&, const Used&))
    : fits(fits), act(act), asksFirst(asksFirst) {
    Uses().push_back(this);
}

void ListWorn(PracticeLink& link, gs2c_player_property& property) {
    PracticeRole& role = *link.role;
    // Before the bag is listed, so that the rich role's things are already in the message.
    if (role.isRich && BagOf(role).isNew) MakeRich(link);
    const PracticeBag& bag = BagOf(role);
    for (const auto& [part, item] : bag.worn) *property.add_equips() = item;
    property.set_grid_num(bag.cells);
    property.set_warehouse_num(PracticeBag::kWarehouseCells);
}

// Multiplies each amount of the cell, so an amount of 2 given 3 times makes 6. The role must be
// there, since its sex decides what is meant for it.
void GiveRewards(PracticeLink& link, const std::string& cell, int32_t times) {
    for (const ItemStack& each : Cells::Items(cell, link.role->sex, 2))
        GiveItem(link, each.m_id, each.m_number * times, each.m_isBound);
}
