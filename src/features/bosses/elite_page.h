#pragma once
#include "features/bosses/boss_page.h"

class Prop;
struct MonsterInfo;

// The elite monsters of all maps: whether they are there, or when they come back. One flies to each of them.
class UIBTMonster : public BossPage {
public:
    void Created() override;
    void GoOnClick();
    static std::string TimeText(int64_t seconds);  // "5:7", "1:5:7"

    Ref<Label> m_location, m_stateLab;
    std::vector<Ref<Prop>> m_drops;

protected:
    std::vector<BossFacts> Bosses() const override;
    void ShowChosen(int32_t number) override;

private:
    struct Placed {
        int32_t map;
        const MonsterInfo* monster;
    };
    std::vector<Placed> m_placed;
};
