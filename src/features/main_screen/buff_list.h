#pragma once
#include "combat/buffs.h"
#include "platform/objects/component.h"

class Label;
class SceneObject;
class Sprite;

// One buff: its icon, darker the less is left of it, and how long it still lasts.
class UIBuffNode : public Component {
public:
    void Set(const Buff& buff);
    void FixedStep() override;

    Ref<Sprite> m_icon, m_mask;
    Ref<Label> m_timeLabel, m_BuffName, m_label;  // in the list also its name and what it does

private:
    void ShowTime();
    std::optional<Buff> m_data;
};

// The player's buffs below his portrait; a touch tells about each.
class UIBuffList : public Component {
public:
    void Created() override;
    void Refresh();
    void TurnInfos();

    std::vector<Ref<UIBuffNode>> m_nodes, m_infos;
    Ref<SceneObject> m_UIBuffInfos;
};
