#pragma once
#include "features/map_goals/target_manager.h"

class BraveTrialsActivityData;
class Prop;

// A line of the ranking.
class BraveRankItem : public Component {
public:
    void SetInfo(int32_t rank, const std::string& name, int32_t damage);  // 0 shows as "--"

    Ref<Label> m_rank, m_name, m_score;
};

// On the map of either trial: the time that is left, the best, the player's own place, and what he has gathered.
class BraveTrailsActivity : public TargetBase {
public:
    void Created() override;
    void Open() override;
    void Close() override;
    void Frame() override;

    int32_t m_trial = 0;  // an Activity_Type
    Ref<Label> m_countdown;
    std::vector<Ref<BraveRankItem>> m_ranking;
    Ref<BraveRankItem> m_own;
    Ref<Prop> m_prop;

private:
    std::shared_ptr<BraveTrialsActivityData> Trial() const;
    void UpdateRanking();
    void ShowGathered(std::shared_ptr<BraveTrialsActivityData> data);
};
