/*
 * Drives the bag, warehouse, quick item and optional box windows through a simulated client, and
 * checks both what they show and which requests they send. The fixture's item rows give each test
 * the same five things; List, Add and Delete play the part of the server changing a store. Windows
 * are opened and then given a moment of client time before they are clicked or read. Several tests
 * change player data or singletons directly to reach a state.
 */
#include "features/bag/bag_grid.h"
#include "features/bag/quick_item.h"
#include "features/bag/warehouse.h"
#include "features/item_card/goods_tips.h"
#include "items/item_requests.h"
#include "platform/widgets/scroll_view.h"
#include "proto/skill.pb.h"
#include "support/items_fixture.h"
#include "ui/ui_manager.h"

namespace {
constexpr int32_t kRing = 1, kOre = 2, kPotion = 3, kBox = 4, kMagesBox = 5;

struct BagTest : ItemsTest {
    const TestRows<ItemDefManager, ItemDef> rows{
        {{.m_id = kRing,
          .m_type = 3,
          .m_name = "ring",
          .m_bagicon = "ring",
          .m_usesex = 2,
          .m_quality = 1,
          .m_equipment = 9},
         {.m_id = kOre, .m_type = 1, .m_name = "ore", .m_bagicon = "ore", .m_usesex = 2, .m_quality = 1},
         {.m_id = kPotion,
          .m_type = 5,
          .m_name = "potion",
          .m_bagicon = "potion",
          .m_usesex = 2,
          .m_quality = 1,
          .m_canquickuse = 1},
         {.m_id = kBox, .m_type = 15, .m_name = "box", .m_usesex = 2, .m_quality = 1},
         {.m_id = kMagesBox, .m_type = 15, .m_name = "mages' box", .m_usecareer = 2, .m_usesex = 2, .m_quality = 1}}};

    // "ring ore - x": what the first cells of a window show, x for locked ones.
    static std::string Cells(const char* window, std::size_t count) {
        // Walks the cells in layout order and stops after count of them; a thing's name wins over
        // the lock, and each entry ends with a space.
        std::string text;
        for (characterWHouseItem* cell :
             UIManager::instance().GetUI(window)->Object().AllBelow<characterWHouseItem>()) {
            if (count-- == 0) break;
            text += cell->CurrentItem() ? cell->CurrentItem()->Name() : cell->IsLock() ? "x" : "-";
            text += " ";
        }
        return text;
    }
    void OpenBag(PackageLeftMenu use) {
        UIManager::instance().OpenUI<UIPackage>()->ShowPackage(use);
        client.Advance(0.3f);
    }
};
}  // namespace

TEST_F(BagTest, TheGridFollowsTheBagAndItsTabs) {
    Helpers::playerData().m_items->CurGridNum = 4;
    // Info takes the thing's own id, its kind, its slot and, where given, the amount. The ore in
    // slot 7 is listed before the potion in slot 3, so the expected order is not that of the
    // slots.
    List(kBag, {Info(11, kRing, 0), Info(12, kOre, 7), Info(13, kPotion, 3, 2)});
    OpenBag(PackageLeftMenu::Menu_Character);
    EXPECT_EQ(Cells("UIPackage", 5), "ring ore potion - x ");
    client.Click("UIPackage/EquipItemBtn");
    // One ring leaves three open cells before the locked one, because locking follows the cell's
    // index and not the tab.
    EXPECT_EQ(Cells("UIPackage", 5), "ring - - - x ");
    client.Click("UIPackage/MaterialItemBtn");
    EXPECT_EQ(Cells("UIPackage", 5), "ore potion - - x ");
    client.Click("UIPackage/AllItemBtn");
    Delete({7});
    EXPECT_EQ(Cells("UIPackage", 5), "ring - potion - x ");  // the others keep their places
    // Adding redraws the whole grid, which closes the gap left by the removal and puts the new ore
    // last.
    Add(Info(14, kOre, 7));
    EXPECT_EQ(Cells("UIPackage", 5), "ring potion ore - x ");
}

