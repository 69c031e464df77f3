#pragma once
#include "features/map_goals/target_manager.h"
#include "player/player_changes.h"
#include "ui/ui_panel.h"

class Button;
class Prop;
class Slider;
class Speaker;
class Sprite;

// Who lets the player into the devil cave.
class DevilcaveNpc : public UIPanelControl {
public:
    void Show() override;
    void Enter();

    Ref<Speaker> m_speaker;
    Ref<Label> m_uiTitle, m_actTime, m_actLevel, m_rules;
    std::vector<Ref<Prop>> m_rewards;
};
class UIDevilcaveNpc : public UIWindowBase<DevilcaveNpc> {};

// A kind of tower, and what one costs; a touch sets one up.
class TowerBtn : public Component {
public:
    void SetInfo(int32_t kind);
    void OnClickTowerBtn();

    Ref<Sprite> m_icon, m_moneySp;
    Ref<Label> m_name, m_money;

private:
    int32_t m_kind = 0;
};

// In the cave: how far the demons are, the time, the towers and the beginning.
class Devilcave : public TargetBase {
public:
    void Created() override;
    void Open() override;
    void Frame() override;
    void StartOnClick();

    Ref<Label> m_title, m_timeDes, m_timeCountDown, m_content, m_reward;
    Ref<Slider> m_slider;
    std::vector<Ref<TowerBtn>> m_towers;
    Ref<SceneObject> m_towerRow, m_btnStart;

private:
    void ShowInfo();

    int64_t m_shown = -1;
    SeenChanges m_seen;
};
