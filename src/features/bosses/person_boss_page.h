#pragma once
#include "features/bosses/boss_page.h"

class Button;
class CopyMap;
class DungeonTip;

// Bosses that wait in a dungeon of their own, so many times a day.
class UIPersonBoss : public BossPage {
public:
    void Created() override;
    void Show() override;
    void GoOnClick();
    void Buy();

    Ref<DungeonTip> m_tip;
    Ref<Button> m_buy, m_goPKButton;

protected:
    std::vector<BossFacts> Bosses() const override;
    void ShowChosen(int32_t id) override;

private:
    std::shared_ptr<CopyMap> Boss() const;
    static bool IsThere(const CopyMap& boss);  // or he is told why not
};
