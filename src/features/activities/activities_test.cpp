/*
 * Checks how activities open, close, remind and hand out prizes on the client. The tests on the
 * Activities fixture feed small tables and server messages to the managers by hand; the others
 * play through the windows against a whole practice server, whose answers they delay or drop. The
 * managers are singletons, and a test that brings its own rows calls SetOpenServerTime after
 * making them and before it asks for an activity. Prize states are mostly compared as one short
 * text, in the order in which the page shows them.
 */
#include "config/activity_tables.h"
#include "features/activities/activity_manager.h"
#include "features/activities/prize_states.h"
#include "features/activities/timing_tasks.h"
#include "features/lucky_turntable/turntable_activities.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "framework/time/server_clock.h"
#include "game/red_dots.h"
#include "game/system_control.h"
#include "gtest/gtest.h"
#include "net/game_code.h"
#include "platform/widgets/button.h"
#include "proto/activity.pb.h"
#include "support/practice_world.h"
#include "support/running_timers.h"
#include "support/sample_world.h"
#include "ui/ui_manager.h"
#include "units/unit_records.h"

using namespace ProtoNetWorkMessage;

namespace {
using enum ActivityPrizeState_Type;

// The test rows are members, so they are in place before the constructor's body sets the opening
// time. Prizes 1, 2 and 3 ask for 10, 20 and 30, which the counts in the tests are chosen around.
struct Activities : testing::Test {
    TestClient client;
    TestRows<ActivityPrizeDefManager, ActivityPrizeDef> prizes{
        {{.m_id = 1, .m_condition = 10}, {.m_id = 2, .m_condition = 20}, {.m_id = 3, .m_condition = 30}}};
    TestRows<ActivityDefManager, ActivityDef> rows{{{.m_iD = 16, .m_type = 4, .m_detailType = 16, .m_reward = "1;2;3"},
                                                    {.m_iD = 14, .m_type = 4, .m_detailType = 14, .m_reward = "1;2;3"},
                                                    {.m_iD = 99, .m_type = 4, .m_detailType = 12},
                                                    {.m_iD = 98, .m_type = 4, .m_detailType = 15, .m_reward = "1;x"}}};

    Activities() { ActivityManager::instance().SetOpenServerTime(1); }

