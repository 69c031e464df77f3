/*
 * Runs the auction window against a simulated world and checks what the player sees, owns and
 * pays. The fixture opens UIActionHouse, clicks by path and lets half a second pass after each
 * click, so that the server's answers reach the labels and lists that are checked next. Some tests
 * of a lost link hold back an answer with Treat and times = 0, break the link, and expect the page
 * to catch up by itself. The first test calls the filter directly, and some others read or fill
 * the UAuctionData singleton behind the pages.
 */
#include <gtest/gtest.h>

#include "features/auction/auction_window.h"
#include "features/auction/browse_page.h"
#include "features/auction/consign_page.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "items/item_manager.h"
#include "items/items_practice.h"
#include "platform/widgets/drop_down.h"
#include "platform/widgets/input_field.h"
#include "player/player_data.h"
#include "proto/auction.pb.h"
#include "support/practice_world.h"
#include "support/sample_world.h"
#include "ui/choice_list.h"
#include "ui/ui_helper.h"
#include "ui/ui_manager.h"

using namespace ProtoNetWorkMessage;

TEST(AuctionFilter, NarrowsByQualityClassLevelAndName) {
    const TestClient client;
    const TestRows<ItemDefManager, ItemDef> rows(
        {{.m_id = 1, .m_name = "焰枫刃", .m_uselevel = 59, .m_usecareer = 1, .m_quality = 3},
         {.m_id = 2, .m_name = "星灯杖", .m_uselevel = 80, .m_usecareer = 2, .m_quality = 4},
         {.m_id = 3, .m_name = "裂云天剑", .m_uselevel = 86, .m_usecareer = 1, .m_quality = 6}});
    // Thresholds for the levels above 4: level 5 takes 81 to 85 and level 6 takes 86 to 90. The
    // items' levels 59, 80 and 86 each fall in a different band.
    const std::vector<int32_t> rebirths{80, 85, 90};
    const auto found = [&](const BrowsePanel::Filter& filter) {
        std::string text;
        // The ids that pass are strung together, so "13" means that items 1 and 3 passed and 2 did
        // not.
        for (int32_t id = 1; id <= 3; ++id) text += filter.Passes(Item(id), rebirths) ? ToText(id) : "";
        return text;
    };
    EXPECT_EQ(found({}), "123");
    EXPECT_EQ(found({.quality = 4}), "2");
    EXPECT_EQ(found({.career = 1}), "13");
    EXPECT_EQ(found({.name = "刃"}), "1");
    EXPECT_EQ(found({.level = 1}), "1");
    EXPECT_EQ(found({.level = 3}), "");
    EXPECT_EQ(found({.level = 4}), "2");
    EXPECT_EQ(found({.level = 6}), "3");
    EXPECT_EQ(found({.level = 9}), "");  // no such threshold
}

namespace {
struct AuctionTest : testing::Test {
    AuctionTest() {
        UIManager::instance().OpenUI<UIActionHouse>();
        world.Advance(0.5f);
    }
    void Click(const std::string& path) {
        world.Click("UIActionHouse/" + path);
        world.Advance(0.5f);
    }
    void Agree() {
        world.Click("UICommonHint/RightButton");
        world.Advance(0.5f);
    }
    std::string Text(const std::string& path) { return world.Text("UIActionHouse/" + path); }
    // Raises the event that the consignment form listens to, so no click in the bag is needed. The
    // player must own the item, for the stack is looked up in the bag by its kind.
    void Offer(int32_t itemId) {
        const auto stack = Helpers::playerData().m_items->GetPackageItemByConID(itemId);
        Raise(UIEventEnum::Auction_ConsignmentItemChange, stack);
        world.Advance(0.5f);
    }

    PracticeWorld world;
};
}  // namespace

TEST_F(AuctionTest, WhatIsTouchedIsBoughtAndNothingElse) {
    constexpr int32_t kSlip = 45000002;  // the cheapest, thirteen of it
    const int32_t owned = UIHelper::GetItemNumber(kSlip), gold = UIHelper::GetGold();
    EXPECT_EQ(Text("GoodNum"), "1/4");
    EXPECT_FALSE(world.IsShown("UIActionHouse/BrowsePage/Buy"));
    Click("BrowsePage/Goods");
    // Read while the count is still one, so it is the price of a single piece; Plus then makes it
    // two.
    const int32_t price = ReadInt(Text("BrowsePage/Info/Total")).value_or(0);
    Click("BrowsePage/Info/Count/Plus");
    Click("BrowsePage/Buy");
    EXPECT_EQ(UIHelper::GetItemNumber(kSlip), owned + 2);
    EXPECT_EQ(UIHelper::GetGold(), gold - 2 * price);

    // From page 1 of 4 three steps reach the end; the fourth must be held there by the clamp.
    Click("NextPage");
    Click("NextPage");
    Click("NextPage");
    Click("NextPage");
    EXPECT_EQ(Text("GoodNum"), "4/4");
    EXPECT_FALSE(world.IsShown("UIActionHouse/BrowsePage/Buy"));  // what he chose lies on another page
    Click("BrowsePage/Goods");
    Click("BrowsePage/Buy");
    EXPECT_EQ(Text("GoodNum"), "4/4");
    world.Type("UIActionHouse/BrowsePage/Name", "签");
    world.Advance(0.5f);
    EXPECT_EQ(Text("GoodNum"), "1/1");  // not an empty fourth page
}

