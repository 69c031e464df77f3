/*
 * Checks blessing through the page with the practice server, and then the refusals through bare
 * replies given to the client.
 */
#include "features/blessing/bless_page.h"
#include "items/items_practice.h"
#include "proto/forging.pb.h"
#include "support/items_fixture.h"
#include "support/practice_world.h"
#include "ui/ui_manager.h"

TEST(Blessing, LuckRisesForItsPrice) {
    constexpr int32_t kDew = 45000001;
    PracticeWorld world;
    GiveItem(world.link, kDew, 20, 0);
    UIManager::instance().OpenAlone("UIBless");
    world.Advance(0.5f);
    EXPECT_EQ(world.Text("UIBless/LuckValue"), "0");
    EXPECT_EQ(world.Text("UIBless/NextLuckValue"), "1");
    // Counted after the gift, so the last check doesn't depend on what the bag held before.
    const int32_t dew = Helpers::playerData().m_items->GetPackageIDItemNum(kDew);
    // The answer takes 0.7 seconds, so the second click, at 0.8, comes after it. Luck 1 and one
    // dew less at the end show that this click blessed nothing.
    world.server.Treat(GameCode::cmd_gs2c_item_lucky, {.delay = 0.7f});
    world.Click("UIBless/BlessBtn");
    world.Advance(0.8f);
    world.ClickAgain();  // the next one costs more
    world.Advance(1);
    EXPECT_EQ(world.Text("UIBless/LuckValue"), "1");
    EXPECT_EQ(Helpers::playerData().m_equips->GetEquipMentItem(EquipPart::Weapon)->LuckValue(), 1);
    EXPECT_EQ(Helpers::playerData().m_items->GetPackageIDItemNum(kDew), dew - 1);
}

struct BlessAnswers : ItemsTest {};
TEST_F(BlessAnswers, WithoutAWeaponTheValueIsTheReason) {
    heard.On<UIEventEnum::NewMessage, UIEventEnum::BlessChoose>();
    gs2c_item_lucky reply;
    reply.set_item_id(0);
    // 4 lies within the known reasons and 7 outside. BlessChoose is listened for too, so the
    // expected text also proves that it wasn't raised.
    for (const int32_t reason : {4, 7}) {
        reply.set_lucky(reason);
        client.Receive(reply);
    }
    EXPECT_EQ(heard.Take(), "NewMessage(祝福道具不足) NewMessage(error == 7)");
}
