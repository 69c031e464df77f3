#pragma once
#include "platform/objects/component.h"

class Label;
class Sprite;
struct MakeStrongDef;

class StrongerWay : public Component {
public:
    void Set(const MakeStrongDef& def);
    void Go();

    Ref<Sprite> m_icon;
    Ref<Label> m_name, m_info;

private:
    int32_t m_row = 0;
};

// The part StrongerWays: three things that would help somebody who has just lost, as far as they are open to him. A
// press leads out of the dungeon first, and on from there.
class StrongerWays : public Component {
public:
    void Enabled() override;

    std::vector<Ref<StrongerWay>> m_ways;
};
