/*
 * Tests updates from the offer's text to their outcome. The first test looks at the reading of
 * offers alone. The other two run the client's start against a practice login server and a web
 * server that answers the checks, click through the hints, and look at what was installed or kept.
 * Each step waits for its window or state before the next click.
 */
#include <gtest/gtest.h>

#include <filesystem>

#include "features/updates/resource_offer.h"
#include "framework/core/changed_settings.h"
#include "framework/helpers/helpers.h"
#include "game/game_state.h"
#include "game/local_save.h"
#include "platform/assets/assets.h"
#include "platform/device/files.h"
#include "platform/device/http.h"
#include "support/practice_server.h"
#include "support/recorded_host.h"
#include "support/road.h"
#include "support/test_client.h"
#include "support/web_server.h"

namespace {
constexpr const char *kAddress = "/banben/login_version/index.php", *kVersion = "/banben/version/index.php",
                     *kResource = "/banben/resource/index.php";
}  // namespace

TEST(ResourceOffers, NameOnlyFilesThatCanBeUsed) {
    // The empty group between the semicolons is skipped, and the scheme follows the flag: false
    // gives http, true https.
    const auto offer = ResourceOffer::Read("5@new@h1%a.png-b.ogg;;h2%c.xml", false);
    ASSERT_TRUE(offer);
    ASSERT_EQ(offer->files.size(), 3u);
    EXPECT_EQ(offer->files[1].url, "http://h1/b.ogg");
    EXPECT_EQ(offer->files[2].url, "http://h2/c.xml");
    EXPECT_EQ(ResourceOffer::Read("5@@h%a.png", true)->files[0].url, "https://h/a.png");
    // The first four lack parts, the rest fail by a name. One bad name, as in the pair with .png,
    // refuses the good one too.
    for (const char* bad : {"1", "0", "", "5@new", "5@@h%../a.png", "5@@h%/etc/a.png", "5@@h%a.png-.png",
                            "5@@h%a#b.png", "5@@h%a.so", "5@@h%a\\b.png"}) {
        EXPECT_FALSE(ResourceOffer::Read(bad, false)) << bad;
    }
}

// The client fetches another text and starts anew with it; where anything is wrong, the old files serve.
TEST(Updates, TakeTheirPlacesTogetherOrNotAtAll) {
    constexpr int32_t kText = 20023;
    const char* const kList = R"(<root><item head="LanguageDef" value="LanguageDef.bytes" type="2"/></root>)";
    struct Case {
        const char* name;
        void (*spoil)(WebServer& web);
        bool isNew;
    };
    // The last three fail at different points: a 404 is never noted as finished, while the 1000
    // letters come as an ordinary reply and are caught only when Settle has the table read.
    const Case cases[] = {
        {"whole", [](WebServer&) {}, true},
        {"cut off", [](WebServer& web) { web.BreakOff("/LanguageDef.bytes", "half"); }, false},
        {"broken", [](WebServer& web) { web.Answer("/LanguageDef.bytes", std::string(1000, 'x')); }, false},
        {"missing", [](WebServer& web) { web.Answer("/LanguageDef.bytes", "", 404); }, false}};
    for (const Case& each : cases) {
        SCOPED_TRACE(each.name);
        TestClient client;
        PracticeServer server;
        const TestAuthority authority(Files::PersistentFolder() + "/own");
        WebServer web(authority.Sign("127.0.0.1"));  // then all is fetched in secret
        Http::authorities = authority.File();
        // An offer names bare hosts; Read puts the scheme in front, here https because the check
        // server's own address has it.
        const std::string host = web.Url("").substr(std::string("https://").size());
        web.Answer(kAddress, Format("{0}:{1}", PracticeServer::kAddress, server.LoginPort()));
        web.Answer(kVersion, "1");
        web.Answer(kResource, Format("5@new@{0}%LanguageDef.bytes-ResourcePathList.xml", host));
        const auto table = AssetStore::Get().Load<BytesAsset>("LanguageDef");
        ASSERT_TRUE(table);
        // Both wordings take equally many bytes, so the table keeps its size and still reads to
        // its end.
        web.Answer("/LanguageDef.bytes", Replace(table->bytes, "登录验证已失效", "登录验证已过期"));
        web.Answer("/ResourcePathList.xml", kList);
        // Spoiling comes last, because it replaces the good answer given above.
        each.spoil(web);
        ChangedSettings::Set("checkServer", web.Url(""));
        ChangedSettings::Set("checkVersion", "true");
        Road road(server);
        ASSERT_TRUE(
            road.Go({"the question", [] { return TestPlayer().IsShown("UICommonHint/RightButton"); }, nullptr}));
        client.Click("UICommonHint/RightButton");
        // Only a failed update stops for a notice, and the log-in doesn't come until its button is
        // pressed.
        if (!each.isNew) {
            ASSERT_TRUE(
                road.Go({"the notice", [] { return TestPlayer().IsShown("UICommonHint/CenterButton"); }, nullptr}));
            client.Click("UICommonHint/CenterButton");
        }
        ASSERT_TRUE(
            road.Go({"the log-in", [] { return GSM::instance().IsIn(GameStateEnum::LoginServerList); }, nullptr}));
        // Three signs must agree: the text in use, the version noted, and the file in its place.
        EXPECT_EQ(Helpers::Language(kText).find("过期") != std::string::npos, each.isNew);
        EXPECT_EQ(LocallySaveFile::instance().m_resourceVersion == "5", each.isNew);
        EXPECT_EQ(std::filesystem::exists(Files::PersistentFolder() + "/LanguageDef.bytes"), each.isNew);
    }
}

// On a phone a newer package goes to the system's installer, but only a whole one.
TEST(Updates, OnlyAWholePackageIsHandedToTheInstaller) {
    for (const bool isWhole : {true, false}) {
        TestClient client;
        PracticeServer server;
        WebServer web;
        const auto host = std::make_shared<RecordedHost>();
        // With services at hand the client takes the way of a phone; without them it would only
        // open the page and quit.
        Host::SetServices(host);
        web.Answer(kAddress, Format("{0}:{1}", PracticeServer::kAddress, server.LoginPort()));
        web.Answer(kVersion, web.Url("/new.apk"));
        isWhole ? web.Answer("/new.apk", "package") : web.BreakOff("/new.apk", "pack");
        ChangedSettings::Set("checkServer", web.Url(""));
        ChangedSettings::Set("checkVersion", "true");
        Road road(server);
        ASSERT_TRUE(
            road.Go({"the question", [] { return TestPlayer().IsShown("UICommonHint/RightButton"); }, nullptr}));
        client.Click("UICommonHint/RightButton");
        // Either outcome ends the wait; the count must then be 1 for the whole package and 0 for
        // the broken one.
        EXPECT_TRUE(Road::Until(
            [&] { return host->Count("Install") > 0 || client.Text("UICommonHint/Text") == "安装包下载失败"; }));
        EXPECT_EQ(host->Count("Install"), isWhole);
    }
}
