/*
 * Gives a practice role a filled bag, some stored items and worn equipment, all made from the item
 * tables. MakeRich fills the bag first from the list that PracticeGoods objects have gathered,
 * then from kCommon, then from ranked samples, and dresses the role last. Each piece passes
 * through NewPracticeItem and then MakeUsed, whose number, the slot or the body part, picks its
 * state. Nothing is left to chance, so equal tables and goods give equally used pieces.
 */
#include "config/cells.h"
#include "config/forging_tables.h"
#include "config/gem_tables.h"
#include "config/item_tables.h"
#include "items/bag_practice.h"
#include "items/equip_ments.h"
#include "items/item.h"
#include "items/items_practice.h"
#include "items/values_practice.h"
#include "proto/bag.pb.h"
#include "support/practice_server.h"
#include "units/unit_records.h"

using namespace ProtoNetWorkMessage;

// What the rich role begins with.
namespace {
// Bracelets and rings name two parts, so Dress makes a separate piece for each side. Whatever has
// none of these slots gets an empty list, which Dress passes over.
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
    // State repeats every five numbers. For a star limit of 10 the states 0 to 4 give the strong
    // levels 0, 2, 5, 7 and 10.
    const int32_t most = item.info()->m_starLimit, state = number % 5;
    if (item.GetItemType() == ITEM_TYPE::FABAO_ITEM) {
        // The level stays within 1 and 40: number 6 gives 1 + 42 % 40 = 3.
        piece.set_strong_level(1 + number * 7 % 40);
        piece.set_rise_star(piece.rise_star() + state);
    }
    if (item.GetItemType() != ITEM_TYPE::EQUIP_ITEM) return;
    Strengthen(piece, most * state / 4);
    // State 2 stands exactly at its limit, the others have up to three levels left. With a star
    // limit of 10, state 1 is at 2 of 5, state 2 at 5 of 5 and state 4 at 10 of 10.
    piece.set_stars_limit(std::min(piece.strong_level() + (state == 2 ? 0 : 3), most));
    piece.set_endure(item.UseLevel() >= 10 && state > 0 ? number % 4 : 0);
    constexpr int32_t kStars = 5;  // steps of a kind of piece
    // Whole division turns the states into 0, 1, 2, 3 and 5 steps. Hot pieces are left out because
    // their rise_star holds a grade.
    if (item.Quality() != Item_Quality::Hot) piece.set_rise_star(piece.rise_star() + kStars * state / 4);
    // Taken from the item and not from the slot, so the same item rolls the same values wherever
    // it lies.
    const int32_t dice = item.ItemID() % 97;
    RollValues(piece, {}, dice);
    const EquipmentDef* def = EquipmentDefManager::instance().GetDataByID(piece.item_id());
    // Among pieces below God, numbers 1, 4, 7 and so on lack their last two holes: number 4 with
    // five holes gets holes 1 to 3.
    const bool hasClosed = item.Quality() < static_cast<int32_t>(Item_Quality::God) && number % 3 == 1;
    for (int32_t hole = 1; def && hole <= def->m_max_hole - (hasClosed ? 2 : 0); ++hole) {
        constexpr int32_t kKinds = 6, kFirstGem = 30000001, kEachKind = 10000;
        stone_item_info& each = *piece.add_stones();
        each.set_hole_id(hole);
        each.set_type(1 + (dice + hole) % kKinds);
        // Only the first hole gets a gem, and its type must be set by now: dice 20 makes type 1 +
        // 21 % 6 = 4 and so the id 30040001.
        each.set_stone_data_id(hole == 1 ? kFirstGem + each.type() * kEachKind : 0);
        each.set_bind(0);
    }
}

// Gems and medals of which he has a lesser one, books of other classes.
bool IsSpare(const PracticeRole& role, const Item& item) {
    // The gem table is asked first, so a gem is judged by its level alone, whatever the role's
    // class.
    const StoneDef* gem = StoneDefManager::instance().GetDataByID(item.ItemID());
    if (gem) return gem->m_level > 1;
    if (item.GetItemType() == ITEM_TYPE::HONOR_ITEM) return item.Quality() > static_cast<int32_t>(Item_Quality::Green);
    return !item.FitsCareer(role.career);
}

// What nobody in particular owns: gems, sand, scrolls, books, spoils, keys, potions. It comes after what features
// enter.
constexpr ItemStack kCommon[] = {
    {30010001, 99, true},  {30020001, 99, false}, {30030001, 99, true},  {30040001, 99, false}, {30050001, 99, true},
    {30060001, 99, false}, {40000001, 99, true},  {40000004, 99, false}, {40000005, 99, true},  {40000034, 99, false},
    {41000010, 99, false}, {41000011, 99, true},  {41000101, 20, true},  {42000001, 99, true},  {43000001, 99, true},
    {43000002, 99, false}, {43000003, 99, true},  {43000006, 99, false}, {43000007, 99, true},  {44000000, 99, false},
    {44000001, 99, true},  {45000001, 99, true},  {45000002, 99, false}, {46000000, 20, false}, {47000000, 99, false},
    {50000000, 99, false}, {50010001, 99, true},  {50020001, 99, true},  {50020003, 99, true},  {70000013, 1, true},
    {70000021, 99, true}};

