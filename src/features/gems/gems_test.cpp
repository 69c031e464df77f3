/*
 * Plays through the gem pages against the practice server. The tests click or call the pages as a
 * player would, let time pass with Advance so that requests and answers can run, and then compare
 * the bag, the slots or the coins with what was noted before. Expected numbers are mostly
 * differences from these notes, so they don't depend on the exact starting stock. Each test gets
 * its own world through the fixture.
 */
#include <gtest/gtest.h>

#include "features/forge/forge_list.h"
#include "features/gems/gem_compound_page.h"
#include "features/gems/gem_inlay_page.h"
#include "features/gems/gem_stone_manager.h"
#include "framework/helpers/helpers.h"
#include "items/item_manager.h"
#include "items/items_practice.h"
#include "platform/widgets/button.h"
#include "player/player_data.h"
#include "support/practice_world.h"
#include "ui/choice_list.h"
#include "ui/picture_row.h"
#include "ui/ui_common_hint.h"
#include "ui/ui_manager.h"

namespace {
constexpr int32_t kRuby = 30010001, kBetterRuby = 30010002;

struct GemsTest : testing::Test {
    // The time lets the page finish opening before a test looks for its parts.
    void Open(const char* page) {
        UIManager::instance().OpenAlone("UIForge", page);
        world.Advance(0.5f);
    }
    static int32_t Count(int32_t item) { return Helpers::GetPileNumber(item); }
    PracticeWorld world;
};
}  // namespace

// A closed hole opens with a tool, takes a gem, and gives it back for another one.
TEST_F(GemsTest, GoIntoHolesAndOutAgain) {
    GiveCoins(world.link, 1'000'000, Currency_Type::Gold_Type);  // which do as well as bound ones
    // A negative gift takes away the bound coins he has, so only the unbound ones are left to pay
    // with.
    GiveCoins(world.link, -MoneyOf(*world.link.role, Currency_Type::BindGold_Type));
    Open("3");
    auto& page = *world.Find("UIForge/GemInlayPage")->Get<GemInlayPage>();
    std::shared_ptr<Item> piece;
    // The loop doesn't stop at a match, so the last worn piece with two open holes is used.
    for (const auto& each : ForgeList::Pieces(
             [](const Item&item, bool isWorn) { return isWorn && item.GetStone_Item_Info().size() == 2; }))
        piece = each;
    ASSERT_TRUE(piece);
    page.m_list->Choose(piece->ID());
    // The type of the new hole isn't known yet, so he gets one gem of each, 30010001 to 30060001.
    // Whatever the type is, a gem for it can stand in the list.
    for (int32_t kind = 1; kind <= 6; ++kind) GiveItem(world.link, 30000001 + kind * 10000, 1, 0);
    // With two holes open, a touch on any closed one has to lead to hole 3.
    page.OnHole(&page.m_holes[3]->Object());  // the third opens first
    world.Advance(0.1f);
    world.Click("GemInlayPage/Things");
    world.Advance(0.3f);
    // The second click of a hasty player hits a gem where the tool stood. The hole must still be
    // empty below.
    world.ClickAgain();  // where gems for it stand by now
    world.Advance(0.5f);
    ASSERT_EQ(piece->GetStone_Item_Info().size(), 3u);
    // A copy, as the record in the piece changes from here on.
    const Stone_Item_Info hole = piece->GetStone_Item_Info().back();
    EXPECT_EQ(hole.hole_id, 3);
    EXPECT_EQ(hole.strone_data_id, 0);

    // Type 2, for example, leads to 30020001.
    const int32_t gem = 30000001 + hole.type * 10000;
    GiveItem(world.link, gem, 2, 0);
    world.Advance(0.5f);
    const int32_t owned = Count(gem);
    for (int32_t press = 0; press < 2; ++press) {  // the second one takes the first one's place
        page.OnThing(&page.m_things[0]->Object());
        world.Advance(0.3f);
        // The question comes only if the gem is bound and the piece isn't, so the click depends on
        // it.
        if (world.IsShown("UICommonHint")) world.Click("UICommonHint/RightButton");
        world.Advance(0.3f);
        EXPECT_EQ(piece->GetStone_Item_Info().back().strone_data_id, gem);
        // Holds after both presses: with 3 owned, the first leaves 2, and the second spends one
        // and gets the former one back, which is 2 again.
        EXPECT_EQ(Count(gem), owned - 1);
    }
    world.Click("UIForge/TakeOut");
    world.Advance(0.3f);
    world.Click("UICommonHint/RightButton");
    world.Advance(0.3f);
    EXPECT_EQ(Count(gem), owned);
}

