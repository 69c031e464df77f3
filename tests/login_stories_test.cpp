/*
 * Plays the log-in from the account window to the map against a practice server, and checks what
 * the player reads and where he lands when a step is refused. The fixture fills the server with
 * accounts and roles before the Road starts the client. LogIn, Enter and Hears then act for the
 * player, while Opens and Reaches wait for the window or state that must come next, so a test
 * reads as the order of screens. The ASSERT macros need a function that returns void, as the
 * acting helpers do; they leave that helper, not the whole test.
 */
#include <gtest/gtest.h>

#include "features/login/login_mgr.h"
#include "framework/core/game_events.h"
#include "framework/helpers/helpers.h"
#include "game/game_main.h"
#include "game/game_state.h"
#include "game/local_save.h"
#include "net/frame.h"
#include "net/message_codec.h"
#include "net/network_helper.h"
#include "net/servers.h"
#include "platform/device/preferences.h"
#include "platform/objects/loop.h"
#include "proto/role.pb.h"
#include "support/practice_server.h"
#include "support/road.h"
#include "support/test_client.h"
#include "units/unit_records.h"

using namespace ProtoNetWorkMessage;

// What else happens on the way into the game, played over real links: each refusal has its message and a way on.
class LoginStories : public testing::Test {
protected:
    static constexpr const char *kName = "qingzhou72", *kNewcomer = "newcomer", *kPassword = "secret72";
    static constexpr int32_t kQuiet = 1, kCrowded = 2, kDown = 4;  // servers

    // kName owns two roles on kQuiet, so his way can lead through the choice of a role; kNewcomer
    // owns none and comes to UICreateRole. All of this must be on the server before the emplace,
    // because the Road starts the client.
    LoginStories() {
        server.AddAccount(kName, LocallySaveFile::PasswordSign(kPassword)).lastServer = kQuiet;
        AddRole("青舟", 3);
        AddRole("老周", 60);  // the server keeps it
        server.AddAccount(kNewcomer, LocallySaveFile::PasswordSign(kPassword));
        road.emplace(server);
    }

    void AddRole(const char* name, int32_t level) {
        PracticeRole role;
        role.server = kQuiet;
        role.name = name;
        role.level = level;
        role.career = 2;
        server.AddRole(*server.FindAccount(kName), std::move(role));
    }
    // It stands there, and no dialog lies over it.
    static bool Opens(const char* panel) {
        // The panel is captured by value, and the wait ends with false at its limit of 10, so the
        // caller decides whether that is fatal.
        return Road::Until([=] { return Road::IsOpen(panel) && !Road::IsOpen("UICommonHint"); }, 10);
    }
    static bool Reaches(GameStateEnum state) {
        return Road::Until([=] { return GSM::instance().IsIn(state) && !Road::IsOpen("UILoading"); }, 10);
    }
    // The dialog says so, and the player answers it.
    void Hears(const std::string& text, const std::string& answer = "CenterButton") {
        // The result of the wait is not used: if the text never comes, the assertion below fails
        // and prints what the dialog says instead.
        Road::Until([&] { return Road::IsOpen("UICommonHint") && road->Text("UICommonHint/Text") == text; }, 10);
        ASSERT_EQ(road->Text("UICommonHint/Text"), text);
        road->Click("UICommonHint/" + answer);
    }
    void LogIn(const char* account, const char* password) {
        ASSERT_TRUE(Opens("UILogin"));
        // Both fields are erased first, because the window keeps the last account after a refusal
        // and the new text must not be mixed with it.
        for (const auto& [field, text] : {std::pair("UILogin/Account", account), {"UILogin/Password", password}}) {
            road->Erase(field);
            road->Type(field, text);
        }
        road->Click("UILogin/LoginButton");
    }
    // Begins and ends at UIRecentServer: a click on the row, such as UIChoiceServer/Server4 for
    // kDown, leads back from the list, and only then can Enter be clicked.
    void Enter(int32_t gameServer) {
        ASSERT_TRUE(Opens("UIRecentServer"));
        road->Click("UIRecentServer/Server");
        ASSERT_TRUE(Opens("UIChoiceServer"));
        const std::string row = "UIChoiceServer/Server" + ToText(gameServer);
        if (!road->IsShown(row)) road->Click("UIChoiceServer/Area(Clone)");  // the other region
        road->Click(row);
        ASSERT_TRUE(Opens("UIRecentServer"));
        road->Click("UIRecentServer/Enter");
    }

    TestClient client;
    PracticeServer server;
    std::optional<Road> road;
};

