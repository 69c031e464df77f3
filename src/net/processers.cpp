#include "net/processers.h"

#include <google/protobuf/message.h>

#include <cstdlib>

#include "framework/core/debug_helper.h"
#include "net/message_codec.h"

namespace {
// By id. Constant-initialised, so that handlers of every file find it ready before main starts.
constinit std::array<MessageBuilder*, 32'768> g_builders{};
}  // namespace

Processers::Processers(std::initializer_list<Line> lines) {
    for (const Line& line : lines) {
        auto* builder = new MessageBuilder(line);
        MessageBuilder*& place = g_builders.at(static_cast<std::size_t>(builder->Id()));
        if (place) {
            PlatformLog(LogKind::Error, Format("message {0} has two handlers", static_cast<int32_t>(builder->Id())));
            std::abort();
        }
        place = builder;
    }
}

ProcesserBase::ProcesserBase(MessageBuilder& builder) : m_builder(builder), m_ProtoObj(builder.Example().New()) {}

ProcesserBase::~ProcesserBase() = default;

bool ProcesserBase::Create(std::string_view body) { return DecodeMessage(*m_ProtoObj, body); }

void ProcesserBase::process() const {
    if (DebugHelper::ShowLog()) {
        DebugHelper::Log(DebugTypeEnum::MsgLog, MessageText(*m_ProtoObj));
    }
    m_builder.Process(*m_ProtoObj);
}

GameCode ProcesserBase::Id() const { return m_builder.Id(); }

MessageBuilder* MessageBuilder::Find(int32_t id) {
    return id >= 0 && id < static_cast<int32_t>(g_builders.size()) ? g_builders[static_cast<std::size_t>(id)] : nullptr;
}

std::vector<const MessageBuilder*> MessageBuilder::All() {
    std::vector<const MessageBuilder*> all;
    for (const MessageBuilder* builder : g_builders) {
        if (builder) all.push_back(builder);
    }
    return all;
}

std::unique_ptr<ProcesserBase> MessageBuilder::Create() {
    {
        const std::lock_guard lock(m_lock);
        if (!m_pool.empty()) {
            auto processer = std::move(m_pool.back());
            m_pool.pop_back();
            return processer;
        }
    }
    return std::make_unique<ProcesserBase>(*this);
}

void MessageBuilder::Release(std::unique_ptr<ProcesserBase> done) {
    MessageBuilder& builder = done->m_builder;
    const std::lock_guard lock(builder.m_lock);
    builder.m_pool.push_back(std::move(done));
}
