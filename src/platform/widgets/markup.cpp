/*
 * Turns label markup into a list of characters, each with the colour, link and underline open at
 * its place. Read walks the text once and lets ReadTag try each opening bracket; a tag that is
 * understood changes the reader's state and adds no character. StripMarkup runs the same reader,
 * so both agree on what is a tag.
 */
#include "platform/widgets/markup.h"

#include "platform/widgets/look.h"

namespace {
// Takes no room in a line; keeps the bracket before it from being read.
constexpr char32_t kNothing = 0x200B;
constexpr std::string_view kNothingText = "\u200B";

class Reader {
public:
    explicit Reader(std::string_view text) : m_text(text) {}

    MarkedText Read() {
        m_marked.characters.reserve(m_text.size());
        while (m_at < m_text.size()) {
            // When ReadTag fails it leaves m_at alone, so the bracket is read below as text.
            if (m_text[m_at] == '[' && ReadTag()) continue;
            const char32_t character = NextCodePoint(m_text, m_at);
            if (character == kNothing) continue;
            m_marked.characters.push_back({character, m_open.empty() ? -1 : m_open.back(), m_link, m_underlines > 0});
        }
        return std::move(m_marked);
    }

private:
    bool ReadTag() {
        const std::size_t end = m_text.find(']', m_at);
        if (end == m_text.npos) return false;
        const std::string_view tag = m_text.substr(m_at + 1, end - m_at - 1);
        if (tag == "-") {
            // In [#gold]a[#jade]b[-]c the stack holds 0, then 0 and 1, then 0 again, so c is gold.
            if (!m_open.empty()) m_open.pop_back();
        } else if (tag == "u") {
            ++m_underlines;
        } else if (tag == "/u") {
            // A stray closing tag must not cancel a later opening one.
            m_underlines = std::max(0, m_underlines - 1);
        } else if (tag.starts_with("url=")) {
            m_link = static_cast<int32_t>(m_marked.links.size());
            m_marked.links.emplace_back(tag.substr(4));
        } else if (tag == "/url") {
            m_link = -1;
        } else if (const auto color = tag.starts_with('#') ? Look::Find(tag.substr(1)) : Color::Read(tag)) {
            m_open.push_back(static_cast<int32_t>(m_marked.colors.size()));
            m_marked.colors.push_back(*color);
        } else {
            return false;
        }
        m_at = end + 1;
        return true;
    }

    std::string_view m_text;
    std::size_t m_at = 0;
    MarkedText m_marked;
    std::vector<int32_t> m_open;
    int32_t m_link = -1;
    int m_underlines = 0;
};
}  // namespace

MarkedText ReadMarkup(std::string_view text) { return Reader(text).Read(); }

std::string StripMarkup(std::string_view text) {
    std::string plain;
    for (const MarkedCharacter& mark : ReadMarkup(text).characters) AppendUtf8(plain, mark.character);
    return plain;
}

// [-] becomes a bracket, kNothing, then -]; ReadTag knows no such tag, and Read drops kNothing.
std::string Literal(std::string_view text) { return Replace(text, "[", "[" + std::string(kNothingText)); }
