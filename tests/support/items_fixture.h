/*
 * Lets a test change the player's items the way a server does: each helper fills one message and
 * hands it to the client, whose handlers then update the player's data. Bag(), Worn() and Slots()
 * read the result from there. The fixture begins with fresh global data and a player of id 7, and
 * resets that data at the end, so that tests don't see each other's items.
 */
#pragma once
#include <gtest/gtest.h>

#include "framework/helpers/helpers.h"
#include "game/game_global_data.h"
#include "items/equip_ments.h"
#include "items/item_manager.h"
#include "player/player_data.h"
#include "proto/bag.pb.h"
#include "proto/character.pb.h"
#include "proto/unit.pb.h"
#include "support/heard_events.h"
#include "support/sample_world.h"
#include "support/test_client.h"
#include "units/unit_records.h"

using namespace ProtoNetWorkMessage;

constexpr int32_t kBag = 1, kWarehouse = 2;

// Builds an item as the messages carry it. Each pair in base becomes one property: {{3, 50}} adds
// one with id 3 and value 50.
inline item_info Info(int64_t id, int32_t itemId, int32_t slot, int32_t count = 1,
                      const std::vector<std::pair<int32_t, int32_t>>& base = {}) {
    item_info info;
    info.set_id(id);
    info.set_item_id(itemId);
    info.set_index(slot);
    info.set_count(count);
    for (const auto& [type, value] : base) {
        properity& each = *info.add_base();
        each.set_id(type);
        each.set_value(value);
    }
    return info;
}

// A warrior of level 50 who owns nothing.
struct ItemsTest : testing::Test {
    ItemsTest() {
        // Has to come before BeOfCareer, or the player just set up would be wiped again.
        GameGlobalData::instance().Init();
        BeOfCareer(1);
    }
    ~ItemsTest() override { GameGlobalData::instance().Init(); }  // rows of the test's own tables go with it

    void BeOfCareer(int32_t career) {
        gs2c_player_property message;
        // The same id is the default in Wear, which therefore speaks of this player unless told
        // otherwise.
        message.set_player_id(7);
        message.set_career(career);
        message.set_level(50);
        message.set_grid_num(40);
        client.Receive(message);
    }
    void List(int32_t container, const std::vector<item_info>& items) {
        gs2c_bag_items message;
        message.set_type(container);
        for (const item_info& item : items) *message.add_items() = item;
        client.Receive(message);
    }
    void Add(const item_info& item, int32_t container = kBag) {
        gs2c_bag_add_item message;
        message.set_type(container);
        *message.mutable_add_item() = item;
        client.Receive(message);
    }
    void Delete(const std::vector<int32_t>& slots, int32_t container = kBag) {
        gs2c_bag_delete_items message;
        message.set_type(container);
        for (const int32_t slot : slots) message.add_indexs(slot);
        client.Receive(message);
    }
    void Change(int32_t slot, int64_t count, int32_t container = kBag) {
        gs2c_item_change message;
        // This message takes the container in temp, where the other bag messages take it in type.
        message.set_temp(container);
        message.set_index(slot);
        change_value& change = *message.add_changes();
        change.set_type(1);
        change.set_value(count);
        client.Receive(message);
    }
    void Wear(bool isEquip, EquipPart part, int32_t slot, int64_t player = 7) {
        gs2c_sync_equip_event message;
        message.set_player_id(player);
        message.set_is_equip(isEquip);
        message.set_part(static_cast<int32_t>(part));
        message.set_index(slot);
        client.Receive(message);
    }
    static ItemManager& Bag() { return *Helpers::playerData().m_items; }
    static EquipMents& Worn() { return *Helpers::playerData().m_equips; }
    // A space follows each pair, the last one too: items 11 and 12 in slots 0 and 3 read "0:11
    // 3:12 ".
    static std::string Slots() {
        std::string slots;
        for (const auto& [slot, item] : Bag().PackageItems()) slots += Format("{0}:{1} ", slot, item->ID());
        return slots;
    }

    TestClient client;
    HeardEvents heard;
};
