#pragma once
#include "features/bosses/boss_page.h"

class Button;
class Condition;
class Prop;

// Who lives in the home of bosses, and the way there: the stay has to be bought first.
class EliteBossControl : public BossPage {
public:
    void Created() override;
    void Show() override;
    void GoOnClick();

    std::vector<Ref<Prop>> m_listRewards;
    Ref<Condition> m_fight;
    Ref<Label> m_leftCount, m_leftTime, m_TimeUseoutLabel;
    Ref<Button> m_goPKButton;

protected:
    std::vector<BossFacts> Bosses() const override;
    void ShowChosen(int32_t id) override;

private:
    void SetBossHomeCount();
};
