#pragma once
#include <span>

#include "net/message_processer.h"

// Turns the bytes of one connection into messages and queues them for the main thread.
class MessageCreater {
public:
    explicit MessageCreater(std::shared_ptr<MessageLink> link);

    // Where the next bytes from the socket go; never empty.
    std::span<char> Room();
    // So many bytes were put there. Every whole frame among them is decoded; false when the stream is out of step and
    // nothing more of it can be read.
    bool Added(std::size_t count);

private:
    void TakeBackMessages();
    void ParseMessage(int32_t id, std::string_view body);

    std::shared_ptr<MessageLink> m_link;
    std::vector<char> m_messageArr;
    std::size_t m_messageLength = 0;            // received, and not yet a whole frame
    MessageLink::Messages m_messages;           // decoded just now
    std::vector<MessageLink::Messages> m_pool;  // by handler, to be used again
};
