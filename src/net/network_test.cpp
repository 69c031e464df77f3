/*
 * Checks the heart beats, the waiting indicator and the recovery of lost links against a practice
 * server. Two clocks are in play: client.Advance() moves the client's time at once, while Until()
 * lets real time pass for the network threads. Network is enough for tests of timers and dialogs;
 * LostLink adds a connected server and a role with key 77, and its Lose() breaks that link and
 * waits for the attempts to begin.
 */
#include <gtest/gtest.h>

#include <thread>

#include "framework/core/game_events.h"
#include "framework/helpers/helpers.h"
#include "net/action_list.h"
#include "net/message_processer.h"
#include "net/network_check.h"
#include "net/network_helper.h"
#include "net/servers.h"
#include "proto/chat.pb.h"
#include "proto/login.pb.h"
#include "proto/role.pb.h"
#include "support/practice_server.h"
#include "support/test_client.h"
#include "ui/hold_on.h"
#include "ui/ui_common_hint.h"
#include "ui/ui_manager.h"

using namespace ProtoNetWorkMessage;
using namespace std::chrono_literals;

namespace {
struct Network : testing::Test, Tracked {
    TestClient client;
    NetworkCheck& check = *NetworkCheck::instance();
    int returns = 0;  // to the log-in screen

    Network() { Listen(GameEventEnum::Return_Login, this, &Network::OnReturn); }
    ~Network() override {
        // The targets and the panels outlive a test, so they are reset here for the next one.
        NetworkHelper::Targets() = {};
        UIManager::instance().DelAllUI();
    }
    void OnReturn() { ++returns; }

    // Waits for the servers' real threads while the client's own time hardly moves.
    template <class Condition>
    bool Until(Condition isReached) {
        const auto end = std::chrono::steady_clock::now() + 10s;
        while (!isReached() && std::chrono::steady_clock::now() < end) {
            // Each turn sleeps at least 1 ms, so 10 seconds hold at most 10,000 turns, or 2
            // seconds of client time. That is less than the 3 seconds between attempts, so waiting
            // here doesn't bring on the next one from a fresh start.
            client.Advance(0.0002f);
            MessageProcesser::instance().Update();
            std::this_thread::sleep_for(1ms);
        }
        return isReached();
    }
    static bool IsDialogUp() {
        const IUIPanel* dialog = UIManager::instance().GetUI<UICommonHint>();
        return dialog && dialog->IsShow();
    }
    // Sent() takes a message out each time, so this counts the beats since the last call and
    // empties the record.
    int Beats() {
        int count = 0;
        while (client.Sent<c2gs_heart_beat>()) ++count;
        return count;
    }
};

struct LostLink : Network {
    PracticeServer server;
    PracticeRole* role = &server.AddRole(server.AddAccount("a", "s"), {});

    LostLink() {
        role->key = 77;
        NetworkHelper::Targets().game = {PracticeServer::kAddress, server.GamePort()};
        NetworkHelper::Targets().playerId = role->id;
        NetworkHelper::Targets().key = role->key;
        NetworkHelper::GameServiceConnection(PracticeServer::kAddress, server.GamePort());
        // Waits for both ends: the server must have taken the link before CloseLinks() can close
        // it.
        EXPECT_TRUE(Until([&] { return MapServer::instance().IsConnected() && server.LinkCount() == 1; }));
    }
    ~LostLink() override {
        // The threads must end here, while the server still exists: members are destroyed after
        // this body.
        MapServer::instance().DisConnect();
        EXPECT_TRUE(SocketClientConnection::WaitForThreads(5s));
        ActionList::instance().SetGameServer({});  // the last attempt's
    }
    void Lose() {
        server.CloseLinks();
        ASSERT_TRUE(Until([&] { return !MapServer::instance().IsConnected(); }));
        client.Advance(1);
        EXPECT_FALSE(NetworkHelper::IsReconnected());  // the server may still be telling why
        // The closed link starts no attempts by itself here; it takes sending into it for the loss
        // to be reported.
        check.SendHeartBast();
        check.SendHeartBast();
        client.Advance(0.1f);
        EXPECT_TRUE(NetworkHelper::IsReconnected());
    }
};
}  // namespace

