#pragma once
#include "platform/objects/component.h"

class Button;
class Figure;
class Label;
class Prop;
class Sprite;
class Toggle;
struct LeagueDef;

// One of the bosses that a growing guild may call.
class MonsterItem : public Component {
public:
    void SetData(const LeagueDef& def, bool isChosen);

    Ref<Sprite> m_icon;
    Ref<Label> m_name, m_state;
    Ref<SceneObject> m_lock;
    Ref<Toggle> m_choose;
    int32_t m_level = 0;
};

// The guild's bosses: leaders call them, everybody may fight them.
class UICopyFace : public Component {
public:
    void Created() override;
    void Enabled() override;

    void Choose(SceneObject* row);
    void BeginCallBack();
    void RuleCallBack();

    std::vector<Ref<MonsterItem>> m_monsters;
    std::vector<Ref<Prop>> m_rewards;
    Ref<Figure> m_model;
    Ref<Label> m_nameValue, m_levelValue, m_fightValue, m_coinValue, m_openLevel;
    Ref<SceneObject> m_kill, m_cost;
    Ref<Button> m_beginBtn;

private:
    void Refresh();
    void UpdateState(int32_t) { Refresh(); }
    void SetData(const LeagueDef& def);

    int32_t m_currentbossid = 1;  // a guild level
};
