#pragma once
#include "features/activities/activity_panel_base.h"

class GoalRow;
class PrizeData;

// The places with their prizes and who holds them, and the player's own.
class GoldRankingActivityPanel : public ActivityPanelBase {
public:
    void Init(const std::shared_ptr<ActivityDataBase>& data) override;
    void Refresh() override;
    void Frame() override;

    Ref<Label> m_rank, m_own;
    Ref<Countdown> m_claim;   // until the prizes can be taken
    Ref<SceneObject> m_over;  // they can
    std::vector<Ref<GoalRow>> m_prizes;

private:
    void Fill(GoalRow& row, const PrizeData& prize);
    void Touch(int32_t prizeIndex);

    float m_sinceNews = 0;
};
