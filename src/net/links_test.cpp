#include <gtest/gtest.h>

#include "net/message_creater.h"
#include "net/pending_requests.h"
#include "net/servers.h"
#include "proto/role.pb.h"
#include "support/test_client.h"

using namespace ProtoNetWorkMessage;

TEST(Processers, TakeTheMessageThatTheirIdNames) {
    for (const MessageBuilder* each : MessageBuilder::All()) {
        const std::string& name = each->Example().GetDescriptor()->name();
        EXPECT_TRUE(TestClient::IsIdOf(each->Id(), name)) << name << " handles " << ToText(each->Id());
    }
}

TEST(Links, ServerTimeRunsOnAndGoesBackWithTheHeartBeat) {
    TestClient client;
    gs2c_servertime time;
    time.set_servertime(1'700'000'000'999);
    client.Receive(time);
    client.Advance(10);
    MapServer::instance().SendHeart();
    EXPECT_EQ(client.Sent<c2gs_heart_beat>()->servertime(), 1'700'000'010);
    EXPECT_FALSE(client.Sent<c2gs_heart_beat>());
}

TEST(PendingRequests, BelongToTheRepliesInOrderAndAreGivenUp) {
    TestClient client;
    PendingRequests<int64_t> sold;
    EXPECT_TRUE(sold.AskOnce(7));
    EXPECT_FALSE(sold.AskOnce(7));
    EXPECT_TRUE(sold.AskOnce(8));
    EXPECT_EQ(sold.Answered(), 7);
    EXPECT_TRUE(sold.AskOnce(7));
    client.Advance(6);
    EXPECT_EQ(sold.Answered(), std::nullopt);
    EXPECT_TRUE(sold.AskOnce(7));
    MapServer::instance().DisConnect();
    EXPECT_FALSE(sold.IsWaiting());
}
