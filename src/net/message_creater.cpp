#include "net/message_creater.h"

#include <google/protobuf/message.h>

#include "framework/core/debug_helper.h"
#include "net/frame.h"

namespace {
constexpr std::size_t kBufferSize = 128 * 1024;  // what waits is less than one frame, so there is always room
static_assert(kBufferSize > 2 * Frame::kLongest);
}  // namespace

MessageCreater::MessageCreater(MessageProcesser::LinkLeft link) : m_link(std::move(link)), m_messageArr(kBufferSize) {}

std::span<char> MessageCreater::Room() { return std::span(m_messageArr).subspan(m_messageLength); }

bool MessageCreater::Added(std::size_t count) {
    std::string_view bytes(m_messageArr.data(), m_messageLength + count);
    MessageProcesser::Messages messages;
    Frame frame;
    Frame::Next next;
    while ((next = Frame::Take(bytes, frame)) == Frame::Next::Found) {
        if (auto message = ParseMessage(frame.id, frame.body)) messages.push_back(std::move(message));
    }
    MessageProcesser::instance().AddMessages(m_link, std::move(messages));
    if (next == Frame::Next::Broken) {
        if (DebugHelper::ShowError()) DebugHelper::LogError(DebugTypeEnum::NetWorkLog, "a frame's length cannot be");
        return false;
    }
    std::memmove(m_messageArr.data(), bytes.data(), bytes.size());
    m_messageLength = bytes.size();
    return true;
}

std::unique_ptr<ProcesserBase> MessageCreater::ParseMessage(int32_t id, std::string_view body) {
    MessageBuilder* builder = MessageBuilder::Find(id);
    if (!builder) {
        if (DebugHelper::ShowError()) {
            DebugHelper::LogError(DebugTypeEnum::NetWorkLog, "获得了客户端未定义的数据 ， MsgType 是 " + ToText(id));
        }
        return nullptr;
    }
    auto message = builder->Create();
    if (message->Create(body)) return message;
    if (DebugHelper::ShowError()) {
        DebugHelper::LogError(DebugTypeEnum::NetWorkLog,
                              Format("msg创建出错，msgtype = {0}数据长度 ： {1}   错误内容  ：  {2}",
                                     builder->Example().GetTypeName(), body.size(), "the body is broken"));
    }
    return nullptr;
}
