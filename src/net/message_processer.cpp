#include "net/message_processer.h"

#include <google/protobuf/message.h>

#include "framework/core/debug_helper.h"

void MessageProcesser::AddMessages(LinkLeft link, Messages messages) {
    if (messages.empty()) return;
    const std::lock_guard lock(m_lock);
    m_list.push_back({std::move(link), std::move(messages)});
}

void MessageProcesser::Update() {
    std::vector<Batch> list;
    {
        const std::lock_guard lock(m_lock);
        list.swap(m_list);
    }
    for (Batch& batch : list) {
        for (auto& message : batch.messages) {
            if (batch.link && batch.link->load())
                MessageBuilder::Release(std::move(message));
            else
                Process(std::move(message));
        }
    }
}

void MessageProcesser::Process(std::unique_ptr<ProcesserBase> message) {
    const auto report = [&](const std::exception& error) {
        DebugHelper::LogError(
            DebugTypeEnum::RunningLog,
            Format("msg处理遇到错误，msgtype = {0}    错误内容  ：  {1}  Code:{2}", message->Message().GetTypeName(),
                   error.what(), static_cast<int32_t>(message->Id())));
        if (m_netErrorHandler) m_netErrorHandler(error);
    };
    try {
        message->process();
        MessageBuilder::Release(std::move(message));
    } catch (const std::exception& error) {
        report(error);
    } catch (...) {
        report(std::runtime_error("an error of unknown kind"));
    }
}
