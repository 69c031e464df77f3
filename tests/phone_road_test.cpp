/*
 * Starts the client as it runs on a phone, where it updates its own files and a channel's account
 * takes the place of a typed one. The first test goes through an update and two later starts. The
 * others share a fixture in which RecordedHost plays the channel, WebServer checks the log-in it
 * hands over, and PracticeServer is the game; a log-in has succeeded when UIRecentServer stands
 * there for the right account. Settings and prepared answers are put in place before the Road is
 * made, since that starts the client.
 */
#include <gmock/gmock.h>

#include "features/channel/platform_listener.h"
#include "features/login/login_mgr.h"
#include "framework/core/changed_settings.h"
#include "framework/core/define.h"
#include "framework/helpers/helpers.h"
#include "framework/resources/resource_path.h"
#include "game/game_global_data.h"
#include "game/game_state.h"
#include "game/local_save.h"
#include "game/user_data.h"
#include "platform/device/input.h"
#include "platform/objects/loop.h"
#include "support/practice_server.h"
#include "support/recorded_host.h"
#include "support/road.h"
#include "support/stand_ins.h"
#include "support/test_client.h"
#include "ui/ui_manager.h"
#include "units/unit_records.h"

using testing::EndsWith;

namespace {
// Game_Play alone is not enough, as the loading window can still lie over it.
bool IsInPlay() { return GSM::instance().IsIn(GameStateEnum::Game_Play) && !UIManager::instance().GetUI("UILoading"); }
bool Opens(const char* panel) {
    return Road::Until([=] { return Road::IsOpen(panel) && !Road::IsOpen("UICommonHint"); });
}
}  // namespace

// An old client on a phone: it fetches a new text and a new figure, starts anew with them, and the channel lets the
// player in. The next start has nothing more to fetch.
TEST(PhoneRoad, LeadsThroughAnUpdateAndTheChannelsLogInIntoTheGame) {
    // The text with this id tells the two states apart: 青岚镇 without the update, 青岚镇·灯会 with it.
    constexpr int32_t kTown = 800000001;
    TestClient client;
    PracticeServer server;
    for (const char* setting : {"checkVersion", "useChannelSdk"}) ChangedSettings::Set(setting, "true");
    ChangedSettings::Set("platform", "android");
    const StandIns standIns(server);
    {
        Road road(server);
        // The stages are followed only until the player is in; the check after the block catches
        // the case that they run out before that.
        for (const Road::Stage& stage : StandIns::Stages()) {
            ASSERT_TRUE(road.Go(stage)) << stage.name;
            if (IsInPlay()) break;
        }
    }
    ASSERT_TRUE(IsInPlay());
    EXPECT_EQ(Helpers::Language(kTown), "青岚镇·灯会");
    EXPECT_THAT(ResourcePathHelper::GetPath("ZS01_LV01_BuYi")->Path(), EndsWith("/lantern_clothes.glb"));

    // Only the making of the Road matters here: it is gone when the lambda returns, and the static
    // waits below go on without it.
    const auto startAnew = [&] {
        Loop::Get().Close();
        SingleInstances::EmptyAll();  // as the end of the process does
        const Road road(server);
    };
    startAnew();
    EXPECT_TRUE(Road::Until([] { return Road::IsOpen("UIRecentServer"); }));
    EXPECT_EQ(Helpers::Language(kTown), "青岚镇·灯会");

    // Kept and put back at the end, because ClientVersion is global and outlives this test.
    const std::string version = Define::ClientVersion;
    ChangedSettings::Set("clientVersion", "091");  // a newer client brings files of its own
    startAnew();
    EXPECT_TRUE(Road::Until([] { return Road::IsOpen("UICommonHint"); }));
    // What was downloaded for the older client has to give way, so the text is the one without the
    // update again.
    EXPECT_EQ(Helpers::Language(kTown), "青岚镇");
    Define::ClientVersion = version;
}

