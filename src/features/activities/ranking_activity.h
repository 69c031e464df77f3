#pragma once
#include "features/activities/reward_records.h"

// For who holds which place when it ends: each prize is one place, or some. They keep their order.
class RankingActivityDataBase : public TimedActivityData {
public:
    using TimedActivityData::TimedActivityData;
    std::string Note(const PrizeData& prize) const override;  // who holds the place
    void RequestData() override;

protected:
    void Sort() override {}
};
