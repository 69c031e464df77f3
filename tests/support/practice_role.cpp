/*
 * Turns what features keep of a role into text and back, so that it outlives a run of the server.
 * Remember takes in the saved texts, Recall reads one when Of first asks for its type, and Texts
 * gathers everything for saving.
 */
#include "support/practice_role.h"

#include <cxxabi.h>
#include <google/protobuf/text_format.h>

#include <iomanip>
#include <set>
#include <sstream>

#include "framework/time/date_time.h"
#include "support/practice_server.h"

void PracticeText::Write(std::ostream& out, const std::string& text) { out << std::quoted(text) << ' '; }
void PracticeText::Read(std::istream& in, std::string& text) { in >> std::quoted(text); }
void PracticeText::Write(std::ostream& out, const google::protobuf::Message& message) {
    Write(out, message.ShortDebugString());
}
void PracticeText::Read(std::istream& in, google::protobuf::Message& message) {
    std::string text;
    Read(in, text);
    google::protobuf::TextFormat::Parser parser;
    // Accepts a message that lacks required fields.
    parser.AllowPartialMessage(true);
    if (!parser.ParseFromString(text, &message)) in.setstate(std::ios::failbit);
}

int64_t PracticeRole::Today() { return DateTime::FromUnixMilliseconds(PracticeServer::Now()).Date().ToUnixSeconds(); }

std::string PracticeRole::NameOf(const std::type_info& type) {
    // Made on first use, because the names are worked out while static objects are still being set
    // up.
    static auto* known = new std::set<std::string>;
    int status = 0;
    char* full = abi::__cxa_demangle(type.name(), nullptr, nullptr, &status);
    std::string name = full ? full : type.name();
    std::free(full);
    // "game::PracticeBag" becomes "PracticeBag". Without a colon rfind gives npos, and npos + 1 is
    // 0, so nothing is cut.
    name.erase(0, name.rfind(':') + 1);
    if (!known->insert(name).second) {
        PlatformLog(LogKind::Error, "two things of the practice server's roles are called " + name);
        std::abort();
    }
    return name;
}

bool PracticeRole::Recall(Thing& thing, const std::function<void(std::istream&)>& read) {
    const auto text = m_texts.extract(*thing.name);
    if (text.empty()) return true;
    std::istringstream in(text.mapped());
    in >> thing.day;
    read(in);
    return !in.fail();
}

std::map<std::string, std::string> PracticeRole::Texts() const {
    // Texts not yet asked for are passed on as they came.
    std::map<std::string, std::string> texts = m_texts;
    for (const auto& [type, thing] : m_things) {
        if (!thing.write) continue;
        std::ostringstream out;
        out << thing.day << ' ';
        thing.write(out, thing.value);
        texts[*thing.name] = out.str();
    }
    return texts;
}
void PracticeRole::Remember(std::map<std::string, std::string> texts) {
    // References that Of gave out before end here.
    m_things.clear();
    m_texts = std::move(texts);
}
