#pragma once
#include <atomic>
#include <exception>
#include <functional>

#include "framework/core/singletons.h"
#include "net/processers.h"

// The queue between the worker threads, which decode messages, and the main thread, which handles them.
class MessageProcesser : public SingleInstance<MessageProcesser> {
public:
    // Set once the connection was left on purpose; its messages are not handled any longer.
    using LinkLeft = std::shared_ptr<const std::atomic<bool>>;
    using Messages = std::vector<std::unique_ptr<ProcesserBase>>;

    void AddMessages(LinkLeft link, Messages messages);  // any thread

    // Once a frame: handles all that came, in order. A handler that fails is logged, and the next ones run.
    void Update();

    // Hears of every failing handler.
    void SetNetErrorHandler(std::function<void(const std::exception&)> handler) {
        m_netErrorHandler = std::move(handler);
    }

private:
    struct Batch {
        LinkLeft link;
        Messages messages;
    };
    void Process(std::unique_ptr<ProcesserBase> message);

    std::mutex m_lock;
    std::vector<Batch> m_list;
    std::function<void(const std::exception&)> m_netErrorHandler;
};
