#include "framework/core/event_bus.h"

#include "framework/core/debug_helper.h"

void EventBusCore::Add(int32_t key, const void* form, const CallbackCore& callback) {
    if (!callback) return;
    auto& list = m_events[key];
    auto longer = std::make_shared<std::vector<Handler>>();
    if (list) {
        std::copy_if(list->begin(), list->end(), std::back_inserter(*longer),
                     [](const Handler& handler) { return handler.callback.IsAlive(); });
    }
    longer->push_back({form, callback});
    list = std::move(longer);
}

void EventBusCore::Remove(int32_t key, const void* form, const CallbackCore& callback) {
    const auto entry = m_events.find(key);
    if (entry == m_events.end()) return;
    auto rest = std::make_shared<std::vector<Handler>>(*entry->second);
    const auto last = std::find_if(rest->rbegin(), rest->rend(), [&](const Handler& handler) {
        return handler.form == form && handler.callback == callback;
    });
    if (last == rest->rend()) return;
    rest->erase(std::next(last).base());
    entry->second = std::move(rest);
}

void EventBusCore::Raise(int32_t key, const char* name, const void* form, const void* const* arguments) const {
    const auto entry = m_events.find(key);
    if (entry == m_events.end()) return;
    const auto list = entry->second;
    for (const Handler& handler : *list) {
        if (handler.form != form) continue;
        try {
            handler.callback.Invoke(arguments);
        } catch (const std::exception& error) {
            DebugHelper::LogError(DebugTypeEnum::RunningLog,
                                  std::string("action run error, eventName is ") + name + "ex is " + error.what());
        }
    }
}