// The refusals leave the player at a window where he can try again; the right password at the end
// proves that the failures before it do not stand in his way.
TEST_F(LoginStories, WrongPasswordsAndTakenAccounts) {
    LogIn(kName, "wrong_one");
    Hears("密码错误");
    ASSERT_TRUE(Opens("UILogin"));
    EXPECT_EQ(road->Text("UILogin/Account/Label"), kName);  // only the password is asked again
    LogIn("nobody_here", kPassword);
    Hears("账号不存在");
    ASSERT_TRUE(Opens("UILogin"));
    road->Click("UILogin/Register");
    ASSERT_TRUE(Opens("UIRegister"));
    road->Type("UIRegister/Name", kName);
    road->Type("UIRegister/Password", kPassword);
    road->Type("UIRegister/CheckPassword", kPassword);
    road->Click("UIRegister/Register");
    Hears("注册失败，请更换账号名再试");
    road->Click("UIRegister/Close");
    LogIn(kName, kPassword);
    EXPECT_TRUE(Opens("UIRecentServer"));
}

TEST_F(LoginStories, CrowdedServersAndThoseThatAreDown) {
    LogIn(kNewcomer, kPassword);
    Enter(kCrowded);
    Hears("服务器繁忙，正在排队\n您排在第 12 位，预计等待 2 分钟");
    // A second click is enough after the queue's notice. The newcomer has no role here, so he gets
    // to UICreateRole.
    road->Click("UIRecentServer/Enter");
    EXPECT_TRUE(Opens("UICreateRole"));
    // Back leads as far as the log-in window, so the account is typed again before the server that
    // is down is tried.
    road->Click("UICreateRole/Back");
    LogIn(kNewcomer, kPassword);
    Enter(kDown);
    Hears("连接已断开，请重新登录");
    EXPECT_TRUE(Opens("UILogin"));
}

TEST_F(LoginStories, TakenNamesAndRolesThatGo) {
    LogIn(kNewcomer, kPassword);
    Enter(kQuiet);
    ASSERT_TRUE(Opens("UICreateRole"));
    // The window proposes a name, so the input is emptied before another one is typed.
    const auto create = [&](const char* name) {
        road->Erase("UICreateRole/Input");
        road->Type("UICreateRole/Input", name);
        road->Click("UICreateRole/Create");
    };
    create("青舟");
    Hears("该名字已被使用");
    create("白鹭");
    ASSERT_TRUE(Reaches(GameStateEnum::Game_Play));
    EXPECT_EQ(Helpers::playerInfo().m_name, "白鹭");

    Raise(GameEventEnum::Game_Logout);
    LogIn(kName, kPassword);
    ASSERT_TRUE(Opens("UIRecentServer"));
    road->Click("UIRecentServer/Enter");
    ASSERT_TRUE(Opens("UIChoiceRole"));
    road->Click("UIChoiceRole/items_2");
    // items_2 is 老周, as the question shows. The first Hears confirms with the right button, the
    // second closes the refusal with the default one in the centre.
    road->Click("UIChoiceRole/items_2/DeleteBtn");
    Hears("确定删除角色“老周”吗？", "RightButton");
    Hears("角色删除失败，请稍后再试");
    road->Click("UIChoiceRole/items_1");
    road->Click("UIChoiceRole/items_1/DeleteBtn");
    Hears("确定删除角色“青舟”吗？", "RightButton");
    // Row 2 is the one to become empty although row 1 was deleted, since the remaining role is
    // expected to move up to the first place.
    ASSERT_TRUE(Road::Until([&] { return !road->IsShown("UIChoiceRole/items_2/Role"); }, 10));
    EXPECT_TRUE(server.FindRole("白鹭", kQuiet));
    EXPECT_FALSE(server.FindRole("青舟", kQuiet));
}