// As far as there is room beside what features enter: the forge's pieces for him, something of everything, the rest.
std::vector<const ItemDef*> Samples(const PracticeRole& role) {
    constexpr int32_t kForged = 10;
    // Lower ranks come first: 0 for equipment from level 10 that fits class and sex, 1 for other
    // things that are not spare, 2 for the rest.
    const auto rank = [&](const ItemDef* def) {
        const Item item(def->m_id);
        if (item.GetItemType() != ITEM_TYPE::EQUIP_ITEM) return IsSpare(role, item) ? 2 : 1;
        return item.UseLevel() >= kForged && item.FitsCareer(role.career) && item.FitsSex(role.sex) ? 0 : 2;
    };
    std::vector<const ItemDef*> samples;
    for (const ItemDef& def : ItemDefManager::instance().data()) {
        if (def.m_put_in_bag == 1) samples.push_back(&def);
    }
    // Stable, so items of one rank keep the order of the table.
    std::ranges::stable_sort(samples, {}, rank);
    return samples;
}

// Made at the first call and never destroyed, so a PracticeGoods object built during static
// initialization can add to it, whatever order the files are initialized in.
std::vector<ItemStack>& Goods() {
    static auto* goods = new std::vector<ItemStack>;
    return *goods;
}

void Add(PracticeLink& link, PracticeBag::Items& items, const ItemStack& stack) {
    // The size serves as the next free slot. That holds only while the keys run from 0 without a
    // gap; otherwise an item already there would be overwritten.
    const auto slot = static_cast<int32_t>(items.size());
    item_info& info = items[slot] = NewPracticeItem(link, stack.m_id, stack.m_number, stack.m_isBound);
    MakeUsed(info, Item(stack.m_id), slot);
    info.set_index(slot);
}

void FillBag(PracticeLink& link) {
    constexpr std::size_t kFilled = PracticeBag::kMostCells - 8, kStored = 12;
    PracticeBag& bag = BagOf(*link.role);
    for (const ItemStack& stack : Goods()) Add(link, bag.items, stack);
    // Goods of features are not cut off at the limit but stop the setup with an exception, while
    // common goods and samples simply end there.
    if (bag.items.size() > kFilled) throw std::length_error("features enter more goods than the rich role's bag holds");
    const auto has = [](const auto& stacks, int32_t id) {
        return std::ranges::count(stacks, id, &ItemStack::m_id) > 0;
    };
    for (const ItemStack& stack : kCommon) {
        if (!has(Goods(), stack.m_id) && bag.items.size() < kFilled) Add(link, bag.items, stack);
    }
    for (const ItemDef* def : Samples(*link.role)) {
        if (has(Goods(), def->m_id) || has(kCommon, def->m_id)) continue;
        // Once the bag has reached its limit the samples go on into the store, and the loop ends
        // when that holds twelve.
        PracticeBag::Items& items = bag.items.size() < kFilled ? bag.items : bag.stored;
        if (bag.stored.size() == kStored) break;
        // A stack limit of 0 still gives one item and a limit of 999 gives 99. Odd ids are bound,
        // even ones are not.
        Add(link, items, {def->m_id, std::clamp(Item(def->m_id).Overlaycnt(), 1, 99), def->m_id % 2 != 0});
    }
}

void Dress(PracticeLink& link) {
    const PracticeRole& role = *link.role;
    PracticeBag::Items& worn = BagOf(*link.role).worn;
    for (const ItemDef& def : ItemDefManager::instance().data()) {
        const Item item(def.m_id);
        if (item.UseLevel() > role.level || !item.FitsCareer(role.career) || !item.FitsSex(role.sex)) continue;
        for (const EquipPart part : PartsOf(item)) {
            const auto old = worn.find(static_cast<int32_t>(part));
            // Only a piece of a strictly higher level stays on. Levels 10, 20 and 15 in table
            // order leave the 20, and among equals the last one is worn.
            if (old != worn.end() && Item(old->second.item_id()).UseLevel() > item.UseLevel()) continue;
            item_info info = NewPracticeItem(link, def.m_id, 1, def.m_id % 2);
            MakeUsed(info, item, static_cast<int32_t>(part));
            info.set_index(static_cast<int32_t>(part));
            worn[info.index()] = info;
        }
    }
}
}  // namespace

// Adds to what earlier objects entered. It must happen before MakeRich, which reads the list once
// for each role.
PracticeGoods::PracticeGoods(std::initializer_list<ItemStack> stacks) {
    Goods().insert(Goods().end(), stacks.begin(), stacks.end());
}

void MakeRich(PracticeLink& link) {
    constexpr int32_t kScroll = 40000005, kPotion = 50020003;
    PracticeBag& bag = BagOf(*link.role);
    bag.isNew = false;
    bag.cells = PracticeBag::kMostCells;
    // The quick places hold item ids, not slots. Both ids also stand in kCommon, which puts them
    // into the bag while there is room.
    bag.quick[0] = kScroll;
    bag.quick[1] = kPotion;
    FillBag(link);
    Dress(link);
}
