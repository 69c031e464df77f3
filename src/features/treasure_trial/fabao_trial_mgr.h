#pragma once
#include "framework/core/singletons.h"
#include "items/item.h"
#include "net/next_price.h"

// The heaven box, which opens after the trial of the magic treasures.
class FaBaoTrialMgr : public SingleInstance<FaBaoTrialMgr> {
public:
    // One opening of the box: how many times its reward came.
    struct Record {
        int32_t rank = 0;  // 0: the player has none
        std::string name;
        int32_t times = 0;
    };

    FaBaoTrialMgr();

    static void RequestGetFaBaoGoldTimes();
    bool RequestGetFaBaoReward(bool isPaidWithGold);  // one opening; false, with the player told, before the next price
    void RequestFaBaoTrialRecord(bool force);         // every ten seconds at most, unless forced

    const std::vector<Record>& Records() const { return mRecordList; }
    const Record& OwnRecord() const { return m_own; }
    std::string GetItemsStr(int32_t times) const;  // the reward so many times over
    int32_t GetRewardGoldTimes() const { return mGetRewardGoldTimes; }

    NextPrice& Next() { return m_next; }
    void ReceiveFaBaoTrialGoldTimes(int32_t times);
    void ReceiveFaBaoTrialReward(bool isPaidWithGold, int32_t times);
    void ReceiveFaBaoTrialRecord(std::vector<Record> records);

private:
    std::vector<Record> mRecordList;
    Record m_own;
    int32_t mGetRewardGoldTimes = 0;
    NextPrice m_next{&FaBaoTrialMgr::RequestGetFaBaoGoldTimes};
    ItemList mRewardList;
    std::optional<double> mLastRequestTime;
};
