#pragma once
#include "features/bosses/boss_page.h"

class Button;
class Condition;
class Prop;
class Slider;

// Ancient bosses appear somewhere in the open once a world boss has fallen so many times. The teleport ring leads to
// those who are there.
class UIAncientBossUI : public BossPage {
public:
    void Created() override;
    void GoOnClick();
    void SetWorldBossInfos();  // his legend

    std::vector<Ref<Prop>> m_listRewards;
    Ref<Condition> m_fight;
    Ref<SceneObject> m_show;  // he is there
    Ref<Slider> m_process;
    Ref<Label> m_processName, m_place;
    Ref<Button> m_goPKButton;

protected:
    std::vector<BossFacts> Bosses() const override;
    std::vector<BossFacts> Preferred() const override;
    void ShowChosen(int32_t id) override;
};
