/*
 * Wraps a parsed document so that callers read typed fields from its nodes: the template Read
 * finds the attribute and the converter for the field's type, and the other Read converts or
 * fails.
 */
#pragma once
#include <pugixml.hpp>
#include <stdexcept>
#include <string>

#include "platform/objects/script.h"

// Reads an XML data file; whatever is wrong throws an error that names the line.
class XmlReader {
public:
    // Keeps a reference to the text for counting lines, so the text must outlive the reader.
    XmlReader(const std::string& text, const char* rootName);

    const pugi::xml_node& Root() const { return m_root; }
    [[noreturn]] void Fail(const pugi::xml_node& node, const std::string& what) const {
        Fail(node.offset_debug(), what);
    }
    void Read(const pugi::xml_node& node, const pugi::xml_attribute& attribute, const FieldKind& kind,
              void* value) const;
    template <class T>
    void Read(const pugi::xml_node& node, const char* name, T& value) const {
        // A missing attribute is no error: the value keeps what the caller put in.
        if (const auto attribute = node.attribute(name)) Read(node, attribute, FieldKindOf<T>::kind, &value);
    }

private:
    [[noreturn]] void Fail(std::ptrdiff_t offset, const std::string& what) const;

    const std::string& m_text;
    pugi::xml_document m_document;
    pugi::xml_node m_root;
};
