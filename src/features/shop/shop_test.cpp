/*
 * Runs the shop windows and their requests against a practice world or a bare test client. The
 * fixtures differ only in who the player is, and Open brings him to one herbalist's shop on the
 * wanted page. The tests then touch the windows and compare the bag, the purse and what is shown.
 */
#include <gtest/gtest.h>

#include "config/map_tables.h"
#include "features/character/main_character_window.h"
#include "features/shop/shop_requests.h"
#include "features/shop/shop_window.h"
#include "framework/helpers/helpers.h"
#include "items/item_manager.h"
#include "player/player_data.h"
#include "support/practice_world.h"
#include "ui/ui_helper.h"
#include "ui/ui_manager.h"

namespace {
constexpr int32_t kHerbalist = 100105, kSalve = 50000000;

struct ShopTest : testing::Test {
    explicit ShopTest(PracticeWorld::Who who = PracticeWorld::Who::Rich) : world(who) {}
    void Open(ShopPage page) {
        UIShop::Visit(kHerbalist, NpcServices_Type::Npc_Drug, page);
        // The half second lets the window open before its parts are looked up; the tests below
        // wait likewise after each touch.
        world.Advance(0.5f);
    }
    static int32_t Coins() { return Helpers::playerData().m_bindCoin; }
    PracticeWorld world;
};
// The same shop for a new player, whose few coins can be spent to the last salve.
struct PoorShopTest : ShopTest {
    PoorShopTest() : ShopTest(PracticeWorld::Who::New) {}
};
}  // namespace

TEST_F(PoorShopTest, AHerbalistSellsForCoinsAndNotOnCredit) {
    Open(ShopPage::Buy);
    EXPECT_EQ(world.Text("UIShop/Title"), Helpers::Language(303201002));
    const int32_t salves = UIHelper::GetItemNumber(kSalve), coins = Coins();
    world.Click("UIShop/ShopPanel/MaxBtn");
    // A salve costs 8 coins: 100 coins would buy 12 for 96, and the 4 left wouldn't pay for
    // another. The number must also stay within MaxNumInMall, or the practice server gives
    // nothing.
    const int32_t most = coins / 8;
    EXPECT_EQ(world.Text("UIShop/ShopPanel/Total"), ToText(most * 8));
    world.Click("UIShop/ShopPanel/Buy");
    world.Advance(0.5f);
    EXPECT_EQ(UIHelper::GetItemNumber(kSalve), salves + most);
    EXPECT_EQ(Coins(), coins - most * 8);
    // Fewer than 8 coins are left, so this second purchase has to end in a hint, with the bag
    // unchanged.
    world.Click("UIShop/ShopPanel/Buy");
    world.Advance(0.5f);
    EXPECT_TRUE(world.IsShown("UICommonHint"));
    EXPECT_EQ(UIHelper::GetItemNumber(kSalve), salves + most);
}

TEST_F(ShopTest, FromTheBagAllWaysLeadBackThere) {
    UIManager::instance().OpenAlone("UIMainCharacter");
    world.Advance(0.5f);
    // The reference serves all four rounds, so the bag window has to live on while another one
    // hides it.
    characterTop& foot = *world.Find("UIMainCharacter/BagFoot")->Get<characterTop>();
    const std::pair<void (characterTop::*)(), const char*> ways[] = {{&characterTop::ShopBtnCallBack, "UIShop"},
                                                                     {&characterTop::WHouseBtn, "UIWareHouse"},
                                                                     {&characterTop::ResolveBtn, "UIResolveShop"},
                                                                     {&characterTop::ComposeBtn, "UIEquipCompose"}};
    for (const auto& [open, window] : ways) {
        (foot.*open)();
        world.Advance(0.5f);
        EXPECT_FALSE(world.IsShown("UIMainCharacter")) << window;
        world.Click(std::string(window) + "/(Exit)Button");
        world.Advance(0.5f);
        EXPECT_TRUE(world.IsShown("UIMainCharacter")) << window;
    }
}

// Whoever has no VIP rank is sent to him when his bag is full of them.
TEST(ShopRoad, SomebodyInTheTownTakesPiecesApart) {
    PracticeWorld world;
    const auto service = static_cast<int32_t>(NpcServices_Type::Npc_ResolveBack);
    // The service is tied to UIResolveShop by s_people in shop_window.cpp, so reaching the NPC is
    // enough to open the window. The wait below covers the walk.
    Helpers::GotoNPC(NpcDefManager::instance().getNpcByFunc(service));
    world.Advance(15);
    EXPECT_TRUE(world.IsShown("UIResolveShop"));
}

// Coins of a fight come in between two touches.
TEST(ShopRequests, AskOnceUntilTheyArePaid) {
    TestClient client;
    PlayerData& player = Helpers::playerData();
    player.m_gold = 100;
    EXPECT_TRUE(ShopRequests::Buy(201, 1));
    // More coins don't count as an answer, since no kind of money has become less; the same
    // purchase is still held back.
    player.m_bindCoin += 10;
    EXPECT_FALSE(ShopRequests::Buy(201, 1));
    // Gold falls from 100 to 70, which counts as payment and lets the same purchase go out again.
    player.m_gold -= 30;
    EXPECT_TRUE(ShopRequests::Buy(201, 1));
}
