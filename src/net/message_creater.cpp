/*
 * Received bytes gather at the front of one fixed buffer. The caller writes into Room() and then
 * tells Added() how many came, which cuts off the whole frames, decodes them and passes the
 * messages to MessageProcesser as one batch. The incomplete rest moves to the front and waits for
 * the next call. Message objects come back through the link's done list and refill the pools, one
 * per builder, before new frames are decoded.
 */
#include "net/message_creater.h"

#include <google/protobuf/message.h>

#include "framework/core/debug_helper.h"
#include "net/frame.h"
#include "net/message_codec.h"

namespace {
constexpr std::size_t kBufferSize = 128 * 1024;  // what waits is less than one frame, so there is always room
static_assert(kBufferSize > 2 * Frame::kLongest);
}  // namespace

MessageCreater::MessageCreater(std::shared_ptr<MessageLink> link)
    : m_link(std::move(link)), m_messageArr(kBufferSize), m_pool(MessageBuilder::All().size()) {}

std::span<char> MessageCreater::Room() { return std::span(m_messageArr).subspan(m_messageLength); }

bool MessageCreater::Added(std::size_t count) {
    // Goes first, so the objects the main thread is done with can serve the frames decoded below.
    TakeBackMessages();
    std::string_view bytes(m_messageArr.data(), m_messageLength + count);
    Frame frame;
    Frame::Next next;
    while ((next = Frame::Take(bytes, frame)) == Frame::Next::Found) ParseMessage(frame.id, frame.body);
    // Runs before the check for a broken stream: the messages ahead of the bad spot are still
    // handled.
    if (!m_messages.empty()) MessageProcesser::instance().AddMessages(m_link, std::exchange(m_messages, {}));
    if (next == Frame::Next::Broken) {
        if (DebugHelper::ShowError()) DebugHelper::LogError(DebugTypeEnum::NetWorkLog, "a frame's length cannot be");
        return false;
    }
    if (!bytes.empty() && DebugHelper::ShowLog()) {
        const std::size_t done = m_messageLength + count - bytes.size();
        DebugHelper::Log(DebugTypeEnum::NetWorkLog, Format("处理数据 长度 {0}有多余数据{1}", done, bytes.size()));
    }
    // The two ranges may overlap, hence memmove. With 10 bytes waiting and 50 new ones, frames of
    // 45 bytes leave 15, and the next Room() starts at offset 15.
    std::memmove(m_messageArr.data(), bytes.data(), bytes.size());
    m_messageLength = bytes.size();
    return true;
}

void MessageCreater::TakeBackMessages() {
    std::vector<MessageLink::Messages> done;
    {
        const std::lock_guard lock(m_link->lock);
        done.swap(m_link->done);
    }
    for (MessageLink::Messages& batch : done) {
        for (ProcesserBase& message : batch) m_pool[message.builder->Index()].push_back(std::move(message));
        batch.clear();
        // Added() left m_messages empty, so nothing is lost here. Of several batches the last
        // one's memory stays.
        m_messages = std::move(batch);  // for its memory
    }
}

void MessageCreater::ParseMessage(int32_t id, std::string_view body) {
    const MessageBuilder* builder = MessageBuilder::Find(id);
    if (!builder) {
        if (DebugHelper::ShowError()) {
            DebugHelper::LogError(DebugTypeEnum::NetWorkLog, "获得了客户端未定义的数据 ， MsgType 是 " + ToText(id));
        }
        // The frame is already cut off the stream, so an unknown id costs just this message.
        return;
    }
    MessageLink::Messages& pool = m_pool[builder->Index()];
    if (pool.empty()) pool.emplace_back(*builder);
    // The object leaves the pool only once it is decoded; after a failure it stays there for the
    // next message of its kind.
    if (DecodeMessage(*pool.back().m_ProtoObj, body)) {
        m_messages.push_back(std::move(pool.back()));
        pool.pop_back();
    } else if (DebugHelper::ShowError()) {
        DebugHelper::LogError(DebugTypeEnum::NetWorkLog,
                              Format("msg创建出错，msgtype = {0}数据长度 ： {1}   错误内容  ：  {2}",
                                     builder->Example().GetTypeName(), body.size(), "the body is broken"));
    }
}
