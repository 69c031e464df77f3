#pragma once
#include "features/activities/reward_records.h"

// For using up so many of an item. The server counts, and tells when its page asks.
class UseItemActivityData : public CountingActivityData {
public:
    using CountingActivityData::CountingActivityData;
    int32_t ItemId() const;                                           // 0 where the row names none
    void SetData(int32_t used, const std::vector<int32_t>& claimed);  // the latter by the prizes' ids
    void Open() override;
    void RequestData() override;
    bool Claim(const PrizeData& prize) override;
    bool IsAsked(const PrizeData& prize) const override;

protected:
    void LookAtPrizes() override;

private:
    bool m_isNew = true;  // the player hasn't seen its page yet
};
