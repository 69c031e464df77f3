/*
 * Keeps the contents of a role's bag on the practice server and tells the client what was added,
 * counted anew or removed. Giving tries experience and coins first, then a stack with room, and
 * last the lowest free slot. Taking a number of items goes through TakeFromSlot, which lowers a
 * count or erases the stack. The slot is both the map's key and the index inside the item, so the
 * two must stay equal. GiveItem checks no cells itself; HasRoom and HasRoomFor answer that
 * beforehand.
 */
#include "items/bag_practice.h"

#include "config/item_tables.h"
#include "items/item.h"
#include "items/items_practice.h"
#include "player/money.h"
#include "player/player_practice.h"
#include "proto/bag.pb.h"
#include "proto/chat.pb.h"
#include "support/practice_server.h"

using namespace ProtoNetWorkMessage;

// What the role owns, from one run to the next.
namespace {
constexpr int32_t kBag = PracticeBag::kBag;

// Sends the stack's new total, not the difference, so the count must be changed before this is
// called.
void TellCount(PracticeLink& link, const item_info& item) {
    gs2c_item_change message;
    message.set_temp(kBag);
    message.set_index(item.index());
    change_value& change = *message.add_changes();
    change.set_type(1);
    change.set_value(item.count());
    link.Send(message);
}

// A bind() other than 0 counts as bound; Binding::Any skips that test.
bool Fits(const item_info& item, int32_t itemId, Binding binding) {
    if (item.item_id() != itemId) return false;
    return binding == Binding::Any || (item.bind() != 0) == (binding == Binding::Bound);
}

}  // namespace

PracticeBag& BagOf(PracticeRole& role) { return role.Of<PracticeBag>(); }

int32_t ItemIdIn(const PracticeBag& bag, int32_t slot) {
    const auto found = bag.items.find(slot);
    return found == bag.items.end() ? 0 : found->second.item_id();
}

