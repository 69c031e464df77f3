/*
 * Tests the sign-in at three depths: SIDM with messages made by hand, SIDM against the practice
 * server with a lost reply, and the page with its clicks and labels. Together they hold the rule
 * that a day follows once the last is signed, and that client and server agree on its number.
 */
#include "config/activity_tables.h"
#include "features/sign_in/sign_in_manager.h"
#include "gtest/gtest.h"
#include "net/game_code.h"
#include "proto/welfare.pb.h"
#include "support/practice_world.h"
#include "support/sample_world.h"
#include "ui/ui_manager.h"

using namespace ProtoNetWorkMessage;

namespace {
gs2c_reset_sign_in_award NewDay(int32_t type = 1) {
    gs2c_reset_sign_in_award message;
    message.set_type(type);
    return message;
}
}  // namespace

TEST(SignIn, ADayFollowsOnceTheLastIsSigned) {
    TestClient client;
    const TestRows<SignInActivityDefManager, SignInActivityDef> plain(
        {{.m_id = 3}, {.m_id = 4}});  // no award needs room
    // The rows are set before this, since SIDM reads the table in its constructor.
    SIDM& month = SIDM::instance();
    const auto read = [&] { return ToText(month.order()) + (month.reminder() ? " open" : " signed"); };
    month.SetOrder(3);
    // Bits 1 and 2 are set, so days 1 and 2 are signed and day 3 is open.
    month.InitSignIn(0b110);  // in either order
    EXPECT_EQ(read(), "3 open");
    client.Receive(NewDay());
    EXPECT_EQ(read(), "3 open");

    const auto answer = [&](int32_t result) {
        // Makes one full round: asks, checks that the request names today, then answers with the
        // given code, where 0 is success.
        month.SignIn();
        EXPECT_EQ(client.Sent<c2gs_get_sign_in_award>()->order(), month.order());
        gs2c_get_sign_in_award reply;
        reply.set_order(month.order());
        reply.set_ret_code(result);
        client.Receive(reply);
    };
    // A refusal must leave the day open and let the next round send a new request.
    answer(1);
    EXPECT_EQ(read(), "3 open");
    answer(0);
    EXPECT_EQ(read(), "3 signed");
    client.Receive(NewDay());
    EXPECT_EQ(read(), "4 open");

    // Sets every bit, so day 28 counts as signed too. A new day must then not lead to 29; the
    // month's reset brings back day 1.
    month.InitSignIn(-1);
    month.SetOrder(28);
    client.Receive(NewDay());
    EXPECT_EQ(read(), "28 signed");
    client.Receive(NewDay(2));
    EXPECT_EQ(read(), "1 open");
    EXPECT_EQ(month.SignInDay(), 0);
}

// Else the day's number would fall behind the server's, and no later day could be signed.
TEST(SignIn, ASignedDayCountsWithoutItsAnswer) {
    PracticeWorld world;
    const SIDM& month = SIDM::instance();
    const int32_t day = month.order();
    // The practice server signs the day, but its reply never reaches the client.
    world.server.Treat(GameCode::cmd_gs2c_get_sign_in_award, {.times = 0});
    SIDM::instance().SignIn();
    world.Advance(6);
    world.server.Untreat(GameCode::cmd_gs2c_get_sign_in_award);
    // Asked again after the wait, the server refuses the day as already signed, and the client
    // must take that as success.
    SIDM::instance().SignIn();
    world.Advance(0.5f);
    world.PassDays(1);
    EXPECT_EQ(month.order(), day + 1);
    EXPECT_TRUE(month.reminder());
}

// The new one comes three days in a row, which brings something more.
TEST(SignIn, ThePageSignsTodayAndTellsWhatManyDaysBring) {
    PracticeWorld world(PracticeWorld::Who::New);
    UIManager::instance().OpenAlone("UIRewardActivity", "707");
    world.Advance(0.5f);
    EXPECT_EQ(world.Text("SignInPage/Day"), "0/28天");
    world.Click("SignInPage/Button");
    world.Advance(0.5f);
    EXPECT_EQ(world.Text("SignInPage/Day"), "1/28天");
    EXPECT_TRUE(world.IsShown("SignInPage/Items/Signed"));
    EXPECT_FALSE(world.IsShown("SignInPage/SerialSignIns/Granted"));
    // Tells the client of three days straight away instead of passing them, so this checks how the
    // page shows a granted award and not how it is earned.
    SIDM::instance().SetSerialDays(3);
    SIDM::instance().SerialSignInSuccess(3);
    world.Advance(0.1f);
    EXPECT_TRUE(world.IsShown("SignInPage/SerialSignIns/Granted"));
}
