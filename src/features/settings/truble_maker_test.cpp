/*
 * Walks the report form through its refusals, an accepted report and the pause after the server's
 * answer. Each step leaves the fields as the next one needs them, so the order matters.
 */
#include <gtest/gtest.h>

#include "framework/helpers/helpers.h"
#include "proto/notice.pb.h"
#include "support/heard_events.h"
#include "support/test_client.h"
#include "ui/ui_manager.h"

using namespace ProtoNetWorkMessage;

TEST(TrubleMaker, AReportIsCheckedSentAndFollowedByAPause) {
    TestClient client;
    UIManager::instance().OpenUI("UITrubleMaker");
    client.Advance(0.5f);
    HeardEvents heard;
    heard.On<UIEventEnum::NewMessage>();
    const auto sends = [&] {
        client.Click("UITrubleMaker/Send");
        return client.Sent<c2gs_truble_make>();
    };
    const auto says = [&](int32_t id) { return heard.Take() == "NewMessage(" + Helpers::Language(id) + ")"; };
    EXPECT_FALSE(sends());
    EXPECT_TRUE(says(305600002));
    client.Type("UITrubleMaker/TitleInput", "路");
    EXPECT_FALSE(sends());
    EXPECT_TRUE(says(305600003));
    // Nineteen characters, one short of mLessTextLength. In UTF-8 they take 57 bytes, so a check
    // that counted bytes would let them pass.
    const std::string text = "一二三四五六七八九十一二三四五六七八九";
    client.Type("UITrubleMaker/ContentInput", text);
    EXPECT_FALSE(sends());
    EXPECT_TRUE(says(305600004));
    client.Erase("UITrubleMaker/ContentInput");
    client.Type("UITrubleMaker/ContentInput", text + "十");
    client.Click("UITrubleMaker/Kinds_3");
    client.Click("UITrubleMaker/Stars_2");
    const auto report = sends();
    ASSERT_TRUE(report);
    EXPECT_EQ(report->content(), text + "十");
    EXPECT_EQ(report->type(), 3);
    EXPECT_EQ(report->star(), 2);
    // Drops what the sending itself said, so that it isn't taken for the outcome of a later step.
    heard.Take();

    client.Type("UITrubleMaker/ContentInput", "一");
    client.Receive(gs2c_truble_make());
    EXPECT_NE(client.Text("UITrubleMaker/ContentInput/Label"), "");  // he was writing on
    client.Erase("UITrubleMaker/ContentInput");
    client.Type("UITrubleMaker/ContentInput", text + "十");
    // Now the field holds the sent text again, so this answer does empty the form. It also starts
    // the pause anew: 290 seconds are within its 300, and 11 more make 301.
    client.Receive(gs2c_truble_make());
    heard.Take();
    client.Advance(290);
    EXPECT_FALSE(sends());
    EXPECT_TRUE(says(305600001));
    client.Advance(11);
    EXPECT_FALSE(sends());
    EXPECT_TRUE(says(305600002));  // its fields are empty again
}
