/*
 * Parses the text with pugixml and turns bad syntax, a missing root element and unreadable values
 * alike into a runtime_error that begins with the line.
 */
#include "platform/world/xml_reader.h"

XmlReader::XmlReader(const std::string& text, const char* rootName) : m_text(text) {
    const auto parsed = m_document.load_buffer(text.data(), text.size());
    if (!parsed) Fail(parsed.offset, parsed.description());
    m_root = m_document.child(rootName);
    if (!m_root) Fail(std::ptrdiff_t{0}, std::string("no <") + rootName + ">");
}

void XmlReader::Fail(std::ptrdiff_t offset, const std::string& what) const {
    const auto end = m_text.begin() + std::clamp<std::ptrdiff_t>(offset, 0, std::ssize(m_text));
    throw std::runtime_error("line " + ToText(1 + std::count(m_text.begin(), end, '\n')) + ": " + what);
}

void XmlReader::Read(const pugi::xml_node& node, const pugi::xml_attribute& attribute, const FieldKind& kind,
                     void* value) const {
    if (!kind.read(value, attribute.value())) {
        Fail(node, std::string(attribute.name()) + " can't be \"" + attribute.value() + "\"");
    }
}
