/*
 * Checks when the ring manager reports that a ring can be activated or raised, and when gold is
 * spent on one. The first test feeds hand-written table rows and server messages to the manager;
 * the second clicks through the ring window in a practice world. The manager is one shared
 * instance and each step builds on what the earlier ones left in it, so the order of steps
 * matters.
 */
#include <gtest/gtest.h>

#include "config/fabao_tables.h"
#include "config/skill_tables.h"
#include "features/special_rings/special_ring_mgr.h"
#include "features/special_rings/special_ring_window.h"
#include "framework/helpers/helpers.h"
#include "game/game_global_data.h"
#include "player/player_data.h"
#include "proto/bag.pb.h"
#include "proto/special_ring.pb.h"
#include "support/heard_events.h"
#include "support/practice_world.h"
#include "support/sample_world.h"
#include "support/test_client.h"
#include "ui/ui_manager.h"

using namespace ProtoNetWorkMessage;

TEST(SpecialRings, RemindOfWhatCanBeActivatedOrRaised) {
    TestClient client;
    GameGlobalData::instance().Init();
    const TestRows<SpecialRingDefManager, SpecialRingDef> rings(
        {{.m_id = 1, .m_type = 2, .m_unlock = "2,7;4,500", .m_skill = "101;102"},
         {.m_id = 2, .m_type = 3, .m_unlock = "3,1"},
         {.m_id = 3, .m_type = 1, .m_unlock = "1,0", .m_usecareer = 2}});
    const TestRows<SkillDefManager, SkillDef> skills({{.m_id = 101, .m_level_up = "2,0,300;3,0,5"}, {.m_id = 102}});
    SpecialRingMgr& mgr = SpecialRingMgr::instance();
    const auto own = [&](int32_t money, int32_t amount) {
        gs2c_money_changed message;
        message.set_money_type(money);
        message.set_money_value(amount);
        client.Receive(message);
    };
    mgr.ReqSRActivateData();
    EXPECT_TRUE(client.Sent<c2gs_special_ring_infos>());
    // Three rows go in and two rings come out; ring 3 is the one row that sets m_usecareer.
    EXPECT_EQ(mgr.Rings().size(), 2u);
    EXPECT_FALSE(mgr.HasReminder());
    own(2, 500);
    EXPECT_TRUE(mgr.HasReminder());

    gs2c_special_ring_infos infos;
    for (const int32_t id : {1, 2, 3}) {
        special_ring_info& ring = *infos.add_data();
        ring.set_id(id);
        ring.set_level(1);
    }
    client.Receive(infos);
    EXPECT_TRUE(mgr.HaveTransmit());
    EXPECT_FALSE(mgr.HasReminder());  // the bound coins are missing
    // Skill 101 asks for "2,0,300;3,0,5". Five of money 3 fill the gap, and 300 of money 2 is the
    // exact price, so having just enough must count.
    own(3, 5);
    own(2, 300);
    EXPECT_TRUE(mgr.HasReminder());

    HeardEvents heard;
    heard.On<UIEventEnum::NewMessage>();
    gs2c_special_ring_level_up raised;
    raised.set_ret_code(2);
    client.Receive(raised);
    EXPECT_EQ(heard.Take(), "NewMessage(" + Helpers::Language(300003009) + ")");
    raised.set_ret_code(0);
    raised.mutable_data()->set_id(1);
    raised.mutable_data()->set_level(2);
    client.Receive(raised);
    EXPECT_EQ(mgr.Find(1)->level, 2);
    // Skill 102, second in the ring's list, has no m_level_up, so level 2 leaves no price to
    // compare with.
    EXPECT_FALSE(mgr.HasReminder());  // at its highest level
    mgr.ReqSRActivateData();
    EXPECT_FALSE(mgr.HaveTransmit());
    // The manager outlives the test, so its rings are dropped before another test can meet them.
    SpecialRingMgr::Empty();
}

// A ring that can be had for days or for gold never takes the gold unasked, and stays chosen once it is awake.
TEST(SpecialRings, GoldIsOnlyPaidAfterAQuestion) {
    constexpr int32_t kThunder = 5;  // for gold alone
    PracticeWorld world;
    UIManager::instance().OpenAlone("UISpecialRing");
    world.Advance(0.5f);
    world.Find("UISpecialRing/Page")->Get<SpecialRingItem>()->Prefer(kThunder);
    const int32_t gold = Helpers::playerData().m_gold;
    world.Click("UISpecialRing/Activate");
    world.Advance(0.5f);
    // The click may do no more than open the question; the gold has to stay untouched until its
    // right button is pressed.
    EXPECT_EQ(Helpers::playerData().m_gold, gold);
    world.Click("UICommonHint/RightButton");
    world.Advance(0.5f);
    EXPECT_LT(Helpers::playerData().m_gold, gold);
    EXPECT_EQ(SpecialRingMgr::instance().Find(kThunder)->level, 1);
    UIManager::instance().OpenInstead("UIMall");
    world.Advance(0.5f);
    world.Click("UIMall/(Exit)Button");
    world.Advance(0.5f);
    EXPECT_EQ(world.Text("UISpecialRing/Page/Name"), Helpers::Language(302702024));

    world.Find("UISpecialRing/Page")->Get<SpecialRingItem>()->Prefer(SpecialRingMgr::instance().FirstToLevel());
    world.Advance(1);
    world.Click("UISpecialRing/Raise");
    world.Advance(0.5f);
    // Ring 3 is named outright, so the sample world has to make it the one that FirstToLevel
    // returns.
    EXPECT_EQ(SpecialRingMgr::instance().Find(3)->level, 2);

    world.server.Treat(GameCode::cmd_gs2c_special_ring_infos, {.delay = 6});
    world.LoseLink();
    world.Advance(3);
    // The answer is held back for 6 and just 3 have passed, so this can only be true from what was
    // known before the link was lost.
    EXPECT_TRUE(SpecialRingMgr::instance().HaveTransmit());  // he flies on meanwhile
}
