/*
 * Plays the player in the selling and taking-apart windows and checks what the client asks the
 * server for. The fixture fills a bag whose slots are one lower than the item ids, so a request
 * that named ids instead of slots would show. The tests on that fixture read the message that was
 * sent. The last test runs in a practice world that answers, and therefore checks the bag
 * afterwards. Time is advanced after an opening or a click, so that the next window is there to be
 * pressed.
 */
#include <gtest/gtest.h>

#include "config/forging_tables.h"
#include "features/selling/resolve_page.h"
#include "features/selling/ticked_items.h"
#include "features/shop/shop_window.h"
#include "platform/widgets/button.h"
#include "platform/widgets/label.h"
#include "proto/forging.pb.h"
#include "proto/shop.pb.h"
#include "support/items_fixture.h"
#include "support/practice_world.h"
#include "ui/ui_helper.h"
#include "ui/ui_manager.h"

namespace {
enum : int32_t { kSword = 1, kRing, kPotion, kHeirloom, kTrophy, kCrown };
constexpr int32_t kEquipment = 3, kDrug = 5, kViolet = 4, kRed = 6;

// A bag with a white sword, a violet ring, five potions, a white piece that nobody buys, a strengthened sword and a red
// crown.
struct SellingTest : ItemsTest {
    // The arguments of Info are id, kind, slot and, for a pile, the amount. The trophy is built
    // apart from the others because its strong level has to be set on the message.
    SellingTest() {
        item_info strong = Info(5, kTrophy, 4);
        strong.set_strong_level(1);
        List(kBag, {Info(1, kSword, 0), Info(2, kRing, 1), Info(3, kPotion, 2, 5), Info(4, kHeirloom, 3), strong,
                    Info(6, kCrown, 5)});
    }
    void OpenSelling() {
        UIShop::Visit(0, NpcServices_Type::NONE, ShopPage::Sell);
        client.Advance(0.5f);
    }
    void Touch(std::string_view page, std::size_t cell) {
        client.Find(page)->FindBelow("Items")->Get<TickedItems>()->m_cells.at(cell)->ButtonOnClick();
    }
    void Agree() {
        client.Click("UICommonHint/RightButton");
        client.Advance(0.3f);
    }
    // Writes each entry as slot, "x" and amount, followed by a blank: five pieces from slot 0 give
    // "0x5 ". The expected strings therefore end in a blank too.
    template <class Message>
    std::string Slots(const Message& message) {
        std::string slots;
        for (const auto& sold : message.sell_infos()) slots += Format("{0}x{1} ", sold.index(), sold.num());
        return slots;
    }

    // The heirloom is white equipment like the sword but is given no m_sellprice, and this keeps
    // it out of a sale by quality. The potion's m_overlaycnt lets five lie in one slot.
    const TestRows<ItemDefManager, ItemDef> items{
        {{.m_id = kSword, .m_type = kEquipment, .m_sellprice = 20, .m_uselevel = 10, .m_usesex = 2, .m_quality = 1},
         {.m_id = kRing,
          .m_type = kEquipment,
          .m_sellprice = 300,
          .m_uselevel = 50,
          .m_usesex = 2,
          .m_quality = kViolet},
         {.m_id = kPotion, .m_type = kDrug, .m_overlaycnt = 99, .m_sellprice = 4, .m_quality = 1},
         {.m_id = kHeirloom, .m_type = kEquipment, .m_uselevel = 5, .m_usesex = 2, .m_quality = 1},
         {.m_id = kTrophy, .m_type = kEquipment, .m_sellprice = 30, .m_uselevel = 10, .m_usesex = 2, .m_quality = 1},
         {.m_id = kCrown,
          .m_type = kEquipment,
          .m_sellprice = 900,
          .m_uselevel = 80,
          .m_usesex = 2,
          .m_quality = kRed}}};
};
}  // namespace

TEST_F(SellingTest, TickedThingsAreSoldTogetherByTheirPlacesOfNow) {
    OpenSelling();
    Touch("UIShop/SellPanel", 1);
    Touch("UIShop/SellPanel", 2);
    // The ring brings 300 and the five potions 5 * 4 = 20.
    EXPECT_EQ(client.Text("UIShop/SellPanel/Coin"), "320");
    client.Click("UIShop/SellPanel/BatchSell");
    client.Advance(0.3f);
    EXPECT_NE(client.Text("UICommonHint/Text").find(Helpers::Language(750006)), std::string::npos);
    // The ids stay 2 and 3 while both slots change. The sale must follow the ids to the slots 7
    // and 0, and still take the five potions that the question was about, not all nine.
    List(kBag, {Info(3, kPotion, 0, 9), Info(2, kRing, 7)});  // sorted meanwhile, and four more picked up
    Agree();
    const auto sold = client.Sent<c2gs_bag_sell_items>();
    ASSERT_TRUE(sold);
    EXPECT_EQ(Slots(*sold), "0x5 7x1 ");
}

