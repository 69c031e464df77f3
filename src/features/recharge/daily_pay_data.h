#pragma once
#include "framework/core/singletons.h"

// What today's recharges give, tier by tier.
class DailyPayData : public SingleInstance<DailyPayData> {
public:
    struct Tier {
        int32_t id = 0, total = 0;
    };
    std::vector<Tier> m_dailyData;  // by id
    int32_t CurrentPayTotal = 0;    // today
    int32_t CurrentLevel = 0;       // the tier that was claimed last

    bool MyTurn() const { return CurrentLevel != static_cast<int32_t>(m_dailyData.size()); }  // some are left
    bool GetCanGetReward() const {
        const auto next = std::find_if(m_dailyData.begin(), m_dailyData.end(),
                                       [this](const Tier& tier) { return tier.id > CurrentLevel; });
        return next != m_dailyData.end() && next->total <= CurrentPayTotal;
    }
};
