/*
 * Plays the siege and the worship through the client's windows against the practice server, and
 * checks the countdown by itself on a clock set by hand. Each SiegeTest gets a fresh
 * PracticeWorld. A click or a message takes effect only as the world advances, so a step of time
 * stands between the act and what is expected of it. HeardEvents collects raised events as text,
 * and Take hands them over and empties the store.
 */
#include <gtest/gtest.h>

#include "features/mail/mail_manager.h"
#include "features/siege/citadel_worship_data_mgr.h"
#include "features/siege/new_bastion.h"
#include "features/siege/new_bastion_time.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "framework/time/server_clock.h"
#include "proto/siege.pb.h"
#include "scene/scene_helper.h"
#include "scene/scene_requests.h"
#include "support/heard_events.h"
#include "support/practice_world.h"
#include "support/running_timers.h"
#include "ui/ui_manager.h"
#include "units/unit_records.h"

using namespace ProtoNetWorkMessage;

namespace {
struct SiegeTest : testing::Test {
    // Advances in half seconds until the condition holds, so the default of 60 seconds is at most
    // 120 steps. The condition is asked once more at the end and must therefore change nothing
    // itself.
    template <class F>
    bool Until(const F& applies, int32_t seconds = 60) {
        for (int32_t i = 0; i < seconds * 2 && !applies(); ++i) world.Advance(0.5f);
        return applies();
    }
    static bool IsThere() {
        // The map's type alone isn't enough: the change of scene has to be finished as well.
        return SceneHelper::s_currentMapType() == Map_Type::NewBastion && !SceneHelper::IsChanging();
    }
    PracticeWorld world;
};

// Invited, he takes the flag, holds it, and finds himself among the castellans.
TEST_F(SiegeTest, WhoHoldsTheFlagHoldsTheCity) {
    UIManager::instance().OpenUI("UINewBastion");
    world.Advance(0.5f);
    EXPECT_EQ(world.Text("UINewBastion/ZhanLingLeague"), "半山堂");
    world.Click("UINewBastion/Apply");
    world.Advance(0.5f);
    // The practice server puts the player's own guild last, and only after it has applied.
    EXPECT_EQ(NewBastionManager::instance().ApplyLeagueList.back().league_name, "听雪楼");
    EXPECT_EQ(
        std::ranges::count(NewBastionManager::instance().ApplyLeagueList, "听雪楼", &NewCitadelApplyRank::league_name),
        1);
    UIManager::instance().CloseAllUI();
    // The invitation waits for the siege's hour, hence the long limit. The wait asks for the text
    // as well, since other hints can use the same window.
    ASSERT_TRUE(Until(
        [&] {
            return world.IsShown("UICommonHint/Text") &&
                   world.Text("UICommonHint/Text") == Helpers::Language(303000008);
        },
        700));
    world.Click("UICommonHint/RightButton");
    ASSERT_TRUE(Until(&IsThere));
    EXPECT_TRUE(world.IsShown("UINewBastionInfoface/LeagueGetFlag"));
    EXPECT_TRUE(world.IsShown("Leave/Way"));
    // Starts the walk to the flag and the fight with it; both take their time, so the next wait is
    // generous.
    world.Click("UINewBastionInfoface/Flag");
    ASSERT_TRUE(Until([] { return NewBastionManager::instance().mNowLeagueName == "听雪楼"; }, 240));
    // The result comes when the flag has been held long enough or the siege's hour is over,
    // whichever is first.
    ASSERT_TRUE(Until([&] { return world.IsShown("UIChallengeResult/ScoreLabel"); }, 120));
    EXPECT_EQ(world.Text("UIChallengeResult/ScoreLabel"), Helpers::Language(306400005, "听雪楼"));
    // Asked again because the castellans known so far date from before the victory.
    NewBastionManager::SendOpenMsg();
    world.Advance(0.5f);
    ASSERT_FALSE(NewBastionManager::instance().CurrentHost.empty());
    // As a member of the holding guild the player is listed before the others.
    EXPECT_EQ(NewBastionManager::instance().CurrentHost.front().id, Helpers::playerInfo().m_ID);
    EXPECT_EQ(MailManager::instance().data().front().title, "王城争夺战");  // with the leader's prize
    EXPECT_NE(NewBastionTime::instance().GetState(), NewBastionTime::NewBastionState::Running);
    // The flag's record lasts a day, so it is back with the first guild although the city was won.
    world.PassDays(1);
    NewBastionManager::instance().RequestBastionInfo();
    world.Advance(0.5f);
    EXPECT_EQ(NewBastionManager::instance().mNowLeagueName, "半山堂");  // the next siege begins anew
}

TEST_F(SiegeTest, AVacantOfficeStaysEmptyInTheWindow) {
    UIManager::instance().OpenUI("UINewBastion");
    world.Advance(0.5f);
    gs2c_newcitadel_info message;
    message.set_league_name("半山堂");
    // The nameless one stands in the middle, so the test would notice if the third castellan moved
    // up into the second seat.
    for (const char* name : {"云中客", "", "燕归"}) {
        castellan_info& host = *message.add_host_info();
        // The entry is already added when the size is read, so ids and places run 1, 2, 3.
        host.set_id(message.host_info_size());
        host.set_name(name);
        host.set_level(1);
        host.set_career(1);
        host.set_league_level(message.host_info_size());
    }
    // Sent without a request; it replaces what the server answered when the window opened.
    world.link.Send(message);
    world.Advance(0.3f);
    EXPECT_EQ(world.Text("UINewBastion/PlayerList_2/HostName"), "");
    EXPECT_EQ(world.Text("UINewBastion/PlayerList_3/HostName"), "燕归");
}

TEST_F(SiegeTest, TheCastellanIsWorshippedOnceInEachWay) {
    UIManager::instance().OpenUI("UINewCitadelWorship")->SetCommand("2");
    world.Advance(0.5f);
    EXPECT_EQ(world.Text("UINewCitadelWorship/NameLabel"), "云中客");
    HeardEvents heard;
    heard.On<UIEventEnum::NewMessage>();
    world.Click("UINewCitadelWorship/CoinWorshipBtn");
    world.Advance(0.5f);
    EXPECT_NE(heard.Take().find(Helpers::Language(303902007)), std::string::npos);
    world.Click("UINewCitadelWorship/CoinWorshipBtn");
    world.Advance(0.5f);
    // The first worship used up the day's count and the button is disabled, so not even a refusal
    // is heard.
    EXPECT_EQ(heard.Take(), "");
    // The window stays open over midnight; its button has to come back without being opened again.
    world.PassDays(1);
    world.Click("UINewCitadelWorship/CoinWorshipBtn");
    world.Advance(0.5f);
    EXPECT_NE(heard.Take().find(Helpers::Language(303902007)), std::string::npos);
}

TEST_F(SiegeTest, AWindowClosedBeforeItsAnswerStaysClosed) {
    // The answer is held back for a second. The window closes after 0.4, and the two seconds that
    // follow leave ample time for the answer to arrive.
    world.server.Treat(GameCode::cmd_gs2c_citadel_worship_infos, {.delay = 1});
    const Ref<IUIPanel> window = UIManager::instance().OpenUI("UINewCitadelWorship");
    window->SetCommand("2");
    world.Advance(0.4f);
    UIManager::instance().CloseUI(*window);
    world.Advance(2);
    EXPECT_FALSE(world.IsShown("UINewCitadelWorship"));
}

TEST_F(SiegeTest, ALateAnswerOpensNoWindowOverAnother) {
    world.server.Treat(GameCode::cmd_gs2c_citadel_worship_infos, {.delay = 2});
    // This request is one whose answer may open the window by itself; here another window is
    // opened alone before the answer comes.
    CitadelWorshipDataMgr::instance().ReqCitadelOpen();
    world.Advance(0.5f);
    UIManager::instance().OpenAlone("UIActionHouse");
    world.Advance(3);
    EXPECT_FALSE(world.IsShown("UINewCitadelWorship"));
}

TEST_F(SiegeTest, WhoStaysInTownOnlyHearsOfTheVictor) {
    HeardEvents heard;
    heard.On<UIEventEnum::NewMessage>();
    gs2c_bastion_end end;
    // The player isn't in the siege's map, so a line of news is expected and no result window.
    end.set_league_id(99);
    end.set_league_name("半山堂");
    world.link.Send(end);
    world.Advance(0.5f);
    EXPECT_FALSE(world.IsShown("UIChallengeResult"));
    EXPECT_EQ(heard.Take(), "NewMessage(" + Helpers::Language(306400006, "半山堂") + ")");
    // Without a victor's name the news is that nobody has the city.
    end.set_league_id(0);
    end.set_league_name("");
    world.link.Send(end);
    world.Advance(0.5f);
    EXPECT_EQ(heard.Take(), "NewMessage(" + Helpers::Language(306400001) + ")");
    // The type is set by hand to make the client believe it is in the siege. The end then arrives
    // while the scene is changing, and the result must not follow him out.
    SceneHelper::Current().mapType = Map_Type::NewBastion;
    SceneRequests::TransferShoes(1005, {42, 0, 16}, ShoesUse_Type::MapPos, 0);  // he has just left
    ASSERT_TRUE(Until(&SceneHelper::IsChanging, 5));
    world.link.Send(end);
    world.Advance(8);
    EXPECT_FALSE(world.IsShown("UIChallengeResult"));
}

TEST_F(SiegeTest, WhoComesBackAfterALostLinkLearnsWhoHasTheFlag) {
    // No window is opened and nothing is asked for here: the client has to ask for the flag's
    // holder by itself once the link is back.
    SceneHelper::Current().mapType = Map_Type::NewBastion;
    world.LoseLink();
    world.Advance(1);
    EXPECT_EQ(NewBastionManager::instance().mNowLeagueName, "半山堂");
}

// Wednesday and Saturday evening, looked at on several days: after a siege the next one stands there.
TEST(Siege, TheNextOneIsCountedDownTo) {
    TestClient client;
    // There is no PracticeWorld in this test, so the timers that drive UpdateTime are set up here.
    SceneObject::Create()->Add<RunningTimers>();
    HeardEvents heard;
    heard.On<UIEventEnum::NewBastionWarTime>();
    const auto at = [](int32_t day, int32_t hour, int32_t minute) {
        // The clock takes milliseconds.
        ServerClock::Set(DateTime(2026, 6, day, hour, minute, 0, DateTime::Kind::Local).ToUnixSeconds() * 1000);
    };
    NewBastionTime& time = NewBastionTime::instance();
    // Monday noon is 56 hours before Wednesday at eight, told as 2 days. At 19:10 it is 49
    // minutes, not 50, because a second passes before the text is raised. Wednesday 20:40 is past
    // the end, so Saturday is next, and from Sunday the count runs into the following week.
    const struct {
        int32_t day, hour, minute;  // the first of June 2026 is a Monday
        std::string text;
        int32_t weekday;
    } cases[] = {
        {1, 12, 0, Helpers::Language(303000007, 2), 3},   {3, 18, 30, Helpers::Language(100501000, 1), 3},
        {3, 19, 10, Helpers::Language(100501001, 49), 3}, {3, 20, 5, Helpers::Language(100501003), 3},
        {3, 20, 40, Helpers::Language(303000007, 2), 6},  {7, 9, 0, Helpers::Language(303000007, 3), 3},
    };
    for (const auto& each : cases) {
        at(each.day, each.hour, each.minute);
        time.SetData({3, 6}, "20,0,20,30");
        // Drops what was raised before, so that only the timer's next text is compared.
        heard.Take();
        client.Advance(1.1f);
        EXPECT_EQ(heard.Take(), "NewBastionWarTime(" + each.text + ")") << each.day << " " << each.hour;
        EXPECT_EQ(time.activityWeekDay(), each.weekday);
    }
    // Start and end need four numbers; two are refused.
    EXPECT_THROW(time.SetData({3}, "20,0"), std::runtime_error);
}
}  // namespace
