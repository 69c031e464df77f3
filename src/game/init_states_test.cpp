/*
 * Drives the start through its three stops: a table that can't be read, a missing network address
 * for nothing, and an old client that must be fetched anew.
 */
#include <gmock/gmock.h>

#include <filesystem>

#include "framework/core/define.h"
#include "framework/helpers/helpers.h"
#include "game/game_main.h"
#include "platform/device/files.h"
#include "platform/device/preferences.h"
#include "platform/objects/loop.h"
#include "support/practice_server.h"
#include "support/road.h"
#include "support/test_client.h"
#include "support/web_server.h"

using testing::HasSubstr;

namespace {
// The two stages differ by their button: a dialog offers a choice with a right button, a notice
// has just the one in the centre.
const Road::Stage kDialog{"a dialog", [] { return TestPlayer().IsShown("UICommonHint/RightButton"); }, nullptr};
const Road::Stage kNotice{"a notice", [] { return TestPlayer().IsShown("UICommonHint/CenterButton"); }, nullptr};
}  // namespace

TEST(StartUp, AsksBeforeItGoesOnWithoutItsDataOrWithAnOldClient) {
    TestClient client;
    PracticeServer server;
    WebServer web;
    web.Answer("/address", Format("{0}:{1}", PracticeServer::kAddress, server.LoginPort()));
    web.Answer("/version", "get it at http://127.0.0.1/client");
    Road road(server);
    GameMain::instance()->m_isCheckVersion = true;
    Define::IPCheckWeb = web.Url("/address");
    Define::ClientVersionCheckWeb = web.Url("/version");
    // With the current version stored, the start neither drops the list of updated files nor
    // clears the store. Otherwise the broken entry would be gone before anything read it.
    Preferences::Set("m_Version", Define::ClientVersion);
    // An update left one table that nobody can read.
    const std::string folder = Files::PersistentFolder(), list = folder + "/ResourcePathList.xml";
    // The entry's file is a folder, so opening it as a table fails.
    std::filesystem::create_directory(folder + "/broken");
    Files::Write(list, R"(<root><item head="ItemDef" value="broken" type="1"/></root>)");

    ASSERT_TRUE(road.Go(kDialog));
    EXPECT_EQ(client.Text("UICommonHint/Text"), "游戏数据加载失败");
    // Without the list the retry no longer meets the broken table, which shows that the chain
    // reads the list again.
    std::filesystem::remove(list);
    client.Click("UICommonHint/RightButton");

    ASSERT_TRUE(road.Go(kDialog));
    EXPECT_EQ(client.Text("UICommonHint/Text"), Replace(Helpers::Language(900322), "/n", "\n"));
    EXPECT_EQ(web.Requests().back().body, "ver=090&channel=252&platform=android");
    client.Click("UICommonHint/RightButton");
    ASSERT_TRUE(road.Go(kNotice));
    EXPECT_THAT(client.Text("UICommonHint/Text"), HasSubstr("get it at http://127.0.0.1/client"));
    // The notice alone doesn't end the game; the click below does.
    EXPECT_FALSE(Loop::Get().IsQuitting());
    client.Click("UICommonHint/CenterButton");
    EXPECT_TRUE(Loop::Get().IsQuitting());
}
