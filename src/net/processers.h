#pragma once
#include <initializer_list>
#include <memory>
#include <mutex>
#include <string_view>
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

class MessageBuilder;

// A message on its way from a worker thread to its handler.
class ProcesserBase {
public:
    explicit ProcesserBase(MessageBuilder& builder);
    ~ProcesserBase();

    bool Create(std::string_view body);  // decodes; false when the body is broken
    void process() const;
    const google::protobuf::Message& Message() const { return *m_ProtoObj; }
    GameCode Id() const;

private:
    friend class MessageBuilder;
    MessageBuilder& m_builder;
    std::unique_ptr<google::protobuf::Message> m_ProtoObj;
};

// What is known of one message id: its class, its handler and the objects that wait for the next such message.
class MessageBuilder {
public:
    static MessageBuilder* Find(int32_t id);
    static std::vector<const MessageBuilder*> All();

    // Any thread.
    std::unique_ptr<ProcesserBase> Create();
    static void Release(std::unique_ptr<ProcesserBase> done);

    GameCode Id() const { return m_line.m_id; }
    const google::protobuf::Message& Example() const { return *m_line.m_example; }
    void Process(const google::protobuf::Message& message) const { m_line.m_call(m_line.m_process, message); }

private:
    friend class Processers;
    explicit MessageBuilder(const Processers::Line& line) : m_line(line) {}

    Processers::Line m_line;
    std::mutex m_lock;
    std::vector<std::unique_ptr<ProcesserBase>> m_pool;
};
