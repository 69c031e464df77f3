/*
 * Checks how the client deals with a channel's host, with a recorded host in place of the phone
 * and a local web server in place of the one that checks accounts. The first test feeds log-in
 * notices to a listener and waits for the handler that the reply leads to. The others raise report
 * events or ask for the download's progress, and compare what reached the host or was raised in
 * the client.
 */
#include <gmock/gmock.h>

#include "features/analytics/report_manager.h"
#include "features/channel/platform_interface.h"
#include "features/channel/platform_listener.h"
#include "features/updates/resource_download.h"
#include "framework/core/report_events.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "support/heard_events.h"
#include "support/recorded_host.h"
#include "support/road.h"
#include "support/test_client.h"
#include "support/web_server.h"

namespace {
// A phone with a channel's accounts, and the server that checks them.
class ChannelTest : public testing::Test {
protected:
    // The body runs once both members below are built, so host is ready here. Each test gets a new
    // one, and its counts start at 0.
    ChannelTest() { Host::SetServices(host); }

    TestClient client;
    std::shared_ptr<RecordedHost> host = std::make_shared<RecordedHost>();
};
}  // namespace

TEST_F(ChannelTest, AnAccountCountsOnceTheServerHasConfirmedIt) {
    struct Case {
        std::string reply;
        int32_t status;
        std::string outcome;
    };
    // An empty UID in the reply keeps the notice's 5, a filled one replaces it. The status is
    // compared as text, so "01" is refused. An unreadable body gives an empty code, and a reply of
    // 500 gives the message without any code.
    const Case cases[] = {{R"({"Status":"1","UID":""})", 200, "in 5"},
                          {R"({"Status":"1","UID":"9"})", 200, "in 9"},
                          {R"({"Status":"01"})", 200, "out 验证登陆信息错误Code:01"},
                          {"no json", 200, "out 验证登陆信息错误Code:"},
                          {"", 500, "out 验证登陆信息错误"}};
    WebServer web;
    class Asked : public XPlatformListener {
    public:
        Asked(const XPlatformInterface& platform, const std::string& url) : XPlatformListener(platform) {
            // Set after the base constructor, whose Init fills the settings first.
            m_settings.LoginVerify = url;
            m_settings.LoginVerifyKey = "key";
        }
    };
    const XChannelSDKInterface platform;
    std::string outcome;
    Asked listener(platform, web.Url("/verify"));
    listener.LoginSuccessHandler = [&](const XPlatformLoginInfo& account) { outcome = "in " + account.UID; };
    listener.LoginFailedHandler = [&](const std::string& why) { outcome = "out " + why; };
    for (const Case& each : cases) {
        web.Answer("/verify", each.reply, each.status);
        outcome.clear();
        // The second notice follows before the first is answered and makes its number outdated, so
        // only the second may reach a handler.
        listener.Hear("onLoginSuccess", "an older notice, whose answer is dropped");
        listener.Hear("onLoginSuccess", R"({"UID":"5","Token":"t","Sign":"old"})");
        // The reply comes over a real connection, so the test waits until one of the two handlers
        // has filled outcome.
        Road::Until([&] { return !outcome.empty(); });
        EXPECT_EQ(outcome, each.outcome);
    }
    // The notice's own Sign, "old", must have been replaced by the MD5 of UID, token and key: 5, t
    // and key.
    EXPECT_THAT(web.Requests(), testing::Contains(testing::Field(&WebServer::Request::body,
                                                                 testing::HasSubstr(Helpers::GetMD5("5tkey")))));
}

TEST_F(ChannelTest, AnalyticsCountOnceWhatIsCountedOnce) {
    ReportManager::instance().GAInit("app", "7");
    // The repeat for player 1 is dropped, so three events make two reports.
    for (const int64_t player : {1, 1, 2}) Raise(ReportEventEnum::GACustomEvent2, player, "Onclick", "AutoFightClick");
    EXPECT_EQ(host->Count("Event"), 2);
    Raise(ReportEventEnum::QuickEquip, int64_t{1}, 9, 4020921, "QuickEquip");  // for every career
    Raise(ReportEventEnum::QuickEquip, int64_t{1}, 9, 1010521, "QuickEquip");
    Raise(ReportEventEnum::QuickSkill, int64_t{1}, 1, 120201, "QuickSkill");  // another career's
    // One of the three events above goes out: 2 + 1 = 3.
    EXPECT_EQ(host->Count("Event"), 3);
    Raise(ReportEventEnum::GoldPurchurse, "药", 2, 30.0);
    EXPECT_EQ(host->Last("Purchase")->Value("item"), "药(元宝)");
    Raise(ReportEventEnum::LevelChange, 5);  // nobody is in the game
    EXPECT_EQ(host->Count("Level"), 0);
}

TEST_F(ChannelTest, ADownloadIsAskedForOnceAndUnreadableAnswersDontCountAsWhole) {
    HeardEvents heard;
    heard.On<UIEventEnum::DownloadRate>();
    for (int32_t i = 0; i < 2; ++i) ResourceDownloadMgr::instance().GetDownloadProportion();
    client.Advance(0.1f);
    EXPECT_EQ(host->Count("GetDownloadProportion"), 1);
    EXPECT_EQ(heard.Take(), "DownloadRate(57)");
    // Neither answer may raise an event: the Take before has emptied the record, so one would show
    // up in the next.
    for (const char* answer : {"-1", "much"}) ResourceDownloadMgr::OnDownloadProportion(answer);
    EXPECT_EQ(heard.Take(), "");
}
