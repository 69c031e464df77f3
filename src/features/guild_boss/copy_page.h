#pragma once
#include "platform/objects/component.h"

class Button;
class ChoiceList;
class Figure;
class Label;
class Prop;
struct LeagueDef;

// The guild's bosses, one for each of its levels: leaders call them, everybody may fight them. It opens with the one who
// has been called.
class UICopyFace : public Component {
public:
    void Created() override;
    void Enabled() override;

    void BeginCallBack();
    void RuleCallBack();

    Ref<ChoiceList> m_list;
    std::vector<Ref<Prop>> m_rewards;
    Ref<Figure> m_model;
    Ref<Label> m_nameValue, m_levelValue, m_fightValue, m_coinValue, m_openLevel;
    Ref<SceneObject> m_kill, m_cost;
    Ref<Button> m_beginBtn;

private:
    void Begin();  // with the list, until somebody has touched it
    void Refresh();
    void UpdateState(int32_t) { Refresh(); }
    void SetData(const LeagueDef& def);
};