TEST_F(BagTest, ATouchDoesWhatTheBagIsOpenFor) {
    List(kBag, {Info(11, kPotion, 6)});
    OpenBag(PackageLeftMenu::Menu_WHouse);
    client.Click("UIPackage/Cell_1");
    // The request carries the bag slot, 6, and neither the cell's place nor the thing's id 11.
    EXPECT_EQ(client.Sent<c2gs_bag_to_warehouse>()->index(), 6);
    OpenBag(PackageLeftMenu::Menu_Chat);
    client.Click("UIPackage/Cell_1");
    // In chat mode a touch hands the thing over and closes the bag, so it has to be opened again
    // below.
    EXPECT_FALSE(client.IsShown("UIPackage"));
    OpenBag(PackageLeftMenu::Menu_Character);
    client.Click("UIPackage/Cell_1");
    client.Advance(0.3f);
    EXPECT_TRUE(client.IsShown("UIGoodsTips"));
}

TEST_F(BagTest, AFingerMeansWhatItCameDownOn) {
    List(kBag, {Info(11, kOre, 0), Info(12, kPotion, 1), Info(13, kRing, 2)});
    OpenBag(PackageLeftMenu::Menu_WHouse);
    // Empties the first cell without moving the others, so the second still holds the potion.
    Delete({0});
    client.Advance(1);
    client.Hold("UIPackage/Cell_2");
    // The redraw gives potion, ring, ore: the finger that came down on the potion now rests on the
    // ring. Lifting it must send neither of them.
    Add(Info(14, kOre, 0));  // the others move up
    client.Lift();
    EXPECT_FALSE(client.Sent<c2gs_bag_to_warehouse>());
}

TEST_F(BagTest, LockedCellsAreOfferedInBlocks) {
    Helpers::instance().Init();
    // With 55 cells open the next block is (55 - 50) / 5 = 1, the second entry of the price and
    // level lists.
    Helpers::playerData().m_items->CurGridNum = 55;
    characterEquipItem::UnLock();
    client.Advance(0.3f);
    client.Click("UICommonHint/RightButton");
    EXPECT_TRUE(client.Sent<c2gs_open_bag>());  // level 50 opens them for nothing
    client.Receive(gs2c_open_bag());
    characterEquipItem::UnLock();
    client.Advance(0.3f);
    // Changes the count while the question for 55 is still standing. The answer then finds 60 and
    // asks anew instead of sending a request at the old price.
    Helpers::playerData().m_items->CurGridNum = 60;  // the next ones have another price
    client.Click("UICommonHint/RightButton");
    EXPECT_FALSE(client.Sent<c2gs_open_bag>());
    Helpers::playerData().m_items->CurGridNum = 100;
    characterEquipItem::UnLock();
    EXPECT_FALSE(client.Sent<c2gs_open_bag>());
}

TEST_F(BagTest, TheWarehouseShowsEverySlotOnItsPageAndSortsOnceInTenSeconds) {
    Helpers::playerData().m_items->CurBoxNum = 50;
    List(kWarehouse, {Info(21, kRing, 0), Info(22, kOre, 45)});
    UIManager::instance().OpenUI<UIWareHouse>();
    client.Advance(0.3f);
    // The things from slots 0 and 45 stand side by side, so here too the cells are filled from the
    // front.
    EXPECT_EQ(Cells("UIWareHouse", 3), "ring ore - ");
    EXPECT_EQ(client.Text("UIWareHouse/WHNumLabel"), "2/50");
    EXPECT_TRUE(GameGlobalData::instance().IsOpenWareHouse);
    client.Click("UIWareHouse/Sort");
    // Type 2 is the warehouse and type 1, further down, the bag.
    EXPECT_EQ(client.Sent<c2gs_bag_sort>()->type(), 2);
    client.Advance(9);
    // The bag's button has a pause of its own, so it still works nine seconds after the warehouse
    // was sorted.
    client.Click("UIWareHouse/SortBag");
    EXPECT_EQ(client.Sent<c2gs_bag_sort>()->type(), 1);
    // Nine of the ten seconds are gone, so the caption counts 1.
    EXPECT_EQ(client.Text("UIWareHouse/Sort/Label"), "[#worse]1[-]");
    // Brings the total to 10.1 seconds, just past the pause.
    client.Advance(1.1f);
    client.Click("UIWareHouse/Sort");
    EXPECT_TRUE(client.Sent<c2gs_bag_sort>());
    UIManager::instance().CloseAllUI();
    // Bag cells read this flag to pick the card they open, so closing the window has to clear it.
    EXPECT_FALSE(GameGlobalData::instance().IsOpenWareHouse);
}