// Gives the lowest gap: with slots 0, 1 and 3 taken it returns 2. It knows no limit of cells,
// which is why PutIntoBag compares the result with them.
int32_t FreeSlot(const PracticeBag::Items& items) {
    int32_t slot = 0;
    while (items.contains(slot)) ++slot;
    return slot;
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

// kBag lists the bag; any other value lists the warehouse's things under the number given.
void TellAll(PracticeLink& link, int32_t container) {
    const PracticeBag& bag = BagOf(*link.role);
    gs2c_bag_items list;
    list.set_type(container);
    for (const auto& [slot, item] : container == kBag ? bag.items : bag.stored) *list.add_items() = item;
    link.Send(list);
}

// Changes nothing when the slot is empty, the count is below 1 or the stack is too small. Taking 3
// of 5 leaves 2 and sends the count; taking 5 erases the entry and sends its removal.
bool TakeFromSlot(PracticeLink& link, int32_t slot, int32_t count) {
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

namespace {
constexpr int32_t kExperience = 80000005;

// The stack that takes so many more; null for none.
item_info* StackFor(PracticeRole& role, int32_t itemId, int32_t count, int32_t bind) {
    // The count is never split over stacks: with a limit of 99, a stack of 95 takes 4 more but not
    // 5. Bound and free items stay apart because bind must match.
    const int32_t most = Item(itemId).Overlaycnt();
    for (auto& [slot, stack] : BagOf(role).items) {
        if (stack.item_id() == itemId && stack.bind() == bind && stack.count() + count <= most) return &stack;
    }
    return nullptr;
}
bool PutOnStack(PracticeLink& link, int32_t itemId, int32_t count, int32_t bind) {
    item_info* stack = StackFor(*link.role, itemId, count, bind);
    if (!stack) return false;
    stack->set_count(stack->count() + count);
    TellCount(link, *stack);
    return true;
}
}  // namespace

// Experience and coins never lie in the bag, and what fits on a stack uses no cell of its own.
bool NeedsCell(PracticeRole& role, int32_t itemId, int32_t count, int32_t bind) {
    return itemId != kExperience && !Money::OfItem(itemId) && !StackFor(role, itemId, count, bind);
}
bool HasRoomFor(PracticeRole& role, int32_t itemId, int32_t count, int32_t bind) {
    return FreeCells(role) > 0 || !NeedsCell(role, itemId, count, bind);
}

void GiveItem(PracticeLink& link, int32_t itemId, int32_t count, int32_t bind) {
    if (itemId == kExperience) return GiveExperience(link, count);
    if (const MoneyKind* money = Money::OfItem(itemId)) return GiveCoins(link, count, money->code);
    if (PutOnStack(link, itemId, count, bind)) return;
    std::map<int32_t, item_info>& items = BagOf(*link.role).items;
    const int32_t slot = FreeSlot(items);
    item_info& added = items[slot] = NewPracticeItem(link, itemId, count, bind);
    // The message names no slot but the item's own index, so this must be set before sending.
    added.set_index(slot);
    TellAdded(link, added, kBag);
}

int32_t CountItems(PracticeRole& role, int32_t itemId, Binding binding) {
    int32_t count = 0;
    for (const auto& [slot, item] : BagOf(role).items) count += Fits(item, itemId, binding) ? item.count() : 0;
    return count;
}
// Bound items go first when either kind will do. With 3 bound and 5 free, taking 4 uses the 3
// bound and 1 free and returns true, because bound ones were among them. With too few it takes
// what there is; PayItems counts beforehand.
bool TakeItems(PracticeLink& link, int32_t itemId, int32_t count, Binding binding) {
    bool hasBound = false;
    for (const Binding each : {Binding::Bound, Binding::Free}) {
        if (binding != Binding::Any && binding != each) continue;
        // Walks a copy, because TakeFromSlot may erase the entry from the real map and break the
        // loop's iterator.
        for (const auto& [slot, item] : std::map(BagOf(*link.role).items)) {
            const int32_t taken = Fits(item, itemId, each) ? std::min(item.count(), count) : 0;
            if (taken < 1) continue;
            TakeFromSlot(link, slot, taken);
            hasBound |= each == Binding::Bound;
            count -= taken;
        }
    }
    return hasBound;
}
int32_t FreeCells(PracticeRole& role) {
    const PracticeBag& bag = BagOf(role);
    return bag.cells - static_cast<int32_t>(bag.items.size());
}

bool HasRoom(PracticeLink& link, int32_t itemId, int32_t count, int32_t bind) {
    constexpr int32_t kBagIsFull = 70034, kNotice = 1;
    if (HasRoomFor(*link.role, itemId, count, bind)) return true;
    gs2c_chat_system notice;
    notice.set_display_type(kNotice);
    notice.add_args()->set_language_id(kBagIsFull);
    link.Send(notice);
    return false;
}

bool PayItems(PracticeLink& link, int32_t itemId, int32_t count, Binding binding) {
    if (CountItems(*link.role, itemId, binding) < count) return false;
    TakeItems(link, itemId, count, binding);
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
        // Returns at once, since the whole stack is erased and the loop can't go on from it.
        if (item.id() == id) return void(TakeFromSlot(link, int32_t{slot}, item.count()));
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

std::optional<item_info> TakeFromBag(PracticeLink& link, int32_t slot) {
    auto item = BagOf(*link.role).items.extract(slot);
    if (item.empty()) return std::nullopt;
    TellGone(link, slot, kBag);
    return item.mapped();
}
// A full bag still takes what fits on a stack, so the cells are checked only after that. False
// leaves the bag unchanged.
bool PutIntoBag(PracticeLink& link, item_info item) {
    if (PutOnStack(link, item.item_id(), item.count(), item.bind())) return true;
    PracticeBag& bag = BagOf(*link.role);
    const int32_t slot = FreeSlot(bag.items);
    if (slot >= bag.cells) return false;
    item.set_index(slot);
    TellAdded(link, bag.items[slot] = std::move(item), PracticeBag::kFromWarehouse);
    return true;
}
