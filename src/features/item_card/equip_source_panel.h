#pragma once
#include "platform/objects/component.h"

class Label;

// One way to come by an item.
class ItemSource : public Component {
public:
    void Show(int32_t source);
    void Go();

    Ref<Label> m_label;

private:
    int32_t m_source = 0;
};

// Where an item is found, each with the way there. Hidden when nobody knows.
//     m_sources->SetSourceType(item.Preview());
class EuqipSourceAttributePanel : public Component {
public:
    void SetSourceType(std::string_view preview);  // the numbers of the sources, "1;15"

    std::vector<Ref<ItemSource>> m_source;
};
