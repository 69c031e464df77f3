#pragma once
#include "platform/objects/component.h"

class Figure;
class Label;
struct NpcDef;

// The one who speaks, in the part TalkFoot: half of him rises out of it, his name stands on its edge.
class Speaker : public Component {
public:
    void Show(const NpcDef* npc);

    Ref<Figure> m_portrait;
    Ref<Label> m_name;
};