TEST_F(Network, BeatsWithoutAnswerShowTheIndicatorAndThenTheDialog) {
    check.StartSendHearttime();
    // Beats go out at 0.1 and 10.1 seconds and the extra one at 8.1. The second wait ends at 18.1,
    // just after this point, and brings up the indicator.
    client.Advance(18);
    EXPECT_EQ(Beats(), 3);  // two in their time and one more for the first without an answer
    EXPECT_FALSE(NetworkHelper::IsHoldOnShown());
    client.Advance(0.5f);
    EXPECT_TRUE(NetworkHelper::IsHoldOnShown());
    client.Receive(gs2c_servertime());
    EXPECT_FALSE(NetworkHelper::IsHoldOnShown());

    // The answer came at 18.5, so the beats at 20.1, 30.1, 40.1 and 50.1 are within the four
    // allowed by 59.5. The fifth, at 60.1, opens the dialog. Until then the indicator is reopened
    // every ten seconds, so its own fifteen never run out.
    client.Advance(41);  // four beats since the answer
    EXPECT_FALSE(IsDialogUp());
    client.Advance(10);
    EXPECT_TRUE(IsDialogUp());
    EXPECT_FALSE(NetworkHelper::IsHoldOnShown());  // it would take the touch that answers
    // Throws away the beats sent so far, so the check below sees new ones only.
    Beats();
    client.Advance(30);
    EXPECT_EQ(Beats(), 0);
}

TEST_F(Network, AnsweredBeatsGoOnQuietly) {
    check.StartSendHearttime();
    for (int i = 0; i < 10; ++i) {
        // Each round lasts 10 seconds and its beat falls 0.1 after the start. The answer at 0.5
        // stops the wait, so no extra beat is added.
        client.Advance(0.5f);
        EXPECT_EQ(Beats(), 1);
        client.Receive(gs2c_servertime());
        client.Advance(9.5f);
    }
    // There is no panel at all, so the indicator wasn't opened even for a moment.
    EXPECT_FALSE(UIManager::instance().GetUI<UIHoldOn>());
}

TEST_F(Network, AnAnswerEndsTheWaitingAlsoForWhoLooksElsewhere) {
    check.StartSendHearttime();
    client.Advance(19);
    ASSERT_TRUE(NetworkHelper::IsHoldOnShown());
    // Turns off the watch but not the beats. The answer must still remove the indicator, which
    // ReceiveHeartbeat() does before it looks at the watch.
    check.CloseHeartbeat();  // as another window does
    client.Receive(gs2c_servertime());
    EXPECT_FALSE(NetworkHelper::IsHoldOnShown());
}

TEST_F(Network, TheIndicatorGivesUpAfterFifteenSeconds) {
    NetworkHelper::OpenHoldOn();
    client.Advance(10);
    NetworkHelper::OpenHoldOn();  // its time starts anew
    // By now 24 seconds have passed since the first opening but 14 since the second. Two more make
    // 16 and go over the limit.
    client.Advance(14);
    EXPECT_FALSE(IsDialogUp());
    client.Advance(2);
    EXPECT_TRUE(IsDialogUp());
    EXPECT_FALSE(NetworkHelper::IsHoldOnShown());
}

TEST_F(Network, ALostLinkToTheLogInServerLeadsBackToTheLogIn) {
    PracticeServer server;
    NetworkHelper::Targets().login = {PracticeServer::kAddress, server.LoginPort()};
    NetworkHelper::LoginServiceConnection();
    ASSERT_TRUE(Until([&] { return server.LinkCount() == 1 && !NetworkHelper::IsHoldOnShown(); }));
    server.CloseLinks();
    ASSERT_TRUE(Until([&] { return !GlobalServer::instance().IsConnected(); }));
    // Sending into the closed link brings out the loss.
    GlobalServer::instance().Send(c2ls_request_game_server_list());
    client.Advance(0.5f);
    EXPECT_FALSE(NetworkHelper::IsReconnected());  // that is for the game server
    // No role key was set in this test, so the answer to the dialog is the way to the log-in.
    client.Click("UICommonHint/CenterButton");
    EXPECT_EQ(returns, 1);
    GlobalServer::instance().DisConnect();
    EXPECT_TRUE(SocketClientConnection::WaitForThreads(5s));
}

