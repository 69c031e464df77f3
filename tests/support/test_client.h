#pragma once
#include <google/protobuf/message.h>

#include <optional>

#include "support/test_player.h"

// Runs the client without a window on the sample world, with fresh managers, a clock of its own and an empty persistent
// folder.
class TestClient : public TestPlayer {
public:
    TestClient();
    ~TestClient();

    // Steps the frame loop through so many seconds, 30 frames in each; hours take a moment.
    void Advance(float seconds);

    // The preferences are those that the next run finds, also when this one is killed.
    static void ForgetUnwritten();

    // The server's message is handled at once.
    void Receive(const google::protobuf::Message& message);

    // The first request of this class that went out and was not asked for yet:
    //     EXPECT_EQ(client.Sent<c2gs_use_item>()->index(), 3);
    //     EXPECT_FALSE(client.Sent<c2gs_use_item>());
    template <class T>
    std::optional<T> Sent() {
        T message;
        return TakeSent(message) ? std::optional(std::move(message)) : std::nullopt;
    }

private:
    static bool TakeSent(google::protobuf::Message& message);
};
