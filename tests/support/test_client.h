#pragma once
#include <google/protobuf/message.h>

#include <optional>

#include "net/game_code.h"
#include "platform/base/math.h"

class SceneObject;

// Runs the client without a window on the sample world, on a clock of its own and with an empty persistent folder.
class TestClient {
public:
    TestClient();
    ~TestClient();

    // Steps the frame loop through so many seconds, 30 frames in each; hours take a moment.
    void Advance(float seconds);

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

    // What a player does and sees. Paths may leave out levels: "UIArena/ChangeBtn" is the nearest ChangeBtn below the
    // nearest UIArena. What is hidden, or covered by something else, can't be touched: that fails with its name.
    void Click(std::string_view path);
    void Drag(std::string_view path, Vector2 units);  // to the right and up
    void Type(std::string_view path, std::string_view text);
    std::string Text(std::string_view path);  // of the label there, mark-up included
    bool IsShown(std::string_view path);
    SceneObject* Find(std::string_view path);  // fails where there is none

    // Whether the id belongs to the message class of this name; the classes are spelled less evenly than the ids.
    static bool IsIdOf(GameCode id, const std::string& messageClass);

private:
    static bool TakeSent(google::protobuf::Message& message);
};
