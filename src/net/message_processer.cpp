/*
 * Worker threads append batches under m_lock, and Update() takes the whole list at once and
 * handles it on the main thread. Each batch then returns to its link's done list, where the worker
 * picks up the objects again. An exception ends the handling of one message and not of the batch.
 */
#include "net/message_processer.h"

#include <google/protobuf/message.h>

#include "framework/core/debug_helper.h"
#include "net/pending_requests.h"

void MessageProcesser::AddMessages(std::shared_ptr<MessageLink> link, MessageLink::Messages messages) {
    const std::lock_guard lock(m_lock);
    m_list.push_back({std::move(link), std::move(messages)});
}

void MessageProcesser::Update() {
    std::vector<Batch> list;
    {
        // Held for the swap alone, so workers can add while handlers run. What they add then waits
        // for the next Update().
        const std::lock_guard lock(m_lock);
        list.swap(m_list);
    }
    for (Batch& batch : list) {
        for (ProcesserBase& message : batch.messages) {
            // Asked before each message, because a handler may itself leave the link. The rest is
            // skipped, but the batch still goes back below.
            if (batch.link->isLeft) break;
            Process(message);
        }
        const std::lock_guard lock(batch.link->lock);
        batch.link->done.push_back(std::move(batch.messages));
    }
}

void MessageProcesser::Process(ProcesserBase& message) const {
    const auto report = [&](const std::exception& error) {
        DebugHelper::LogError(
            DebugTypeEnum::RunningLog,
            Format("msg处理遇到错误，msgtype = {0}    错误内容  ：  {1}  Code:{2}", message.m_ProtoObj->GetTypeName(),
                   error.what(), static_cast<int32_t>(message.builder->Id())));
        if (m_netErrorHandler) m_netErrorHandler(error);
    };
    try {
        HearAnswer(message.builder->Id());
        message.process();
    } catch (const std::exception& error) {
        report(error);
    } catch (...) {
        // The error handler takes a std::exception, so anything else thrown is wrapped in one.
        report(std::runtime_error("an error of unknown kind"));
    }
}