// The channel's accounts, and a server that checks them.
class ChannelRoad : public testing::Test {
protected:
    // The account names join the channel's id and the user's: channel 7 and user 123 give 7_@123.
    // Both have a last server, so that their log-in leads to UIRecentServer.
    ChannelRoad() {
        Host::SetServices(host);
        ChangedSettings::Set("useChannelSdk", "true");
        ChangedSettings::Set("platform", "android");
        ChangedSettings::Set("quickLogin", web.Url("/quicklogin"));
        web.Answer("/quicklogin", R"({"status":"success"})");
        for (const char* user : {"7_@123", "7_@456"}) server.AddAccount(user, "").lastServer = 1;
    }
    // The patience is static, and one test shortens it to 0.3. Put back here, it is 5 again even
    // if an assertion leaves that test early.
    ~ChannelRoad() override { ChannelSDKListenerEx::s_patience = 5; }
    // The window alone could still belong to the account before, so the saved name and the id
    // known to the server are compared too.
    bool IsLoggedInAs(const char* account) {
        return Road::Until([&] {
            return Road::IsOpen("UIRecentServer") && LocallySaveFile::instance().data().m_account == account &&
                   GameGlobalData::instance().userData().userId() == server.FindAccount(account)->id;
        });
    }

    TestClient client;
    PracticeServer server;
    WebServer web;
    std::shared_ptr<RecordedHost> host = std::make_shared<RecordedHost>();
};

TEST_F(ChannelRoad, LeadsToTheMapAndBackWhenTheAccountGoes) {
    Road road(server);
    ASSERT_TRUE(IsLoggedInAs("7_@123"));
    // The ampersand in the token a&b must arrive as %26; unescaped, it would end the token and
    // begin another parameter.
    EXPECT_EQ(web.Requests().back().path,
              "/quicklogin?gameid=2000&uid=123&token=a%26b&channelid=7&bigchannelid=300000");
    road.Click("UIRecentServer/Enter");
    ASSERT_TRUE(Opens("UICreateRole"));
    road.Click("UICreateRole/Create");  // with the name that is proposed
    ASSERT_TRUE(Road::Until(IsInPlay));
    const std::string& name = Helpers::playerInfo().m_name;
    for (const char* report : {"CreateRole", "EnterGame"}) {
        ASSERT_EQ(host->Count(report), 1) << report;
        EXPECT_EQ(host->Last(report)->Value("roleName"), name);
    }
    EXPECT_EQ(host->Last("Account")->Value("account"), Format("{0}_{1}", server.FindAccount("7_@123")->id, name));

    // The wait is for the player to drop out of play, so its running out after 0.3 is the good
    // outcome.
    host->LogIn();  // told once more: he plays on
    EXPECT_FALSE(Road::Until([] { return !IsInPlay(); }, 0.3f));
    for (const char* lesson : {"UIGuide/BeginBtn", "UIGuide/OverBtn"}) {
        ASSERT_TRUE(Road::Until([&] { return Road::IsOpen("UIGuide") && client.IsShown(lesson); }));
        road.Click(lesson);
    }
    host->refusals = 1;
    UIManager::instance().OpenAlone("UISystem");
    ASSERT_TRUE(Opens("UISystem"));
    road.Click("UISystem/ChangeServer");  // the channel logs him out
    // Opens does not fit here, because it waits until no UICommonHint is open.
    ASSERT_TRUE(Road::Until([] { return Road::IsOpen("UILogin") && Road::IsOpen("UICommonHint"); }));
    EXPECT_EQ(client.Text("UICommonHint/Text"), "您已取消登录");
    // The other user is set before the dialog is answered, since the answer starts the next
    // log-in.
    host->user = "456";
    road.Click("UICommonHint/CenterButton");
    ASSERT_TRUE(IsLoggedInAs("7_@456"));
    host->user = "123";
    // This time the channel changes the account by itself, with no click in the game.
    host->LogIn("onSwitchAccountSuccess");
    ASSERT_TRUE(IsLoggedInAs("7_@123"));

    Input::Press(Key::Escape, true);  // the channel asks, and he wants to go
    EXPECT_TRUE(Road::Until([] { return Loop::Get().IsQuitting(); }));
    EXPECT_EQ(host->Count("RequestExitRelease"), 1);
    // Input is shared by the whole process, so the key must not stay down for a later test.
    Input::Press(Key::Escape, false);
}

