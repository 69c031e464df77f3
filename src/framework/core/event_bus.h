#pragma once
#include <type_traits>
#include <unordered_map>
#include <vector>

#include "framework/core/singletons.h"
#include "platform/base/callback.h"

// A key of one bus and the argument lists that may be raised under it, mostly one:
//     inline constexpr EventKey<UIEventManager, void(std::string)> NewMessage{111, "NewMessage"};
template <class Bus, class... Forms>
struct EventKey {
    int32_t value;
    const char* name;
};

template <class Form>
inline constexpr char kForm = 0;  // its address stands for one argument list

class EventBusCore {
protected:
    struct Handler {
        const void* form;
        CallbackCore callback;
    };
    void Add(int32_t key, const void* form, const CallbackCore& callback);
    void Remove(int32_t key, const void* form, const CallbackCore& callback);
    void Raise(int32_t key, const char* name, const void* form, const void* const* arguments) const;

private:
    // A raise walks the list that it took; adding and removing put a new one in its place.
    std::unordered_map<int32_t, std::shared_ptr<const std::vector<Handler>>> m_events;
};

// Handlers run at once, in the order of adding; one that fails is logged and the others still run. They end with their
// target: RemoveEvent is for those who stop listening while they live, as managers do between two roles.
template <class Bus>
class EventControler : EventBusCore {
public:
    template <class... F, class O, class C, class... P>
    void AddEvent(const EventKey<Bus, F...>& key, O* target, void (C::*method)(P...)) {
        Add(key.value, Form<F...>(method), Callback(target, method));
    }
    // Takes away the copy that was added last.
    template <class... F, class O, class C, class... P>
    void RemoveEvent(const EventKey<Bus, F...>& key, O* target, void (C::*method)(P...)) {
        Remove(key.value, Form<F...>(method), Callback(target, method));
    }

    template <class... A>
    void OnEvent(const EventKey<Bus, void(A...)>& key, const std::type_identity_t<A>&... a) const {
        const void* arguments[] = {static_cast<const void*>(std::addressof(a))..., nullptr};
        Raise(key.value, key.name, &kForm<void(A...)>, arguments);
    }
    template <class F, class G, class... A>
    void OnEvent(const EventKey<Bus, F, G>& key, const A&... a) const {
        static_assert(std::is_same_v<void(A...), F> || std::is_same_v<void(A...), G>,
                      "the key does not declare these arguments");
        OnEvent(EventKey<Bus, void(A...)>{key.value, key.name}, a...);
    }

private:
    template <class... F, class C, class... P>
    static const void* Form(void (C::*)(P...)) {
        using Arguments = void(std::remove_cvref_t<P>...);
        static_assert((std::is_same_v<Arguments, F> || ...), "the key does not declare these arguments");
        return &kForm<Arguments>;
    }
};

// A key knows its bus:
//     Raise(UIEventEnum::NewMessage, text);
//     Listen(UIEventEnum::Refresh_Skill, this, &UISkill::Refresh);
template <class Bus, class... A>
void Raise(const EventKey<Bus, void(A...)>& key, const std::type_identity_t<A>&... arguments) {
    SingleInstance<Bus>::instance().OnEvent(key, arguments...);
}
template <class Bus, class F, class G, class... P>
void Raise(const EventKey<Bus, F, G>& key, const P&... arguments) {
    SingleInstance<Bus>::instance().OnEvent(key, arguments...);
}
template <class Bus, class... F, class O, class C, class... P>
void Listen(const EventKey<Bus, F...>& key, O* target, void (C::*method)(P...)) {
    SingleInstance<Bus>::instance().AddEvent(key, target, method);
}
template <class Bus, class... F, class O, class C, class... P>
void StopListening(const EventKey<Bus, F...>& key, O* target, void (C::*method)(P...)) {
    SingleInstance<Bus>::instance().RemoveEvent(key, target, method);
}
