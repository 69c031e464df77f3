#include "net/processers.h"

#include <google/protobuf/message.h>

#include <cstdlib>

#include "framework/core/debug_helper.h"
#include "net/message_codec.h"

namespace {
// By id. Constant-initialised, so that handlers of every file find it ready before main starts.
constinit std::array<const MessageBuilder*, 32'768> g_builders{};

std::vector<const MessageBuilder*>& Listed() {
    static auto* all = new std::vector<const MessageBuilder*>;
    return *all;
}
}  // namespace

Processers::Processers(std::initializer_list<Line> lines) {
    for (const Line& line : lines) {
        const MessageBuilder*& place = g_builders.at(static_cast<std::size_t>(line.m_id));
        if (place) {
            PlatformLog(LogKind::Error, ToText(line.m_id) + " has two handlers");
            std::abort();
        }
        place = Listed().emplace_back(new MessageBuilder(line, Listed().size()));
    }
}

const MessageBuilder* MessageBuilder::Find(int32_t id) {
    return id >= 0 && id < static_cast<int32_t>(g_builders.size()) ? g_builders[static_cast<std::size_t>(id)] : nullptr;
}

const std::vector<const MessageBuilder*>& MessageBuilder::All() { return Listed(); }

void ProcesserBase::Delete::operator()(google::protobuf::Message* message) const { delete message; }

ProcesserBase::ProcesserBase(const MessageBuilder& of) : builder(&of), m_ProtoObj(of.Example().New()) {}

void ProcesserBase::process() const {
    if (DebugHelper::ShowLog()) DebugHelper::Log(DebugTypeEnum::MsgLog, MessageText(*m_ProtoObj));
    builder->Process(*m_ProtoObj);
}
