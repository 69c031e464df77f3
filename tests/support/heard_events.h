#pragma once
#include <string>

#include "framework/core/ui_events.h"

// Notes events, mostly the interface's, in the order in which they are raised, with their plain arguments:
//     HeardEvents heard;
//     heard.On<UIEventEnum::NewMessage, UIEventEnum::SkillUse>();
//     EXPECT_EQ(heard.Take(), "NewMessage(hello) SkillUse(2,1500,1)");
class HeardEvents : public Tracked {
public:
    template <const auto&... Keys>
    void On() {
        (Listen<Keys>(Keys), ...);
    }
    std::string Take() { return std::exchange(m_text, {}); }
    void Add(const std::string& note) { m_text += (m_text.empty() ? "" : " ") + note; }  // of something else

private:
    template <const auto& Key, class Bus, class... A>
    void Listen(const EventKey<Bus, void(A...)>&) {
        SingleInstance<Bus>::instance().AddEvent(Key, this, &HeardEvents::Note<Key, A...>);
    }
    template <const auto& Key, class... A>
    void Note(A... arguments) {
        std::string list;
        (Add(list, arguments), ...);
        Add(std::string(Key.name) + (list.empty() ? "" : "(" + list + ")"));
    }
    template <class T>
    static void Add(std::string& list, const T& argument) {
        if constexpr (std::is_enum_v<T>)
            Add(list, static_cast<int64_t>(argument));
        else if constexpr (requires { ToText(argument); })
            list += (list.empty() ? "" : ",") + ToText(argument);
    }

    std::string m_text;
};
