/*
 * Connects message ids with the functions that handle them. Processers and MessageWatch objects
 * fill two tables indexed by id; Find looks a builder up there, and a ProcesserBase made from it
 * owns an empty message to be filled. Its process then runs the one handler and after it the
 * watches of that id.
 */
#include "net/processers.h"

#include <google/protobuf/message.h>

#include <cstdlib>

#include "framework/core/debug_helper.h"
#include "net/message_codec.h"

namespace {
// By id. Constant-initialised, so that handlers of every file find it ready before main starts.
constinit std::array<const MessageBuilder*, 32'768> g_builders{};

// Made on first use, since static objects of other files enter themselves in no fixed order, and
// never deleted, so it outlives them all.
std::vector<const MessageBuilder*>& Listed() {
    static auto* all = new std::vector<const MessageBuilder*>;
    return *all;
}

struct Watch {
    Processers::Line line;
    std::source_location place;
    auto Order() const { return std::pair(std::string_view(place.file_name()), place.line()); }
};
// By id, as the handlers; few have any.
constinit std::array<std::vector<Watch>*, 32'768> g_watches{};
}  // namespace

Processers::Processers(std::initializer_list<Line> lines) {
    for (const Line& line : lines) {
        const MessageBuilder*& place = g_builders.at(static_cast<std::size_t>(line.m_id));
        if (place) {
            PlatformLog(LogKind::Error, ToText(line.m_id) + " has two handlers");
            std::abort();
        }
        // The size is read before the new element is added, so the index is the builder's own
        // place: the first gets 0.
        place = Listed().emplace_back(new MessageBuilder(line, Listed().size()));
    }
}

MessageWatch::MessageWatch(const Processers::Line& line, std::source_location place) {
    std::vector<Watch>*& list = g_watches.at(static_cast<std::size_t>(line.m_id));
    if (!list) list = new std::vector<Watch>;
    const Watch watch{line, place};
    // Sorted by file and line, so the order of calls doesn't depend on which file was initialised
    // first.
    list->insert(std::ranges::upper_bound(*list, watch.Order(), {}, &Watch::Order), watch);
}

void MessageBuilder::Process(const google::protobuf::Message& message) const {
    m_line.m_call(m_line.m_process, message);
    const std::vector<Watch>* watches = g_watches[static_cast<std::size_t>(m_line.m_id)];
    if (!watches) return;
    for (const Watch& watch : *watches) {
        // Each watch has its own Guard, so that one that throws doesn't keep the message from the
        // next.
        Guard(watch.place.file_name(), [&] { watch.line.m_call(watch.line.m_process, message); });
    }
}

const MessageBuilder* MessageBuilder::Find(int32_t id) {
    return id >= 0 && id < static_cast<int32_t>(g_builders.size()) ? g_builders[static_cast<std::size_t>(id)] : nullptr;
}

const std::vector<const MessageBuilder*>& MessageBuilder::All() { return Listed(); }

// Defined here because the header only declares Message, and deleting needs the whole class.
void ProcesserBase::Delete::operator()(google::protobuf::Message* message) const { delete message; }

ProcesserBase::ProcesserBase(const MessageBuilder& of) : builder(&of), m_ProtoObj(of.Example().New()) {}

void ProcesserBase::process() const {
    if (DebugHelper::ShowLog()) DebugHelper::Log(DebugTypeEnum::MsgLog, MessageText(*m_ProtoObj));
    builder->Process(*m_ProtoObj);
}
