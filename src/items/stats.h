#pragma once
#include "items/attribute_lines.h"
#include "platform/objects/component.h"

class Label;

class StatRow : public Component {
public:
    Ref<Label> m_caption, m_value;
};

// The part Stats: values by name, one below the other.
//     m_values->Show(AttributeLines::Of(AttributesOf(wing)));
class Stats : public Component {
public:
    void Show(const AttributeLines::List& lines, const std::string& sign = "");

    std::vector<Ref<StatRow>> m_rows;
};
