/*
 * Drives the two pages of the forge window against a practice world and checks what the piece, the
 * purse and the bag hold afterwards. The fixture fills the bag first, then a test opens a page,
 * clicks, and advances the clock so that the answer can arrive before anything is read. The pieces
 * are shared with the page, so a test reads its own pointer again after a roll and needs no new
 * lookup.
 */
#include <gmock/gmock.h>

#include "config/settings.h"
#include "features/reroll/baptize_page.h"
#include "features/reroll/recast_page.h"
#include "items/items_practice.h"
#include "platform/widgets/sprite.h"
#include "proto/forging.pb.h"
#include "support/items_fixture.h"
#include "support/practice_world.h"
#include "ui/ui_common_hint.h"
#include "ui/ui_manager.h"

namespace {
struct Rerolling : testing::Test {
    // Members are built before this body runs, so the link of the world is there to take the
    // items.
    Rerolling() {
        for (const int32_t item : {43000005, 43000007}) GiveItem(world.link, item, 99, 0);
    }
    template <class Page>
    Page& Open() {
        UIManager::instance().OpenAlone("UIForge", "2");
        world.Advance(0.5f);
        return *UIManager::instance().GetUI("UIForge")->Object().GetBelow<Page>();
    }
    static std::vector<int32_t> Values(const Item& piece) {
        std::vector<int32_t> values;
        for (const Properity& each : piece.RandomAttribute()) values.push_back(each.value);
        return values;
    }
    PracticeWorld world;
};
}  // namespace

TEST_F(Rerolling, ALockedValueStays) {
    EquipBaptizeLeft& page = Open<EquipBaptizeLeft>();
    const std::shared_ptr<Item> piece = page.m_list->Chosen();
    ASSERT_TRUE(piece);
    // A copy, because the roll changes the piece that the pointer leads to.
    const std::vector<int32_t> before = Values(*piece);
    ASSERT_GE(before.size(), 3u);
    page.ToggleLock(&page.mOldAttribute[1]->Object());
    EXPECT_EQ(page.mOldAttribute[1]->mLock->SpriteName(), "XL_Lock");
    world.Click("UIForge/RollBtn");
    world.Advance(0.6f);
    if (world.IsShown("UICommonHint/RightButton")) world.Click("UICommonHint/RightButton");  // a full value may go
    world.Advance(0.5f);
    // The lists differ as soon as one value does, so a free line that rolls its old number again
    // does no harm.
    EXPECT_NE(Values(*piece), before);
    EXPECT_EQ(Values(*piece)[1], before[1]);
}

TEST_F(Rerolling, NothingIsPaidWhileItIsClosed) {
    // Made before the page opens and named, so that the row holds until the test ends; a temporary
    // would be gone at once.
    const TestRows<ConstDefineDefManager, ConstDefineDef> closed({{.m_id = 44, .m_value_int = 0}});
    Open<EquipBaptizeLeft>();
    EXPECT_TRUE(world.IsShown("UIForge/BaptizePage/Plain"));
    EXPECT_FALSE(world.IsShown("UIForge/RollBtn"));
}

TEST_F(Rerolling, HolesAreRecastWithoutTheirGems) {
    EquipRecostLeft& page = Open<EquipRecostLeft>();
    world.Click("UIForge/Recast");
    world.Advance(0.3f);
    const std::shared_ptr<Item> piece = page.m_list->Chosen();
    ASSERT_TRUE(piece);
    ASSERT_EQ(piece->GetStone_Item_Info().size(), 4u);
    const auto gems = [&] {
        return std::ranges::count_if(piece->GetStone_Item_Info(),
                                     [](const auto& hole) { return hole.strone_data_id != 0; });
    };
    ASSERT_EQ(gems(), 1);
    const int32_t ore = Helpers::playerData().m_items->GetPackageIDItemNum(43000007);
    world.Click("UIForge/RecastBtn");
    world.Advance(0.3f);
    EXPECT_EQ(Helpers::playerData().m_items->GetPackageIDItemNum(43000007), ore);  // a gem is inside

    // Just one gem was asserted above, so a row is found. The first attempt leaves its gem in
    // place and the same iterator serves the second.
    const auto withGem =
        std::ranges::find_if(page.old_attribute, [](const auto& row) { return row->m_info.strone_data_id != 0; });
    const auto takeOut = [&] {
        page.GemDownCallBack(&(*withGem)->Object());
        world.Advance(0.3f);
        world.Click("UICommonHint/RightButton");
        world.Advance(0.3f);
    };
    PlayerData& player = Helpers::playerData();
    // Both kinds of coins go to zero, so neither can pay for the other; the amounts are kept for
    // the second attempt.
    const int32_t boundCoins = std::exchange(player.m_bindCoin, 0), coins = std::exchange(player.m_coin, 0);
    takeOut();
    EXPECT_EQ(gems(), 1);
    EXPECT_TRUE(world.IsShown("UICommonHint"));  // says that coins are missing
    // The notice has to go first, or the next click on the right button could meet it instead of
    // the new question.
    UICommonHint::TakeBack(UICommonHint::Number());
    player.m_bindCoin = boundCoins;
    player.m_coin = coins;
    takeOut();
    EXPECT_EQ(gems(), 0);
    for (const auto& row : page.old_attribute) row->ToggleLock();  // all but one
    const auto locked = std::ranges::count_if(page.old_attribute,
                                              [](const auto& row) { return row->m_lock->SpriteName() == "XL_Lock"; });
    // Four rows were toggled and three are locked: the last free hole refuses its lock.
    EXPECT_EQ(locked, 3);
    world.Click("UIForge/RecastBtn");
    world.Advance(0.25f);
    const int32_t left = Helpers::playerData().m_items->GetPackageIDItemNum(43000007);
    EXPECT_LT(left, ore);
    world.ClickAgain();  // before he has seen what came of it
    world.Advance(0.5f);
    EXPECT_EQ(Helpers::playerData().m_items->GetPackageIDItemNum(43000007), left);
}