// Each refusal is told, and can be tried again; meanwhile the client goes on.
TEST_F(ChannelRoad, TellsWhyNobodyComesInAndAsksAgain) {
    const char* const kPath = "/quicklogin";
    struct Case {
        std::string text;
        std::function<void()> prepare;
    };
    const Case cases[] = {{"无法连接登录验证服务器，请重试", [&] { web.Answer(kPath, "", 500); }},
                          {"无法连接登录验证服务器，请重试", [&] { web.BreakOff(kPath, "{"); }},
                          {"SDK验证登陆信息错误", [&] { web.Answer(kPath, "no json"); }},
                          {"SDK验证登陆信息错误", [&] { web.Answer(kPath, R"({"status":"Success"})"); }},
                          {"账号已冻结", [&] { web.Answer(kPath, R"({"status":"105","slotErrorMsg":"账号已冻结"})"); }},
                          {"无法连接登录验证服务器，请重试", [&] {
                               // The answer itself would be good, but it is held back for 60 and
                               // the client's patience of 0.3 ends first.
                               ChannelSDKListenerEx::s_patience = 0.3f;
                               web.Answer(kPath, R"({"status":"success"})");
                               web.Delay(kPath, 60);
                           }}};
    host->refusals = 1;
    // Each text is read one round after its case was prepared: round 1 finds the cancelled log-in
    // that refusals = 1 causes, round 2 the text of the first case, and the text of the last case
    // is checked after the loop.
    std::string told = "您已取消登录";
    Road road(server);
    for (const Case& each : cases) {
        ASSERT_TRUE(Road::Until([&] { return Road::IsOpen("UICommonHint"); }));
        EXPECT_EQ(client.Text("UICommonHint/Text"), told);
        each.prepare();
        road.Click("UICommonHint/CenterButton");
        told = each.text;
    }
    ASSERT_TRUE(Road::Until([&] { return Road::IsOpen("UICommonHint"); }));
    EXPECT_EQ(client.Text("UICommonHint/Text"), told);
    // The last case has left a good answer in place, so only patience and delay have to be put
    // right before the final try.
    ChannelSDKListenerEx::s_patience = 5;
    web.Delay(kPath, 0);
    road.Click("UICommonHint/CenterButton");
    EXPECT_TRUE(IsLoggedInAs("7_@123"));
}

TEST_F(ChannelRoad, ALogInWithoutAnAnswerBeginsAnew) {
    // With times = 0 the answer to the log-in does not arrive, and the client has to notice that
    // by itself. Untreat comes before the click, so that the new attempt is answered.
    server.Treat(GameCode::CMD_LS2C_Login_Ret, {.times = 0});
    Road road(server);
    ASSERT_TRUE(Road::Until([] { return Road::IsOpen("UICommonHint"); }));
    server.Untreat(GameCode::CMD_LS2C_Login_Ret);
    road.Click("UICommonHint/CenterButton");
    EXPECT_TRUE(IsLoggedInAs("7_@123"));
}

TEST_F(ChannelRoad, LogsInAtTheServerThatWasChosen) {
    const std::string url = Format("{0}:{1}", PracticeServer::kAddress, server.LoginPort());
    ChangedSettings::Set("serverChoice", "0");
    ChangedSettings::Set("serverListHost", web.Url(""));
    // The raw string is cut in two to put the practice server's address into entry 2. Entry 1
    // leads elsewhere, so the log-in works only with the right choice.
    web.Answer(
        "/lglistserver/getLoginServerList",
        R"({"Groups":[{"Name":"g","Servers":[{"Id":1,"Info":"a","Url":"127.0.0.1:1"},{"Id":2,"Info":"b","Url":")" +
            url + R"("}]}]})");
    // The saved address is what picks "b" from the list; it has to be saved before the Road starts
    // the client.
    LocallySaveFile::instance().SetLastLoginUrl(url);
    LocallySaveFile::instance().Save();
    // The first request for the list is held back, so that the dialog comes and the client must
    // ask again.
    web.Delay("/lglistserver/getLoginServerList", 60);
    Road road(server);
    ASSERT_TRUE(Road::Until([] { return Road::IsOpen("UICommonHint"); }));
    web.Delay("/lglistserver/getLoginServerList", 0);
    road.Click("UICommonHint/CenterButton");  // the list is asked for again
    ASSERT_TRUE(Opens("UILogin"));
    EXPECT_EQ(client.Text("UILogin/CurServer"), "b");
    road.Click("UILogin/LoginBtn_SDK");
    EXPECT_TRUE(IsLoggedInAs("7_@123"));
}