TEST_F(AuctionTest, AnotherQualityIsLookedForAnew) {
    constexpr int32_t kWeapons = 2;
    // Counts the list as the server sent it, before the page narrows it, so a change in size shows
    // that a new search was made.
    const auto found = [this](const auto& choose) {
        choose();
        world.Advance(0.5f);
        return UAuctionData::instance().AuctionInfoList.size();
    };
    const auto* page = world.Find("UIActionHouse/BrowsePage")->Get<BrowsePanel>();
    const auto quality = [&](std::size_t index) {
        return found([&] { page->m_rarityPop->SetValue(page->m_rarityPop->Entries().at(index)); });
    };
    const std::size_t all = found([&] { page->m_categories->Choose(kWeapons); });
    EXPECT_LT(quality(4), all);
    EXPECT_EQ(quality(0), all);

    // The same once the link is back that was lost before the answer.
    page->m_categories->Choose(kWeapons + 1);
    // Another kind's answer replaces the weapons first, so the final check can't pass on the old
    // list.
    world.Advance(0.5f);
    page->m_categories->Choose(kWeapons);
    world.LoseLink();
    world.Advance(1);
    EXPECT_EQ(UAuctionData::instance().AuctionInfoList.size(), all);
}

TEST_F(AuctionTest, APriceIsProposedForEachMoneyAndHeldInItsRange) {
    constexpr int32_t kPowder = 40000034;
    Click("ConsignmentBtn");
    Offer(kPowder);
    auto* page =
        UIManager::instance().GetUI<UIActionHouse>()->Object().FindBelow("ConsignPage")->Get<ConsignmentPanel>();
    const auto price = [&] { return page->m_consigunit->Value(); };
    EXPECT_EQ(price(), "9");
    Click("SelectCoin");
    EXPECT_EQ(price(), "450");  // never the gold's number for coins
    Click("24Time");
    EXPECT_EQ(Text("Storage"), "1.5");
    page->m_consigunit->SetValue("1");
    Click("SelectGold");
    EXPECT_EQ(price(), "1");
    // The typed 1 is below the range: this click only raises it to 2, and the next one asks for
    // agreement.
    Click("Up");
    EXPECT_EQ(price(), "2");  // the lowest; the player sees it before he agrees
    EXPECT_FALSE(world.IsShown("UICommonHint"));
    Click("Up");
    Agree();

    Click("ShelfBtn");
    EXPECT_EQ(Text("ShelfPage/GoodNum"), "1/10");
    // Counted with one piece on the shelf, so taking it down must bring back exactly one.
    const int32_t left = UIHelper::GetItemNumber(kPowder);
    Click("ShelfPage/Goods/Button");
    EXPECT_EQ(Text("ShelfPage/GoodNum"), "0/10");
    EXPECT_EQ(UIHelper::GetItemNumber(kPowder), left + 1);
}

TEST_F(AuctionTest, WhatALostLinkTookDownLiesOnNoShelf) {
    constexpr int32_t kPowder = 40000034;
    const int64_t powder = Helpers::playerData().m_items->GetPackageItemByConID(kPowder)->ID();
    UAuctionData::PutUp({.itemId = powder, .price = 9, .costType = static_cast<int32_t>(PriceType::Gold)});
    Click("ShelfBtn");
    EXPECT_EQ(Text("ShelfPage/GoodNum"), "1/10");
    // Only the answer is held back: the listing is gone at the server, and the shelf learns of it
    // once the link is back.
    world.server.Treat(GameCode::cmd_gs2c_auction_down, {.times = 0});
    Click("ShelfPage/Goods/Button");
    world.LoseLink();
    world.Advance(0.5f);
    EXPECT_EQ(Text("ShelfPage/GoodNum"), "0/10");
}

TEST_F(AuctionTest, TheFormForgetsWhatWasPutUpUnheardAndAsksForItsLowestPriceAgain) {
    constexpr int32_t kPowder = 40000034;
    const std::string form = "UIActionHouse/ConsignPage/Form";
    Click("ConsignmentBtn");
    world.server.Treat(GameCode::cmd_gs2c_auction_low_price, {.times = 0});
    Offer(kPowder);
    EXPECT_EQ(Text("LowPrice"), "");
    world.server.Untreat(GameCode::cmd_gs2c_auction_low_price);
    world.LoseLink();
    world.Advance(0.5f);
    EXPECT_NE(Text("LowPrice"), "");
    EXPECT_TRUE(world.IsShown(form));

    // The bag now holds less than when the piece was chosen, and that alone must clear the form.
    world.server.Treat(GameCode::cmd_gs2c_auction_up, {.times = 0});
    Click("Up");
    Agree();
    world.LoseLink();
    world.Advance(0.5f);
    EXPECT_FALSE(world.IsShown(form));
}

TEST_F(AuctionTest, TheHouseKeepsItsShareAndAPartialSaleLeavesTheRestAtItsPrice) {
    // These fit a rate of 3 percent rounded up: 1001 gives 30.03 and so 31, and 50 gives 1.5 and
    // so 2.
    const std::pair<int64_t, int64_t> fees[] = {{20, 1}, {21, 1}, {50, 2}, {500, 15}, {1001, 31}};
    for (const auto& [total, fee] : fees) EXPECT_EQ(ConsignmentPanel::ServiceFee(total), fee) << total;

    UAuctionData& house = UAuctionData::instance();
    house.RoleAuctionInfoList = {{.ID = 7, .Price = 10, .AuctionItem = std::make_shared<Item>(50000000, 5)}};
    // Three of five are sold, so two remain at 10 each; selling those two must remove the listing.
    house.ChangeRoleAuctionInfo(7, 3);
    ASSERT_EQ(house.RoleAuctionInfoList.size(), 1u);
    EXPECT_EQ(house.RoleAuctionInfoList[0].TotalPrice(), 20);
    house.ChangeRoleAuctionInfo(7, 2);
    EXPECT_TRUE(house.RoleAuctionInfoList.empty());
}
