/*
 * Plays one role's dealings with the bag in a single test: wearing, opening a chest, selling,
 * storing and sorting, then entering the game again. Do clicks through the item's card as a player
 * would, while Count and Everything read the client's own records. The steps build on each other,
 * since what the chest yields is what later travels to the warehouse and back.
 */
#include <gtest/gtest.h>

#include "features/bag/bag_grid.h"
#include "items/equip_ments.h"
#include "items/item_manager.h"
#include "items/items_practice.h"
#include "net/servers.h"
#include "player/player_data.h"
#include "proto/role.pb.h"
#include "support/practice_world.h"
#include "ui/ui_manager.h"
#include "units/unit_records.h"

namespace {
constexpr int32_t kCoat = 11031101, kChest = 70000021, kFromChest = 43000007, kLoot = 43000001;

struct BagRoad : testing::Test {
    // The card of the first such thing in the open window, and one of its verbs.
    void Do(const char* window, int32_t itemId, const char* verb) {
        for (characterWHouseItem* cell :
             UIManager::instance().GetUI(window)->Object().AllBelow<characterWHouseItem>(false)) {
            // Empty cells are passed over; the first cell with this item is used and the loop ends
            // there.
            if (!cell->CurrentItem() || cell->CurrentItem()->ItemID() != itemId) continue;
            world.Click(window + ("/" + cell->Object().Name()));
            world.Advance(0.4f);
            world.Click(std::string("UIGoodsTips/") + verb);
            return world.Advance(0.5f);
        }
        // Marks the test as failed but lets it run on, so the counts after it may fail as well.
        ADD_FAILURE() << "no " << itemId << " in " << window;
    }
    static ItemManager& Bag() { return *Helpers::playerData().m_items; }
    static int32_t Count(int32_t itemId) { return Bag().GetPackageIDItemNum(itemId); }
    static std::string Everything() {
        std::string all;
        for (const auto* container : {&Bag().PackageItems(), &Bag().WarehouseItems()}) {
            // Sorted by slot, so that the text depends on where things lie and not on the order in
            // which the container is walked.
            std::map<int32_t, std::string> slots;
            for (const auto& [slot, item] : *container) slots[slot] = Format("{0}*{1}", item->ID(), item->number());
            for (const auto& [slot, text] : slots) all += Format("{0}:{1} ", slot, text);
            all += "| ";
        }
        return all + ToText(Helpers::playerData().m_bindCoin) + " " + ToText(Helpers::playerInfo().m_configID);
    }

    PracticeWorld world{PracticeWorld::Who::New};
};
}  // namespace

// A player's day with his bag; what the windows showed is what the server knows.
TEST_F(BagRoad, EverythingLiesWhereItWasPut) {
    for (const int32_t item : {kCoat, kChest}) GiveItem(world.link, item, 1, 0);
    GiveItem(world.link, kLoot, 7, 0);
    UIManager::instance().OpenAlone("UIMainCharacter");
    world.Advance(0.5f);
    const std::string power = world.Text("UIMainCharacter/FightingValue");
    Do("UIMainCharacter", kCoat, "First");
    EXPECT_EQ(Helpers::playerInfo().m_configID, kCoat);
    EXPECT_NE(world.Text("UIMainCharacter/FightingValue"), power);

    Do("UIMainCharacter", kChest, "First");
    EXPECT_EQ(Count(kFromChest), 5);
    EXPECT_EQ(Count(kChest), 0);

    // Taken just before the sale, so that only the loot can account for the gain.
    const int32_t coins = Helpers::playerData().m_bindCoin;
    Do("UIMainCharacter", kLoot, "Other_1");
    world.Click("UICommonHint/RightButton");
    world.Advance(0.5f);
    EXPECT_EQ(Count(kLoot), 0);
    EXPECT_GT(Helpers::playerData().m_bindCoin, coins);

    world.Click("UIMainCharacter/Store");
    world.Advance(0.5f);
    // The first verb moves the pile to the other side: into the warehouse here, back to the bag
    // next, and then in again, so that both containers have a part in the comparison below.
    Do("UIWareHouse", kFromChest, "First");
    EXPECT_EQ(Count(kFromChest), 0);
    EXPECT_EQ(Bag().WarehouseItems().size(), 1u);
    Do("UIWareHouse", kFromChest, "First");
    EXPECT_EQ(Count(kFromChest), 5);
    Do("UIWareHouse", kFromChest, "First");
    world.Click("UIWareHouse/SortBag");
    world.Advance(0.5f);

    const std::string before = Everything();
    ProtoNetWorkMessage::c2gs_enter_game again;
    again.set_player_id(Helpers::playerInfo().m_ID);
    MapServer::instance().Send(again);
    // Whatever this takes from the client's list after the request went out must be back once the
    // server has answered, or the two texts differ.
    Helpers::playerData().m_items->RemoveItem(0);
    world.Advance(2);
    EXPECT_EQ(Everything(), before);
}
