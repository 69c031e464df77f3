/*
 * Runs the web requests against local servers and checks what comes back, how often, and what is
 * sent or logged. The fixture turns each reply into a line in heard; a test starts a request, lets
 * WaitForAnswers run frames until enough lines are there, and compares them. Downloads, forms,
 * redirects and certificates are covered as well.
 */
#include "net/web_requests.h"

#include <gtest/gtest.h>

#include <chrono>
#include <filesystem>

#include "framework/core/debug_helper.h"
#include "platform/device/files.h"
#include "platform/device/http.h"
#include "platform/objects/scene_object.h"
#include "support/test_client.h"
#include "support/web_server.h"

namespace {
struct WebRequests : testing::Test, Tracked {
    TestClient client;
    WebServer server;
    std::vector<std::string> heard;

    // Gives "200 17" for a good reply and "0  lost" for none at all; the second space is there
    // because the body is empty.
    void TakeReply(HttpReply reply, bool isThrough) {
        heard.push_back(std::to_string(reply.status) + " " + reply.body + (isThrough ? "" : " lost"));
    }
    void TakeAnswer(HttpReply reply) { TakeReply(reply, reply.error.empty()); }

    void WaitForAnswers(std::size_t count) {
        // Real time limits the wait, so a missing answer fails the test after ten seconds instead
        // of hanging it.
        const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(10);
        while (heard.size() < count && std::chrono::steady_clock::now() < end) {
            client.Advance(0.03f);
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        // A few more frames, in which a surplus answer would still show up in the count.
        client.Advance(0.1f);
        EXPECT_EQ(heard.size(), count);  // no answer comes twice
    }
    // The caller sets the request right after this, before the next frame, as Started needs it.
    HttpWorker& Worker() { return *SceneObject::Create("worker")->Add<HttpWorker>(); }
};
}  // namespace

TEST_F(WebRequests, AreAnsweredOnceWhateverHappens) {
    server.Answer("/version", "17");
    server.Answer("/gone", "moved away", 410);
    server.BreakOff("/half", "half a bo");
    // In a test body, this is of the class that TEST_F derives, so the cast names the class that
    // TakeReply belongs to.
    const auto take = Callback(static_cast<WebRequests*>(this), &WebRequests::TakeReply);
    // A refusal such as 410 still came through. The broken-off reply keeps its status and the part
    // that arrived but counts as lost, and an empty address is answered without asking anybody.
    const std::pair<std::string, std::string> cases[] = {
        {server.Url("/version"), "200 17"},          {server.Url("/gone"), "410 moved away"},
        {server.Url("/half"), "200 half a bo lost"}, {"http://127.0.0.1:1/", "0  lost"},
        {"file:///etc/hostname", "0  lost"},         {"", "0  lost"}};
    for (const auto& [url, answer] : cases) {
        heard.clear();
        Worker().SetGetInfo(url, take);
        WaitForAnswers(1);
        EXPECT_EQ(heard.at(0), answer) << url;
    }
}

TEST_F(WebRequests, PostTheirFormAndEndWithTheirOwner) {
    server.Answer("/check", "ok");
    const auto take = Callback(static_cast<WebRequests*>(this), &WebRequests::TakeReply);
    // The value holds & and =, which would split the form if they weren't escaped as %26 and %3D.
    // A field without a value is still sent.
    Worker().SetPostInfo(server.Url("/check"), {{"name", "张三&b=1"}, {"empty", ""}}, take);
    WaitForAnswers(1);
    Worker().SetPostInfo(server.Url("/check"), {}, take);
    WaitForAnswers(2);
    ASSERT_EQ(server.Requests().size(), 2u);
    EXPECT_EQ(server.Requests()[0].method, "POST");
    EXPECT_EQ(server.Requests()[0].body, "name=%E5%BC%A0%E4%B8%89%26b%3D1&empty=");
    // The body is joined to the method: an empty form must still be a POST, with nothing in it.
    EXPECT_EQ(server.Requests()[1].method + server.Requests()[1].body, "POST");

    HttpWorker& left = Worker();
    left.SetGetInfo(server.Url("/check"), take);
    client.Advance(0.04f);
    // Gives the request up by destroying its object. The next worker brings the third answer; a
    // fourth would mean that the abandoned one was still heard.
    left.Object().Destroy();
    Worker().SetGetInfo(server.Url("/check"), take);
    WaitForAnswers(3);
}

TEST_F(WebRequests, TellARefusalFromALostLink) {
    server.Answer("/list", "a;b");
    server.Answer("/empty", "");
    server.Answer("/gone", "moved away", 404);
    // Each of the three callbacks gets its own word, so the line shows which was called; the "!"
    // marks an error text.
    const auto note = [this](const std::string& kind) -> WebRequestData::Answer {
        return {static_cast<Tracked*>(this), [this, kind](const WebRequestResponseData& answer) {
                    heard.push_back(kind + " " + answer.ResponseTxt + (answer.error.empty() ? "" : "!"));
                }};
    };
    const std::pair<std::string, std::string> cases[] = {{server.Url("/list"), "ok a;b"},
                                                         {server.Url("/empty"), "ok "},
                                                         {server.Url("/gone"), "refused moved away"},
                                                         {"http://127.0.0.1:1/", "lost !"}};
    for (const auto& [url, answer] : cases) {
        heard.clear();
        WebRequestMgr::WebRequestGet(this, {url, note("ok"), note("lost"), note("refused")});
        WaitForAnswers(1);
        EXPECT_EQ(heard.at(0), answer) << url;
    }
}

TEST_F(WebRequests, LogTheNamesOfTheirFieldsOnly) {
    DebugHelper::SetLog(true);
    DebugHelper::SetShowInWindow(true);
    // Nothing is waited for, since SetPostInfo writes its lines at once; the last is that of the
    // only field.
    Worker().SetPostInfo(server.Url("/check"), {{"sign", "SECRET"}}, {});
    const std::string line = DebugHelper::Kept(DebugTypeEnum::ResourseLog).back().text;
    DebugHelper::SetShowInWindow(false);
    DebugHelper::SetLog(false);
    EXPECT_EQ(line, "HttpWorker m_form v.Key is ==========sign   v.Value is ===== ***");
}

TEST_F(WebRequests, DownloadOnlyWholeFiles) {
    server.Answer("/pack", std::string(3'000'000, 'x'));
    server.BreakOff("/half", std::string(1000, 'x'));
    const std::string file = Files::PersistentFolder() + "/new/pack";
    const auto take = Callback(static_cast<WebRequests*>(this), &WebRequests::TakeAnswer);
    for (const char* path : {"/half", "/none"}) {
        heard.clear();
        Http::Download(server.Url(path), file, take);
        WaitForAnswers(1);
        // The folder has been made, but neither a broken-off nor a refused download may leave
        // anything in it, not even a part.
        EXPECT_TRUE(std::filesystem::is_empty(Files::PersistentFolder() + "/new")) << path;
    }
    heard.clear();
    Http::Download(server.Url("/pack"), file, take);
    WaitForAnswers(1);
    EXPECT_EQ(std::filesystem::file_size(file), 3'000'000u);
    heard.clear();
    // The pack is a file by now, so no folder can be made in its place. The status shows that the
    // server did answer, though the download counts as lost.
    Http::Download(server.Url("/pack"), file + "/below", take);  // no place for it
    WaitForAnswers(1);
    EXPECT_EQ(heard.at(0), "200  lost");
}

// Who is asked in secret has to show who he is, and can't send the client on into the open.
TEST_F(WebRequests, StayEncryptedWhereTheyBeganSo) {
    const TestAuthority trusted(Files::PersistentFolder() + "/own"), unknown(Files::PersistentFolder() + "/other");
    // One certificate names another address, and one has the right address but comes from an
    // authority that isn't in Http::authorities.
    WebServer safe(trusted.Sign("127.0.0.1")), misnamed(trusted.Sign("127.0.0.2")), stranger(unknown.Sign("127.0.0.1"));
    Http::authorities = trusted.File();
    server.Answer("/list", "in the open");
    server.Redirect("/moved", safe.Url("/list"));
    safe.Answer("/list", "in secret");
    safe.Redirect("/moved", safe.Url("/list"));
    safe.Redirect("/exposed", server.Url("/list"));
    // Going from open to encrypted is followed, the other way ends at the 302. With a wrong
    // certificate no reply is taken, hence status 0.
    const std::pair<std::string, std::string> cases[] = {
        {safe.Url("/list"), "200 in secret"},    {safe.Url("/moved"), "200 in secret"},
        {server.Url("/moved"), "200 in secret"}, {safe.Url("/exposed"), "302  lost"},
        {misnamed.Url("/list"), "0  lost"},      {stranger.Url("/list"), "0  lost"}};
    for (const auto& [url, answer] : cases) {
        heard.clear();
        Http::Get(url, Callback(static_cast<WebRequests*>(this), &WebRequests::TakeAnswer));
        WaitForAnswers(1);
        EXPECT_EQ(heard.at(0), answer) << url;
    }
    // The one request is for /moved; the open /list was never fetched, although /exposed pointed
    // there.
    EXPECT_EQ(server.Requests().size(), 1u);
}