TEST_F(BagTest, AThingGoesInAndOutOfTheWarehouseAtOnce) {
    // The second round uses the same slot and thing again; it fails if the first request still
    // holds slot 3 back after the thing has left.
    for (int32_t i = 0; i < 2; ++i) {
        List(kBag, {Info(11, kOre, 3)});
        ItemRequests::ToWarehouse(3);
        EXPECT_TRUE(client.Sent<c2gs_bag_to_warehouse>());
        // A repeat while the thing is still in the bag must not send a second request.
        ItemRequests::ToWarehouse(3);
        EXPECT_FALSE(client.Sent<c2gs_bag_to_warehouse>());
        Delete({3});
        client.Advance(0.1f);
    }
}

TEST_F(BagTest, AQuickButtonTakesWhatTheOtherDoesNotHold) {
    List(kBag, {Info(11, kPotion, 0, 3), Info(12, kPotion, 1, 4)});
    UIManager::instance().OpenUI<UIQuickItem>()->SetQuickType(QuickIndex_Type::QuickIndex2);
    client.Advance(0.3f);
    // Two piles of 3 and 4 make a single row that shows their sum.
    EXPECT_EQ(client.Text("UIQuickItem/MedicineNum"), "7");
    client.Click("UIQuickItem/List");
    const auto request = client.Sent<c2gs_quick_item_change>();
    ASSERT_TRUE(request);
    EXPECT_EQ(request->index(), 6);
    EXPECT_EQ(request->value(), kPotion);
    // The potion now sits on the second button, so the first has nothing left to offer and shows
    // the hint. No reply was played in between: the choice counts at once.
    UIManager::instance().OpenUI<UIQuickItem>()->SetQuickType(QuickIndex_Type::QuickIndex1);
    client.Advance(0.3f);
    EXPECT_TRUE(client.IsShown("UIQuickItem/Tips"));
}

// What is chosen first would be out of sight.
TEST_F(BagTest, TheNextBoxBeginsAtItsStart) {
    std::string offers;
    // Each entry is one ore for either sex; twenty of them make the list longer than its view, so
    // that it can scroll.
    for (int i = 0; i < 20; ++i) offers += "2,1,0,2;";
    const TestRows<Optional_boxDefManager, Optional_boxDef> boxes({{.m_id = kBox, .m_awardItems = offers}});
    List(kBag, {Info(11, kBox, 0)});
    const Ref<IUIPanel> window = UIManager::instance().OpenUI("UIOptionalBox");
    window->SetCommand("11");
    client.Advance(0.3f);
    ScrollView& view = Need(window->Object().GetBelow<ScrollView>());
    const float below = view.Below();
    view.GoToEnd();
    EXPECT_LT(view.Below(), below);
    // Gives the same command to the window while it is open and scrolled down, as happens when one
    // box follows another.
    window->SetCommand("11");
    EXPECT_FLOAT_EQ(view.Below(), below);
}

TEST_F(BagTest, ABoxOffersWhatFitsThePlayer) {
    // For a warrior of sex 1 this leaves five ores and a potion: the common potion entry has only
    // three numbers and is skipped, the ring is for sex 0, and the last list belongs to another
    // class.
    const TestRows<Optional_boxDefManager, Optional_boxDef> boxes({{.m_id = kBox,
                                                                    .m_awardItems = "2,5,0,2;3,1,0",
                                                                    .m_zhanShiAwardItems = "1,1,0,0;3,1,0,2",
                                                                    .m_faShiAwardItems = "1,1,0,2"}});
    List(kBag, {Info(11, kBox, 0), Info(12, kMagesBox, 1)});
    const auto open = [&](const char* id) {
        UIManager::instance().OpenUI("UIOptionalBox")->SetCommand(id);
        client.Advance(0.3f);
    };
    Helpers::playerInfo().m_sex = 1;  // the ring is for women
    open("11");
    EXPECT_TRUE(client.IsShown("UIOptionalBox/BoxItem"));
    // Nothing was picked by hand, so this takes the first offer, the ore.
    client.Click("UIOptionalBox/Chose");
    const auto chosen = client.Sent<c2gs_use_optional_box>();
    ASSERT_TRUE(chosen);
    EXPECT_EQ(chosen->itemid(), kOre);
    EXPECT_FALSE(client.IsShown("UIOptionalBox"));
    // This box has no row in the table, so the list is empty and the button finds nothing to send.
    open("12");  // nothing for a warrior, nor may he open it
    EXPECT_TRUE(client.IsShown("UIOptionalBox/None"));
    client.Click("UIOptionalBox/Chose");
    EXPECT_FALSE(client.Sent<c2gs_use_optional_box>());
}
