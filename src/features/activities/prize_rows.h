#pragma once
#include "features/activities/activity_panel_base.h"
#include "ui/goal_row.h"

// A prize with its condition, how far the player is, and the button that claims it:
//     <List name="Prizes"> <ActivityPrize name="Prizes" template="true"/> </List>
//     std::vector<Ref<ActivityPrizeItem>> m_prizes;
//     ActivityPrizeItem::ShowAll(m_prizes, data<GrowthFundActivityData>());
class ActivityPrizeItem : public GoalRow {
public:
    static void ShowAll(std::vector<Ref<ActivityPrizeItem>>& rows, const RewardUsualActivityDataBase& activity);

private:
    void Init(const RewardUsualActivityDataBase& activity, const PrizeData& prize);
    void Claim();

    int32_t m_activityId = 0, m_prizeIndex = 0;
};

// The common page: all prizes of the activity.
class RewardUsualActivityPanel : public ActivityPanelBase {
public:
    void Init(const std::shared_ptr<ActivityDataBase>& data) override;
    void Refresh() override;

    std::vector<Ref<ActivityPrizeItem>> m_prizes;
};