    // Type 1 opens an activity and type 2 closes it, as in the practice server's own messages. The
    // hours are the same for both.
    void Tell(int32_t type, int32_t id) {
        gs2c_active_info message;
        message.set_type(type);
        active_info& info = *message.add_ids();
        info.set_id(id);
        info.set_start_time(0);
        info.set_end_time(100);
        client.Receive(message);
    }
    static auto Of(int32_t id) {
        // Null for an activity that is missing or has no prizes to claim. States uses the result
        // unchecked, so it needs the id of a reward activity.
        return std::dynamic_pointer_cast<RewardActivityDataBase>(ActivityManager::instance().GetActivity(id));
    }
    // In the order of the page.
    static std::string States(int32_t id) {
        // Each prize gives its index and a letter picked by its state's value: c can be claimed, n
        // isn't reached, y is claimed. "2c3n1y" therefore shows a claimable prize 2 first and the
        // claimed prize 1 last.
        std::string text;
        for (const auto& prize : Of(id)->prize())
            text += ToText(prize->prizeIndex()) + "cny"[static_cast<int32_t>(prize->prizeState())];
        return text;
    }
};

TEST_F(Activities, RowsThatNobodyCanReadAreLeftOut) {
    // Of the four rows only 16 and 14 remain. 98 has an "x" among its prize ids, and 99, which has
    // no prizes at all, must be gone too for the count to be 2.
    EXPECT_EQ(ActivityManager::instance().data().size(), 2U);
    EXPECT_FALSE(ActivityManager::instance().GetActivity(98));
}

TEST_F(Activities, PrizesFollowTheServersNumbers) {
    auto* dot = SceneObject::Create("dot")->Add<Reminder>();
    dot->SetKind(XRedDotEnum::TotalExpend);
    Tell(1, 16);
    // Opening alone is no reason for a dot: nothing is reached yet.
    EXPECT_FALSE(dot->Object().IsActive());
    // 25 covers the conditions 10 and 20 but not 30.
    PrizeStates::SetCount(Activity_Type::TotalExpend, 25);
    EXPECT_EQ(States(16), "1c2c3n");
    EXPECT_TRUE(dot->Object().IsActive());
    // Bit 1 is prize 1. Once claimed it moves to the end, behind even what isn't reached.
    PrizeStates::SetClaimed(Activity_Type::TotalExpend, 0b10);
    EXPECT_EQ(States(16), "2c3n1y");
    // Bit 2 is prize 2. Here the mask is the whole truth: prize 1 is no longer claimed, nor is it
    // claimable in spite of the count of 25.
    PrizeStates::SetOnlyClaimed(Activity_Type::TotalExpend, 0b100);
    EXPECT_EQ(States(16), "1n3n2y");
    // Only prize 3 is reached now, and it comes to the front. The claim on prize 2 is gone as
    // well.
    PrizeStates::SetReached(Activity_Type::TotalExpend, 0b1000);
    EXPECT_EQ(States(16), "3c1n2n");
    PrizeStates::SetClaimed(Activity_Type::TotalExpend, 0b1110);
    // All three were claimed just before. A count that falls from 25 to 10 must drop those claims,
    // and then 10 reaches prize 1 again.
    PrizeStates::SetCount(Activity_Type::TotalExpend, 10);  // of a new day
    EXPECT_EQ(States(16), "1c2n3n");
    // Closing wipes counts and claims, and the dot goes with them.
    Tell(2, 16);
    EXPECT_EQ(States(16), "1n2n3n");
    EXPECT_FALSE(dot->Object().IsActive());
}

TEST_F(Activities, ThePlaceInARaceDecides) {
    // A prize covers the places from m_param1 to m_condition: the first is for place 1 alone, the
    // second for places 2 to 5.
    const TestRows<ActivityPrizeDefManager, ActivityPrizeDef> places(
        {{.m_id = 1, .m_condition = 1, .m_param1 = 1}, {.m_id = 2, .m_condition = 5, .m_param1 = 2}});
    const TestRows<ActivityDefManager, ActivityDef> race({{.m_iD = 44, .m_detailType = 44, .m_reward = "1;2"}});
    ActivityManager::instance().SetOpenServerTime(2);
    const auto ranking =
        ActivityManager::instance().Get<LuckyTurntableRankingActivityData>(Activity_Type::LuckyTurntableRanking);
    const auto now = static_cast<int32_t>(Helpers::serverTime());
    ranking->WillOpen(now, now + 100);
    // Place 3 lies between 2 and 5, so prize 2 is the one to claim.
    ranking->SetRanking(3);
    EXPECT_EQ(States(44), "1n2c");
    EXPECT_FALSE(ranking->reminder());  // it isn't over
    // One second past the end set above. From here on the prize is worth a reminder.
    client.Advance(101);
    ranking->SetRanking(1);
    EXPECT_EQ(States(44), "1c2n");
    EXPECT_TRUE(ranking->reminder());
    // Place 0 means unranked. It is below 5, yet it must earn nothing.
    ranking->SetRanking(0);
    EXPECT_EQ(States(44), "1n2n");
}

TEST_F(Activities, AnEventIsAnnouncedUntilItEnds) {
    const TestRows<ActivityDefManager, ActivityDef> siege({{.m_iD = 10, .m_type = 3, .m_detailType = 10}});
    SceneObject::Create("timers")->Add<RunningTimers>();
    ActivityManager& all = ActivityManager::instance();
    all.SetOpenServerTime(2);
    const auto now = static_cast<int32_t>(Helpers::serverTime());
    const auto event = all.GetActivity(10);
    // An event that is still a minute away is announced but not open.
    event->WillOpen(now + 60, now + 120);
    EXPECT_EQ(all.notice, event);
    EXPECT_FALSE(all.IsOpenActivity(10));
    // The clock jumps a minute without any frames in between. The six seconds below are enough
    // only if the opening goes by the server's clock and not by time counted in frames.
    ServerClock::Set(ServerClock::Milliseconds() + 60'000);  // the machine slept meanwhile
    client.Advance(6);
    EXPECT_TRUE(all.IsOpenActivity(10));
    Tell(2, 10);
    EXPECT_FALSE(all.notice);
    // 66 seconds have passed, so these hours have begun, and the event opens without a message.
    event->WillOpen(now, now + 120);
    EXPECT_TRUE(all.IsOpenActivity(10));
    // Leads to 156 seconds after the start, past the end at 120. The client has to close the event
    // by itself.
    client.Advance(90);  // the server's word is lost
    EXPECT_FALSE(all.IsOpenActivity(10));
    event->WillOpen(now + 180, now + 240);
    // The server opens it early and closes it again while the start at 180 is still ahead.
    Tell(1, 10);  // before its hour
    Tell(2, 10);
    // Now 186 seconds have passed, so the start is behind. The closing must have called off the
    // opening that was waiting for it.
    client.Advance(30);
    EXPECT_FALSE(all.IsOpenActivity(10));
}

TEST_F(Activities, AHeavenChestOpensAsSoonAsItIsAnnounced) {
    const TestRows<ActivityDefManager, ActivityDef> chest({{.m_iD = 3, .m_type = 3, .m_detailType = 3}});
    ActivityManager::instance().SetOpenServerTime(2);
    const auto event = ActivityManager::instance().GetActivity(3);
    const auto later = static_cast<int32_t>(Helpers::serverTime()) + 60;
    // The start is a minute away, but this kind is open and reminds from the announcement on.
    // Compare the siege above, which waits.
    event->WillOpen(later, later + 60);
    EXPECT_EQ(event->state(), ActivityState_Type::Open);
    EXPECT_TRUE(event->reminder());
    event->Close();
    EXPECT_FALSE(event->reminder());
}

// What was reached before it opened can be claimed as soon as it does; while it is closed or switched off, nothing.
TEST_F(Activities, OnlyWhatCanBeClaimedReminds) {
    const TestRows<ActivityDefManager, ActivityDef> gifts(
        {{.m_iD = 4, .m_type = 2, .m_detailType = 4, .m_alwaysShow = 1, .m_reward = "1;2;3"}});
    SceneObject::Create("timers")->Add<RunningTimers>();
    ActivityManager& all = ActivityManager::instance();
    all.SetOpenServerTime(2);
    // 15 reaches the first prize, whose condition is 10, while the activity is still closed.
    all.SetOnlineTime(15);
    const auto isCalled = [&] {
        // Gives the timers time to run, then has the dot worked out again, so that each check sees
        // the present state and not an earlier one.
        client.Advance(2);
        XRedDotMgr::instance().UpdateRedDot(XRedDotEnum::RewardActivityReminder);
        return XRedDotMgr::instance().IsShown(XRedDotEnum::RewardActivityReminder);
    };
    EXPECT_FALSE(isCalled());
    Tell(1, 4);
    EXPECT_TRUE(isCalled());
    // The system's switch silences the reminder without touching the activity. Switched on again,
    // the prize must still be there.
    SystemControlManager::Set(static_cast<int32_t>(SystemSwitch::ZaiXianLingJiang), 0);
    EXPECT_FALSE(isCalled());
    SystemControlManager::Set(static_cast<int32_t>(SystemSwitch::ZaiXianLingJiang), 1);
    EXPECT_TRUE(isCalled());
    Tell(2, 4);
    EXPECT_FALSE(isCalled());
}

// Whatever the server has said of an activity outlives a change of its rows.
TEST_F(Activities, OtherRowsLeaveWhatIsKnown) {
    Tell(1, 16);
    PrizeStates::SetCount(Activity_Type::TotalExpend, 10);
    PrizeStates::SetClaimed(Activity_Type::TotalExpend, 0b10);
    gs2c_activity_prize rows;
    for (int32_t id = 1; id <= 3; ++id) {
        activity_prize& row = *rows.add_prize();
        row.set_id(id);
        row.set_condition(id * 10);
        row.set_condition_des("");
        row.set_total_limit(0);
        row.set_total_limit_des(0);
        row.set_param1(0);
        row.set_param2(0);
    }
    // The position counts from 0, so this is the prize with id 2: its condition falls from 20 to
    // 15.
    rows.mutable_prize(1)->set_condition(15);
    const auto before = Of(16);
    client.Receive(rows);
    ActivityManager::instance().SetOpenServerTime(1);
    // The very same object, not an equal one: windows and timers may hold on to it.
    EXPECT_EQ(Of(16), before);
    EXPECT_EQ(Of(16)->GetActivityPrizeData(2)->condition(), 15);
    // The count of 10 still misses the new 15, and prize 1 is still claimed.
    EXPECT_EQ(States(16), "2n3n1y");
    EXPECT_TRUE(ActivityManager::instance().IsOpenActivity(16));
}

// What the player has by himself counts again as soon as the server opens it anew.
TEST_F(Activities, AnOwnGoalIsReachedAgainAfterAPause) {
    const TestRows<ActivityDefManager, ActivityDef> power({{.m_iD = 5, .m_detailType = 5, .m_reward = "1;2;3"}});
    Helpers::playerInfo().m_fightingCapacity = 25;
    ActivityManager::instance().SetOpenServerTime(2);
    // No message has opened it, yet it is shown.
    EXPECT_TRUE(Of(5)->isShow());  // from the first day
    // The player's own strength of 25 counts here. The server sends no number for it.
    EXPECT_EQ(States(5), "1c2c3n");
    Tell(2, 5);
    EXPECT_EQ(States(5), "1n2n3n");
    // Only the opening is told, with no new strength. The states must be worked out again from
    // what the player has.
    Tell(1, 5);
    EXPECT_EQ(States(5), "1c2c3n");
}

// What a row says of its condition, and what it gives whom.
TEST_F(Activities, PrizesSpeakByTheirRows) {
    const auto text = [](const char* cell, int32_t condition) {
        // The row lives only inside this call, so the prize is made and read before it goes.
        const TestRows<ActivityPrizeDefManager, ActivityPrizeDef> row(
            {{.m_id = 5, .m_condition = condition, .m_conditionDes = cell, .m_param1 = 2}});
        const PrizeData prize(5, 1);
        return prize.conditionDes() + "|" + prize.des();
    };
    // A cell is a text's id, with an optional number after a comma that says how the condition is
    // written. Without one it goes in as it is.
    EXPECT_EQ(text("810200006", 7), "登录7天|");
    // Form 1 divides by ten thousand: 15000 becomes 1.5.
    EXPECT_EQ(text("810200006,1", 15000), "登录1.5天|");
    // Form 2 divides by sixty: 90 becomes 1.5. After the semicolon comes a second text, which
    // des() returns, here with the plain 90.
    EXPECT_EQ(text("810200006,2;901910", 90), "登录1.5天|当前占位：\n90");
    // Form 3 is a span, from m_param1, which is 2, to the condition.
    EXPECT_EQ(text("810200027,3", 9), "第2至9名|");
    // Form 4 leaves the gap open in the first text but fills it in the second.
    EXPECT_EQ(text("810200006,4;810200006,4", 9), "登录{0}天|登录9天");
    EXPECT_EQ(text("30048", 80), "等级达到:2转80级|");
    // There is no row 6. The prize must then be an empty one with id 0.
    EXPECT_EQ(PrizeData(6, 1).id(), 0);
}

TEST_F(Activities, AClaimWaitsForItsAnswer) {
    Tell(1, 16);
    PrizeStates::SetCount(Activity_Type::TotalExpend, 10);
    UIManager::instance().OpenAlone("UIRewardActivity", "16");
    client.Advance(0.5f);
    // Tells whether a click really sent a claim, not merely whether the button could be clicked.
    const auto claims = [&] {
        client.Click("RewardUsualPage/Prizes/Take");
        return client.Sent<c2gs_get_active_award>().has_value();
    };
    EXPECT_TRUE(claims());
    // Filling the rows anew must not free a button whose claim is still on its way.
    Raise(UIEventEnum::ActivityRewardStateChange, 16);  // the rows are filled anew
    EXPECT_FALSE(claims());
    gs2c_get_active_award refused;
    refused.set_id(16);
    refused.set_order(1);
    // Any code but 0 is a refusal. It ends the wait, and as prize 1 is still unclaimed, it can be
    // asked for again.
    refused.set_ret_code(1);
    client.Receive(refused);
    EXPECT_TRUE(claims());
    // 15 stays below the 20 of prize 2, so no state changes. The second row must show the new
    // count all the same.
    PrizeStates::SetCount(Activity_Type::TotalExpend, 15);  // reaches nothing more, but is seen
    client.Advance(0.1f);
    EXPECT_NE(client.Text("RewardUsualPage/Prizes(Clone)/Count").find("15"), std::string::npos);
}

TEST_F(Activities, ASinglePaymentCanEarnTheSamePrizeAgain) {
    // Bit 2 is prize 2, the one that the answer below hands over.
    PrizeStates::SetReached(Activity_Type::SinglePaycheck, 0b100);
    gs2c_get_active_award taken;
    taken.set_id(14);
    taken.set_order(2);
    taken.set_ret_code(0);
    client.Receive(taken);
    // Prize 2 goes back to unreached and not to claimed, so another payment can earn it again.
    EXPECT_EQ(States(14), "1n2n3n");
}
}  // namespace

// The rich one has logged in four days and claimed two of the gifts.
TEST(RewardWindow, WhatWaitsIsClaimedThere) {
    PracticeWorld world;
    UIManager::instance().OpenAlone("UIRewardActivity", "11");
    world.Advance(0.5f);
    EXPECT_EQ(world.Text("RewardUsualPage/Title"), "登录有礼");
    // The claimed prizes 1 and 2 stand at the end, so the first row is the gift for three days,
    // which four days have reached.
    EXPECT_EQ(world.Text("RewardUsualPage/Prizes/Text"), "登录3天");
    world.Click("RewardUsualPage/Prizes/Take");
    world.Advance(0.5f);
    // The next gift asks for five days, one more than there are, so its row has no button.
    EXPECT_EQ(world.Text("RewardUsualPage/Prizes/Text"), "登录5天");
    EXPECT_FALSE(world.IsShown("RewardUsualPage/Prizes/Take"));
}

TEST(EventHours, OneRunsOneBeginsSoonAndOneIsOver) {
    PracticeWorld world;
    const auto isOpen = [](Activity_Type type) {
        const auto event = ActivityManager::instance().GetActivity(type);
        return event->state() == ActivityState_Type::Open;
    };
    if (Helpers::DTServerTime().Hour() == 23) GTEST_SKIP();  // tomorrow's are over for today
    // Asserted, because the next line reads through it.
    ASSERT_TRUE(TimingTasks::Current());
    EXPECT_EQ(TimingTasks::Current()->m_Id, static_cast<int32_t>(Activity_Type::Feast));
    EXPECT_TRUE(isOpen(Activity_Type::Feast));
    EXPECT_FALSE(isOpen(Activity_Type::FamTreasure));
    EXPECT_FALSE(isOpen(Activity_Type::ExorciseDemons));
    // Hides the announcement. An event that opens meanwhile must not bring it back, which the
    // check after 61 seconds shows.
    Raise(UIEventEnum::ActivityOpenNotice, false);  // as a dungeon does
    world.Advance(61);
    EXPECT_TRUE(isOpen(Activity_Type::ExorciseDemons));
    EXPECT_FALSE(world.IsShown("ActivityTime/Button"));
    Raise(UIEventEnum::ActivityOpenNotice, true);
    EXPECT_TRUE(world.IsShown("ActivityTime/Button"));
    // Far enough for the feast to end and for the event that was due within the hour to begin.
    world.Advance(45 * 60);
    EXPECT_FALSE(isOpen(Activity_Type::Feast));
    EXPECT_TRUE(isOpen(Activity_Type::KungFu));
}

// The server's answers get lost: no button waits for good.
TEST(RewardWindow, WhatHadNoAnswerCanBeAskedAgain) {
    using enum GameCode;
    const struct {
        const char *activity, *button;
        // Most cases wait for the common claim answer; the others name their own.
        GameCode answer = cmd_gs2c_get_active_award;
    } cases[] = {{"1", "LoginRewardsPage/Take"},
                 {"11", "RewardUsualPage/Prizes/Take"},
                 {"18", "TimeCardPage/Cards/Button", cmd_gs2c_get_time_card_daily_gold},
                 {"28", "ExchangePage/Prizes/Button"},
                 {"38", "HighAwardsPage/GetDailyBtn"},
                 {"707", "SignInPage/Button", cmd_gs2c_get_sign_in_award},
                 {"56", "FireworksPage/Buy/Btn", cmd_gs2c_holiday_get_reward},
                 {"58", "GoldRankingPage/Take", cmd_gs2c_get_activity_rank_reward}};
    PracticeWorld world;
    // With zero deliveries these numbers never arrive. Otherwise they could settle a claim even
    // though its answer is lost.
    world.server.Treat(cmd_gs2c_variant_data_set, {.times = 0});  // which would tell, too
    for (const auto& each : cases) {
        UIManager::instance().OpenAlone("UIRewardActivity", each.activity);
        world.Advance(0.5f);
        const auto isOn = [&] { return world.Find(each.button)->Get<Button>()->IsEnabled(); };
        ASSERT_TRUE(isOn()) << each.button;
        world.server.Treat(each.answer, {.times = 0});
        world.Click(each.button);
        world.Advance(0.5f);
        // Half a second after the click the button is still waiting, so it can't send the claim
        // twice.
        EXPECT_FALSE(isOn()) << each.button;
        // Long enough for the wait to be given up, with no answer of any kind.
        world.Advance(6);
        EXPECT_TRUE(isOn()) << each.button;
    }
}

// The prize came, its answer didn't: the second claim finds that out.
TEST(RewardWindow, WhatWasTakenWithoutAnAnswerIsOfferedOnceMore) {
    using enum GameCode;
    const struct {
        const char *activity, *button;
        GameCode answer;
    } cases[] = {{"11", "RewardUsualPage/Prizes/Take", cmd_gs2c_get_active_award},
                 {"18", "TimeCardPage/Cards/Button", cmd_gs2c_get_time_card_daily_gold}};
    PracticeWorld world;
    world.server.Treat(cmd_gs2c_variant_data_set, {.times = 0});  // which would tell, too
    for (const auto& each : cases) {
        const auto isOffered = [&] {
            return world.IsShown(each.button) && world.Find(each.button)->Get<Button>()->IsEnabled();
        };
        UIManager::instance().OpenAlone("UIRewardActivity", each.activity);
        world.Advance(0.5f);
        world.ClickUnheard(each.button, each.answer);
        // The server has handed the prize over, but the client can't know that and offers it
        // again.
        EXPECT_TRUE(isOffered()) << each.button;
        // This time the answer arrives. For activity 11 it is the code for a prize taken before,
        // which must settle the row as a success would.
        world.Click(each.button);
        world.Advance(0.5f);
        EXPECT_FALSE(isOffered()) << each.button;
    }
}

// It names no prize, and comes late or not at all.
TEST(RewardWindow, WhatWasUsedUpIsRewardedOnce) {
    constexpr int32_t kDrinks = 1001;
    PracticeWorld world;
    const auto claimed = [] {
        const auto activity =
            std::dynamic_pointer_cast<RewardActivityDataBase>(ActivityManager::instance().GetActivity(kDrinks));
        // Counts the prizes already claimed, since the answer itself doesn't say which one it was
        // for.
        return std::ranges::count(activity->prize(), Yet, [](const auto& prize) { return prize->prizeState(); });
    };
    const auto click = [&](float waits) {
        world.Click("UseItemPage/BtnGet");
        world.Advance(waits);
    };
    UIManager::instance().OpenAlone("UIOpenServerActivity", ToText(kDrinks));
    world.Advance(0.5f);
    world.server.Treat(GameCode::cmd_gs2c_use_item_get_reward, {.delay = 6});
    // Waits two seconds beyond the delay, so the late answer has come. It must mark one prize and
    // no second one.
    click(8);
    EXPECT_EQ(claimed(), 1);
    world.server.Treat(GameCode::cmd_gs2c_use_item_get_reward, {.times = 0});
    click(6);
    world.server.Untreat(GameCode::cmd_gs2c_use_item_get_reward);
    // Three clicks, but two prizes: the one whose answer was lost and its repeat count as one.
    click(0.5f);
    EXPECT_EQ(claimed(), 2);
}

// What closes stays in view until its reader leaves it.
TEST(RewardWindow, NobodyIsSentToPayForWhatIsOver) {
    PracticeWorld world(PracticeWorld::Who::New);
    for (const auto& [activity, button] :
         {std::pair("35", "VipDiscountPage/Prizes/Buy"), std::pair("50", "LimitExchangePage/mObjRecharge")}) {
        UIManager::instance().OpenAlone("UIRewardActivity", activity);
        world.Advance(0.5f);
        for (const bool isOpen : {true, false}) {
            // Closed under the reader's eyes. The page stays, but its button must no longer send
            // anybody to pay.
            if (!isOpen) ActivityManager::instance().GetActivity(ReadInt(activity).value_or(0))->Close();
            world.Click(button);
            world.Advance(0.5f);
            EXPECT_EQ(world.IsShown("UICommonHint"), isOpen) << button;
            // Put away, or the next round would find the old hint still on the screen.
            if (isOpen) world.Click("UICommonHint/LeftButton");
        }
    }
}

TEST(RewardWindow, FollowsWhatOpensAndCloses) {
    PracticeWorld world(PracticeWorld::Who::New);
    UIManager::instance().OpenAlone("UIRewardActivity");
    world.Advance(0.5f);
    world.Click("UIRewardActivity/Groups_3");
    gs2c_active_info over;
    over.set_type(2);
    for (const int32_t id : {14, 15}) over.add_ids()->set_id(id);
    // The finger goes down on an entry of the list and stays there while the list changes.
    world.Hold("UIRewardActivity/Activities(Clone)");
    world.link.Send(over);
    world.Advance(0.5f);
    // The list has moved up, so lifting must not choose the entry that now happens to be there.
    world.Lift();  // another one lies under the finger
    world.Advance(0.5f);
    EXPECT_EQ(world.Text("RewardUsualPage/Title"), "单笔充值");  // its reader may finish
    EXPECT_TRUE(world.IsShown("RewardUsualPage/NotOpen"));
    EXPECT_TRUE(world.IsShown("UIRewardActivity/Groups_3"));  // others are there
    // The page may stay open, but the tab's list must no longer hold the two that closed.
    const auto left = ActivityManager::instance().GetTabActivity(ActivityTab_Type::RebateActivity);
    for (const auto& each : left) EXPECT_TRUE(each->id() != 14 && each->id() != 15);
}