TEST_F(LostLink, IsResumedWithTheRolesKey) {
    Lose();
    // Reaches the first attempt, which is due 3 seconds after the loss.
    client.Advance(3);
    EXPECT_TRUE(Until([&] { return !NetworkHelper::IsReconnected(); }));
    EXPECT_TRUE(Until([&] { return NetworkHelper::Targets().key > 77; }));  // a new one for the next time
    EXPECT_TRUE(check.isOpenHeartBeat());
    EXPECT_EQ(returns, 0);
}

TEST_F(LostLink, WaitsForAnAnswerThatIsOnItsWay) {
    server.Treat(GameCode::cmd_gs2c_reconnect, {.delay = 0.5f});
    server.Treat(GameCode::cmd_gs2c_reconnect_key, {.delay = 0.5f});
    Lose();
    client.Advance(3);
    // The server has changed the key while its answers are still held back. Another attempt with
    // 77 would now be refused, so the tick in the next 3 seconds has to let the request stand.
    ASSERT_TRUE(Until([&] { return role->key != 77; }));
    client.Advance(3);
    EXPECT_TRUE(Until([&] { return !NetworkHelper::IsReconnected(); }));
    EXPECT_EQ(returns, 0);
}

TEST_F(LostLink, LeadsBackToTheLogInWhenTheServerRefuses) {
    // The server knows the role by 77, so this key is refused.
    NetworkHelper::Targets().key = 78;
    Lose();
    client.Advance(3);
    EXPECT_TRUE(Until([&] { return returns == 1; }));
    EXPECT_FALSE(NetworkHelper::IsReconnected());
    // Goes past the 31 seconds at which the attempts end: a timer left running would raise a
    // second return.
    client.Advance(40);
    EXPECT_EQ(returns, 1);
}

TEST_F(LostLink, LeadsBackToTheLogInWhenNothingAnswersForHalfAMinute) {
    NetworkHelper::Targets().game.port = 1;
    Lose();
    // Lose() has used up to 0.1 seconds since the loss, so this stops short of the end at 31, and
    // the 2 seconds below pass it.
    client.Advance(30);
    EXPECT_EQ(returns, 0);
    client.Advance(2);
    EXPECT_EQ(returns, 1);
    EXPECT_FALSE(NetworkHelper::IsReconnected());
}

TEST_F(LostLink, WhoIsThrownOutIsToldWhyUntilHeAnswers) {
    gs2c_kick_out elsewhere;
    elsewhere.set_type(1);
    client.Receive(elsewhere);
    server.CloseLinks();
    ASSERT_TRUE(Until([&] { return !MapServer::instance().IsConnected(); }));
    // Six beats are more than the four allowed, but being thrown out turned the watch off. They
    // must neither open the timeout dialog nor start attempts.
    for (int i = 0; i < 6; ++i) check.SendHeartBast();  // his window comes and goes
    client.Advance(60);
    // The loss of the link is reported as well, yet the first reason has to stay on the screen.
    EXPECT_EQ(client.Text("UICommonHint/Text"), Helpers::Language(760038));
    EXPECT_FALSE(NetworkHelper::IsReconnected());
    client.Click("UICommonHint/CenterButton");
    EXPECT_EQ(returns, 1);
}

TEST_F(LostLink, IsNoticedWhenTheServerTakesNothingOrSendsNonsense) {
    server.SendBytes("\xff\xff");
    EXPECT_TRUE(Until([&] { return NetworkHelper::IsReconnected(); }));
    // Stops the attempts of the first half, so the last check can come true only through the
    // second loss.
    NetworkHelper::CloseTimeTask();

    NetworkHelper::GameServiceConnection(PracticeServer::kAddress, server.GamePort());
    ASSERT_TRUE(Until([&] { return MapServer::instance().IsConnected(); }));
    server.Behave({.isReading = false});
    c2gs_chat talk;
    talk.set_msg(std::string(30'000, 'x'));
    // About 30 million bytes, far more than is taken up while the server doesn't read, so the
    // sending side gets stuck and the link is given up.
    for (int i = 0; i < 1000; ++i) MapServer::instance().Send(talk);
    EXPECT_TRUE(Until([&] { return NetworkHelper::IsReconnected(); }));
}
