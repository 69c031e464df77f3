#pragma once
#include "features/activities/reward_records.h"

// The weeks in which the lucky turntable turns.
class LuckyTurntableActivityData : public TimedActivityData {
public:
    using TimedActivityData::TimedActivityData;
    static int32_t surplus();                               // tickets in the bag
    int32_t expend() const { return m_total.value_or(0); }  // and used
    void Open() override;
    void Close() override;
};

// Beside it: prizes for the player's turns, and for his place among those who turned most. They keep their order.
class LuckyTurntableCountActivityData : public OwnGoalActivityData {
public:
    explicit LuckyTurntableCountActivityData(const ActivityDef& def);
    void SetExpend(int32_t count);

protected:
    bool CanBeLost() const override { return true; }  // the next round counts anew
    void Sort() override {}
    void LookAtPrizes() override;
};
class LuckyTurntableRankingActivityData : public OwnGoalActivityData {
public:
    explicit LuckyTurntableRankingActivityData(const ActivityDef& def);
    int32_t ranking() const { return m_total.value_or(0); }  // 0 for none
    void SetRanking(int32_t ranking);
    void RequestData() override;
    bool Claim(const PrizeData& prize) override;  // not while the wheel turns
    bool MayClaim(const PrizeData& prize) const override;
    std::string Lacking(const PrizeData& prize) const override;
    void WheelHasClosed() {
        LookAtPrizes();
        ShowChange();
    }
    std::optional<int32_t> Reached() const override { return std::nullopt; }
    std::string Note(const PrizeData& prize) const override;

protected:
    bool IsMet(const PrizeData& prize) const override;  // it covers some places
    bool CanBeLost() const override { return true; }
    void Sort() override {}
    void LookAtPrizes() override;  // nothing waits before that

private:
    bool IsDecided() const;
};
