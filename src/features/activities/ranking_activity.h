#pragma once
#include "features/activities/reward_records.h"

// For who holds which place when it ends: each prize is one place, or some. They keep their order.
class RankingActivityDataBase : public CountingActivityData {
public:
    using CountingActivityData::CountingActivityData;
    std::string Note(const PrizeData& prize) const override;  // who holds the place
    void RequestData() override;

protected:
    void Sort() override {}
};

// Beside the lucky turntable: for the player's turns, and for his place among those who turned most.
class LuckyTurntableCountActivityData : public OwnGoalActivityData {
public:
    explicit LuckyTurntableCountActivityData(const ActivityDef& def);
    void SetExpend(int32_t count);

protected:
    void Sort() override {}
    void LookAtPrizes() override;
};
class LuckyTurntableRankingActivityData : public OwnGoalActivityData {
public:
    explicit LuckyTurntableRankingActivityData(const ActivityDef& def);
    void SetRanking(int32_t ranking);
    std::optional<int32_t> Reached() const override { return std::nullopt; }

protected:
    bool IsMet(const PrizeData& prize) const override;
    bool CanBeLost() const override { return true; }
    void Sort() override {}
    void LookAtPrizes() override;  // nothing waits before its end
};
