#pragma once
#include <atomic>
#include <exception>
#include <functional>
#include <mutex>

#include "framework/core/singletons.h"
#include "net/processers.h"

// What one connection's worker thread and the main thread share. The message objects go round: decoded by the worker,
// handled by the main thread, and back in one piece for the next ones.
struct MessageLink {
    using Messages = std::vector<ProcesserBase>;

    std::atomic<bool> isLeft = false;  // on purpose: its messages are not handled any longer
    std::mutex lock;
    std::vector<Messages> done;
};

// The queue between the worker threads, which decode messages, and the main thread, which handles them.
class MessageProcesser : public SingleInstance<MessageProcesser> {
public:
    void AddMessages(std::shared_ptr<MessageLink> link, MessageLink::Messages messages);  // any thread

    // Once a frame: handles all that came, in order. A handler that fails is logged, and the next ones run.
    void Update();

    // Hears of every failing handler.
    void SetNetErrorHandler(std::function<void(const std::exception&)> handler) {
        m_netErrorHandler = std::move(handler);
    }

private:
    struct Batch {
        std::shared_ptr<MessageLink> link;
        MessageLink::Messages messages;
    };
    void Process(ProcesserBase& message) const;

    std::mutex m_lock;
    std::vector<Batch> m_list;
    std::function<void(const std::exception&)> m_netErrorHandler;
};
