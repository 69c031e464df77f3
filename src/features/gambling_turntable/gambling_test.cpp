/*
 * Checks the wheel in two ways. The first test feeds server messages to a bare client and compares
 * price, shown step and state; the second clicks through the window in a practice world.
 */
#include <gtest/gtest.h>

#include "features/gambling_turntable/gambling_turntable_mgr.h"
#include "framework/helpers/helpers.h"
#include "player/player_data.h"
#include "proto/gambling.pb.h"
#include "support/practice_world.h"
#include "support/test_client.h"
#include "ui/ui_manager.h"

using namespace ProtoNetWorkMessage;

namespace {
// The steps go in as a message, so the handlers and InitData are tested along with the manager.
void TellSteps(TestClient& client, std::initializer_list<std::pair<int32_t, const char*>> steps) {
    gs2c_get_gambling_cfg message;
    for (const auto& [id, cost] : steps) {
        gamblingCfgs2c& each = *message.add_cfginfo();
        each.set_id(id);
        each.set_condition("");
        each.set_cost(cost);
        // The first entry has the six numbers that are needed, the second only three.
        each.set_reward("7,1001,5,0,0,15000;8,1002,5");
        // Step 2 is one of things and reads the first entry as item 1001, five times. The others
        // read it as key 7 with 15000.
        each.set_isgold(id == 2 ? 3 : 0);
    }
    client.Receive(message);
}
void TellProgress(TestClient& client, int32_t charged, int32_t turned) {
    gs2c_get_gambling_info message;
    message.set_all_gold(charged);
    // The ids run from 1 to turned, so the wheel then stands at turned + 1.
    for (int32_t id = 1; id <= turned; ++id) {
        message.add_reward()->set_id(id);
        message.mutable_reward(id - 1)->set_reawrd_id(7);
    }
    client.Receive(message);
}
}  // namespace

TEST(Gambling, EachStepNeedsItsPrice) {
    using enum GamblingTurnTableMgr::GamblingState;
    TestClient client;
    // Step 3 is missing on purpose. After two turns the wheel stands at 3: the price is that of
    // step 2, while the items shown are those of the last step, 4.
    TellSteps(client, {{1, "2,100"}, {2, "2,500"}, {4, "2,2000"}});
    const GamblingTurnTableMgr& wheel = GamblingTurnTableMgr::instance();
    // In the last case the wheel stands at 5, past the last id, so the price is 0 and the state
    // Complete, yet step 4 is still shown.
    const struct {
        int32_t charged, turned, price, shown;
        GamblingTurnTableMgr::GamblingState state;
    } cases[] = {{0, 0, 100, 1, NotRich},
                 {499, 1, 500, 2, NotRich},
                 {500, 1, 500, 2, CanRotate},
                 {500, 2, 500, 4, CanRotate},  // one that is left out costs what the one before it does
                 {9999, 4, 0, 4, Complete}};
    for (const auto& each : cases) {
        TellProgress(client, each.charged, each.turned);
        EXPECT_EQ(wheel.GetRechargeStr(), each.price) << each.turned;
        EXPECT_EQ(wheel.GetItems()->mId, each.shown) << each.turned;
        EXPECT_EQ(wheel.State(), each.state) << each.turned;
    }
    TellProgress(client, 500, 1);
    ASSERT_EQ(wheel.GetItems()->mItems.size(), 1U);  // the second entry lacks numbers
    EXPECT_EQ(wheel.GetItems()->Find(1001)->value, 5);
    // The wheel still stands at 2, which now lies past the only step.
    TellSteps(client, {{1, "2,100"}});  // fewer than before
    EXPECT_EQ(wheel.State(), Complete);
}

TEST(Gambling, WhatWasChargedCountsAlsoWhenItIsSpent) {
    PracticeWorld world;
    UIManager::instance().OpenAlone("UIGamblingTurnTable");
    world.Advance(0.5f);
    // The gold in hand is gone, but the turn must still open: the state compares the price with
    // what was charged.
    Helpers::playerData().m_gold = 0;
    world.Click("UIGamblingTurnTable/Turn");
    world.Advance(0.5f);
    EXPECT_TRUE(GamblingTurnTableMgr::instance().Turn().IsOpen());
}
