#pragma once
#include "features/activities/reward_records.h"

// A prize for each of a new server's first days on which the player logs in. A day that he missed can be bought.
class NewServiceLoginActivityData : public TimedActivityData {
public:
    explicit NewServiceLoginActivityData(const ActivityDef& def);

    int32_t loginNum() const { return m_loginNum; }  // the last day on which he came
    bool IsMissed(const PrizeData& day) const;
    int32_t GetGold(int32_t prizeIndex) const;  // ingots that a missed day costs

    void Close() override;  // nothing is sold any more

    // By the server's word, in either order.
    void SetReached(int32_t mask);
    void SetClaimed(int32_t mask);

protected:
    void Sort() override {}  // day after day

private:
    int32_t m_loginNum = 0;
    std::map<int32_t, int32_t> m_gold;  // by prize
};
