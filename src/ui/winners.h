#pragma once
#include <deque>

#include "platform/objects/component.h"

class Label;

// The part Winners: who won what, the newest last. Whoever has scrolled up to read keeps his place.
class Winners : public Component {
public:
    void Show(const std::vector<std::string>& lines);

    std::vector<Ref<Label>> m_lines;
    Ref<SceneObject> m_none;

private:
    std::vector<std::string> m_shown;
};