TEST_F(SellingTest, TheQuestionsWarnOfWhatIsDear) {
    const auto warning = [](std::initializer_list<int32_t> slots) {
        ItemList items;
        for (const int32_t slot : slots) items.push_back(Helpers::playerData().m_items->GetItem(slot));
        return QualityChoice::Warning(items);
    };
    EXPECT_EQ(warning({0, 2}), "");
    EXPECT_EQ(warning({0, 1}), Helpers::Language(750006));
    // Red ranks above golden, so its text takes the place of the one for the violet ring.
    EXPECT_NE(warning({1, 5}).find("比金色更好"), std::string::npos);
    // This sword is only white; the work done on it is reason enough for a warning.
    EXPECT_NE(warning({4}).find("强化过"), std::string::npos);
}

TEST_F(SellingTest, AQualityGoesAtOnceWithoutWhatNobodyBuys) {
    OpenSelling();
    client.Click("UIShop/SellPanel/OneKey");
    // White and green are ticked when the choice opens, so agreeing without touching anything asks
    // for these two.
    client.Advance(0.3f);
    client.Click("UIShop/SellPanel/Agree");
    client.Advance(0.3f);
    Agree();
    const auto sold = client.Sent<c2gs_bag_sell_items>();
    ASSERT_TRUE(sold);
    // White equipment lies in the slots 0, 3 and 4. Slot 3 has no price and drops out, while the
    // strengthened sword in slot 4 goes along.
    EXPECT_EQ(Slots(*sold), "0x1 4x1 ");
    EXPECT_FALSE(client.Sent<c2gs_bag_sell_items>());  // there are no green ones
}

TEST_F(SellingTest, LevelsAreTakenApartTogetherAndTheYieldIsTold) {
    // The yield of "3,1" is certain and "3,2" is luck, so item 3 is told as 1 to 1 + 2 pieces and
    // item 4 as 0 to 1. The parts "x" and "3" aren't pairs and must be passed over.
    const TestRows<Equip_recoverDefManager, Equip_recoverDef> yields(
        {{.m_iD = 1100, .m_exp = 40, .m_randItems = "3,2;4,1", .m_item = "3,1;x;3"}, {.m_iD = 4500, .m_exp = 900}});
    UIManager::instance().OpenUI<UIResolveShop>();
    client.Advance(0.5f);
    const auto yield = [&] { return client.Text("UIResolveShop/FirstNumber"); };
    EXPECT_EQ(yield(), "+40");  // the lowest levels, but nothing strengthened
    auto* page = client.Find("UIResolveShop/Page")->Get<ResolveShopController>();
    EXPECT_EQ(page->m_others.at(0)->number()->Text(), "1-3");  // some of it may come
    EXPECT_EQ(page->m_others.at(1)->number()->Text(), "0-1");
    page->m_bands.at(2)->m_select->SetValue(true);
    page->OnKeyChose(&page->m_bands[2]->Object());
    // The band at index 2 holds the ring of level 50, which adds its 900 to the 40 from before.
    EXPECT_EQ(yield(), "+940");
    client.Click("UIResolveShop/Resolve");
    client.Advance(0.3f);
    Agree();
    const auto lost = client.Sent<c2gs_equip_decompose>();
    ASSERT_TRUE(lost);
    // The sword, the heirloom and the ring go. The strengthened sword stays, and so does the
    // crown, whose level of 80 lies in a band that isn't ticked.
    EXPECT_EQ(lost->index_size(), 3);
}

TEST(TakingApart, BringsWhatWasToldAndLeavesTheList) {
    constexpr int32_t kSand = 40000001;
    PracticeWorld world;
    UIManager::instance().OpenUI<UIResolveShop>();
    world.Advance(0.5f);
    const auto* page = world.Find("UIResolveShop/Page")->Get<ResolveShopController>();
    // Counted beforehand because the bag may hold some already; only the growth is compared.
    const int32_t sand = UIHelper::GetItemNumber(kSand);
    page->m_items->m_cells.at(1)->ButtonOnClick();  // the first is ticked already
    // Read before the button is pressed, since the page shows another selection once the pieces
    // are gone.
    const int32_t told = page->m_others.at(0)->prop()->number();
    ASSERT_EQ(page->m_others[0]->prop()->id(), kSand);
    world.Click("UIResolveShop/Resolve");
    world.Advance(0.5f);
    world.Click("UICommonHint/RightButton");
    world.Advance(0.5f);
    EXPECT_EQ(UIHelper::GetItemNumber(kSand), sand + told);
    EXPECT_TRUE(page->m_items->Ticked().empty());
    EXPECT_EQ(world.Text("UIResolveShop/Number"), "已选 0 件");
}
