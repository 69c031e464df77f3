#pragma once
#include "platform/objects/component.h"

class Button;
class Figure;
class Label;
class Prop;

// The waves of the guild's purgatory, one at a time, and the way in.
class UIGuildPurgatory : public Component {
public:
    void Created() override;
    void Enabled() override;

    void Left() { ShowWave(-1); }
    void Right() { ShowWave(1); }
    void FightUp();
    void Begin();

    Ref<Figure> m_monster;
    Ref<Label> m_monsterLayer, m_bossName, m_needFight, m_fightUp, m_cost, m_surplus, m_tips, m_specialTime;
    Ref<SceneObject> m_leftBtn, m_rightBtn, m_promote, m_price;
    std::vector<Ref<Prop>> m_baseReward, m_specialRewards;

private:
    void Refresh();
    void ShowWave(int32_t step);
};