// What was asked for is fixed at the press; who leaves before the gems have met keeps them.
TEST_F(GemsTest, OnlyTheConfirmedGemsAreComposed) {
    Open("4");
    auto& page = *world.Find("UIForge/GemCompoundPage")->Get<GemCompoundPage>();
    const auto choose = [&](int32_t item) {
        page.m_gems->Choose(Helpers::playerData().m_items->GetPackageItemByConID(item)->ID());
        world.Advance(0.1f);
    };
    const int32_t rubies = Count(kRuby), better = Count(kBetterRuby), other = Count(30030001);
    choose(kRuby);
    // Only the client's figure is emptied, and the old amount is kept to be put back. The press
    // must then fail for want of coins and leave the rubies alone.
    const int32_t coins = std::exchange(Helpers::playerData().m_bindCoin, 0);
    world.Click("UIForge/GemCompoundPage/Compose");
    world.Advance(2);
    EXPECT_EQ(Count(kRuby), rubies);
    UICommonHint::TakeBack(UICommonHint::Number());  // that coins are missing
    Helpers::playerData().m_bindCoin = coins;
    world.Click("UIForge/GemCompoundPage/Compose");
    // Another gem is chosen while the first ones are still on their way together. The rubies must
    // go all the same, and this one must stay.
    choose(30030001);
    world.Advance(2);
    EXPECT_EQ(Count(kRuby), rubies - 3);
    EXPECT_EQ(Count(kBetterRuby), better + 1);
    EXPECT_EQ(Count(30030001), other);

    world.Click("UIForge/GemCompoundPage/Compose");
    world.Advance(0.3f);
    // Closing comes well before the two seconds that the other presses are given, so nothing may
    // be composed.
    UIManager::instance().CloseAllUI();
    world.Advance(2);
    EXPECT_EQ(Count(30030001), other);
    Open("4");
    choose(kRuby);
    world.Click("UIForge/GemCompoundPage/Compose");  // it isn't stuck
    world.Advance(2);
    // Six in all: the press without coins and the one that was cut off took nothing.
    EXPECT_EQ(Count(kRuby), rubies - 6);

    // Leaves exactly three: of 7 rubies 1 is left by now, and 9 - 7 = 2 are added. Composing them
    // uses up the chosen stack.
    GiveItem(world.link, kRuby, 9 - rubies, 0);
    world.Advance(0.5f);
    world.Click("UIForge/GemCompoundPage/Compose");
    world.Advance(2);
    EXPECT_EQ(Count(kRuby), 0);
    // Sums up all gems, whatever their kind, because it isn't known which stack would be taken by
    // mistake. Any composing would show, as three gems become one.
    const auto gems = [] {
        int32_t number = 0;
        for (const auto& gem : Helpers::playerData().m_items->GetPackageTypeItem(ITEM_TYPE::GEM_ITEM))
            number += gem->number();
        return number;
    };
    const int32_t left = gems();
    world.Click("UIForge/GemCompoundPage/Compose");  // the next stack stands there, but nobody chose it
    world.Advance(2);
    EXPECT_EQ(gems(), left);
}

TEST_F(GemsTest, AperturesHoldAndComposeTheirOwn) {
    constexpr int32_t kLeast = 59000001;
    UIManager::instance().OpenAlone("UIGemStone");
    world.Advance(0.5f);
    // An empty slot counts as 0.
    const auto gemAt = [](int32_t slot) {
        const auto& info = *GemStoneManager::instance().GetInfoByIndex(slot);
        return info.mItem ? info.mItem->ItemID() : 0;
    };
    const int32_t former = gemAt(1);
    const int32_t owned = Count(former);
    world.Click("UIGemStone/TakeOff");
    world.Advance(0.5f);
    EXPECT_EQ(gemAt(1), 0);
    EXPECT_EQ(Count(former), owned + 1);
    world.Click("UIGemStone/Slots_2");
    // The delay outlasts the loss of the link, so the answer to this action doesn't arrive.
    world.server.Treat(GameCode::cmd_gs2c_jingpo_action, {.delay = 9});
    world.Click("UIGemStone/TakeOff");
    world.Advance(0.2f);
    world.LoseLink();  // with the answer
    world.Advance(0.5f);
    // The gem was taken off on the server, and the client has to learn it without that answer.
    EXPECT_EQ(gemAt(2), 0);
    world.Click("UIGemStone/ComposeTab");
    world.Advance(0.3f);
    const int32_t least = Count(kLeast), next = Count(kLeast + 1);
    world.Click("UIGemStone/Compose");
    world.Advance(0.5f);
    EXPECT_TRUE(world.IsShown("UIGemStone/ComposePage"));  // an answer doesn't turn the page
    EXPECT_EQ(Count(kLeast), least - 3);
    EXPECT_EQ(Count(kLeast + 1), next + 1);
}

TEST_F(GemsTest, AllStacksOfAKindGoAtThePriceThatStandsThere) {
    constexpr int32_t kSapphire = 30060002;
    // Twice 99 are 198, which three divides evenly: 66 rounds leave nothing over.
    for (int32_t i = 0; i < 2; ++i) GiveItem(world.link, kSapphire, 99, 0);
    Open("4");
    world.Find("UIForge/GemCompoundPage")
        ->Get<GemCompoundPage>()
        ->m_gems->Choose(Helpers::playerData().m_items->GetPackageItemByConID(kSapphire)->ID());
    world.Advance(0.1f);
    // Noted before the press, since the price changes with the stacks.
    const std::string price = world.Text("UIForge/GemCompoundPage/AllPrice");
    const int32_t coins = Helpers::playerData().m_bindCoin;
    world.Click("UIForge/GemCompoundPage/ComposeAll");
    world.Advance(2);
    EXPECT_EQ(Count(kSapphire), 0);
    // Compared as text, so the coins spent must match the figure the player saw.
    EXPECT_EQ(ToText(coins - Helpers::playerData().m_bindCoin), price);
}

TEST_F(GemsTest, TheRestOfAStackIsFilledByAnother) {
    constexpr int32_t kGem = 30050001;  // he has a full stack of bound ones
    // The two don't fit on the full stack, so they form one of their own, which alone is too small
    // to compose.
    GiveItem(world.link, kGem, 2, 1);
    Open("4");
    auto& page = *world.Find("UIForge/GemCompoundPage")->Get<GemCompoundPage>();
    for (const auto& stack : Helpers::playerData().m_items->GetPackageIDItem(kGem)) {
        // Chooses the stack of two by its number, as both stacks share the item id. The third gem
        // has to come from the other one.
        if (stack->number() == 2) page.m_gems->Choose(stack->ID());
    }
    world.Advance(0.1f);
    const int32_t better = Count(kGem + 1);
    world.Click("UIForge/GemCompoundPage/Compose");
    world.Advance(2);
    EXPECT_EQ(Count(kGem + 1), better + 1);
}
