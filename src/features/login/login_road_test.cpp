/*
 * Plays the way from the log-in form to the entry into the game, mostly with answers handed
 * straight to the client, and checks what is sent, saved and shown. The cases also cover refusals,
 * lost answers and late ones. Where a real connection matters, a PracticeServer listens on a local
 * port and Until waits for it. Managers are singletons shared between the cases, so each case sets
 * up the servers, roles or notices that it depends on.
 */
#include <gtest/gtest.h>

#include <thread>

#include "features/channel/sdk_manager.h"
#include "features/login/choice_role_data.h"
#include "features/login/login_mgr.h"
#include "features/login/login_models.h"
#include "features/login/notice_data.h"
#include "features/login/server_data.h"
#include "framework/core/game_events.h"
#include "framework/helpers/helpers.h"
#include "game/game_global_data.h"
#include "game/game_state.h"
#include "game/game_states.h"
#include "game/local_save.h"
#include "game/user_data.h"
#include "net/message_processer.h"
#include "net/network_helper.h"
#include "net/servers.h"
#include "platform/device/input.h"
#include "proto/login.pb.h"
#include "proto/notice.pb.h"
#include "proto/role.pb.h"
#include "support/practice_server.h"
#include "support/test_client.h"
#include "ui/ui_manager.h"

using namespace ProtoNetWorkMessage;

namespace {
struct LoginRoad : testing::Test {
    TestClient client;

