#pragma once
#include <any>
#include <cstdint>
#include <functional>
#include <map>
#include <string>
#include <typeindex>

#include "support/practice_text.h"

// How long a role has something.
enum class Lasts : int8_t {
    ForGood,
    ForTheDay,  // begins anew at midnight
    ForTheRun   // of the server: units, timers, and what points at them
};

struct PracticeRole {
    int64_t id = 0;
    int32_t server = 0;
    std::string name;
    int32_t level = 1, career = 0, sex = 0;
    int64_t created = 0;  // Unix seconds
    int64_t seen = 0;     // in play, last
    int64_t key = -1;     // resumes the role on another link
    bool isRich = false;  // it owns a lot of everything, to look at

    // What a feature remembers of the role: role.Of<PracticeBag>(). It comes back in the next run of the server by
    // itself, unless its struct says otherwise:
    //     struct PracticeEntries { static constexpr Lasts kLasts = Lasts::ForTheDay; … };
    template <class T>
    T& Of() {
        Thing& thing = m_things[typeid(T)];
        T* value = std::any_cast<T>(&thing.value);
        if (!value) {
            value = &thing.value.emplace<T>();
            if constexpr (LastsOf<T>() != Lasts::ForTheRun) {
                thing.name = &s_name<T>;
                thing.write = [](std::ostream& out, const std::any& any) {
                    PracticeText::Write(out, std::any_cast<const T&>(any));
                };
                const auto read = [value](std::istream& in) { PracticeText::Read(in, *value); };
                if (!Recall(thing, read)) *value = T();
            }
        }
        if (LastsOf<T>() == Lasts::ForTheDay && std::exchange(thing.day, Today()) != Today()) *value = T();
        return *value;
    }

    // All of it, from one run of the server to the next.
    std::map<std::string, std::string> Texts() const;
    void Remember(std::map<std::string, std::string> texts);

    static int64_t Today();  // its midnight, in Unix seconds

private:
    struct Thing {
        std::any value;
        const std::string* name = nullptr;
        void (*write)(std::ostream& out, const std::any& value) = nullptr;
        int64_t day = Today();
    };
    template <class T>
    static constexpr Lasts LastsOf() {
        if constexpr (requires { T::kLasts; }) return T::kLasts;
        return Lasts::ForGood;
    }
    static std::string NameOf(const std::type_info& type);  // two of one name end the program at its start
    template <class T>
    static inline const std::string s_name = NameOf(typeid(T));
    bool Recall(Thing& thing, const std::function<void(std::istream&)>& read);  // false for what it cannot read

    std::map<std::type_index, Thing> m_things;
    std::map<std::string, std::string> m_texts;  // nobody has asked for yet
};
