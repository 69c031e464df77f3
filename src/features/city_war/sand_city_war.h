#pragma once
#include "features/map_goals/target_manager.h"

class Countdown;

class SandStatueRow : public Component {
public:
    Ref<Label> m_name;
    int32_t m_index = 0;
};
class SandScoreRow : public Component {
public:
    Ref<Label> m_rank, m_guild, m_score;
};

// During the war, in the tracker's place: the time left, who holds the statues (a touch leads there), and the scores.
class SandCityWar : public TargetBase {
public:
    void Created() override;
    void Open() override;
    void FindHonourPath(SceneObject* row);

    Ref<Countdown> m_countdown;
    std::vector<Ref<SandStatueRow>> m_honour;
    std::vector<Ref<SandScoreRow>> m_scores;
    Ref<Label> m_nowScore, m_nowRank;

private:
    void SandCityWarUpdateInfo(int32_t statue);
    void UpdateScoreInfo();
};
