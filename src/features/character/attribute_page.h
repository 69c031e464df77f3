#pragma once
#include "platform/objects/component.h"
#include "player/player_changes.h"

class Label;
class Slider;
class Sprite;
class SpriteAnimation;

// The fighting values of a player.
class AttributeSheet : public Component {
public:
    // In the order of the layout; the first three are ranges.
    struct Values {
        int32_t phyAttack[2], phyDefence, magAttack[2], magDefence, dowAttack[2], hit, dodge, crit, critDamage, resist,
            ductility, suck, rebound, attackSpeed;
        float speed;
    };
    void Show(const Values& values);
    void Clear();

    std::vector<Ref<Label>> m_stat;
};

// The player's own values, as they are now.
class characterAttributePanel : public Component {
public:
    void TitleBtnCallBack();
    void ReducePKValue();

    void Created() override;
    void Enabled() override;
    void Frame() override {
        if (m_seen.IsOld()) ShowStats();
    }

    Ref<AttributeSheet> m_sheet;
    Ref<Slider> m_hp, m_mp;
    Ref<Label> m_hpvalue, m_mpvalue, m_LevelValue, m_zsLevel, m_CareerValue, m_vipLvValue, m_LeagueLab, m_PKValue,
        m_TitleValue;
    Ref<Sprite> m_TitleSprite;
    Ref<SpriteAnimation> m_titleAnimation;
    Ref<SceneObject> mBtnReducePKValue, m_vipDes;

private:
    void ShowStats();
    void ChangeLevelInfo(int32_t level);
    void ChangePkValueInfo(int32_t value);
    void ChangeLeagueInfo(std::string name);
    void MainPlayerVipChange(int32_t level);
    void SetMineTitleData();

    SeenChanges m_seen;
};

std::string VipText(int32_t level);  // a level beyond the highest reads 0
