/*
 * Tests the client's CarriageManager, partly with replies made by hand and partly against the
 * practice server's whole escort. Time passes only through world.Advance, so each test moves the
 * clock far enough for the wait, the road or the message it needs. The hand-made replies cover
 * repeated states, the waiting line and refused claims.
 */
#include <gtest/gtest.h>

#include "combat/auto_realize.h"
#include "features/activities/activity_manager.h"
#include "features/escort/carriage_manager.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "proto/escort.pb.h"
#include "support/heard_events.h"
#include "support/practice_world.h"
#include "ui/ui_manager.h"
#include "ui/ui_message.h"

using namespace ProtoNetWorkMessage;

namespace {
// Each test gets a new world, while the manager is reached through its one instance.
struct EscortTest : testing::Test {
    static CarriageManager& Escort() { return CarriageManager::instance(); }
    PracticeWorld world;
};

TEST_F(EscortTest, AStateThatIsToldAgainLeadsNowhere) {
    HeardEvents heard;
    heard.On<UIEventEnum::NewPopup>();
    const auto tell = [&](CarriageState state) {
        gs2c_yabiaoinfo_ret message;
        message.set_finishnum(1);
        message.set_state(1);
        message.set_carstate(static_cast<int32_t>(state));
        world.link.Send(message);
        world.Advance(0.2f);
    };
    tell(CarriageState::End);
    EXPECT_NE(heard.Take(), "");
    // Ends the walk the first message may have begun, so that a walk found at the end can only
    // come from the second.
    AutoRealize::instance().StopFindWay();
    tell(CarriageState::End);
    EXPECT_EQ(heard.Take(), "");
    EXPECT_FALSE(AutoRealize::instance().AutoMoveState());
}

// A second start begins the count anew, and nothing counts after the log-out.
TEST_F(EscortTest, TheLineIsCountedDownOnce) {
    HeardEvents heard;
    heard.On<UIEventEnum::NewMessage>();
    gs2c_req_yabiao_ret reply;
    reply.set_result(0);
    reply.set_waitnum(9);
    Escort().ReceiveEscortCarriage(reply);
    reply.set_waitnum(2);
    Escort().ReceiveEscortCarriage(reply);
    // Nine seconds are enough for the rest of the first count to show itself, had it not been
    // replaced.
    world.Advance(9);
    const auto told = [](int32_t text, auto... number) {
        return "NewMessage(" + Helpers::Language(text, number...) + ")";
    };
    // The count of 2 gives exactly three messages: 2, 1 and then the closing text with 0.
    EXPECT_EQ(heard.Take(), told(301900021, 2) + " " + told(301900021, 1) + " " + told(301900022, 0));
}

TEST_F(EscortTest, ACarriageGoesOnOverMidnightAndALogOut) {
    Escort().RequestCarriage(yabiao_Type::yabiao_Senior);
    // The practice server holds the carriage for 4 seconds, so after 7 it is on the road.
    world.Advance(7);
    ASSERT_EQ(Escort().m_CarriageState, CarriageState::EscortCarriage);
    world.PassDays(1);
    world.LogOut();
    EXPECT_EQ(Escort().m_CarriageState, CarriageState::EscortCarriage);
    // The road goes on from where it was before the log-out, and these seconds bring it to the
    // end.
    world.Advance(20);
    EXPECT_EQ(Escort().m_CarriageState, CarriageState::EscortCarriageEnd);
}

// He is at the gate when the carriage is, and asked once he has time.
TEST_F(EscortTest, AnArrivalClosesNoWindow) {
    Escort().RequestCarriage(yabiao_Type::yabiao_Senior);
    world.Advance(7);
    UIManager::instance().OpenAlone("UIActionHouse");
    world.Advance(40);
    ASSERT_EQ(Escort().m_CarriageState, CarriageState::EscortCarriageEnd);
    EXPECT_TRUE(world.IsShown("UIActionHouse"));
    // With the window gone, the talk that was held back may open.
    UIManager::instance().CloseAllUI();
    world.Advance(1);
    EXPECT_TRUE(world.IsShown("UINpcTalk"));
    // The practice server clears the escort at the first claim it grants, so a second one is
    // answered with kNoEscort. The client has to come to None even so.
    for (const int32_t times : {0, 1}) {  // the answers to the first claim are lost
        world.server.Treat(GameCode::cmd_gs2c_yabiaoinfo_ret, {.times = times});
        world.server.Treat(GameCode::cmd_gs2c_req_yabiao_prize_ret, {.times = times});
        CarriageManager::OpenEndCarriage();
        world.Advance(6);
    }
    EXPECT_EQ(Escort().m_CarriageState, CarriageState::None);
}

TEST_F(EscortTest, TheEventRunsOnlyWhileRewardsAreDoubled) {
    const auto event = ActivityManager::instance().GetActivity(Activity_Type::CarriageDoubleReward);
    // Compares two truths and so holds on any day, whether the event is running or not.
    EXPECT_EQ(event->state() == ActivityState_Type::Open, CarriageManager::GetDoubleRatio() > 1);
}

TEST_F(EscortTest, ARefusedClaimOffersNoOther) {
    // These are the practice server's kNoEscort and kNotThere.
    for (const int32_t result : {1, 2}) {
        Escort().ReceiveCarriageRewardResult(result);
        world.Advance(0.3f);
        EXPECT_FALSE(world.IsShown("UICommonHint/RightButton")) << result;
    }
}
}  // namespace
