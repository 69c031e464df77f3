/*
 * Checks buying from two sides: through the page in a practice world, and through the manager
 * alone with replies made by hand. The first shows that a double press pays once and that the
 * pages end where they should. The second shows that bundles are found by id and that replies are
 * matched to requests in the order of asking.
 */
#include <gtest/gtest.h>

#include "features/bundles/special_bundles.h"
#include "features/open_server/open_server_page.h"
#include "framework/helpers/helpers.h"
#include "items/item_manager.h"
#include "player/player_data.h"
#include "proto/open_server.pb.h"
#include "support/practice_world.h"
#include "ui/ui_helper.h"
#include "ui/ui_manager.h"

using namespace ProtoNetWorkMessage;

namespace {
const SpecialBundle& Bundle(int32_t id) { return *SpecialBundlesManager::instance().Find(id); }
}  // namespace

TEST(Bundles, AreSoldOnce) {
    PracticeWorld world;
    constexpr auto kPage = static_cast<int32_t>(OpenServerActivity_Type::Type_SpecialBundles);
    UIManager::instance().OpenAlone("UIOpenServerActivity", ToText(kPage));
    world.Advance(0.5f);
    const std::string page = "UIOpenServerActivity/BundlesPage/";
    const int32_t gold = UIHelper::GetGold();
    // No time passes between the presses, so the second comes before the first is answered and
    // must not lead to another payment.
    for (int32_t press = 0; press < 2; ++press) world.Click(page + "Buy");
    world.Advance(0.5f);
    EXPECT_EQ(UIHelper::GetGold(), gold - 60);
    EXPECT_TRUE(world.IsShown(page + "Bought"));

    // The second page is the last, so its right arrow goes. Its first bundle is chosen by itself
    // and hasn't been bought, so the button to buy is back.
    world.Click(page + "RightArr");
    EXPECT_FALSE(world.IsShown(page + "RightArr"));
    EXPECT_TRUE(world.IsShown(page + "Buy"));  // the fifth
}

// Ids need not be without gaps, and an answer belongs to its request.
TEST(Bundles, AreKnownByTheirIds) {
    TestClient client;
    gs2c_require_bundle_data all;
    // The ids come in falling order and the manager sorts them, so code that took an id or an
    // arrival number for an index would fail.
    for (const int32_t id : {7, 3}) {
        special_bundle_data& bundle = *all.add_data();
        bundle.set_id(id);
        bundle.set_isfinish(0);
        // The second row has only two numbers and is skipped, which leaves one item.
        bundle.set_rewards("45000001,2,1;45000002,3");
    }
    client.Receive(all);
    // Purchase needs room in the bag; without it no request would be noted and the replies would
    // have nothing to match.
    Helpers::playerData().m_items->CurGridNum = 20;
    EXPECT_EQ(Bundle(7).contents.size(), 1U);
    SpecialBundlesManager::Purchase(7);
    SpecialBundlesManager::Purchase(3);
    // The first reply, 1 for too little gold, belongs to 7; the second, 0 for done, belongs to 3.
    for (const int32_t result : {1, 0}) {
        gs2c_purchase_bundle reply;
        reply.set_ret_code(result);
        client.Receive(reply);
    }
    EXPECT_FALSE(Bundle(7).isBought);
    EXPECT_TRUE(Bundle(3).isBought);
}
