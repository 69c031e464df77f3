#pragma once
#include "features/map_goals/target_manager.h"

class Countdown;
struct MonsterInfo;

// A boss of the map; a touch walks there and fights.
class BossItem : public Component {
public:
    void Set(const MonsterInfo& monsterInfo);
    void OnBossClick();

    Ref<Label> m_bossName, m_info;

private:
    const MonsterInfo* monsterData = nullptr;
};

// The bosses of the home, and of the blood boss's lair.
class UICopyBossHomeInfo : public TargetBase {
public:
    void Created() override;
    void Open() override;
    void Frame() override;

    Ref<Label> m_title;
    Ref<Countdown> m_stay;
    std::vector<Ref<BossItem>> m_nameList;

private:
    void Refresh();

    int64_t m_second = 0;
};
