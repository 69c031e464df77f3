#pragma once
#include <initializer_list>
#include <memory>
#include <source_location>
#include <vector>

#include "net/game_code.h"

namespace google::protobuf {
class Message;
}

// The handlers of a feature's server messages, one line each. They enter themselves before main starts and run on the
// main thread, each message once and in the order of arrival:
//
//     static const Processers kArena{
//         {GameCode::cmd_gs2c_open_arena, OnOpenArena},
//         {GameCode::cmd_gs2c_arena_rank, [](const gs2c_arena_rank& message) { … }},
//     };
//
// The message is lent for the call: copy what is to stay.
class Processers {
public:
    class Line {
    public:
        template <class T>
        Line(GameCode id, void (*process)(const T&))
            : m_id(id),
              m_example(&T::default_instance()),
              m_process(reinterpret_cast<Function>(process)),
              m_call(Call<T>) {}
        template <class F>
        requires requires(F closure) { +closure; }
        Line(GameCode id, F closure) : Line(id, +closure) {}

    private:
        friend class MessageBuilder;
        friend class MessageWatch;
        friend class Processers;
        using Function = void (*)();
        template <class T>
        static void Call(Function process, const google::protobuf::Message& message) {
            reinterpret_cast<void (*)(const T&)>(process)(static_cast<const T&>(message));
        }

        GameCode m_id;
        const google::protobuf::Message* m_example;
        Function m_process;
        void (*m_call)(Function, const google::protobuf::Message&);
    };

    Processers(std::initializer_list<Line> lines);
};

// For a feature that also wants a message whose handler is another's: called after that one, in the order of the files.
//     static const MessageWatch s_camp{{GameCode::cmd_gs2c_player_property, [](const gs2c_player_property& all) {…}}};
class MessageWatch {
public:
    MessageWatch(const Processers::Line& line, std::source_location place = std::source_location::current());
};

// What is known of one message id: the message's class and its handler.
class MessageBuilder {
public:
    static const MessageBuilder* Find(int32_t id);
    static const std::vector<const MessageBuilder*>& All();

    GameCode Id() const { return m_line.m_id; }
    std::size_t Index() const { return m_index; }  // in All()
    const google::protobuf::Message& Example() const { return *m_line.m_example; }
    void Process(const google::protobuf::Message& message) const;

private:
    friend class MessageWatch;
    friend class Processers;
    MessageBuilder(const Processers::Line& line, std::size_t index) : m_line(line), m_index(index) {}

    Processers::Line m_line;
    std::size_t m_index;
};

// A decoded message on its way to its handler.
struct ProcesserBase {
    struct Delete {
        void operator()(google::protobuf::Message* message) const;
    };
    const MessageBuilder* builder;
    std::unique_ptr<google::protobuf::Message, Delete> m_ProtoObj;

    explicit ProcesserBase(const MessageBuilder& of);  // an empty message
    void process() const;
};