TEST_F(LoginStories, TheRememberedAccountGoesStraightBackToItsRole) {
    LogIn(kName, kPassword);
    ASSERT_TRUE(Opens("UIRecentServer"));
    road->Click("UIRecentServer/Enter");
    ASSERT_TRUE(Opens("UIChoiceRole"));
    // The role shown before any click is 青舟, whom the fixture made with level 3.
    EXPECT_EQ(road->Text("UIChoiceRole/Lv"), "3级");
    road->Click("UIChoiceRole/Enter");
    ASSERT_TRUE(Reaches(GameStateEnum::Game_Play));

    // The order matters: the loop is closed and the single instances are emptied before a new Road
    // begins. The server and what the client has saved live on, which is why UIRecentServer comes
    // without a log-in.
    Loop::Get().Close();
    SingleInstances::EmptyAll();  // as the end of the process does
    road.emplace(server);
    ASSERT_TRUE(Opens("UIRecentServer"));
    road->Click("UIRecentServer/Enter");
    // No UIChoiceRole comes in between this time: the role played last is entered directly.
    ASSERT_TRUE(Reaches(GameStateEnum::Game_Play));
    EXPECT_EQ(Helpers::playerInfo().m_name, "青舟");

    // The one whom he has played since then.
    MapServer::instance().Send(c2gs_return_select_role());
    ASSERT_TRUE(Opens("UIChoiceRole"));
    road->Click("UIChoiceRole/items_2");
    road->Click("UIChoiceRole/Enter");
    ASSERT_TRUE(Reaches(GameStateEnum::Game_Play));
    // Now that 老周 has been played, the same short way must lead to him and no longer to 青舟.
    Raise(GameEventEnum::Game_Logout);
    LogIn(kName, kPassword);
    ASSERT_TRUE(Opens("UIRecentServer"));
    road->Click("UIRecentServer/Enter");
    ASSERT_TRUE(Reaches(GameStateEnum::Game_Play));
    EXPECT_EQ(Helpers::playerInfo().m_name, "老周");

    // Somebody else takes the account.
    gs2c_kick_out message;
    message.set_type(1);
    std::string bytes;
    // The message is framed by hand with its command code and sent as raw bytes, because it comes
    // unasked and answers no request of the client.
    Frame::Append(bytes, static_cast<int32_t>(GameCode::cmd_gs2c_kick_out), EncodeMessage(message));
    server.SendBytes(bytes);
    Hears("您的账号已在其他设备登录");
    EXPECT_TRUE(Opens("UILogin"));
}

TEST_F(LoginStories, TheNextDayHeChoosesARoleAndNeedsNoLogInServerForIt) {
    LogIn(kName, kPassword);
    ASSERT_TRUE(Opens("UIRecentServer"));
    // A remembered role that still exists, but was last used yesterday: only the day speaks
    // against going straight in. Load follows both values so that the client takes them up.
    Preferences::Set("m_LastPlayerId", ToText(server.FindRole("青舟", kQuiet)->id));
    Preferences::Set("m_ClientTime", ToText(DateTime::Now().AddDays(-1).Ticks()));
    LocallySaveFile::instance().Load();
    road->Click("UIRecentServer/Enter");
    ASSERT_TRUE(Opens("UIChoiceRole"));
    // The role window is reached, so a failure of the log-in server no longer concerns the player.
    // The advance gives a dialog time to appear, as its absence is what is checked.
    NetworkHelper::LoginServiceException();
    client.Advance(0.5f);
    EXPECT_FALSE(Road::IsOpen("UICommonHint"));
}

TEST_F(LoginStories, ALogInServerThatIsDownCanBeAskedAgain) {
    // Nothing is expected to answer at port 1, so the first attempt and the retry after it fail
    // alike.
    GameMain::instance()->m_loginPort = 1;
    Hears("网络不可用，请检查网络设置", "RightButton");
    Hears("网络不可用，请检查网络设置", "RightButton");
    const std::string url = Format("{0}:{1}", PracticeServer::kAddress, server.LoginPort());
    // Both the chosen server and the network target are put right while one more dialog is to
    // come; it is the answer to that third one which gets through.
    LoginServerMgr::instance().SetCurrentServer({1, "", url});
    NetworkHelper::Targets().login.port = server.LoginPort();
    Hears("网络不可用，请检查网络设置", "RightButton");
    LogIn(kName, kPassword);
    EXPECT_TRUE(Opens("UIRecentServer"));
}

TEST_F(LoginStories, AQuickAccountPlaysOnAfterALostLink) {
    // Opens would return as soon as the window stands; this waits for the Tourist button in it as
    // well.
    ASSERT_TRUE(Road::Until([&] { return Road::IsOpen("UILogin") && road->IsShown("UILogin/Tourist"); }, 10));
    road->Click("UILogin/Tourist");
    ASSERT_TRUE(Road::Until([] { return Road::IsOpen("UICommonHint"); }, 10));
    road->Click("UICommonHint/CenterButton");
    Enter(kQuiet);
    ASSERT_TRUE(Opens("UICreateRole"));
    road->Click("UICreateRole/Create");  // with the name that is proposed
    ASSERT_TRUE(Reaches(GameStateEnum::Game_Play));

    // The game state is Game_Play before and after the loss, so it cannot tell whether the link
    // has come back; a key other than this one can. The wait is twice as long as elsewhere, 20
    // against 10.
    const int64_t key = NetworkHelper::Targets().key;
    server.CloseLinks();
    EXPECT_TRUE(
        Road::Until([&] { return NetworkHelper::Targets().key != key && !NetworkHelper::IsReconnected(); }, 20));
    EXPECT_TRUE(GSM::instance().IsIn(GameStateEnum::Game_Play));
    EXPECT_FALSE(Road::IsOpen("UICommonHint"));
}
