/*
 * Picks the messages about store 4 out of those for all bags, brings the depot of
 * LuckyTurntableManager up to date and then raises LuckyTurntableDepotRefresh. The event comes
 * last, so listeners find the new state.
 */
#include "features/lucky_turntable/lucky_turntable_manager.h"
#include "framework/core/ui_events.h"
#include "net/processers.h"
#include "proto/bag.pb.h"

using namespace ProtoNetWorkMessage;

// The store of what the turntable gave, among the messages about bags.
namespace {
constexpr int32_t kStore = 4;

LuckyTurntableManager& Turntable() { return LuckyTurntableManager::instance(); }

void OnAdded(const gs2c_bag_add_item& message) {
    if (message.type() != kStore || !message.has_add_item()) return;
    const item_info& item = message.add_item();
    Turntable().AddToDepot(item.item_id(), item.count(), item.bind() == 1, item.index());
    Raise(UIEventEnum::LuckyTurntableDepotRefresh, item.index());
}
void OnDeleted(const gs2c_bag_delete_items& message) {
    if (message.type() != kStore) return;
    for (const int32_t slot : message.indexs()) Turntable().RemoveFromDepot(slot);
    // One event follows the whole loop, with -1 in place of a slot because several may have been
    // emptied.
    Raise(UIEventEnum::LuckyTurntableDepotRefresh, -1);
}
void OnChanged(const gs2c_item_change& message) {
    // Here the store's number stands in temp, not in type. The list must not be empty, since only
    // its first change is read, as the new count.
    if (message.temp() != kStore || message.changes().empty()) return;
    Turntable().ChangeDepot(message.index(), static_cast<int32_t>(message.changes(0).value()));
    Raise(UIEventEnum::LuckyTurntableDepotRefresh, message.index());
}

const MessageWatch s_watches[] = {
    {{GameCode::cmd_gs2c_bag_add_item, OnAdded}},
    {{GameCode::cmd_gs2c_bag_delete_items, OnDeleted}},
    {{GameCode::cmd_gs2c_item_change, OnChanged}},
};
}  // namespace
