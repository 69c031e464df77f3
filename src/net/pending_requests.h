#pragma once
#include <algorithm>
#include <cstdint>
#include <deque>
#include <functional>
#include <initializer_list>
#include <optional>

#include "net/game_code.h"

namespace google::protobuf {
class Message;
}

// What the game asked the game server and has no answer to yet. Many replies don't say what they answer, but they come
// in the order of the requests. One for each kind of reply:
//
//     static PendingRequests<int64_t> s_sold;             // items; gs2c_sell_item answers
//     if (s_sold.AskOnce(item)) MapServer::instance().Send(…);
//     if (auto item = s_sold.Answered()) …                // in the reply's handler
//
// Note ids, never positions in a list. A request is given up with a lost link, and after a few seconds unless
// the link stands still. Then PlayerChanges counts a change, so that whoever shows what can be asked looks again, and a
// button that waited can be pressed once more.
class PendingTime {
public:
    PendingTime();
    bool IsLate() const;
    bool IsOver() const;

private:
    double m_asked;
    int64_t m_connection;
};

void SayTooFast();  // to whoever presses again before the answer has come

template <class Note>
class PendingRequests {
public:
    void Ask(Note note) {
        GiveUp();
        m_last = note;
        m_requests.push_back({std::move(note), {}});
    }
    // For a press: false, with nothing noted and the player told, while the same is being asked. It must not pay twice.
    bool AskOnce(Note note) {
        if (IsWaiting(note)) return SayTooFast(), false;
        Ask(std::move(note));
        return true;
    }
    bool IsWaiting() {
        GiveUp();
        return !m_requests.empty();
    }
    bool IsWaiting(const Note& note) {
        GiveUp();
        return std::any_of(m_requests.begin(), m_requests.end(), [&](const Request& r) { return r.note == note; });
    }
    // The oldest request, which the reply just received belongs to.
    std::optional<Note> Answered() {
        if (!IsWaiting()) return std::nullopt;
        std::optional<Note> note = std::move(m_requests.front().note);
        m_requests.pop_front();
        return note;
    }
    // The same for a reply that counts however late it comes: then it belongs to what was asked last.
    std::optional<Note> AnsweredAtLast() {
        std::optional<Note> note = Answered();
        return note ? note : m_last;
    }

private:
    struct Request {
        Note note;
        PendingTime time;
    };
    void GiveUp() {
        std::erase_if(m_requests, [](const Request& request) { return request.time.IsOver(); });
    }
    std::deque<Request> m_requests;
    std::optional<Note> m_last;
};

// Sends it unless the very same still waits for one of these messages; then the player is told that he was too fast.
// Whatever pays, gives away or names a slot and needs no note goes out like this:
//     SendOnce(request, {GameCode::cmd_gs2c_bag_sell_items});
bool SendOnce(const google::protobuf::Message& request, std::initializer_list<GameCode> answers);
// The same for what has no answer of its own: the next press is a new one once this one has had its effect.
//     SendOnceUntil([=] { return UIHelper::GetItemNumber(item) > before; }, request);
bool SendOnceUntil(std::function<bool()> hasHappened, const google::protobuf::Message& request);
void HearAnswer(GameCode message);  // from the queue of messages, before its handler
