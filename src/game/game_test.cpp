/*
 * Plays the client against a practice server and checks what happens around the log-in screen: the
 * back key, a link lost for good, a repeated pause and the server's run type. Each test first
 * takes the road to the log-in stage, which waits for a condition and not for a fixed time, and
 * only then acts.
 */
#include "game/game.h"

#include <gtest/gtest.h>

#include "framework/core/game_events.h"
#include "framework/helpers/helpers.h"
#include "framework/time/server_clock.h"
#include "net/network_helper.h"
#include "net/servers.h"
#include "platform/device/host.h"
#include "platform/device/input.h"
#include "platform/objects/loop.h"
#include "support/practice_server.h"
#include "support/road.h"
#include "support/test_client.h"

namespace {
struct GameTest : testing::Test {
    TestClient client;
    PracticeServer server;
    Road road{server};

    // Once the link to its server stands: until then nothing can be touched.
    const Road::Stage login{
        "the log-in screen",
        [] { return TestPlayer().IsShown("UILogin/LoginButton") && !NetworkHelper::IsHoldOnShown(); }, nullptr};
    // Down and up each get 0.2 seconds, so the client meets them as two separate states of the
    // key.
    void PressBack() {
        for (const bool isDown : {true, false}) {
            Input::Press(Key::Escape, isDown);
            client.Advance(0.2f);
        }
    }
};
}  // namespace

TEST_F(GameTest, APhonesBackKeyAsksBeforeItEndsTheGame) {
    ASSERT_TRUE(road.Go(login));
    PressBack();
    // The platform isn't set to Android yet, so the same key must open nothing.
    EXPECT_FALSE(client.IsShown("UICommonHint/Text"));
    Host::platform = PlatformKind::Android;
    PressBack();
    EXPECT_EQ(client.Text("UICommonHint/Text"), Helpers::Language(70367));
    // The left button keeps the game running. The key is then pressed again to show that the
    // question returns, and the right button ends the game.
    client.Click("UICommonHint/LeftButton");
    EXPECT_FALSE(client.IsShown("UICommonHint/Text"));
    PressBack();
    client.Click("UICommonHint/RightButton");
    EXPECT_TRUE(Loop::Get().IsQuitting());
}

TEST_F(GameTest, WhoseLinkIsLostForGoodHearsWhyHeStandsAtTheLogIn) {
    ASSERT_TRUE(road.Go(login));
    NetworkHelper::NotResumed();
    client.Advance(0.5f);
    ASSERT_TRUE(road.Go({"the sentence", [] { return TestPlayer().IsShown("UICommonHint/CenterButton"); }, nullptr}));
    EXPECT_EQ(client.Text("UICommonHint/Text"), Helpers::Language(404023));
    client.Click("UICommonHint/CenterButton");
    EXPECT_TRUE(road.Go(login));
    // The reason is told once and must not come back with the log-in screen.
    EXPECT_FALSE(client.IsShown("UICommonHint/Text"));
}

TEST_F(GameTest, APauseThatIsToldTwiceIsStillAPause) {
    ASSERT_TRUE(road.Go(login));
    NetworkHelper::GameServiceConnection(PracticeServer::kAddress, server.GamePort());
    ASSERT_TRUE(road.Go({"the link", [] { return MapServer::instance().IsConnected(); }, nullptr}));
    // One is far below the limit checked at the end, so passing it needs a time from the server.
    ServerClock::Set(1);
    Loop::Get().Pause(true);
    Loop::Get().Pause(true);
    // The link beats by itself now; the answer brings the server's clock.
    EXPECT_TRUE(road.Go({"an answer", [] { return ServerClock::Milliseconds() > 1'000'000'000; }, nullptr}));
}

TEST_F(GameTest, KeepsHowTheServerRunsWhateverElseItSays) {
    ASSERT_TRUE(road.Go(login));
    // The run type must still be REVIEW after each of these values.
    for (const int32_t type : {2, 3, -1}) {
        Raise(GameEventEnum::Login_GameServer, type);
        EXPECT_EQ(Game::GSRuntimeType, EGSRuntimeType::REVIEW) << type;
    }
}
