/*
 * Checks the diagnostic labels through a test client, and the address lookup on the real machine.
 * The ping test goes from no reachable server to a practice server, without restarting the
 * display.
 */
#include "ui/diagnostics.h"

#include <arpa/inet.h>
#include <gtest/gtest.h>

#include <thread>

#include "net/network_helper.h"
#include "platform/device/files.h"
#include "support/practice_server.h"
#include "support/test_client.h"

namespace {
// Game time runs, and the server answers meanwhile in real time.
bool Shows(TestClient& client, const char* label, const std::function<bool(const std::string&)>& isRight) {
    // At most 50 seconds of game time, with at least one real second for the answers.
    for (int i = 0; i < 500; ++i) {
        if (isRight(client.Text(label))) return true;
        client.Advance(0.1f);
        std::this_thread::sleep_for(std::chrono::milliseconds(2));
    }
    return false;
}
}  // namespace

TEST(Diagnostics, TheWayToTheServerIsMeasuredAgainAndAgain) {
    TestClient client;
    ShowDiagnostics();
    client.Advance(0.1f);
    EXPECT_EQ(client.Text("Diagnostics/Ping"), "ping :0");
    const auto isLost = [](const std::string& text) { return text == "ping : 9999"; };
    EXPECT_TRUE(Shows(client, "Diagnostics/Ping", isLost));  // nobody is named yet
    PracticeServer server(Files::PersistentFolder() + "/world.json");
    // Read anew by each Ask, so the next measurement already goes to this server.
    NetworkHelper::Targets().login = {PracticeServer::kAddress, server.LoginPort()};
    EXPECT_TRUE(Shows(client, "Diagnostics/Ping", [&](const std::string& text) { return !isLost(text); }));
}

TEST(Diagnostics, TheFrameRateFollowsTheFrames) {
    TestClient client;
    ShowDiagnostics();
    client.Advance(0.1f);
    EXPECT_EQ(client.Text("Diagnostics/Fps"), "FPS: 0");
    // 1.4 seconds in all, since the label changes only after a full second. Steps of 0.02 make 50
    // frames a second.
    for (int i = 0; i < 70; ++i) Loop::Get().Step(0.02f);
    const auto rate = ReadFloat(client.Text("Diagnostics/Fps").substr(5));
    EXPECT_NEAR(rate.value_or(0), 50, 0.5f);
}

TEST(Diagnostics, TheMachineKnowsItsAddress) {
    in_addr address;
    // An empty text fails here, so the machine needs an IPv4 address.
    EXPECT_EQ(inet_pton(AF_INET, SystemHardInfo::GetClientIP().c_str(), &address), 1);
}