    LoginRoad() {
        // The save and the form are singletons as well; without this a case would start with the
        // account of the one before.
        LocallySaveFile::Empty();
        LoginData::Empty();
    }
    void Open(const char* panel) {
        UIManager::instance().OpenUI(panel);
        client.Advance(0.5f);
    }
    // Real links take real time, while the client's own hardly moves.
    template <class Condition>
    bool Until(Condition isReached) {
        const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(10);
        // Each round sleeps at least a millisecond and moves the client by 0.0002 seconds, so ten
        // real seconds are at most 10000 rounds, or two seconds for the client. That keeps its own
        // time limits from running out during the wait.
        while (!isReached() && std::chrono::steady_clock::now() < end) {
            client.Advance(0.0002f);
            MessageProcesser::instance().Update();
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        return isReached();
    }
    // Plays the server's answer to a registration; the sign has a fixed text so that a later
    // request can be traced back to it.
    void Register(const char* account, int32_t type) {
        ls2c_register_ret reply;
        reply.set_account(account);
        reply.set_sign("from the server");
        reply.set_type(type);
        client.Receive(reply);
        client.Advance(0.5f);
    }
};
}  // namespace

TEST_F(LoginRoad, TheFormSendsWhatItShows) {
    LocallySaveFile::instance().SetLoginData("qingzhou", "remembered");
    Open("UILogin");
    client.Click("UILogin/LoginButton");
    const auto sent = client.Sent<c2ls_login_test>();
    // The remembered sign goes out as it is. Signing it again, or signing the asterisks in the
    // field, would give another text.
    EXPECT_EQ(sent->sign(), "remembered");
    EXPECT_EQ(sent->systemtype(), 2);
    NetworkHelper::CloseHoldOn();

    client.Click("UILogin/Password");
    Input::Press(Key::Left, true);
    Input::Press(Key::Left, false);
    client.Type("UILogin/Password", "s");  // the first letter begins a new password, wherever the caret stands
    client.Click("UILogin/LoginButton");
    EXPECT_EQ(client.Sent<c2ls_login_test>()->sign(), LocallySaveFile::PasswordSign("s"));
    NetworkHelper::CloseHoldOn();

    // Another name doesn't take the remembered password along.
    UIManager::instance().DelAllUI();
    // The form outlives the panel, so it is emptied by hand to make the new panel read the save
    // again.
    LoginData::instance() = {};
    Open("UILogin");
    client.Type("UILogin/Account", "x");
    client.Click("UILogin/LoginButton");
    client.Advance(0.5f);
    // Editing the name dropped the remembered sign and no password was typed, so LoginOnClick
    // stops at its own check and nothing is sent.
    EXPECT_FALSE(client.Sent<c2ls_login_test>());
    client.Click("UICommonHint/CenterButton");

    // After a refusal the screen is new, and empty where nothing is remembered.
    LocallySaveFile::instance().SetLoginData("qingzhou", "");
    UIManager::instance().DelAllUI();
    // A new panel runs Started again, which clears the typed password; with an empty sign in the
    // save nothing is left to log in with.
    Open("UILogin");
    client.Click("UILogin/LoginButton");
    client.Advance(0.5f);
    EXPECT_FALSE(client.Sent<c2ls_login_test>());
    EXPECT_EQ(client.Text("UICommonHint/Text"), Helpers::Language(10118));
}

TEST_F(LoginRoad, NobodyLogsInWithoutTheTerms) {
    LocallySaveFile::instance().SetLoginData("qingzhou", "remembered");
    Open("UILogin");
    // The terms count as accepted in an emptied save, so one click takes the consent back.
    client.Click("UILogin/gou");
    client.Type("UILogin/Password", "s");
    // The button is switched off by now, but the return key reaches LoginOnClick all the same, and
    // the check there has to hold.
    Input::Press(Key::Return, true);
    client.Advance(0.5f);
    EXPECT_TRUE(client.IsShown("UICommonHint/Text"));
    EXPECT_FALSE(client.Sent<c2ls_login_test>());
    EXPECT_FALSE(LocallySaveFile::instance().m_bAgreement);
}

TEST_F(LoginRoad, AQuickAccountIsKeptAndLogsInWithTheServersSign) {
    Open("UILogin");
    // Set by hand in place of a click on the quick registration, which would have left its
    // password here.
    LoginData::instance().m_registerPassword = "abc123";
    Register("device", 1);
    EXPECT_EQ(LocallySaveFile::instance().data().m_account, "device");
    // Two signs are in play: the save gets the one made from the registered password, for later
    // log-ins, while the request that follows carries the server's.
    EXPECT_EQ(LocallySaveFile::instance().data().m_passwordSign, LocallySaveFile::PasswordSign("abc123"));
    EXPECT_EQ(client.Text("UILogin/Account/Label"), "device");
    client.Click("UICommonHint/CenterButton");
    const auto sent = client.Sent<c2ls_login_test>();
    EXPECT_EQ(sent->sign(), "from the server");
    // The typed log-in in the first case carries this field; the one after a quick registration
    // must leave it out.
    EXPECT_FALSE(sent->has_systemtype());
}

TEST_F(LoginRoad, ANewAccountStandsThereAlsoWithoutAnAnswer) {
    Open("UIRegister");
    client.Type("UIRegister/Name", "qingzhou");
    client.Type("UIRegister/Password", "secret");
    client.Type("UIRegister/CheckPassword", "secret");
    client.Click("UIRegister/Register");
    // No answer has come, so the name and password survive in LoginData alone. The new form finds
    // its account empty and a registered one waiting, and takes that over.
    UIManager::instance().DelAllUI();
    Open("UILogin");
    client.Click("UILogin/LoginButton");
    const auto sent = client.Sent<c2ls_login_test>();
    EXPECT_EQ(sent->account(), "qingzhou");
    EXPECT_EQ(sent->sign(), LocallySaveFile::PasswordSign("secret"));
}

TEST_F(LoginRoad, ARoleThatStaysAfterARefusedDeletionKeepsItsTime) {
    const auto role = [](auto* list, int64_t id) {
        user_player_data* entry = list->Add();
        entry->set_player_id(id);
        entry->set_name("n");
        entry->set_career(1);
    };
    LocallySaveFile& save = LocallySaveFile::instance();
    // Role 2 has the later time, which is why it comes first in the list below.
    save.SetTime(1, DateTime(2026, 1, 1));
    save.SetTime(2, DateTime(2026, 1, 2));
    ChoiceRoleData::instance().Init({{.id = 1, .career = 1}, {.id = 2, .career = 1}});
    EXPECT_EQ(ChoiceRoleData::instance().Get(0)->id, 2);  // played last

    gs2c_delete_player_ret reply;
    // A code other than 0 refuses the deletion: the role stays, and losing its time would change
    // its place in the order.
    reply.set_ret_code(1);
    client.Receive(reply);
    EXPECT_EQ(save.GetTime(2), DateTime(2026, 1, 2));
    reply.set_ret_code(0);
    // After a successful deletion the list holds role 1 alone, so the time of role 2 goes back to
    // the empty DateTime and that of role 1 stays.
    role(reply.mutable_player_list(), 1);
    client.Receive(reply);
    EXPECT_EQ(save.GetTime(2), DateTime());
    EXPECT_EQ(save.GetTime(1), DateTime(2026, 1, 1));
}

TEST_F(LoginRoad, EveryRoleHasItsPlaceAndItsLevel) {
    std::vector<RoleData> roles;
    // The level equals the id, so the level on the screen tells which of the nine roles a place
    // belongs to.
    for (int32_t i = 1; i <= 9; ++i) roles.push_back({i, "n", i, 1, 1});
    ChoiceRoleData::instance().Init(roles);
    Open("UIChoiceRole");
    // Nine roles don't fit at once; the drag brings the later places into view.
    client.Drag("UIChoiceRole/items_3", {0, 500});
    client.Advance(1);
    client.Click("UIChoiceRole/items_1(Clone)");
    // Level 5 means that the clicked copy stands for the fifth role.
    EXPECT_EQ(client.Text("UIChoiceRole/Lv"), Helpers::GetTransmigrationLevel(5, true));

    ChoiceRoleData::instance().Init({roles[0]});
    UIManager::instance().OpenUI("UIChoiceRole");
    client.Advance(0.5f);
    EXPECT_EQ(client.Text("UIChoiceRole/Lv"), Helpers::GetTransmigrationLevel(1, true));
    // With one role left the place that belongs to the panel stays, though empty, while the copies
    // made for the longer list must go.
    EXPECT_TRUE(client.IsShown("UIChoiceRole/items_4"));
    EXPECT_FALSE(client.IsShown("UIChoiceRole/items_1(Clone)"));
}

TEST_F(LoginRoad, ANameOfHisOwnStaysWhateverElseHeChooses) {
    const char* const kName = "UICreateRole/Input/Label";
    Open("UICreateRole");
    const std::string proposed = client.Text(kName);
    client.Click("UICreateRole/selections_1");
    // As long as the player hasn't typed a name, another selection brings another proposal.
    EXPECT_NE(client.Text(kName), proposed);
    client.Type("UICreateRole/Input", "青舟");
    client.Click("UICreateRole/selections_2");
    // From here on the name is the player's own, and a further selection must not replace it.
    EXPECT_EQ(client.Text(kName), "青舟");
}

TEST_F(LoginRoad, AnAnnouncementIsReadAsItIsListed) {
    ls2c_announcement message;
    for (const char* title : {"a", "b", "c"}) {
        announcement_info& each = *message.add_announcement_list();
        each.set_type(0);
        each.set_title(title);
        each.set_announcement(title);
    }
    client.Receive(message);
    Open("UINotice");
    // Takes "a" out while the panel still lists a, b and c. The second row must read "b"; looking
    // up its index in the new list of b and c would give "c".
    message.mutable_announcement_list()->DeleteSubrange(0, 1);
    client.Receive(message);
    client.Click("UINotice/items(Clone)");
    EXPECT_EQ(client.Text("UINotice/Content"), "b");
}

TEST_F(LoginRoad, TheFigureGoesWithTheRoleChoice) {
    LoginModelManager& models = LoginModelManager::instance();
    models.PreLoadBeforeEnter();
    ChoiceRoleData::instance().Init({{.id = 1, .name = "n", .level = 1, .career = 1, .sex = 1}});
    Open("UIChoiceRole");
    // Key 11 is sex 1 × 10 + class 1, the role set up above.
    ASSERT_TRUE(models.GetCurrentDragCareer(11)->IsActive());
    UIManager::instance().DelAllUI();
    // The figures survive scene changes and don't belong to the panel, so they have to be switched
    // off when it is deleted.
    EXPECT_FALSE(models.GetCurrentDragCareer(11)->IsActive());
}

TEST_F(LoginRoad, ALateAnswerTakesTheDialogAway) {
    NetworkHelper::OpenHoldOn();
    // Long enough for the wait to end in a dialog, as the next line makes sure.
    client.Advance(17);
    ASSERT_TRUE(client.IsShown("UICommonHint/CenterButton"));
    // An empty list will do: it is the arrival of the answer that must close the dialog.
    client.Receive(ls2c_gameserverlist_ret());
    client.Advance(0.5f);
    EXPECT_FALSE(client.IsShown("UICommonHint/CenterButton"));
}

TEST_F(LoginRoad, TheHintOfANewServerGoesWithItsReason) {
    ServerDataManager& servers = ServerDataManager::instance();
    servers.Init({{.id = 1, .name = "old", .areaName = "a"}, {.id = 2, .name = "new", .isNew = true, .areaName = "a"}},
                 1);
    Open("UIRecentServer");
    EXPECT_EQ(client.Text("UIRecentServer/NewServerHint"), Helpers::Language(20034, "new"));
    // Choosing the new server removes the reason for the hint, which must be gone when the panel
    // is shown again.
    servers.SetChoiceServer(servers.NewServerList().front());
    UIManager::instance().OpenUI("UIRecentServer");
    EXPECT_FALSE(client.IsShown("UIRecentServer/NewServerHint"));
}

TEST_F(LoginRoad, BeginsWithTheServerThatLetThePlayerInLast) {
    // Id 2 stands in both groups with different addresses, so a search by id would find "b" where
    // "c" is meant; it also makes the count 2, not 3.
    const ServerListResponse list{{{"first", {{1, "a", "h:1"}, {2, "b", "h:2"}}}, {"second", {{2, "c", "h:3"}}}}};
    // A saved address picks its server; one that is no longer listed and an empty one both fall
    // back to the first.
    for (const auto& [last, expected] : {std::pair("h:3", "c"), {"h:9", "a"}, {"", "a"}}) {
        LocallySaveFile::instance().SetLastLoginUrl(last);
        LoginServerMgr::instance().UpdateServerList(list);
        EXPECT_EQ(LoginServerMgr::instance().CurrentServer()->Info, expected) << last;
        EXPECT_EQ(LoginServerMgr::instance().ServerCount(), 2u);
    }
}

TEST_F(LoginRoad, TheLogInGoesToTheServerThatWasPicked) {
    PracticeServer server;
    const std::string url = Format("{0}:{1}", PracticeServer::kAddress, server.LoginPort());
    LoginServerMgr::instance().UpdateServerList(
        {{{"first", {{1, "elsewhere", "127.0.0.1:1"}}}, {"second", {{2, "a", "127.0.0.1:2"}, {3, "b", url}}}}});
    Open("UILogin");
    EXPECT_EQ(client.Text("UILogin/CurServer"), "elsewhere");
    client.Click("UILogin/ServerBar");
    client.Advance(0.5f);
    // The copy of the group row is the second group, and the copy of the server row is the second
    // server in it, which is "b".
    client.Click("UILogin/GroupList/Groups(Clone)");
    client.Click("UILogin/ServerList/server(Clone)");
    EXPECT_EQ(client.Text("UILogin/CurServer"), "b");
    client.Click("UILogin/ServerBar");
    client.Advance(0.5f);
    // The picker opens on the first group again, and its one server isn't the chosen one, so the
    // mark must not show there.
    EXPECT_FALSE(client.IsShown("UILogin/ServerList/server/On"));
    client.Click("UILogin/GroupList/Groups(Clone)");
    EXPECT_TRUE(client.IsShown("UILogin/ServerList/server(Clone)/On"));
    client.Click("UILogin/ServerList/server(Clone)");
    client.Type("UILogin/Account", "a");
    client.Type("UILogin/Password", "s");
    client.Click("UILogin/LoginButton");
    // Picking a server opens no link; the log-in's request does, and it has to lead to the picked
    // one.
    EXPECT_TRUE(Until([&] { return server.LinkCount() == 1; }));
}

TEST_F(LoginRoad, ADeadServerLeavesTheWayToAnother) {
    // Two servers are needed, since a click on the bar opens the picker from two on.
    LoginServerMgr::instance().UpdateServerList({{{"g", {{1, "down", "127.0.0.1:1"}, {2, "up", "127.0.0.1:2"}}}}});
    Open("UILogin");
    client.Type("UILogin/Account", "a");
    client.Type("UILogin/Password", "s");
    client.Click("UILogin/LoginButton");
    // The failed connection takes real time, hence the wait for the dialog.
    ASSERT_TRUE(Until([&] { return client.IsShown("UICommonHint/Text"); }));
    client.Advance(0.5f);
    client.Click("UICommonHint/CenterButton");
    client.Advance(0.5f);
    client.Click("UILogin/ServerBar");
    EXPECT_TRUE(client.IsShown("UILogin/GroupList"));
}

// Wherever he came from: the entry may also begin with a new role, or without the choice.
TEST_F(LoginRoad, ARefusedEntryLeavesTheRolesAlone) {
    LoginModelManager::instance().PreLoadBeforeEnter();
    // Keeps the first announcement from opening over the panels under test.
    NoticeDataManager::instance().m_first = false;
    GameStateData phases;
    // Ten steps make one second for the client, with the game's state machine updated before each.
    const auto play = [&](int32_t steps) {
        for (; steps > 0; --steps) {
            GSM::instance().Update(phases);
            client.Advance(0.1f);
        }
    };
    for (const auto& [state, panel] :
         {std::pair(GameStateEnum::Create_Role, "UICreateRole"), {GameStateEnum::Recent_Server, "UIRecentServer"}}) {
        // Set up anew in each round, so that both begin with one role and the choice has something
        // to show.
        ChoiceRoleData::instance().Init({{.id = 1, .name = "n", .level = 1, .career = 1, .sex = 1}});
        GoTo(state);
        play(10);
        gs2c_enter_game_ret refusal;
        // A role state of 1 stands for a refused entry here; the player must end at the choice of
        // roles, whichever panel the entry began from.
        refusal.set_rolestate(1);
        client.Receive(refusal);
        play(5);
        client.Click("UICommonHint/CenterButton");
        play(10);
        EXPECT_TRUE(client.IsShown("UIChoiceRole"));
        EXPECT_FALSE(client.IsShown(panel)) << panel;
    }
}

// Its name would be taken by now.
TEST_F(LoginRoad, ANewRoleWhoseEntryWasLostStandsInTheChoice) {
    LoginModelManager::instance().PreLoadBeforeEnter();
    GameStateData phases;
    const auto play = [&] {
        for (int32_t steps = 10; steps > 0; --steps) {
            GSM::instance().Update(phases);
            client.Advance(0.1f);
        }
    };
    // Without any roles the new one can have come into the choice through the server's answer
    // alone.
    ChoiceRoleData::instance().Init({});
    GoTo(GameStateEnum::Create_Role);
    play();
    gs2c_create_player_ret created;
    created.set_ret_code(0);
    created.mutable_player()->set_player_id(7);
    created.mutable_player()->set_name("青舟");
    created.mutable_player()->set_career(1);
    client.Receive(created);
    // Breaks the entry off right after the role was created, before any answer to it.
    client.Receive(gs2c_reconnect());
    play();
    EXPECT_EQ(client.Text("UIChoiceRole/RoleName"), "青舟");
}

TEST_F(LoginRoad, TheAnnouncementWaitsForWhoLooksElsewhere) {
    NoticeDataManager::instance().m_first = true;
    NoticeDataManager::instance().notice = {{.title = "a"}};
    Open("UIRecentServer");
    UIManager::instance().CloseAllUI();
    // The panel was closed after half a second, and its announcement must not open over whatever
    // came next.
    client.Advance(3);
    EXPECT_FALSE(client.IsShown("UINotice"));
    Open("UIRecentServer");
    // With the half second in Open this makes 2.5 seconds on the panel, enough for the
    // announcement to appear.
    client.Advance(2);
    EXPECT_TRUE(client.IsShown("UINotice"));
    EXPECT_FALSE(client.IsShown("UIRecentServer/BurstParticle"));

    UIManager::instance().CloseAllUI();
    client.Receive(gs2c_announcement());  // nothing to read
    client.Advance(0.5f);
    EXPECT_FALSE(client.IsShown("UINotice"));
}

TEST_F(LoginRoad, AChannelsAccountWaitsForTheLink) {
    PracticeServer server;
    // Makes sure that no link is left from an earlier case, so the request has to wait for a new
    // one.
    GlobalServer::instance().DisConnect();
    // Init makes the manager listen for VerifyLogin; without it the event below would go unheard.
    LoginMgr::instance().Init();
    LoginServerMgr::instance().UpdateServerList(
        {{{"g", {{1, "s", Format("{0}:{1}", PracticeServer::kAddress, server.LoginPort())}}}}});
    const PracticeAccount& account = server.AddAccount("7_@123", "token");
    ASSERT_NE(GameGlobalData::instance().userData().userId(), account.id);  // nobody is logged in yet
    Raise(GameEventEnum::VerifyLogin, SDKLoginInfo{"7_@123", "token"}, 300, 7);
    // The user id arrives after connecting and logging in, both over a real link, so it shows that
    // the waiting request was sent.
    EXPECT_TRUE(Until([&] { return GameGlobalData::instance().userData().userId() == account.id; }));
    EXPECT_EQ(LocallySaveFile::instance().data().m_account, "7_@123");
    // Takes the listeners off again, so that the singleton doesn't react to events in other cases.
    LoginMgr::instance().DeInit();
}
